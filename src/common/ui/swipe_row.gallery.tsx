import { Entry, Facts, Page } from './pieces';
import type { States } from './states';
import { SwipeRow } from './swipe_row';

const showButton = (list: HTMLElement | null) => list?.querySelector('.swipe')?.scrollTo(200, 0);
const rows = (ref?: typeof showButton) => (
  <Page title="证件识别">
    <section class="card list" ref={ref}>
      {['赵晓帆', '济南泉城重型卡车运输服务有限责任公司第一分公司'].map((name) => (
        <SwipeRow key={name} onDelete={() => {}}>
          <Entry title={name}>
            <Facts of={{ 住址: '济南市历下区泉城路街道芙蓉街18号2单元301室' }} />
          </Entry>
        </SwipeRow>
      ))}
    </section>
  </Page>
);

export default { 'at rest': () => rows(), swiped: () => rows(showButton) } satisfies States;
