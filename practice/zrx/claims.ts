import type { Sent } from '../../src/common/services';
import { deals } from '../../src/zrx/claims/rules';
import { type Answers, done, refused } from '../server';
import { dayAgo } from '../world';
import { approvers, type Claim, claims, isStale, levelOf, momentAgo, newStamp, stale, told } from './story';

const statuses: Record<string, string> = {
  10: '待一级审核',
  15: '已退回',
  20: '待二级审核',
  30: '待三级审核',
  40: '待四级审核',
  50: '待五级审核',
  55: '已拒绝',
  60: '审核通过',
  70: '已结算',
  90: '已作废',
};
const types: Record<string, string> = { '01': '质量索赔', '02': '配件索赔' };
const entries = (names: Record<string, string>) =>
  Object.entries(names).map(([VDICTCHILD, VDICTCHILDNAME]) => ({ VDICTCHILD, VDICTCHILDNAME }));
const dictionaries: Record<string, object[]> = {
  IMPCLMSTATUS: entries(statuses),
  SPECIALCLMSTATUS: entries(statuses),
  IMPBILLTYPE: entries(types),
  SPEBILLTYPE: entries({ '01': '客户关怀', '02': '超保补偿' }),
};

const recordOf = (claim: Claim) => ({
  ...told(claim),
  VFINISHSTATENAME: statuses[claim.state],
  VMAJORNAME: types[claim.type],
  VFAULTDESC: claim.fault,
  NESTIMATEAMT: claim.estimate,
  NVALUE: Math.round(claim.estimate * 0.8),
  NMILEAGE: 86000 + (Number(claim.id) % 900) * 37,
  DPROD: momentAgo(420),
  DSALE: momentAgo(380),
  [claim.kind === 'major' ? 'DFAULTTIME' : 'DFAULT']: claim.asked,
  NADTPSN: claim.closed?.id,
  ...Object.fromEntries(
    Object.entries(claim.levels).flatMap(([level, { id, day }]) => [
      [`NADT${level}`, id],
      [`VADT${level}NAME`, approvers[id]?.name],
      [`DADT${level}`, day],
    ]),
  ),
});

const levelsOf = (user: string) => approvers[user]?.levels ?? [];
export const waitingFor = (user: string, kind: Claim['kind']) =>
  claims.filter((claim) => claim.kind === kind && levelsOf(user).includes(levelOf(claim.state)));
const byDefault =
  (kind: Claim['kind']) =>
  ({ V_OPERATORID = '' }: { V_OPERATORID?: string }) =>
    done({ vlevel: String(levelsOf(V_OPERATORID)[0] ?? '') }, waitingFor(V_OPERATORID, kind).map(recordOf), {
      datalist1: levelsOf(V_OPERATORID).map((VLEVEL) => ({ VLEVEL })),
    });

/** Several codes come as one text, quoted as in a database query: `01','02`. */
const codes = (text = '') => text.split("','").filter(Boolean);
/** A search for a level finds the claims that this level has yet to decide. */
const filtered =
  (kind: Claim['kind']) =>
  ({ V_DBEGIN, VFINISHSTATE, VMAJOR, VLEVEL }: Sent<'/ZRXService/getMajorClaims'>) => {
    const among = (text: string | undefined, code: string) => !codes(text).length || codes(text).includes(code);
    const found = claims.filter(
      (claim) =>
        claim.kind === kind &&
        (!V_DBEGIN || claim.asked.slice(0, 10) >= dayAgo(Number(V_DBEGIN))) &&
        among(VFINISHSTATE, claim.state) &&
        among(VMAJOR, claim.type) &&
        // A claim that is decided waits for no level: it is found by its state.
        (among(VLEVEL, String(levelOf(claim.state))) || (VFINISHSTATE && !levelOf(claim.state))),
    );
    return done(null, found.map(recordOf));
  };
const detail = ({ V_ID }: { V_ID: string }) => {
  const found = claims.find(({ id }) => id === V_ID);
  return found ? done(null, [recordOf(found)]) : refused('没有此索赔');
};

function decide({ P_NBILLID, P_VDEAL, P_NREPLYAMT, P_TSTAMP_IN, P_NOPRT }: Sent<'/ZRXService/updMajorClaims'>) {
  const claim = claims.find(({ id }) => id === P_NBILLID);
  if (!claim) return refused('没有此索赔');
  if (isStale(claim, P_TSTAMP_IN)) return refused(stale);
  if (Number(P_NREPLYAMT) > claim.estimate) return refused('批复金额不能超过估算金额！');
  const level = levelOf(claim.state);
  if (P_VDEAL === deals.cancel) {
    if (claim.closed) claim.state = claim.closed.from;
    else {
      const latest = Number(claim.state) / 10 - 1;
      delete claim.levels[latest];
      claim.state = `${latest}0`;
    }
    claim.closed = undefined;
  } else if (!levelsOf(P_NOPRT).includes(level)) return refused('权限不足！');
  else if (P_VDEAL === deals.examine) {
    claim.levels[level] = { id: P_NOPRT, day: momentAgo(0) };
    claim.state = `${level + 1}0`;
  } else {
    claim.closed = { id: P_NOPRT, from: claim.state };
    claim.state = P_VDEAL === deals.refuse ? '55' : '15';
  }
  claim.stamp = newStamp();
  return done();
}

export default {
  zrx: {
    '/SysCommon/GetDictionaryByCode': ({ vDict }) => done(null, dictionaries[vDict] ?? []),
    '/ZRXService/getDefaultMajorClaims': byDefault('major'),
    '/ZRXService/getMajorClaims': filtered('major'),
    '/ZRXService/getMajorClaimsById': detail,
    '/ZRXService/updMajorClaims': decide,
    '/ZRXService/getDefaultGoodwillClaims': byDefault('goodwill'),
    '/ZRXService/getGoodwillClaims': filtered('goodwill'),
    '/ZRXService/getGoodwillClaimsById': detail,
    '/ZRXService/updGoodwillClaims': decide,
  },
} satisfies Answers;
