import { getVersionMsg, VersionNotes } from '../../common/launch/version_notes';
import { screen } from '../../common/screen';
import { makeReading } from '../../common/ui/reading';
import { mfrsSettings } from '../mfrs_app_settings';

declare module '../../common/windows' {
  interface Screens {
    'launch_mfrs/views/version_explain': { params: { version: string } };
  }
}

const notes = makeReading(() => getVersionMsg('02'));

screen('launch_mfrs/views/version_explain', {
  settings: mfrsSettings,
  initLoading: notes.load,
  view: () => <VersionNotes of={notes} />,
});
