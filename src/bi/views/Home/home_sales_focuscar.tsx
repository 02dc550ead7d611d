/** The models of each series that the older dashboard keeps an eye on, and where they sell best. */
import { signal } from '@preact/signals';
import { phone } from '../../../common/phone';
import { Card, Empty, Entry, Facts, Tabs } from '../../../common/ui/pieces';
import { paramsOf } from '../../../common/windows';
import { count, PlantBoard, plantAsked, plantScreen } from '../../legacy/plant';
import type { Row } from '../../legacy/services';
import { openTopTen } from '../../legacy/top_ten';

const { PDTSERIES, STD_AAK } = paramsOf('bi/views/Home/home_sales_focuscar');
const tabs = ['牵引', '载货', '自卸', '轻型', '专用'].map((key) => ({ key, name: key }));
const active = signal(tabs.find(({ key }) => key === PDTSERIES)?.key ?? '牵引');

const open = (row: Row) =>
  openTopTen({
    // The panel's heading is the series, although the field is called `modelname`.
    modelname: row.PDTSERIES ?? '',
    base: row.BASE ?? '',
    day: plantAsked().day,
    model: row.ATTENTIONMODELS ?? '',
    datatype: row.DATATYPE ?? '',
    modeltype: row.MODELTYPE ?? '',
  });

/** The toast has this text for every failure; the page itself shows the service's own message. */
const tellFailure = () => phone.dialogs.toast('网络繁忙，请稍后再试！');

plantScreen(
  'bi/views/Home/home_sales_focuscar',
  () => (
    <PlantBoard title="关注车型" top={<Tabs tabs={tabs} active={active} />}>
      {({ MBI_StdAaKDetail = [] }) => {
        const rows = MBI_StdAaKDetail.filter(
          (row) => row.PDTSERIES === active.value && (!STD_AAK || row.DATATYPE === STD_AAK),
        );
        return rows.length ? (
          <Card>
            {rows.map((row, at) => (
              <Entry key={at} title={row.ATTENTIONMODELSNAME} tags={<small>Top10</small>} onTap={() => open(row)}>
                <Facts of={{ [row.DATATYPE ?? '']: count(row, 'AMOUNTMONTH') }} />
              </Entry>
            ))}
          </Card>
        ) : (
          <Empty />
        );
      }}
    </PlantBoard>
  ),
  tellFailure,
);
