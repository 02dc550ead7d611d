/** Photographs a certificate. Its fields are stored first, then each of its pictures. */
import { columnsOf } from '../../common/certificates/certificates';
import { certificateForm, type Sheet, type SidePhoto, type Stored } from '../../common/certificates/form';
import { format } from '../../common/dates';
import { type Answer, type CallOptions, call } from '../../common/requests';
import { screen } from '../../common/screen';
import { certificateSettings } from '../zuv_app_settings';

declare module '../../common/windows' {
  interface Screens {
    'ocr/views/certificates_upload': object;
  }
}

/** How far the last save has come: a certificate whose pictures did not all get through is not stored twice. */
let begun: { record: string; reply: Stored; sent: SidePhoto[] } | undefined;

async function store({ type, form }: Sheet, photos: SidePhoto[], quiet: CallOptions): Promise<Answer<Stored>> {
  const data = { vCol01: type.code, ...columnsOf(form.now()) };
  const record = JSON.stringify(data);
  if (begun?.record !== record) {
    const answer = await call<Stored>('/OCR/SaveCertInfo', data, quiet);
    if (!answer.ok) return answer;
    begun = { record, reply: answer.reply, sent: [] };
  }
  const { reply, sent } = begun;
  let failed: Answer<Stored> | undefined;
  for (const photo of photos) {
    if (sent.some(({ base64 }) => base64 === photo.base64)) continue;
    const answer = await call<Stored>(
      '/FileAbout/UploadAttachmentFile',
      {
        vFileData: photo.base64,
        nMainId: reply.data.PKEY,
        vClass: type.sides[0]!.kind,
        vFileName: format(new Date(), 'yyyyMdhmsS'),
        vDesc: '',
      },
      quiet,
    );
    if (answer.ok) sent.push(photo);
    else failed ??= answer;
  }
  return failed ?? { ok: true, reply };
}

screen('ocr/views/certificates_upload', { settings: certificateSettings, ...certificateForm({ store }) });
