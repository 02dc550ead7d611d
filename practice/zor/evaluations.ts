/*
 * Answers the screens about how satisfied receivers were with the delivery of their vehicles.
 * `evaluated` narrows the vehicles to an organisation and some days, `answersOf` supplies the
 * answers of each, and the rest counts complaints by item, carrier, dealer or branch. Functions
 * that read the answers need a vehicle with a receipt, which `evaluated` ensures. Made-up answers
 * depend only on a vehicle's position in `vehicles`, so statistics, lists and details agree from
 * one request to the next.
 */
import type { Answered } from '../../src/zor/car_scan/services';
import { type Answers, done, refused } from '../server';
import { questions } from './scans';
import { carriers, monthDays, type Vehicle, vehicleOf, vehicles } from './story';

const numberOf = (vehicle: Vehicle) => vehicles.indexOf(vehicle);
/**
 * Vehicles are dealt out in turn: with four carriers, vehicle 6 belongs to the carrier at index 2.
 */
const carrierOf = (vehicle: Vehicle) => carriers[numberOf(vehicle) % carriers.length]!;

/** The receiver's answers. If nobody has given any in practice, they are made up, and most are satisfied. */
function answersOf(vehicle: Vehicle): Answered[] {
  const { answers } = vehicle.receipt!;
  if (answers.length) return answers as Answered[];
  return questions.map(({ vChild = [], ...question }, at) => {
    // Vehicle 5 at question 1 has the turn 10, and 10 % 7 is 3, so it complains if that question
    // has the type 02. At question 2 the turn is 15, which leaves 1, so it is satisfied.
    const turn = numberOf(vehicle) + at * 5;
    const complains = question.vType === '02' && turn % 7 === 3;
    // With no reasons to choose from, the index is NaN and the result undefined, so the complaint
    // is kept with empty reason fields.
    const reason = complains ? vChild[turn % vChild.length] : undefined;
    return {
      ...question,
      vChild,
      vSelect: complains ? '0' : '1',
      vSelectDetail: reason?.vChildID ?? '',
      vSelectDesc: reason?.vName ?? '',
      vContent: '',
    };
  });
}
const isComplaint = ({ vType, vSelect }: Answered) => vType === '02' && vSelect === '0';
const hasComplaint = (vehicle: Vehicle) => answersOf(vehicle).some(isComplaint);
/** The vehicles with a complaint about one item. */
const complainedOf = (all: Vehicle[], item: string) =>
  all.filter((vehicle) => answersOf(vehicle).some((one) => one.vName === item && isComplaint(one)));

/** The evaluated vehicles that an organisation may see, of some days. */
function evaluated({ vOrgType, vOrgID, vBeginDate, vEndDate }: Record<string, string>): Vehicle[] {
  // The maker ("01") and its offices ("02") see all of them. A dealer's single outlets are asked for with "03" too.
  const isOf: Record<string, (vehicle: Vehicle) => boolean> = {
    '03': ({ receipt }) => receipt!.place.dealer?.id === vOrgID || receipt!.place.id === vOrgID,
    '04': ({ receipt }) => receipt!.place.id === vOrgID,
    '05': ({ receipt }) => receipt!.place.dealer?.id === vOrgID,
    '06': (vehicle) => carrierOf(vehicle).id === vOrgID,
  };
  return vehicles.filter((vehicle) => {
    const { receipt } = vehicle;
    // In state 1 the receiver has still to answer.
    if (!receipt || receipt.status === 1) return false;
    const day = receipt.begun.slice(0, 10);
    // Both days are included. An organisation type that `isOf` does not list sees all vehicles of
    // these days.
    return day >= vBeginDate! && day <= vEndDate! && (isOf[vOrgType!]?.(vehicle) ?? true);
  });
}
const vehicleRow = (vehicle: Vehicle) => ({
  VWHJOBNO: vehicle.receipt!.number,
  VVIN: vehicle.vin,
  VPRODUCTNAME: vehicle.model.name,
  VPLACENAME: vehicle.receipt!.place.name,
  DRECEIVE: vehicle.receipt!.begun.slice(0, 16),
  VSATISFIED: hasComplaint(vehicle) ? '0' : '1',
});

