import { type Answers, done, refused } from '../server';
import { people } from '../world';
import { menus, tasks } from './bills';
import { classesFor, pictureClasses, stateNames } from './story';

/** Sorted by code: JavaScript itself lists a key like "22" before "01". */
const billStates = Object.entries(stateNames)
  .sort()
  .map(([vCode, vName]) => ({ vCode, vName }));

export default {
  crm: {
    '/BillTest/GetUserInfo': ({ vUserID }) => {
      const person = people.find(({ id }) => id === vUserID);
      if (!person) return refused('没有此用户');
      return done(null, null, {
        vData: {
          // The user's id at this service, which isn't the one he signs in with.
          nOperatorID: `5${person.id}`,
          vLoginKey: `practice-${person.id}`,
          vToken: `practice-${person.id}`,
          vUserName: person.name,
        },
        vDataList: [{ vTransCode: 'APP_ZR_BILL' }, { vTransCode: 'APP_ZR_STATION' }],
        vDataList2: Object.keys(pictureClasses).map((vServiceType) => ({
          vServiceType,
          vPicClassList: classesFor(vServiceType, person.id),
        })),
        vDataList4: billStates,
      });
    },
    // Asked for when the phone has lost what the sign-in brought.
    '/SysCommon/GetDictionaryByCode': ({ vDict }) => {
      const [, kind] = /^REZUPicClass(\d)$/.exec(vDict) ?? [];
      return done(null, kind ? (pictureClasses[kind] ?? []) : billStates);
    },
    '/BillTest/QueryTipNum': () =>
      done(null, null, {
        vDataList: [{ vTransCode: 'APP_ZR_BILL_01', nNum: menus.reduce((sum, menu) => sum + tasks(menu).length, 0) }],
      }),
    '/BillTest/UploadException': () => done(),
  },
} satisfies Answers;
