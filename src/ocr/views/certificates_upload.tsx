/** Photographs a certificate. Its fields are stored first, then each of its pictures. */
import { type Column, columnsOf, readingOf } from '../../common/certificates/certificates';
import { certificateForm, type Sheet, type SidePhoto, type Stored } from '../../common/certificates/form';
import { finder } from '../../common/certificates/stored';
import { format } from '../../common/dates';
import { type Answer, type CallOptions, call } from '../../common/requests';
import { screen } from '../../common/screen';
import { settle } from '../../common/ui/submit_old';
import { certificateSettings } from '../zuv_app_settings';

declare module '../../common/windows' {
  interface Screens {
    'ocr/views/certificates_upload': object;
  }
}

interface Begun {
  record: string;
  find: ReturnType<typeof finder>;
  reply?: Stored;
  sent: SidePhoto[];
}
/** How far the last save has come: a certificate whose pictures did not all get through is not stored twice. */
let begun: Begun | undefined;

async function store({ type, form }: Sheet, photos: SidePhoto[]): Promise<Answer<Stored>> {
  const certificate: Record<Column, string> = { vCol01: type.code, ...columnsOf(form.now()) };
  const record = JSON.stringify(certificate);
  const isTried = begun?.record === record;
  if (!isTried) begun = { record, find: finder(type.code, certificate.vCol06), sent: [] };
  const save = begun!;
  if (!save.reply) {
    const { post, look } = save.find;
    const send = (quiet: CallOptions) => post((quiet) => call('/OCR/SaveCertInfo', certificate, quiet), quiet);
    const answer = await settle({ post: send, look, needs: ({ data }) => data?.PKEY }, isTried);
    if (!answer.ok) return answer;
    save.reply = answer.reply;
  }
  const { reply, sent, find } = save;
  let failed: Answer<Stored> | undefined;
  for (const photo of photos) {
    if (sent.some(({ base64 }) => base64 === photo.base64)) continue;
    const picture = {
      vFileData: photo.base64,
      nMainId: reply.data?.PKEY,
      vClass: type.sides[0]!.kind,
      vFileName: format(new Date(), 'yyyyMdhmsS'),
      vDesc: '',
    };
    const answer = await settle<object>({
      post: (quiet) => call('/FileAbout/UploadAttachmentFile', picture, quiet),
      look: (quiet) => find.hasPictures(reply, sent.length + 1, quiet),
    });
    if (answer.ok) sent.push(photo);
    else failed ??= answer;
  }
  return failed ?? { ok: true, reply };
}

screen('ocr/views/certificates_upload', {
  settings: certificateSettings,
  ...certificateForm({
    types: readingOf('07', 'vCol07', 'endDate'),
    byHand: true,
    store: (sheet, photos) => ({
      async post() {
        const answer = await store(sheet, photos);
        // Each step has found out its own end already; the next tap goes on from there.
        return answer.ok ? answer : { ...answer, end: 'refused' };
      },
      look: 'send again',
    }),
  }),
});
