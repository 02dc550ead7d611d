import { billOf, stateNames, typeNames } from '../crm/story';
import { keepPicture, qrCode } from '../pictures';
import { type Answers, done, pageOf } from '../server';
import { dealers, moment } from '../world';
import { type ByMember, by, denied, granted } from './replies';
import { fileAddress, type Member, shown, stations } from './story';
import {
  type Answer,
  askExperts,
  type Expert,
  enter,
  expertOf,
  experts,
  expertTypes,
  fileOf,
  isOver,
  loose,
  note,
  type Spares,
  type StoredFile,
  spares,
  sparesStates,
  stepsOf,
  type Technical,
  technicalStates,
  technicals,
} from './support_story';

const stationName = (member: Member) => stations.find(({ id }) => id === member.company)?.name ?? dealers[0]!.name;

const technicalOf = (data: { vBillNo?: string; vBillNO?: string }) =>
  technicals.find(({ number }) => number === (data.vBillNo ?? data.vBillNO));
const sparesOf = (data: { vBillNo: string }) => spares.find(({ number }) => number === data.vBillNo);
const requestOf = (data: { vBillNo: string }) => technicalOf(data) ?? sparesOf(data);
const isTechnical = (one: Technical | Spares): one is Technical => 'answers' in one;

/** A change to a request. It is refused when the request has changed since the user has seen it. */
type Change = ByMember & { vBillNo: string; id?: string; vBillId?: string; dtstamp: string };
const changing = <R extends { id: string; stamp: number }, D extends Change>(
  find: (data: Change) => R | undefined,
  act: (one: R, member: Member, data: D) => ReturnType<typeof denied> | undefined,
) =>
  by((member, data: D) => {
    const one = find(data);
    if (!one) return denied('申请不存在');
    if ((data.id ?? data.vBillId) !== one.id || Number(data.dtstamp) !== one.stamp)
      return denied('申请已变更，请刷新后重试');
    return act(one, member, data) ?? granted();
  });

const takeFiles = (ids: string[]): StoredFile[] =>
  ids.flatMap((id) => {
    const file = loose.get(id);
    loose.delete(id);
    return file ? [file] : [];
  });

const expertCard = ({ id, name, type, phone }: Expert) => ({
  vExpertName: name,
  vExpertTypeName: expertTypes[type],
  vPersonUrl: '',
  vExpertTel: phone,
  nExpertID: id,
});
const answerOf = ({ expert, at, solved, text, files }: Answer) => ({
  ...expertCard(expert),
  nExpertId: expert.id,
  vExpertType: expert.type,
  vExpertCode: `DUV${expert.id}`,
  dSupportd: moment(at),
  vSolve: solved === undefined ? '' : solved ? '1' : '0',
  vSolveDes: text,
  datalist4: files,
});
const common = ({ bill, applicant, asked, id, stamp, state, text }: Technical | Spares) => ({
  vBxBillNO: bill.number,
  vStatues: state,
  vLicence: bill.vehicle.licence,
  vProblemDes: text,
  vDealerName: stationName(applicant),
  vApplicantId: applicant.id,
  vApplicantName: applicant.person.name,
  dApplyTime: shown(asked),
  vOrderStatus: stateNames[bill.state],
  vServiceType: typeNames[bill.type] ?? '',
  id,
  dtstamp: String(stamp),
});

const rowOf = (one: Technical | Spares) => ({
  ...common(one),
  vBillNO: one.number,
  vSupportType: isTechnical(one) ? '01' : '02',
  vStatuesName: (isTechnical(one) ? technicalStates : sparesStates)[one.state],
  vPersonName: one.applicant.person.name,
});

/** In which state a technical request waits for an expert of a station, a region, the head office. */
const waitsFor: Record<string, string> = { '03': '10', '02': '25', '01': '35' };
/**
 * Whether a member sees a request in a tab: "01" his own requests, "02" those of his company, "03" those for the experts
 * of his level, "04" those that he was asked for himself.
 */
function isSeen(one: Technical | Spares, member: Member, tab: string): boolean {
  if (tab === '01') return one.applicant === member;
  if (tab === '02') return one.applicant.company === member.company;
  if (tab === '04') return isTechnical(one) && one.answers.some(({ expert }) => expert.id === member.id);
  // Only the regions handle requests for parts.
  return isTechnical(one) ? one.answers.some(({ expert }) => expert.type === member.org) : member.org === '02';
}
/**
 * Whether a request is open ("01") or over ("02"); if it is open, whether it waits for the member ("03") or for others.
 */
function isIn(one: Technical | Spares, member: Member, kind: string): boolean {
  const over = isOver(one);
  if (kind === '02') return over;
  if (kind === '01') return !over;
  const waits = one.state === (isTechnical(one) ? waitsFor[member.org] : '00');
  return kind === '03' ? waits : !waits && !over;
}

/**
 * The stores that keep a part: none when its number ends with 3, a few when it ends with 2, else many. Some have none left.
 */
