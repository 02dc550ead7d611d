import './paper.css';
import { signal } from '@preact/signals';
import { ExternalLink } from 'lucide-preact';
import { outsideAddress } from '../../common/build_settings';
import { phone } from '../../common/phone';
import { type Picture, pictureFile } from '../../common/picture_cache';
import { getHostFullStr } from '../../common/requests';
import { isMarked } from '../../common/services';
import { previewPhotos } from '../../common/ui/photo_preview';
import { Card, Icon, Row, Waiting } from '../../common/ui/pieces';
import { StoredPicture } from '../../common/ui/stored_picture';
import { isWebAddress } from '../../common/windows';
import { crmSettings } from '../crm_app_settings';
import { servicePicture } from '../pictures';
import { readService } from '../reading';
import { BlankPaper } from './blank_paper';
import { type PaperKind, paperName, type Review } from './reviews';

export const reviewTitle = (kind: PaperKind) => `${paperName(kind)}审核`;

/** A paper with its review: read from the service, its picture fetched to be looked at closely. */
export function makeReview(vBillNo: string, vType: PaperKind, onRead?: (review: Review) => void) {
  const picture = signal<Picture>();
  const reading = readService(
    '/BillTest/GetWTSDetail',
    { vBillNo, vType },
    {
      async onRead({ vData: review = {} }) {
        onRead?.(review);
        const { vWTSType, vWTSPicID = '', vWTSPicUrl = '' } = review;
        if (vWTSType !== '01' || !isMarked(vWTSPicID)) return;
        // A picture that the cache can't fetch may still load by its address.
        const file = await pictureFile(servicePicture(vWTSPicID, vWTSPicUrl));
        picture.value = file ?? getHostFullStr(crmSettings.host) + vWTSPicUrl;
      },
    },
  );

  const openPage = (path = '') => {
    const address = outsideAddress(path);
    if (isWebAddress(address)) phone.app.openAddress(address);
    else phone.dialogs.toast('文件地址无效，无法打开！');
  };
  const name = paperName(vType);
  const shown = ({ vWTSType, vWTSPicID, vWTSPicUrl }: Review) => {
    const isPicture = vWTSType === '01';
    const isThere = isPicture ? isMarked(vWTSPicID) : !!vWTSPicUrl;
    if (!isThere)
      return (
        <div class="paper">
          <BlankPaper kind={vType}>
            <span>暂无照片</span>
          </BlankPaper>
        </div>
      );
    if (!isPicture)
      return (
        <button type="button" class="paper-link" onClick={() => openPage(vWTSPicUrl)}>
          {`查看${name}`}
          <Icon icon={ExternalLink} small />
        </button>
      );
    return (
      <button
        type="button"
        class="paper"
        aria-label="查看大图"
        disabled={!picture.value}
        onClick={() => previewPhotos([{ picture: picture.value!, caption: name }])}
      >
        {picture.value ? <StoredPicture picture={picture.value} alt={name} /> : <Waiting />}
      </button>
    );
  };
  const Paper = ({ of: review }: { of: Review }) => <Card>{shown(review)}</Card>;
  return { reading, Paper };
}

/** The project and the maintenance items that a test vehicle's settlement sheet was booked on. */
export const BookedRows = ({ of: { vProjectNumberName, vMaintenanceItemsName } }: { of: Review }) => (
  <>
    <Row label="项目号：">{vProjectNumberName}</Row>
    <Row label="维修项目：">{vMaintenanceItemsName}</Row>
  </>
);
