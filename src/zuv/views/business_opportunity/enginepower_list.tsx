/** The engine power that a customer wants, or none in particular. */
import { call } from '../../../common/requests';
import { Button } from '../../../common/ui/pieces';
import { closeWindow, fire } from '../../../common/windows';
import type { EnginePowerRow } from '../../business_opportunity/services';
import { vehiclePicker } from '../../business_opportunity/vehicle_picker';

declare module '../../../common/windows' {
  interface Screens {
    'zuv/views/business_opportunity/enginepower_list': object;
  }
}

const answer = ({ vItem19 = '', vItem19Name = '' }: EnginePowerRow) =>
  fire('zuv/views/business_opportunity/add_business_opportunity', 'refreshEnginePower', {
    carEnginePower: vItem19,
    carEnginePowerName: vItem19Name,
  });

vehiclePicker('zuv/views/business_opportunity/enginepower_list', {
  title: '发动机功率',
  fetch: (search) => call('/BusinessOpport/GetEnginePowerList', search),
  size: 10,
  hint: '请输入配置/配置说明',
  name: ['配置', 'vItem19'],
  facts: [['配置说明', 'vItem19Name']],
  answer,
  bar: (
    <Button
      kind="plain"
      onTap={() => {
        answer({});
        closeWindow();
      }}
    >
      取消发动机功率选择
    </Button>
  ),
});