function stockOf(part: string) {
  const counts: Record<string, number> = { 2: 4, 3: 0 };
  return Array.from({ length: counts[part.slice(-1)] ?? 23 }, (_, at) => {
    const place = ['济南备品中心', '青岛海川服务站', '石家庄燕赵服务站', '郑州中原服务站', '徐州淮海服务站'][at % 5];
    // From the sixth on, the stores are further ones at the same five places.
    const store = at > 4 ? `${Math.floor(at / 5) + 1}号库` : '';
    return {
      vStoreName: `${place}${store}`,
      vStoreTypeName: at % 5 ? '服务站' : '备品中心',
      nStockQty: (at * 7) % 5,
      vLinkMan: ['孙丽', '周强', '郑海'][at % 3],
      vLinkTel: `1386410${2001 + at * 37}`,
    };
  });
}

const codes = new Map<string, string>();
/** The picture of an expert's WeChat code. */
async function codeOf({ id, wechat }: Expert): Promise<string> {
  if (!codes.has(id)) {
    const code = await qrCode(`https://u.example.com/${wechat}`, { ecLevel: 'H' });
    codes.set(id, keepPicture(code.toString('base64'), 'image/png'));
  }
  return fileAddress(codes.get(id)!);
}

/**
 * The state that follows when an expert answers a request, and the one that follows when he takes his answer back. He can
 * still do so in the states 25 and 35, when the next level has been asked already.
 */
const forth: Record<string, string> = { 10: '20', 25: '30', 35: '40' };
const back: Record<string, string> = { 20: '10', 25: '10', 30: '25', 35: '25', 40: '35' };

