import { getVersionMsg, VersionNotes } from '../../common/launch/version_notes';
import { screen } from '../../common/screen';
import { branchSettings } from '../branch_app_settings';

declare module '../../common/windows' {
  interface Screens {
    'launch_branch/views/version_explain': { params: { version: string } };
  }
}

const load = () => getVersionMsg('01');

screen('launch_branch/views/version_explain', {
  settings: branchSettings,
  initLoading: load,
  view: () => <VersionNotes load={load} />,
});
