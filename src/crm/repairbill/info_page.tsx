import { screen } from '../../common/screen';
import { FactRows } from '../../common/ui/fact_rows';
import { Card, Page } from '../../common/ui/pieces';
import { Read } from '../../common/ui/reading';
import { type ParamsOf, paramsOf } from '../../common/windows';
import { crmSettings } from '../crm_app_settings';
import { readService } from '../reading';
import { type FactsOf, factsOf } from './facts';

/** A side of the bill that is only read: a tab of its shell, or a screen of its own with a title. */
export interface InfoParams {
  vBillNo: string;
  isShowHeader?: boolean;
}
type InfoScreen = 'crm/views/repairbill/productinfo' | 'crm/views/repairbill/customerinfo';

interface Info {
  title: string;
  path: Parameters<typeof readService>[0];
  facts: FactsOf<Record<string, string>>;
}
export function infoPage(id: InfoScreen, { title, path, facts }: Info): void {
  const { vBillNo, isShowHeader } = paramsOf(id) as Partial<ParamsOf<InfoScreen>>;
  const info = readService<{ vData: Record<string, string> }>(path, { vBillNo });
  screen(id, {
    settings: crmSettings,
    initLoading: info.load,
    view: () => (
      <Page title={isShowHeader ? title : undefined}>
        <Read of={info}>
          {({ vData }) => (
            <Card>
              <FactRows of={factsOf(vData, facts)} />
            </Card>
          )}
        </Read>
      </Page>
    ),
  });
}