export default {
  dudApp: {
    '/DUDService/GetExpertList': ({ experts: asked }) =>
      done({
        experts: asked.map(({ expertAccount }) => ({
          expertAccount,
          status: !!expertOf(expertAccount.replace('DUV', ''))?.online,
        })),
      }),
  },
  dud: {
    '/sup/app/getExpertType': by(({ id }) => granted({ vType: expertOf(id)?.type ?? '0', vStop: '0' })),
    '/sup/app/getSupportDataList': by((member, { vQueryDate, vQueryType, vDataType }) => {
      const all = [...technicals, ...spares]
        .filter((one) => isSeen(one, member, vQueryType))
        .filter(({ asked }) => moment(asked).replaceAll('-', '').startsWith(vQueryDate))
        .sort((one, other) => other.asked.getTime() - one.asked.getTime());
      const solved = all.filter((one) => isIn(one, member, '02')).length;
      return granted({
        data: { nTotal: all.length, nSolved: solved, nUnsolved: all.length - solved },
        datalist1: all.filter((one) => isIn(one, member, vDataType)).map(rowOf),
      });
    }),
    '/sup/app/getBXSupportDataList': by((_member, { vBxBillNO }) =>
      granted({ datalist1: [...technicals, ...spares].filter(({ bill }) => bill.number === vBxBillNO).map(rowOf) }),
    ),
    '/sup/app/getSupportTrack': by((_member, data) => {
      const one = requestOf(data);
      return one ? granted(stepsOf(one)) : denied('申请不存在');
    }),

    '/sup/app/subProblemAccessory': by((_member, { vType, vData }) => {
      const [, type, data] = /^data:([^;,]+)[^,]*,(.+)$/s.exec(vData) ?? [];
      if (!data) return denied('没有收到附件');
      const file = fileOf(keepPicture(data, type), vType);
      loose.set(file.nAttaId, file);
      const { vAttaUrl: vHttpUrl, ...more } = file;
      return granted({ ...more, vHttpUrl });
    }),
    '/sup/app/delProblemAccessory': by((_member, { nAttaID }) => {
      const is = ({ nAttaId }: StoredFile) => nAttaId === nAttaID;
      // A file stands in the list of a request or of an answer, or in none yet.
      const list = technicals
        .flatMap((one) => [one.files, ...one.answers.map(({ files }) => files)])
        .find((files) => files.some(is));
      list?.splice(list.findIndex(is), 1);
      return loose.delete(nAttaID) || list ? granted() : denied('附件不存在');
    }),
    '/sup/app/applyExpertSupport': by((member, data) => {
      const bill = billOf(data.vBxBillNo);
      if (!bill) return denied('工单不存在');
      const known = technicalOf(data);
      if (data.vBillNo && known?.state !== '00') return denied('申请已受理，不能修改');
      if (known && Number(data.dtstamp) !== known.stamp) return denied('申请已变更，请刷新后重试');
      const one = known ?? askExperts(bill, member, '');
      Object.assign(one, { text: data.vProblemDes, phone: data.vMobile });
      one.files.push(...takeFiles(data.vAttaListID));
      if (known) note(one, '修改申请', member.person.name);
      return granted();
    }),
    '/sup/app/getTechSupportDetail': by((_member, data) => {
      const one = technicalOf(data);
      if (!one) return denied('申请不存在');
      return granted({
        data: {
          ...common(one),
          vBillNO: one.number,
          vStatuesName: technicalStates[one.state],
          vProductName: one.bill.vehicle.model.name,
          vApplicantTel: one.phone,
        },
        datalist1: stepsOf(one).slice(0, 3),
        datalist2: one.files,
        datalist3: one.answers.map(answerOf),
      });
    }),
    '/sup/app/confirmExamineAndApprove': changing(technicalOf, (one, member) => {
      if (one.state !== '00') return denied('申请已审批');
      enter(one, '25');
      note(one, '审批通过，转站外支持', member.person.name);
    }),
    '/sup/app/cancelSupport': changing(requestOf, (one, member, { vType, vRemark }) => {
      one.state = vType === '01' ? '90' : '05';
      note(one, vType === '01' ? '取消申请' : '退回申请', member.person.name, vRemark);
    }),
    '/sup/app/objectionFeedback': changing(requestOf, (one, member, { vReason }) => {
      one.state = '00';
      note(one, '提出异议', member.person.name, vReason);
    }),
    '/sup/app/feedbackScheme': changing(technicalOf, (one, member, { vContent, vType, vAttaListID }) => {
      const answer = one.answers.find(({ expert }) => expert.id === member.id);
      if (!answer || !forth[one.state]) return denied('当前状态不能反馈');
      Object.assign(answer, { text: vContent, solved: vType === '1', at: new Date() });
      answer.files.push(...takeFiles(vAttaListID));
      one.state = forth[one.state]!;
      note(one, '专家反馈', member.person.name, vType === '1' ? '已解决' : '未解决');
    }),
    '/sup/app/cancelFeedback': changing(technicalOf, (one, member) => {
      const answer = one.answers.find(({ expert }) => expert.id === member.id);
      if (!answer || !back[one.state]) return denied('当前状态不能取消反馈');
      Object.assign(answer, { solved: undefined, text: '', files: [] });
      one.state = back[one.state]!;
      note(one, '取消反馈', member.person.name);
    }),
    '/sup/app/getConfirmSolveDataList': by((_member, data) =>
      granted(technicalOf(data)?.answers.map(({ expert }) => expertCard(expert)) ?? []),
    ),
    '/sup/app/saveConfirmSolveEvaluate': changing(technicalOf, (one, member, { vContent }) => {
      one.state = '50';
      note(one, '确认已解决', member.person.name, vContent);
    }),
    '/sup/app/saveUnSolve': changing(technicalOf, (one, member, { vType, vContent }) => {
      if (vType === '02') one.state = '90';
      else enter(one, one.state === '20' ? '25' : '35');
      note(one, vType === '02' ? '取消申请' : '确认未解决，继续支持', member.person.name, vContent);
    }),

    '/sup/app/getExpertsFile': by(async (_member, { nExpertID }) => {
      const expert = expertOf(nExpertID);
      if (!expert) return denied('专家不存在');
      return granted({
        ...expertCard(expert),
        vOrgName: { '01': '服务技术部', '03': '济南泉城服务站' }[expert.type] ?? '山东大区',
        vSpecialty: expert.knows,
        vWechat: expert.wechat,
        vWechatPicUrl: expert.hasCode ? await codeOf(expert) : '',
        // Experts who aren't online have no rates, for which their page shows 0%.
        nSolveRate: expert.online ? '92%' : '',
        nSupRate: expert.online ? '97%' : '',
      });
    }),

    '/sup/app/getSpaSupportDetail': by((_member, data) => {
      const one = sparesOf(data);
      if (!one) return denied('申请不存在');
      return granted({
        ...common(one),
        nBillNo: one.bill.number,
        vStatuesName: sparesStates[one.state],
        vApplicantTel: one.applicant.person.phone,
        datalist1: stepsOf(one).slice(0, 3),
        datalist2: one.parts.map(({ id, name, wanted, elsewhere, ideal, route, remark }) => ({
          n_spa: id,
          n_spaname: name,
          nQty: wanted,
          nCrossAreaQty: elsewhere,
          vRouteIdeal: ideal,
          vRouteReality: route,
          vRemark: remark,
        })),
      });
    }),
    '/sup/app/confirmDecision': changing(sparesOf, (one, member, { vData }) => {
      for (const { vSpaNo, vRouteReality, vContent } of vData) {
        const part = one.parts.find(({ id }) => id === vSpaNo);
        if (part) Object.assign(part, { route: vRouteReality, remark: vContent });
      }
      const agreed = one.state === '20';
      one.state = agreed ? '50' : '20';
      note(one, agreed ? '服务站确认' : '大区决策', member.person.name);
    }),
    '/sup/app/getSupportPersonList': by(() => granted(experts.filter(({ type }) => type === '02').map(expertCard))),
    '/sup/app/getInventoryDataList': by((_member, { vSpaID }) => granted(stockOf(vSpaID).slice(0, 5))),
    '/sup/app/getInventoryDetailList': by((_member, { vSpaID, vCurrentPageNum, vPageSize }) => {
      const all = stockOf(vSpaID);
      return granted({
        nTotalCount: Math.ceil(all.length / vPageSize),
        datalist: pageOf(all, vCurrentPageNum, vPageSize),
      });
    }),
  },
} satisfies Answers;
