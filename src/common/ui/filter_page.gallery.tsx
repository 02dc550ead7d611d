import { signal } from '@preact/signals';
import { FilterPage } from './filter_page';
import { TicksRow } from './form_rows';
import { Card, FieldRow } from './pieces';
import type { States } from './states';

const name = signal('');
const days = signal(['7']);
const reset = () => {
  name.value = '';
  days.value = [];
};

export default {
  filter: () => (
    <FilterPage onReset={reset} onConfirm={() => {}}>
      <Card>
        <FieldRow label="客户名称" value={name} />
        <TicksRow
          label="提交日期"
          one
          entries={[
            { code: '3', text: '近3天' },
            { code: '7', text: '近一周' },
            { code: '30', text: '近1月' },
          ]}
          value={days}
        />
      </Card>
    </FilterPage>
  ),
} satisfies States;
