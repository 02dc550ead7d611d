import { limits } from '../crm/bills';
import { stateNames, typeNames } from '../crm/story';
import type { Answers } from '../server';
import { isoDay } from '../world';
import { type ByMember, by, denied, flag, granted } from './replies';
import {
  type Assist,
  askForHelp,
  assists,
  clearedAt,
  type Event,
  events,
  fileAddress,
  isAskedOf,
  kinds,
  type Member,
  maySee,
  note,
  openEvents,
  regions,
  shown,
  stations,
  stepOf,
} from './story';

const duration = (time: number) => {
  const minutes = Math.max(Math.floor(time / 60000), 0);
  const hours = Math.floor(minutes / 60);
  return hours ? `${hours}小时${minutes % 60}分` : `${minutes}分钟`;
};
/** The time from one of an event's moments (`since` or `begun`) until the event was cleared, or until now. */
const lasted = (event: Event, from: Date) => duration((clearedAt(event) ?? new Date()).getTime() - from.getTime());
const numberOf = ({ id }: Event) => `YC2026${id}`;

const rowOf = (event: Event, member: Member) => ({
  errorId: event.id,
  billId: event.bill.number,
  vehicleId: event.bill.vehicle.id,
  errorNo: numberOf(event),
  vunsTypeText: event.kind.name,
  vsaltype: event.bill.vehicle.model.name,
  vlicensetag: event.bill.vehicle.licence,
  beginTime: shown(event.begun),
  realValue: lasted(event, event.since),
  csTime: lasted(event, event.begun),
  gzflg: flag(event.followers.has(member.id)),
  fwzName: event.station.name,
});
const isAnswered = ({ state }: Assist) => state === 'answered' || state === 'rejected';
const assistStates = { waiting: '', received: '已接收', answered: '已反馈', rejected: '已驳回' };
const assistRow = (assist: Assist, member: Member) => ({
  ...rowOf(assist.event, member),
  assistID: assist.id,
  receiveType: flag(assist.state !== 'waiting'),
  gzflg: flag(assist.followers.has(member.id)),
  statusCode: assist.state,
  statusName: assistStates[assist.state],
});

function detail(event: Event, member: Member, assist: Assist | undefined) {
  const { bill, kind, station } = event;
  const { vehicle } = bill;
  const received = flag(!!assist && assist.state !== 'waiting');
  return {
    detailMap: {
      vno: event.id.slice(-3),
      vbillno: numberOf(event),
      vunsTypeText: kind.name,
      vstatus: clearedAt(event) ? '已解除' : '未解除',
      dsolveExpect: event.expected,
      exAssessName: kind.measure,
      standardValue: `${limits[event.phase]}小时`,
      realValue: lasted(event, event.since),
      csTime: lasted(event, event.begun),
      exRemoveIf: kind.clears,
      vdealername: station.name,
      vbillcode: bill.number,
      vservicetype: typeNames[bill.type] ?? '',
      vordertatus: stateNames[bill.state],
      vservicename: bill.group?.technicians[0]?.name ?? '',
      vbxName: bill.sender.name,
      vvip: flag(vehicle.keyAccount),
      vbxMobile: bill.sender.phone,
      vhitchsite: bill.address,
      vlicensetag: vehicle.licence,
      vproductcode: vehicle.model.name,
      nmileage: `${(Number(vehicle.id) * 37) % 400000}公里`,
      dbuyDate: isoDay(vehicle.bought),
      gzflg: flag((assist ?? event).followers.has(member.id)),
      receiveType: received,
      vbxstatue: bill.state,
      varrivetype: bill.type,
      vAssistStatusFlag: received,
    },
    datalist2: bill.course.map(({ state, at }) => stepOf({ at, what: stateNames[state], by: '', text: '' })),
    datalist3: bill.photos.map(({ id }) => ({
      nAttaId: id,
      vAttaUrl: fileAddress(id),
      vThumUrl: fileAddress(id),
      vAttaType: '01',
    })),
    datalist4: [
      stepOf({ at: event.begun, what: '系统预警', by: '', text: `${kind.measure}超过标准` }),
      ...event.notes.map(stepOf),
    ],
  };
}

/** How many of these events there are of each kind. */
const counted = (among: Event[]) =>
  kinds.map(({ id, code, name }) => ({
    errortypeId: id,
    errorcode: code,
    errorName: name,
    errorNum: String(among.filter(({ kind }) => kind.id === id).length),
  }));
const matches = (event: Event, text = '') =>
  [event.bill.number, numberOf(event), event.bill.vehicle.vin, event.bill.vehicle.licence].some((one) =>
    one.toUpperCase().includes(text.toUpperCase()),
  );

type OnEvent = ByMember & { errorId: string; assistID?: string };
/** Finds the event that a request names, and the request for help if it names one too, and lets `act` answer. */
const on = <D extends OnEvent, R>(act: (event: Event, member: Member, data: D, assist?: Assist) => R) =>
  by((member, data: D) => {
    const event = events().find(({ id }) => id === data.errorId);
    const assist = assists.find(({ id }) => id === data.assistID);
    return event ? act(event, member, data, assist) : denied('异常事件不存在');
  });
