/** @outside The two kinds of outlet, to choose between. */
import { signal } from '@preact/signals';
import { screen } from '../../../common/screen';
import { Page, Tabs } from '../../../common/ui/pieces';

declare module '../../../common/windows' {
  interface Screens {
    'zuv/views/spare_center/center_login': object;
  }
}

const kind = signal<'branch' | 'centre'>('branch');

screen('zuv/views/spare_center/center_login', {
  view: () => (
    <Page
      title="网点登录"
      top={
        <Tabs
          active={kind}
          tabs={[
            { key: 'branch', name: '二网' },
            { key: 'centre', name: '备品中心' },
          ]}
        />
      }
    />
  ),
});
