import { batch, signal } from '@preact/signals';
import { dayText } from '../../common/dates';
import { type CallOptions, call, showFirstFailure } from '../../common/requests';
import { asReceived } from '../../common/services';
import { getUserInfo } from '../../common/settings';
import { makeFields } from '../../common/ui/fields';
import { makeReading, type Reading } from '../../common/ui/reading';
import { findIn, newStamp, settle } from '../../common/ui/submit';
import { gistOf, makeCosts } from './costs';
import { makeQuestionnaire } from './questionnaire';
import { getProvinces } from './region';
import type { CareVisit, CostRow, Shot } from './services';
import { GetCustomerMaintenance } from './visit';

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

  /** Where and when the photo was taken; sent again with every save. */
  let shot: Shot = { vShotDate: '', vShotLocation: '', vLongitude: '', vLatitude: '' };
  const isAuthenticated = signal(false);

  const reading: Reading<{ visit?: CareVisit; rows: readonly CostRow[] }> = makeReading(
    async () => {
      const failure = showFirstFailure();
      const answer = await GetCustomerMaintenance(nDetailid, { failure });
      if (!answer.ok) {
        // After a save, nothing can go on from the former stamp and ids.
        reading.data.value = undefined;
        return;
      }
      const { datalist: [visit] = [], datalist1 = [] } = answer.reply;
      if (visit)
        await Promise.all([
          questionnaire.load({ vID: nDetailid, vCusCode: visit.VCUSCODE, vCusLevel: visit.VCUSLEVEL }, failure),
          costs.getInvinceData(visit.VACTIVITYLEVEL ?? '', failure),
          getProvinces(failure),
        ]);
      return { visit, rows: datalist1.map(asReceived) };
    },
    ({ visit, rows }) => {
      if (!visit) return;
      const { VVISITORTEL = '', GCJDM = '', VCUSOTHER1 = '', VCUSOTHER2 = '', VCARESUMMARY = '' } = visit;
      batch(() => {
        set({ VVISITORTEL, GCJDM, VCUSOTHER1, VCUSOTHER2, VCARESUMMARY });
        isAuthenticated.value = visit.VFLAG === '1';
        costs.show(rows, visit.NBUDGET);
      });
    },
  );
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
  const stored = (quiet: CallOptions) =>
    findIn(
      GetCustomerMaintenance(nDetailid, quiet),
      ({ datalist, datalist1 = [] }) => datalist?.[0] && { ...datalist[0], costs: gistOf(datalist1) },
    );

  return {
    fields,
    set,
    now,
    costs,
    questionnaire,
    isAuthenticated,
    reading,
    visitNow,
    /** For `submit`: saves the visit ("02"), or publishes it ("03"). */
    write: (vStatus: '02' | '03') => ({
      /** Answers go first: a visit is never stored without them. */
      async post(quiet: CallOptions) {
        if (vStatus === '03' && !questionnaire.isChanged()) return sendVisit(vStatus, quiet);
        const answered = await questionnaire.saveVisitQuestionnaire(quiet);
        return answered.ok ? sendVisit(vStatus, quiet) : answered;
      },
      proof: newStamp(stored, 'DTSTAMP', {
        ...now(),
        DTSTAMP: visitNow().DTSTAMP,
        VTATUS: vStatus,
        costs: gistOf(costs.list.peek()),
      }),
    }),
    /** Tells the service of the visit's new photo. */
    report(photo: Shot) {
      shot = photo;
      const { ID2 = '', DTSTAMP = '' } = visitNow();
      return settle({
        post: (quiet) => call('/CustomerVisit/UpdPhoto', { ...shot, vId: ID2, dtstamp: DTSTAMP }, quiet),
        proof: 'send again',
      });
    },
  };
}
