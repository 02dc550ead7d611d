import { signal } from '@preact/signals';
import { Tabs } from '../common/ui/pieces';
import type { States } from '../common/ui/states';
import { Block, Board, Change, Pair, type Span, SpanSwitch, Sum } from './board';

const span = signal<Span>('2');
const none = () => {};
const month = { name: '当前年月', value: '2026-05', onTap: none };
const changes = ['12.3%', '-4.5%', 0, '+∞', ''];
const Blocks = () => (
  <>
    <Pair>
      <Block title="订单" onOpen={none}>
        <Sum name="订单年累计">{31344}</Sum>
      </Block>
      <Block title="排产">
        <Sum name="排产年累计">{''}</Sum>
      </Block>
    </Pair>
    <Block title="销售" note={<Change name="同比">12.3%</Change>}>
      <Sum name="本月">{1245}</Sum>
      <p class="sum">
        {changes.map((change) => (
          <Change key={change} name="环比">
            {change}
          </Change>
        ))}
      </p>
    </Block>
  </>
);
const tabs = ['STD', 'AAK', '订单', '库存', '排产'].map((key) => ({ key, name: key }));

export default {
  'a month and a switch': () => (
    <Board title="全国" onTitle={none} choices={[month]} side={<SpanSwitch span={span} onChange={none} />}>
      <Blocks />
    </Board>
  ),
  'several choices, and tabs': () => (
    <Board
      title="石家庄北方重型汽车销售服务有限责任公司"
      onTitle={none}
      choices={[month, { name: '区域', value: '东部', onTap: none }, { name: '商代处', value: '内蒙古自治区商代处' }]}
      top={<Tabs tabs={tabs} active="STD" />}
    >
      <Blocks />
    </Board>
  ),
} satisfies States;
