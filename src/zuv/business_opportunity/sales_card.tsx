import { showFailure } from '../../common/requests';
import { entriesOf } from '../../common/ui/entries';
import { SwitchRow } from '../../common/ui/form_rows';
import { SelectRow } from '../../common/ui/list_pop';
import { Card } from '../../common/ui/pieces';
import { chooseAgentSalor, chooseBranch, hasAgentSalors, switchLastUserYN } from './choices';
import { fields, now, set } from './form';
import { agentSalorList, branches, GetAgentSalorList, GetSalorList, salorList } from './reference_lists';
import { Choice, When } from './rows';

/** Whose opportunity it is: the outlet, its salesman, and the partner's. */
export const SalesCard = () => (
  <Card title="销售信息">
    {/* The business type only helps to choose the outlet, so it is hidden where the outlet is fixed. While the
        opportunity or the lead is still loading, only its id says so. */}
    <When is={() => !fields.vCusID.value && !fields.vFlowID.value && !fields.outletLocked.value}>
      <Choice of="vClass" label="营业类型" from="BranchClass" after={branches} />
    </When>
    <Outlet />
    <Salesman />
    <When is={() => hasAgentSalors(fields.vBranchClass.value)}>
      <AgentSalesman />
    </When>
    <EndUser />
  </Card>
);

const Outlet = () => (
  <SelectRow
    label="网点"
    required
    locked={fields.outletLocked.value}
    chosen={{ code: fields.nBID.value, text: fields.nBIDName.value }}
    entries={async () => {
      const { vClass } = now();
      if (!vClass) {
        showFailure('请先选择营业类型！', 'alert');
        return null;
      }
      const offered = (await branches())?.filter((branch) => branch.vClass === vClass);
      return offered && entriesOf(offered, 'iD', 'vBName');
    }}
    onPick={(branch) => {
      if (branch.iD === now().nBID) return;
      set(chooseBranch(branch, now()));
      // Read ahead of the first tap on the partner's salesman.
      GetAgentSalorList();
      if (!now().salorLocked) GetSalorList();
    }}
  />
);

const Salesman = () => (
  <SelectRow
    label="销售顾问"
    required
    locked={fields.salorLocked.value}
    chosen={{ code: fields.nSalorID.value, text: fields.nSalorName.value }}
    entries={salorList}
    onPick={({ code, text }) => set({ nSalorID: code, nSalorName: text })}
  />
);

const AgentSalesman = () => (
  <SelectRow
    label="二网销售顾问"
    required
    chosen={{ code: fields.vAgentSalorName.value, text: fields.vAgentSalorName.value }}
    entries={agentSalorList}
    onPick={(salesman) => set(chooseAgentSalor(salesman, now()))}
  />
);

const EndUser = () => (
  <SwitchRow
    label="是否为终端客户"
    on={fields.cTerminalCustomer.value === 1}
    disabled={fields.readonly.value}
    onSwitch={(on) => set(switchLastUserYN(on, now()))}
  />
);
