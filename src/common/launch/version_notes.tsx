import './mine.css';
import { signal } from '@preact/signals';
import { phone } from '../phone';
import { call } from '../requests';
import { Card, Failed, Page, Waiting } from '../ui/pieces';

/** undefined while the notes are loading, null when they could not be loaded. */
const notes = signal<string | null | undefined>(undefined);
const installed = String(phone.windows.params.version ?? '');

/** Asks for what is new in the installed version of an edition: "01" the dealers', "02" the maker's. */
export async function getVersionMsg(vAppType: '01' | '02', completeurl?: string): Promise<void> {
  notes.value = undefined;
  const asked = { vAppType, vPlatForm: phone.device.platform, vVersion: installed };
  const answer = await call('/SysCommon/GetVersionDesc', asked, { completeurl });
  notes.value = answer.ok ? (answer.reply.data?.vAppVersionDesc ?? '') : null;
}

export const VersionNotes = ({ load }: { load: () => unknown }) => (
  <Page title="版本说明">
    <Card title={`版本 ${installed}`}>
      {notes.value === undefined && <Waiting />}
      {notes.value === null && <Failed onRetry={load} />}
      {notes.value && <p class="notes">{notes.value}</p>}
      {notes.value === '' && <p class="notes">此版本没有说明</p>}
    </Card>
  </Page>
);
