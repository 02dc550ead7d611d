import {
  type Customer,
  customers,
  dealers,
  dice,
  models,
  type Person,
  people,
  pick,
  type VehicleModel,
} from '../world';
import { dictionaries } from './dictionaries';

/**
 * What the dealer-sales service remembers: a lead comes in, is handed out, confirmed and followed up, becomes an
 * opportunity with its tracking records, photos and voice notes, and then an order. Each screen's answers are made from
 * these records, so that what one screen saves is seen on the next.
 */

export interface Lead {
  id: string;
  number: string;
  customer: Customer;
  /** What the customer asked about. */
  intent: string;
  model: VehicleModel;
  /** Code in "VFromCode4". */
  source: string;
  stars: number;
  returning: boolean;
  state: 'new' | 'assigned' | 'valid' | 'invalid' | 'turnedOut' | 'failed' | 'won';
  specialist?: Person;
  received: Date;
  assigned?: Date;
  confirmed?: Date;
  /** A decision that waits for, or has had, its audit. */
  decision?: { reason: string; note: string; audited?: Date; province?: string; city?: string };
  plans: Plan[];
  stamp: string;
}
/** A follow-up of a lead, in the fields of the plan form. */
export type Plan = Record<string, any> & { ID: string; DTstamp: string };

export interface Opportunity {
  id: string;
  /** The form's record as it was last saved. */
  record: Record<string, any>;
  customer: Customer;
  model?: VehicleModel;
  seller: Person;
  created: Date;
  updated: Date;
  visits: number;
  tracks: Track[];
  photos: Photo[];
  notes: VoiceNote[];
  order?: Order;
  stamp: string;
}
export interface Track {
  id: string;
  planned: Date;
  /** Code in "ACCWAY". */
  way: string;
  aim: string;
  followed?: Date;
  remark: string;
  /** "02": after this follow-up the next one has to be planned. */
  kind: string;
  /** The number of the market activity that it belongs to, if any. */
  planNumber: string;
  stamp: string;
}
export interface Photo {
  id: string;
  /** The attachment's class. */
  kind: string;
  remark: string;
  created: Date;
  stamp: string;
}
export interface VoiceNote {
  id: string;
  name: string;
  seconds: number;
  created: Date;
}
export interface Order {
  id: string;
  number: string;
  state: string;
  /** The form's record as it was last saved. */
  record: Record<string, any>;
  ordered: Date;
  photos: Photo[];
  stamp: string;
}

let last = 50000;
export const newId = () => String(++last);
/** A record's update stamp: another one after every change. */
export const newStamp = () => `${new Date().toISOString().slice(0, 19).replace('T', ' ')}.${String(++last).slice(-3)}`;
/** So many days from now, each at a minute of its own. */
export const daysFrom = (days: number, hour = 9) => {
  const at = new Date();
  at.setDate(at.getDate() + days);
  // More than eight days ago the minute can be negative: then it counts back from the hour.
  at.setHours(hour, (days * 7 + 60) % 60, 0, 0);
  return at;
};

export const home = dealers[0]!;
export const staff = people.filter(({ dealer, kind }) => dealer === home && kind === 'dealer');
/** One of the staff, to choose from. */
export const choiceOf = ({ id, name }: Person) => ({ iD: id, vPersonName: name });
const roll = dice(21);
const wishes = ['想了解分期方案', '问国六排放是否满足', '对比同级油耗', '要尽快提车', '有旧车要置换', '询问保养费用'];

const states: Lead['state'][] = [
  'new',
  'new',
  'new',
  'assigned',
  'assigned',
  'valid',
  'valid',
  'failed',
  'invalid',
  'turnedOut',
];
export const leads: Lead[] = customers.slice(0, 60).map((customer, at) => {
  const state = pick(states, roll());
  const day = -Math.floor(roll() * 25) - 1;
  const model = pick(models, roll());
  const isDecided = state === 'invalid' || state === 'failed' || state === 'turnedOut';
  return {
    id: newId(),
    number: `XS${202600000 + at}`,
    customer,
    intent: `${model.name}，${pick(wishes, roll())}`,
    model,
    source: pick(dictionaries.VFromCode4!, roll()).vDictChild,
    stars: Math.floor(roll() * 6),
    returning: roll() < 0.25,
    state,
    specialist: state === 'new' ? undefined : pick(staff, roll()),
    received: daysFrom(day),
    assigned: state === 'new' ? undefined : daysFrom(day, 11),
    confirmed: state === 'new' || state === 'assigned' ? undefined : daysFrom(day + 1),
    decision: isDecided
      ? {
          reason: '01',
          note: '客户明确表示暂不考虑',
          province: '河北省',
          city: '石家庄市',
          audited: at % 4 ? undefined : daysFrom(day + 1, 16),
        }
      : undefined,
    plans: [],
    stamp: newStamp(),
  };
});

