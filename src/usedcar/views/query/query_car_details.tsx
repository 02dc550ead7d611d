/** One truck on the market: its pictures, its facts, and the dealer to call. */
import './query_car_details.css';
import { Truck } from 'lucide-preact';
import { pictureAddress } from '../../../common/picture_cache';
import { call } from '../../../common/requests';
import { screen } from '../../../common/screen';
import { Carousel } from '../../../common/ui/carousel';
import { Card, Empty, Icon, LongRow, Page, Row } from '../../../common/ui/pieces';
import { makeReading, Read } from '../../../common/ui/reading';
import { StoredPicture } from '../../../common/ui/stored_picture';
import { Tel } from '../../../common/ui/tel';
import { paramsOf } from '../../../common/windows';
import { fullPhoto } from '../../full_photo';
import type { ToldOffer } from '../../listing/services';
import { Specs } from '../../specs';
import { truckName } from '../../truck_entry';
import { usedCarSettings } from '../../usedcar_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'usedcar/views/query/query_car_details': { params: { pbulishNo: string } };
  }
}

const { pbulishNo = '' } = paramsOf('usedcar/views/query/query_car_details');
const offer = makeReading(
  async () => {
    const answer = await call('/PublishBill/GetAsseBillInfo', { VReleaseBillNo: pbulishNo });
    return answer.ok && answer.reply;
  },
  ({ datalist }) => datalist?.[0] && photos.load(),
);

/**
 * The photos of the truck, and whether the service has places for photos at all. @outside With places but without a photo,
 * the card shows its title alone.
 */
const photos = makeReading(
  async () => {
    const answer = await call('/PublishBill/GetMaterialMessage', { vAsseBillno: pbulishNo, cCancel: '' });
    if (!answer.ok) return false;
    const { datalist = [] } = answer.reply;
    const taken = datalist.flatMap(({ PKEY, UPDATEON }) => (PKEY ? [fullPhoto(PKEY, UPDATEON)] : []));
    return { taken, hasPlaces: datalist.length > 0 };
  },
  async ({ taken }) => {
    // Loads all photos one after the other, so that the user doesn't have to wait when he swipes to the next.
    for (const photo of taken) await pictureAddress(photo);
  },
);

const Head = ({ of }: { of: ToldOffer }) => (
  <section class="card offer">
    <div class="offer-photos">
      {photos.data.value?.taken.length ? (
        <Carousel of={photos.data.value.taken} slide={(photo) => <StoredPicture picture={photo} alt="车辆照片" />} />
      ) : (
        <Icon icon={Truck} />
      )}
    </div>
    <h2>{truckName(of.OCARTYPECODE, of.OSOUPCODE)}</h2>
    <p>
      {of.SALPRICE && <b>{of.SALPRICE}万</b>} {of.VDEALERNAME}
    </p>
  </section>
);

const Details = ({ of }: { of: ToldOffer }) => (
  <>
    <Head of={of} />
    <Specs
      title="车辆信息"
      of={{
        品系车型: of.OCTYPECODE,
        厂商: of.OVBRANDCODE,
        驾驶室: of.OCAGECODE,
        驱动形式: of.ODRIVECODE,
        马力: of.OSOUPCODE,
        燃油类型: of.VFUELCLASS,
        排放标准: of.LETNORM,
        变速箱品牌: of.BSXSERIESCODE,
        挡位: of.TRANSMISSION,
        车身颜色: of.VCOLOR,
        初次登记: of.DFIRSTREG,
        车辆所在地: of.TRADINGADDR,
        交强险到期: of.DSTRORISKENDED,
        商业险到期: of.DANNUALINSEND,
      }}
    />
    <Card title="经销商">
      <Row label="名称">{of.VDEALERNAME}</Row>
      <Row label="地址">{of.VADDRESS}</Row>
      <Row label="联系电话">
        <Tel number={of.LSVTEL} />
      </Row>
      <LongRow label="车况描述">{of.VEHICLEINTRO}</LongRow>
    </Card>
    <Read of={photos}>
      {({ taken, hasPlaces }) =>
        hasPlaces ? (
          <Card title="车况照片">
            <div class="offer-list">
              {taken.map((photo, at) => (
                <StoredPicture key={at} picture={photo} alt={`车况照片${at + 1}`} />
              ))}
            </div>
          </Card>
        ) : (
          <Empty>没有车况照片</Empty>
        )
      }
    </Read>
  </>
);

screen('usedcar/views/query/query_car_details', {
  settings: usedCarSettings,
  initLoading: offer.load,
  view: () => (
    <Page title="车源详情">
      <Read of={offer}>
        {({ datalist }) => (datalist?.[0] ? <Details of={datalist[0]} /> : <Empty>没有找到该车源</Empty>)}
      </Read>
    </Page>
  ),
});