/** Answers a request for help, which can be answered only once. */
const answering = <D extends OnEvent>(act: (assist: Assist, member: Member, data: D) => void) =>
  on((_event, member, data: D, assist) => {
    if (!assist || !isAskedOf(member, assist)) return denied('协助申请不存在');
    if (isAnswered(assist)) return denied('该协助申请已处理，请刷新后查看');
    act(assist, member, data);
    return granted();
  });

const departments = [
  { departId: 'B1', departName: '服务技术部' },
  { departId: 'B2', departName: '配件供应部' },
  { departId: 'B3', departName: '客户关系部' },
];

export default {
  dud: {
    '/interven/getExType/findTipNum': by((member) =>
      granted({
        data: [
          {
            vtransCode: 'APP_ZR_DUD_01',
            nnum: String(openEvents().filter(({ station }) => maySee(member, station)).length),
          },
          {
            vtransCode: 'APP_ZR_DUD_04',
            nnum: String(assists.filter((one) => isAskedOf(member, one) && !isAnswered(one)).length),
          },
        ],
      }),
    ),
    '/interven/getExType/list': by((member, { datatype }) => {
      const seen = openEvents().filter(({ station }) => maySee(member, station));
      // The head office ("01"), and a region that looks at its own events ("22"), get them counted by region.
      const byRegion = datatype === '01' || datatype === '22';
      const groups = (byRegion ? regions : stations).map((one) => {
        const own = seen.filter(({ station }) => (byRegion ? station.region : station) === one);
        return { typename: one.name, typecode: one.id, typeId: one.id, data: counted(own) };
      });
      return granted({ data: groups.filter(({ data }) => data.some(({ errorNum }) => errorNum !== '0')) });
    }),
    '/interven/app/interveneList': by((member, { vtypeid, nunstype, selectValue }) =>
      granted(
        openEvents()
          .filter(
            ({ station }) => maySee(member, station) && (!vtypeid || [station.id, station.region.id].includes(vtypeid)),
          )
          .filter((event) => (!nunstype || event.kind.id === nunstype) && matches(event, selectValue))
          .map((event) => rowOf(event, member)),
      ),
    ),
    '/interven/app/followList': by((member, { assistFlag, selectValue }) =>
      granted(
        assistFlag === '1'
          ? assists
              .filter(({ followers, event }) => followers.has(member.id) && matches(event, selectValue))
              .map((assist) => assistRow(assist, member))
          : events()
              .filter((event) => event.followers.has(member.id) && matches(event, selectValue))
              .map((event) => ({
                ...rowOf(event, member),
                statusCode: flag(!!clearedAt(event)),
                statusName: clearedAt(event) ? '已解除' : '未解除',
              })),
      ),
    ),
    '/interven/app/interveneDetail': on((event, member, _data, assist) => granted(detail(event, member, assist))),
    '/interven/app/follow': on((event, member, { followType }, assist) => {
      const { followers } = assist ?? event;
      if (followType === '1') followers.add(member.id);
      else followers.delete(member.id);
      return granted();
    }),
    '/interven/app/submit': on((event, member, { replyContent }) => {
      note(event, member, '回复', replyContent);
      return granted();
    }),

    '/interven/app/assistList': by((member, { feedbackType }) =>
      granted(
        assists
          .filter((assist) => isAskedOf(member, assist))
          .filter((assist) => isAnswered(assist) === (feedbackType === '1'))
          .map((assist) => assistRow(assist, member)),
      ),
    ),
    '/interven/app/receive': answering((assist, member) => {
      assist.state = 'received';
      note(assist.event, member, '接收协助');
    }),
    '/interven/app/departList': () => granted(departments),
    '/interven/app/feedback': answering((assist, member, data) => {
      const { vstatus, dRelieveDate, reasonContent, feedbackContent, departId } = data;
      assist.state = 'answered';
      if (dRelieveDate) assist.event.expected = dRelieveDate;
      const solver = departments.find((department) => department.departId === departId);
      // What a region can't solve goes on to the head office.
      if (vstatus === '0' && assist.org === '02') askForHelp(assist.event, '01', '1');
      note(
        assist.event,
        member,
        vstatus === '1' ? '反馈：可以解决' : `反馈：提交${solver?.departName ?? '总部'}`,
        [reasonContent, feedbackContent].filter(Boolean).join('\n'),
      );
    }),
    '/interven/app/reject': answering((assist, member, { rejectContent }) => {
      assist.state = 'rejected';
      note(assist.event, member, '驳回协助', rejectContent);
    }),

    '/interven/follow/getFollow': by((member) => {
      const followed = openEvents().filter(({ followers }) => followers.has(member.id));
      return granted(
        counted(followed).map(({ errortypeId, errorName, errorNum }) => ({
          typeId: errortypeId,
          typeName: errorName,
          nnum: errorNum,
        })),
      );
    }),
    '/interven/follow/getFollowList': by((member, { id }) =>
      granted(
        openEvents()
          .filter(({ followers, kind }) => followers.has(member.id) && (!id || kind.id === id))
          .map((event) => rowOf(event, member)),
      ),
    ),
  },
} satisfies Answers;
