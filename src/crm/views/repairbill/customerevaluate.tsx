/** What the customer thinks of a repair. */
import '../../repairbill/rating.css';
import { Frown, type LucideIcon, Meh, Smile } from 'lucide-preact';
import { screen } from '../../../common/screen';
import type { ReplyTo } from '../../../common/services';
import { Card, Empty, Icon, Page, Row } from '../../../common/ui/pieces';
import { Read } from '../../../common/ui/reading';
import { paramsOf } from '../../../common/windows';
import { crmSettings } from '../../crm_app_settings';
import { readService } from '../../reading';
import type { TabParams } from '../../repairbill/bill';

declare module '../../../common/windows' {
  interface Screens {
    'crm/views/repairbill/customerevaluate': { params: TabParams };
  }
}

/** The item that asks how content the customer is: the only one with choices. */
const score = '01';
const faces: Record<string, LucideIcon> = { 5: Smile, 3: Meh, 1: Frown };

const { vBillNo = '' } = paramsOf('crm/views/repairbill/customerevaluate');
const rating = readService('/BillTest/UserBillEvaluateItem', { vBillNo });

const Choices = ({ of, chosen }: { of: ReplyTo<'/BillTest/UserBillEvaluateItem'>['vDataList2']; chosen?: string }) => (
  <span class="rating">
    {of
      ?.find(({ vDictCode }) => vDictCode === score)
      ?.vValueList?.map(({ vSubCode, vSubName }) => {
        const face = vSubCode && faces[vSubCode];
        return (
          <span key={vSubCode} aria-current={vSubCode === chosen}>
            {face && <Icon icon={face} />}
            {vSubName}
          </span>
        );
      })}
  </span>
);

screen('crm/views/repairbill/customerevaluate', {
  settings: crmSettings,
  initLoading: rating.load,
  view: () => (
    <Page>
      <Read of={rating}>
        {({ vDataList, vDataList2 }) =>
          vDataList?.length ? (
            <Card>
              {vDataList.map(({ vEvaluateCode, vEvaluateName, vValueCode, vValueName }) => (
                <Row key={vEvaluateCode} label={vEvaluateName ?? ''}>
                  {vEvaluateCode === score ? <Choices of={vDataList2} chosen={vValueCode} /> : vValueName}
                </Row>
              ))}
            </Card>
          ) : (
            <Empty>用户暂未评价！</Empty>
          )
        }
      </Read>
    </Page>
  ),
});
