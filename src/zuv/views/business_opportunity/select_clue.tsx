/** Several leads belong to one mobile number: the salesman says which of them the opportunity comes from. */
import { signal } from '@preact/signals';
import { screen } from '../../../common/screen';
import { Button, Card, Facts, Hint, Page } from '../../../common/ui/pieces';
import { closeWindow, fire, paramsOf } from '../../../common/windows';
import type { Clue } from '../../business_opportunity/services';

declare module '../../../common/windows' {
  interface Screens {
    'zuv/views/business_opportunity/select_clue': { params: { clueList: Clue[]; paramClew: string } };
  }
}

const { clueList = [], paramClew } = paramsOf('zuv/views/business_opportunity/select_clue');
/** At first the lead that the form already has: the last one, should the list hold it twice. */
const marked = signal(clueList.findLast(({ VClew }) => VClew === paramClew));

function choose() {
  const lead = marked.value;
  if (!lead) return;
  fire('zuv/views/business_opportunity/add_business_opportunity', 'selectClueFresh', {
    vClew: lead.VClew ?? '',
    vCusName: lead.VCusName ?? '',
    vFrom1: lead.VFrom1 ?? '',
    vFrom2: lead.VFrom2 ?? '',
    vFrom3: lead.VFrom3 ?? '',
    vFrom4: lead.VFrom4 ?? '',
    vFrom1Name: lead.VFrom1Name ?? '',
    vFrom2Name: lead.VFrom2Name ?? '',
    vFrom3Name: lead.VFrom3Name ?? '',
    vFrom4Name: lead.VFrom4Name ?? '',
  });
  closeWindow();
}

screen('zuv/views/business_opportunity/select_clue', {
  view: () => (
    <Page
      title="客户线索"
      foot={
        <Button kind="main" onTap={choose}>
          确定
        </Button>
      }
    >
      <Hint>请选择客户线索</Hint>
      {clueList.map((lead, at) => (
        <Card key={at}>
          <label class="entry">
            <span class="entry-head">
              <strong>线索{at + 1}</strong>
              <input
                type="radio"
                name="clue"
                checked={marked.value === lead}
                onChange={() => {
                  marked.value = lead;
                }}
              />
            </span>
            <Facts
              of={{
                '线索号：': lead.VClew,
                '客户姓名：': lead.VCusName,
                '电话：': lead.Vtel,
                '一级来源：': lead.VFrom1Name,
                '二级来源：': lead.VFrom2Name,
                '三级来源：': lead.VFrom3Name,
                '四级来源：': lead.VFrom4Name,
              }}
            />
          </label>
        </Card>
      ))}
    </Page>
  ),
});
