import { dayText } from '../../src/common/dates';
import { type Answers, done, refused } from '../server';
import { dealers } from '../world';
import { about, activities, activityForms, activityItems, type PracticeActivity } from './activities';
import { dictionaryName } from './dictionaries';
import { compact, officeOf } from './story';

/** The plans behind the market activities: their dealers make them, their offices review them. */

const today = dayText();
/** Each plan's state, a code of the dictionary "MARKETPICTURE". Photos that the user sends later don't change it. */
const states = new Map(
  activities.map((activity) => [activity, activity.photosSent ? '30' : activity.begin > today ? '01' : '10']),
);
const stateOf = (activity: PracticeActivity) => {
  const VSTATE = states.get(activity)!;
  return { VSTATE, VSTATENAME: dictionaryName('MARKETPICTURE', VSTATE) };
};
/** A plan is handed in some days before its activity. */
const handedIn = ({ begin }: PracticeActivity) => dayText(-10, new Date(begin));
/** How many plans wait for an office, or for all of them. */
export const plansToReview = (office: string) =>
  activities.filter((one) => states.get(one) === '01' && (!office || officeOf(one.dealer).id === office)).length;
/** A month as plans name it, such as "202603". */
const monthOf = (day: string) => compact(day).slice(0, 6);
const planNumber = (month: string, dealerId: string, at: number) => `GH${month}${dealerId.slice(-2)}${at + 1}`;

const rows = (
  asked: { vBeginDate: string; vEndDate: string; vBillNO: string },
  isWanted: (one: PracticeActivity) => boolean,
) =>
  activities
    .filter((one) => isWanted(one) && handedIn(one) >= asked.vBeginDate && handedIn(one) <= asked.vEndDate)
    .filter(({ number }) => number.includes(asked.vBillNO))
    .sort((one, other) => (one.begin < other.begin ? 1 : -1))
    .map((one) => ({
      VBILLNO: one.number,
      VLEVELNAME: one.levelName,
      VACTIVITYFORM: one.form,
      VMEETADDR: one.place,
      VPLANBEGINDATE: one.begin,
      VPLANENDDATE: one.end,
      VDEALERNAME: one.dealer.name,
      ...stateOf(one),
    }));

const plan = (one: PracticeActivity) => ({
  VBILLNO: one.number,
  VLEVELNAME: one.levelName,
  VACTIVITYFORM: one.form,
  VMEETADDR: one.place,
  VDEALERNAME: one.dealer.name,
  VDEALERCODE: one.dealer.code,
  VDEPTNAME: '市场推广部',
  VDEPTCODE: 'M02',
  VPLANBEGINDATE: one.begin,
  VPLANENDDATE: one.end,
  VMANAGER: one.manager,
  VMOBILE: one.mobile,
  PERSONCOUNT: one.expenses.attendance || 40,
});

export default {
  zor: {
    '/MarketActivity/GetActivityStateList': () =>
      done(
        null,
        ['01', '10', '15', '30'].map((vCode) => ({ vCode, vName: dictionaryName('MARKETPICTURE', vCode) })),
      ),
    '/MarketActivity/GetActivityList': (asked) =>
      done(
        null,
        rows(
          asked,
          (one) =>
            (!asked.vPlanStatus || states.get(one) === asked.vPlanStatus) &&
            (!asked.vZorDealerId || one.dealer.id === asked.vZorDealerId),
        ),
      ),
    '/MarketActivity/GetActivityDetail': about((one) => {
      // The practice reviewers judge an activity as soon as its photos are sent.
      const isReviewed = one.photosSent;
      const { costs, invoices, proofs } = one.expenses;
      const { VSTATE: VCHECKSTATE, VSTATENAME: VCHECKSTATENAME } = stateOf(one);
      const review = {
        NORGPOINT: 90,
        NFINORGAMT: 7600,
        VORGREMARK: '现场布置规范，客户到场较多。',
        NMARPOINT: 88,
        NFINMARAMT: 7200,
        VMARREMARK: '建议增加试驾环节。',
      };
      return done({
        detail: {
          ...plan(one),
          SIGNEDCOUNT: one.signed.length,
          VACTIVITYAIM: one.aim,
          VCHECKSTATE,
          VCHECKSTATENAME,
          ...(isReviewed && review),
          NACTUAL: costs.reduce((sum, { NAMT }) => sum + Number(NAMT), 0),
        },
        scoreList: isReviewed
          ? activityItems.map(({ ITEMNAME }, at) => ({ VITEMNAME: ITEMNAME, NORGPOINT: 24 - at, NMARPOINT: 22 }))
          : [],
        amountList: costs,
        billImgList: invoices,
        billImgList2: proofs,
        imgList: one.photos.map((photo) => ({
          ...photo,
          VITEMNAME: activityItems.find(({ ITEMID }) => ITEMID === photo.VITEMID)?.ITEMNAME,
        })),
      });
    }),

    '/MarketActivity/GetProjectList': ({ vZorDealerId, vBillNO, vBeginDate, vEndDate }) => {
      // The phone asks for one month or two, so there is none in between.
      const months = [...new Set([vBeginDate, vEndDate])];
      const planned = dealers
        .filter(({ id }) => !vZorDealerId || id === vZorDealerId)
        .flatMap((dealer) =>
          months.flatMap((VPLANYM) =>
            activityForms.slice(0, 3).map((VACTIVITYFORM, at) => {
              const VSTATE = VPLANYM > monthOf(today) ? '01' : '30';
              return {
                VBILLNO: planNumber(VPLANYM, dealer.id, at),
                VPLANYM,
                VACTIVITYFORM,
                VSTATE,
                VDEALERNAME: dealer.name,
                VSTATENAME: dictionaryName('MARKETPICTURE', VSTATE),
              };
            }),
          ),
        );
      return done(
        null,
        planned.filter(({ VBILLNO }) => VBILLNO.includes(vBillNO)),
      );
    },

    '/MarketActivity/GetActivityCheckList': (asked) =>
      done(
        null,
        rows(asked, ({ dealer }) => !asked.vOrgan || officeOf(dealer).id === asked.vOrgan),
      ),
    '/MarketActivity/GetActivityCheckDetail': about((one) => {
      const month = monthOf(one.begin);
      return done({
        ...plan(one),
        VPLANYM: month,
        VMKTPLANNO: planNumber(month, one.dealer.id, 0),
        ...stateOf(one),
        NCARQTY: 3,
        NUSERQTY: 40,
        VACTIVITYTYPE: '线下活动',
        NAMT: 8600,
        VREASONS: one.aim,
        NAUDITAMT: states.get(one) === '01' ? '' : 8000,
        TOTALNAMT: 8600,
        VSHOWBEGINDATE: one.begin,
        VSHOWENDDATE: one.end,
        NMILEAGE: 35,
        VPLACE: one.place,
      });
    }),
    '/MarketActivity/UpdateActivityState': about((one, { vCheckResult }) => {
      if (states.get(one) !== '01') return refused('该计划已审核，不能重复审核！');
      // "01" approves the plan, "02" sends it back.
      states.set(one, vCheckResult === '01' ? '10' : '15');
      return done();
    }),
  },
} satisfies Answers;
