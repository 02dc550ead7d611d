import { ClausePage } from '../../common/launch/clause_page';
import { privacyPolicy } from '../../common/launch/clause_texts';
import { screen } from '../../common/screen';

declare module '../../common/windows' {
  interface Screens {
    'app/views/zrqh_privacy_clause': object;
  }
}

screen('app/views/zrqh_privacy_clause', {
  view: () => <ClausePage title="隐私条款" chapters={privacyPolicy('青衡')} />,
});
