import { screen } from '../../common/screen';
import { FactRows } from '../../common/ui/fact_rows';
import { Card, Page } from '../../common/ui/pieces';
import { Read, type Reading } from '../../common/ui/reading';
import { paramsOf } from '../../common/windows';
import { crmSettings } from '../crm_app_settings';
import { type FactsOf, factsOf } from './facts';

export interface InfoParams {
  vBillNo: string;
  /** The page is a screen of its own, with a title, and not a tab. */
  isShowHeader?: boolean;
}
type InfoScreen = 'crm/views/repairbill/productinfo' | 'crm/views/repairbill/customerinfo';

interface Info<R> {
  title: string;
  read: (bill: { vBillNo: string }) => Reading<{ vData?: R }>;
  facts: FactsOf<R>;
}
/** A side of the bill that is only read. */
export function infoPage<R extends object>(id: InfoScreen, { title, read, facts }: Info<R>): void {
  const { vBillNo = '', isShowHeader } = paramsOf(id);
  const info = read({ vBillNo });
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