/** Sex, as the dictionary has it. */
export const sexOf = ({ name }: Customer) => (/丽华|玉兰|秀英/.test(name) ? '0' : '1');
/** The lead sources of a customer who came from an activity of the official account. */
const fromActivity = { vFromOne: 'OFF', vFromTwo: 'F4', vFromThree: 'F41', vFromFour: 'F4101' };
/** The number of the activity that the customer came from, if any. */
export const activityOf = ({ record }: Opportunity) => (record.vFromFour === fromActivity.vFromFour ? 'GZH202603' : '');

/** How likely a deal is, as a code: "01" stands for 25 %, "04" for 100 %. */
const rates = ['', '01', '02', '02', '03', '04'];
export const opportunities: Opportunity[] = customers.slice(40, 96).map((customer, at) => {
  const model = pick(models, roll());
  // Squared, so that the first of the staff has the most: roads and tools sign in as him.
  const seller = pick(staff, roll() ** 2);
  const rate = pick(rates, roll());
  const id = newId();
  const day = -Math.floor(roll() * 40) - 2;
  return {
    id,
    record: {
      vCusID: id,
      vCus: `KH${30000 + at}`,
      vCusName: customer.name,
      vMobile: customer.phone,
      vSex: sexOf(customer),
      vTouch: pick(['01', '02', '03', '04'], roll()),
      vWorkCompany: customer.firm,
      vHopeDegree: customer.level,
      vSta: '00',
      vBusinessDealRate: rate,
      nCount: 1 + Math.floor(roll() * 3),
      dEstimateBuyDate: '',
      nSalorID: seller.id,
      nSaleTypeID: model.id,
      nProdid: rate ? model.id : '',
      cTerminalCustomer: 1,
      ...(at % 8 === 3 && fromActivity),
    },
    customer,
    model,
    seller,
    created: daysFrom(day),
    updated: daysFrom(Math.floor(day / 2), 15),
    visits: Math.floor(roll() * 4),
    // The first plan is still open.
    tracks: Array.from({ length: Math.floor(roll() * 5) }, (_, turn) => ({
      id: newId(),
      planned: daysFrom(turn === 0 ? Math.floor(roll() * 10) - 3 : day + turn * 3),
      way: pick(['01', '02', '03', '04'], roll()),
      aim: pick(['确认购车时间', '邀约到店看车', '介绍金融方案', '了解竞品报价'], roll()),
      followed: turn === 0 ? undefined : daysFrom(Math.min(day + turn * 3, -1), 16),
      remark: turn === 0 ? '' : pick(['客户较满意，约下周到店', '需与家人商量', '价格还要再谈', '已发配置单'], roll()),
      kind: turn === 0 && at % 4 === 0 ? '02' : '01',
      planNumber: '',
      stamp: newStamp(),
    })),
    photos: [],
    notes: [],
    stamp: newStamp(),
  };
});
// A customer who came from an activity has had a follow-up for it (way "102"), with the activity's number.
for (const one of opportunities)
  if (activityOf(one) && one.tracks[1]) Object.assign(one.tracks[1], { way: '102', planNumber: activityOf(one) });
// One customer wants a second truck, of another kind.
const first = opportunities.find(({ record }) => record.vBusinessDealRate === '02')!;
const second = { ...first, id: newId(), model: models[7], tracks: [], photos: [], notes: [], stamp: newStamp() };
second.record = { ...first.record, vCusID: second.id, nSaleTypeID: models[7]!.id, nProdid: '', vBusinessDealRate: '' };
opportunities.push(second);
// He has been called about the first truck every fortnight for a year.
for (let days = -14; days > -365; days -= 14)
  first.tracks.push({
    id: newId(),
    planned: daysFrom(days),
    way: '01',
    aim: '确认购车时间',
    followed: daysFrom(days, 16),
    remark: '还在考虑，过两周再联系',
    kind: '01',
    planNumber: '',
    stamp: newStamp(),
  });

export const orders = () => opportunities.flatMap(({ order }) => order ?? []);
export const opportunityOf = (id: string | number) => opportunities.find((one) => one.id === String(id));
export const leadOf = (id: string | number) => leads.find((one) => one.id === String(id));
