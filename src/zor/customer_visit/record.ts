import { batch, signal } from '@preact/signals';
import { dayText } from '../../common/dates';
import { phone } from '../../common/phone';
import { type CallOptions, call, showFirstFailure } from '../../common/requests';
import { asReceived } from '../../common/services';
import { getUserInfo } from '../../common/settings';
import { formDraft } from '../../common/ui/draft';
import { makeFields } from '../../common/ui/fields';
import { makeReading } from '../../common/ui/reading';
import { findIn, settle } from '../../common/ui/submit_old';
import { makeCosts } from './costs';
import { GetVisitQuestionnaireDetail, makeQuestionnaire } from './questionnaire';
import { getProvinces } from './region';
import type { CareVisit, Shot } from './services';
import { GetCustomerMaintenance, published } from './visit';

/** The day of the visit is that of its first save. */
export const dayOf = ({ VTATUS, DCAREACTIVITY }: CareVisit) => (VTATUS ? DCAREACTIVITY : dayText());

/** A care visit on its form: what was written, what it has cost, and the customer's answers. */
export function makeCareRecord(nDetailid: string) {
  const { fields, set, now } = makeFields({
    VVISITORTEL: '',
    GCJDM: '',
    VCUSOTHER1: '',
    VCUSOTHER2: '',
    VCARESUMMARY: '',
  });
  const costs = makeCosts();
  const questionnaire = makeQuestionnaire();
  const draft = formDraft({ ...fields, costs: costs.list, ...questionnaire.fields });

  /** Where and when the photo was taken; sent again with every save. */
  let shot: Shot = { vShotDate: '', vShotLocation: '', vLongitude: '', vLatitude: '' };
  const isAuthenticated = signal(false);

  let told = '';
  const reading = makeReading(
    async () => {
      const failure = showFirstFailure();
      const answer = await GetCustomerMaintenance(nDetailid, { failure });
      if (!answer.ok) return;
      const [visit] = answer.reply.datalist ?? [];
      if (!visit) return { costs: [] };
      const { VCUSCODE: vCusCode, VCUSLEVEL: vCusLevel, VACTIVITYLEVEL = '' } = visit;
      const asked = { vID: nDetailid, vCusCode, vCusLevel };
      const [questions] = await Promise.all([
        GetVisitQuestionnaireDetail(asked, { failure }),
        costs.getInvinceData(VACTIVITYLEVEL, failure),
        getProvinces(failure),
      ]);
      const costRows = (answer.reply.datalist1 ?? []).map(asReceived);
      return { visit, costs: costRows, asked, questions: questions.ok ? (questions.reply.data ?? {}) : undefined };
    },
    ({ visit, costs: rows, asked, questions }) => {
      if (!visit) return;
      const { VVISITORTEL = '', GCJDM = '', VCUSOTHER1 = '', VCUSOTHER2 = '', VCARESUMMARY = '' } = visit;
      batch(() => {
        set({ VVISITORTEL, GCJDM, VCUSOTHER1, VCUSOTHER2, VCARESUMMARY });
        isAuthenticated.value = visit.VFLAG === '1';
        costs.show(rows, visit.NBUDGET);
        if (questions) questionnaire.show(asked, questions);
        draft.start(visit.ID2, visit.DTSTAMP);
      });
      // Each save reads the visit again; what he knows already is not told again.
      if (questions?.mdmMsg && questions.mdmMsg !== told) phone.dialogs.toast(questions.mdmMsg);
      told = questions?.mdmMsg ?? told;
    },
  );
  /** Reads it again; what has been typed stays. */
  const renew = () => draft.renew(reading.load);
  const visitNow = () => reading.data.peek()?.visit ?? {};

  const sendVisit = (vStatus: '02' | '03', options: CallOptions) => {
    const visitData = {
      ...asReceived(visitNow()),
      ...now(),
      VVISITORNAME: getUserInfo().username,
      DCAREACTIVITY: dayOf(visitNow()),
      NBUDGET: costs.total.peek(),
      VFLAG: isAuthenticated.peek() ? '1' : '0',
    };
    return call('/CustomerVisit/SaveCustomer', { visitData, ...costs.toSend(), ...shot, vStatus }, options);
  };
  /** Answers go first: a visit is never stored without them. */
  async function sendAll(vStatus: '02' | '03', quiet: CallOptions) {
    if (vStatus === '03' && !questionnaire.isChanged()) return sendVisit(vStatus, quiet);
    const answered = await questionnaire.saveVisitQuestionnaire(quiet);
    return answered.ok ? sendVisit(vStatus, quiet) : answered;
  }
  /** Whether the service has the answers and the visit as they stand here. */
  async function isStored(quiet: CallOptions) {
    const isAnswered = await questionnaire.isStored(quiet);
    if (!isAnswered) return isAnswered;
    return findIn(GetCustomerMaintenance(nDetailid, quiet), ({ datalist, datalist1 }) => {
      const { VTATUS, ...visit } = datalist?.[0] ?? {};
      const isSame = Object.entries(now()).every(([name, text]) => (visit[name as keyof typeof visit] ?? '') === text);
      return !!VTATUS && isSame && costs.isSame(datalist1 ?? []);
    });
  }

  return {
    fields,
    set,
    now,
    costs,
    questionnaire,
    draft,
    isAuthenticated,
    reading,
    renew,
    visitNow,
    sendAll,
    isStored,
    isPublished: (quiet: CallOptions) =>
      findIn(GetCustomerMaintenance(nDetailid, quiet), ({ datalist }) => datalist?.[0]?.VTATUS === published),
    /** Tells the service of the visit's new photo. */
    report(photo: Shot) {
      shot = photo;
      const { ID2 = '', DTSTAMP = '' } = visitNow();
      return settle({
        post: (quiet) => call('/CustomerVisit/UpdPhoto', { ...shot, vId: ID2, dtstamp: DTSTAMP }, quiet),
        look: 'send again',
      });
    },
  };
}