/** Groups vehicles, with how many there are of each and how many of them with a complaint. */
function grouped(all: Vehicle[], keyOf: (vehicle: Vehicle) => Record<string, string | number>) {
  const groups = new Map<string, { key: object; members: Vehicle[] }>();
  for (const vehicle of all) {
    const key = keyOf(vehicle);
    // A Map compares objects by identity, so the key is turned into text. `keyOf` must therefore
    // give its fields in the same order for every vehicle, or one group would split in two.
    const name = JSON.stringify(key);
    groups.set(name, { key, members: [...(groups.get(name)?.members ?? []), vehicle] });
  }
  return [...groups.values()].map(({ key, members }) => ({
    ...key,
    NTOTAL: members.length,
    NBAD: members.filter(hasComplaint).length,
  }));
}
const unitOf = ({ receipt }: Vehicle) => {
  const { dealer, id, name } = receipt!.place;
  // Unit 2 is a dealer, 3 a conversion warehouse.
  return { NDEALERID: dealer?.id ?? id, VUNIT: dealer ? 2 : 3, VUNITNAME: dealer?.name ?? name };
};
const branchOf = ({ receipt }: Vehicle) => ({ NBRANCHID: receipt!.place.id, VBRANCHNAME: receipt!.place.name });
/**
 * Every item has the same total. A vehicle with complaints about two items counts under both, so
 * the bad ones may add up to more than the vehicles that complained.
 */
const items = (all: Vehicle[]) =>
  questions
    .filter(({ vType }) => vType === '02')
    .map(({ vName }) => ({
      VEVALUATEDESC: vName,
      NTOTAL: all.length,
      NBAD: complainedOf(all, vName).length,
    }));

/** How many of the receivers were satisfied, in per cent. */
const satisfaction = (all: Vehicle[]) =>
  all.length ? (all.filter((one) => !hasComplaint(one)).length * 100) / all.length : 0;

export default {
  zor: {
    '/CarCheckCount/GetEvaluateStatistic': (query) => {
      const found = evaluated(query);
      const complaints = new Map<string, number>();
      for (const { vName, vSelectDesc } of found.flatMap(answersOf).filter(isComplaint)) {
        const text = vSelectDesc ? `${vName}：${vSelectDesc}` : vName;
        complaints.set(text, (complaints.get(text) ?? 0) + 1);
      }
      const worst = [...complaints].sort((one, other) => other[1] - one[1]);
      // The five most frequent complaints are shown singly and the others as one sum: counts of 9,
      // 7, 5, 4, 3, 2 and 1 leave a rest of 3. These are answers, whereas the satisfied figure
      // counts vehicles.
      const rest = worst.slice(5).reduce((sum, [, count]) => sum + count, 0);
      const months = [5, 4, 3, 2, 1, 0].map((back) => monthDays(-back)[0].slice(0, 7));
      return done({
        indicatorList: found.length
          ? [
              { name: '满意', value: found.filter((one) => !hasComplaint(one)).length },
              ...worst.slice(0, 5).map(([tips, value], at) => ({ name: `不满意TOP${at + 1}`, value, tips })),
              ...(rest ? [{ name: '其他不满意评价项目', value: rest }] : []),
            ]
          : [],
        // The months' figures are made up: none lies above that of the whole period.
        satisfactionList: months.map((month, at) => {
          // The six months lose 0, 2.6, 5.2, 1.3, 3.9 and 0 points, so 90 gives 87.4 in the
          // second. The lower bound keeps a small or empty result from going below zero.
          const value = Math.max(0, satisfaction(found) - ((at * 7) % 5) * 1.3);
          return { month, value: value.toFixed(1), percent: `${value.toFixed(1)}%` };
        }),
      });
    },
    '/CarCheckCount/GetEvaluateList': ({ vQueryType, vQueryKey, ...query }) => {
      const found = evaluated(query);
      // A key goes before the query type: it asks for the vehicles behind one item, not for
      // groups.
      if (vQueryKey !== undefined) return done(null, complainedOf(found, vQueryKey).map(vehicleRow));
      if (vQueryType === '01') return done(null, items(found));
      if (vQueryType === '03')
        return done(
          null,
          grouped(found, (one) => ({ NTRUID: carrierOf(one).id, VTRUNAME: carrierOf(one).name })),
        );
      return done(null, grouped(found, vQueryType === '04' ? branchOf : unitOf));
    },
    '/CarCheckCount/GetEvaluateCarList': (query) => done(null, evaluated(query).map(vehicleRow)),
    '/CarCheckCount/GetEvaluateDetail': ({ vWHjobno }) => {
      const vehicle = vehicles.find(({ receipt }) => receipt?.number === String(vWHjobno));
      return vehicle ? done(null, answersOf(vehicle)) : refused('未找到该收车单！');
    },
    '/ScancodeAndCheck/WriteAppEvaluate': ({ VVIN }) => (vehicleOf(VVIN) ? done() : refused('未找到该车辆！')),
  },
} satisfies Answers;
