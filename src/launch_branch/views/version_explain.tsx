import { getVersionMsg, VersionNotes } from '../../common/launch/version_notes';
import { screen } from '../../common/screen';
import { makeReading } from '../../common/ui/reading';
import { branchSettings } from '../branch_app_settings';

declare module '../../common/windows' {
  interface Screens {
    'launch_branch/views/version_explain': { params: { version: string } };
  }
}

const notes = makeReading(() => getVersionMsg('01'));

screen('launch_branch/views/version_explain', {
  settings: branchSettings,
  initLoading: notes.load,
  view: () => <VersionNotes of={notes} />,
});
