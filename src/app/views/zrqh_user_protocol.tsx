import { ClausePage } from '../../common/launch/clause_page';
import { userAgreement } from '../../common/launch/clause_texts';
import { screen } from '../../common/screen';

declare module '../../common/windows' {
  interface Screens {
    'app/views/zrqh_user_protocol': object;
  }
}

screen('app/views/zrqh_user_protocol', {
  view: () => <ClausePage title="用户协议" chapters={userAgreement('青衡')} />,
});
