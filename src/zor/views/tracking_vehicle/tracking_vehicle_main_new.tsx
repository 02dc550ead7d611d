/** One vehicle: how it was shipped, what went wrong on its way, and where it is. */
import { Place } from '../../../common/map/place';
import { GetZORUserInfo } from '../../../common/module_users';
import { screen } from '../../../common/screen';
import { FactRows, known } from '../../../common/ui/fact_rows';
import { Card, Hint, Page, Row, Tag } from '../../../common/ui/pieces';
import { makeReading, Read } from '../../../common/ui/reading';
import { paramsOf } from '../../../common/windows';
import type { VehicleCourse, VehicleScope } from '../../tracking_vehicle/services';
import { findVin, GetVehicleInfo } from '../../tracking_vehicle/vehicle';
import { roleOf } from '../../user';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/tracking_vehicle/tracking_vehicle_main_new': {
      params: { vVin: string; jobno: string; vdate: string; vStatu: string };
    };
  }
}

const given = paramsOf('zor/views/tracking_vehicle/tracking_vehicle_main_new');
const { vVin = '', jobno = '', vdate = '', vStatu = '' } = given;

function scope(): VehicleScope {
  const user = GetZORUserInfo();
  const { organisation } = roleOf('company', 'sdc', 'dea') ?? {};
  return {
    vCompanyID: user?.userinfo.companyid ?? '',
    vOrgType: organisation?.ORGTYPE ?? '',
    // @outside Only the maker's organisations count here, also for a dealer who belongs to one.
    vParentID: roleOf('company', 'sdc')?.organisation.PARENTID ?? '0',
    vBussinessID: organisation?.BUSSINESSID ?? '',
    vDealerID: (user?.dealerList || []).map(({ nDealerID }) => nDealerID).join(','),
  };
}

const course = makeReading<VehicleCourse>(async () => {
  // @outside The list hands over a whole VIN, which is looked up all the same.
  const vin = await findVin(vVin);
  if (vin === undefined) return undefined;
  return vin ? GetVehicleInfo(vin, scope()) : {};
});

const days = (count?: string) => count && `${count}天`;
const Shipment = ({ of }: { of: NonNullable<VehicleCourse['vShipmentInfo']> }) => (
  <FactRows
    of={known({
      运单号: of.vBillNo,
      承运商: of.vCarrier,
      入库运输: days(of.dInvTransport),
      经销商运输: days(of.dDealerTransport),
      到达日期: of.dArrive,
      仓库: of.vInvName,
    })}
  />
);

const Details = ({ vShipmentInfo, vExpInfo, VVIN, currLng, currLat }: VehicleCourse) => (
  <>
    {VVIN && (
      <Card>
        <Row label="当前位置">
          <Place lng={currLng} lat={currLat} missing="未能获取到车辆当前位置" />
        </Row>
      </Card>
    )}
    <Card title="发运信息">{vShipmentInfo ? <Shipment of={vShipmentInfo} /> : <Hint>暂无发运信息</Hint>}</Card>
    <Card title="异常信息">
      {vExpInfo?.length ? (
        vExpInfo.map(({ vExpMessage }, at) => (
          <p key={at} class="row">
            {at + 1}.{vExpMessage}
          </p>
        ))
      ) : (
        <Hint>暂无异常信息</Hint>
      )}
    </Card>
  </>
);

screen('zor/views/tracking_vehicle/tracking_vehicle_main_new', {
  settings: zorSettings,
  initLoading: () => vVin && course.load(),
  view: () => (
    <Page title="车辆详情">
      {vVin && (
        <>
          <Card>
            <Row label="VIN码">{course.data.value?.VVIN ?? vVin}</Row>
            <Row label="产品代码：">{jobno}</Row>
            {vStatu && (
              <Row label="状态">
                <Tag kind="moving">{vStatu}</Tag>
              </Row>
            )}
            <Row label="更新时间">{vdate}</Row>
          </Card>
          <Read of={course}>{(found) => <Details {...found} />}</Read>
        </>
      )}
    </Page>
  ),
});
