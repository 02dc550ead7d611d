import { type Answers, refused } from '../server';
import { ago } from '../world';

/** The article-sharing service: articles and notices that the maker sends to every dealer. */

const labels = ['用车保养', '金融政策', '新车上市', '司机故事'].map((VLABELNAME, at) => ({
  ID: String(at + 1),
  VLABELNAME,
}));
const titles = [
  '岚川 480 牵引车：一箱油从济南到广州',
  '冬季用车：后处理系统保养五步走',
  '首付两成起，三年免息，春季购车政策一图看懂',
  '司机老赵的百万公里：他说这台车最省心的地方，是从来没有让他在高速上等过救援',
  '澜溪 400 自卸车亮相青岛港',
  '轮胎气压差 0.5 公斤，一年多花多少钱？',
];
const articles = Array.from({ length: 17 }, (_, at) => ({
  NDISPATCHID: 8101 + at,
  NTASKID: 9101 + at,
  VTITLE: titles[at % titles.length]!,
  VPICURL: `https://articles.example.com/UserBill/DownloadPicWechat?nPicId=${6101 + at}`,
  DDOWNTIME: ago(at * 2, 10, at),
  VFORWARDFLAG: at % 3 === 1 ? '01' : '02',
  VMATERIALTYPE: '01',
  type: at % 2 ? '02' : '01',
  label: labels[at % labels.length]!.ID,
}));
const notices = Array.from({ length: 6 }, (_, at) => ({
  NNOTICEID: 7101 + at,
  NDISPATCHID: 7201 + at,
  VTITLE: ['文章转发排行榜公布', '本月转发任务说明', '分享素材更新通知'][at % 3]!,
  VCONTENT: '各经销商：\n请在本月 25 日前完成任务列表中的文章转发，转发次数计入月度考核。\n如有问题请联系市场部。',
  DDOWNTIME: ago(at * 3, 9, at * 7),
  VREADFLAG: at < 2 ? '0' : '1',
}));

const answered = <T extends object>(more: T) => ({ status: '1', message: '', ...more });
const inDays = ({ DDOWNTIME }: { DDOWNTIME: string }, from: string, to: string) =>
  DDOWNTIME.slice(0, 10) >= from && DDOWNTIME.slice(0, 10) <= to;
/** The counts for all tabs, and the rows of the chosen one: "01" still to do, "02" done, anything else all. */
function parted<T>(all: T[], isDone: (one: T) => boolean, part: string) {
  const open = all.filter((one) => !isDone(one));
  const done = all.filter(isDone);
  return answered({
    vData: { vNoCount: open.length, vYesCount: done.length, vTotalCount: all.length },
    vDataList: { '01': open, '02': done }[part] ?? all,
  });
}

export default {
  zar: {
    '/DuriradCustom/ZARDispatchList': ({ vDownTimeBegin, vDownTimeEnd, vType, vLabelID, vForwardType }) =>
      parted(
        articles.filter(
          (one) =>
            inDays(one, vDownTimeBegin, vDownTimeEnd) &&
            (!vType || one.type === vType) &&
            (!vLabelID || one.label === vLabelID),
        ),
        ({ VFORWARDFLAG }) => VFORWARDFLAG === '01',
        vForwardType,
      ),
    '/DuriradCustom/ZARLabelList': () => answered({ vDataList: labels }),
    '/DuriradCustom/ZARForwardSave': ({ vDispatchID }) => {
      const article = articles.find(({ NDISPATCHID }) => NDISPATCHID === Number(vDispatchID));
      if (!article) return refused('文章不存在！');
      article.VFORWARDFLAG = '01';
      return answered({});
    },
    '/DuriradCustom/ZARNoticeListApp': ({ vDownTimeBegin, vDownTimeEnd, vReadType }) =>
      parted(
        notices.filter((one) => inDays(one, vDownTimeBegin, vDownTimeEnd)),
        ({ VREADFLAG }) => VREADFLAG !== '0',
        vReadType,
      ),
    '/DuriradCustom/ZARNoticeReadSave': ({ vDispatchID }) => {
      const notice = notices.find(({ NDISPATCHID }) => NDISPATCHID === Number(vDispatchID));
      if (!notice) return refused('公告不存在！');
      notice.VREADFLAG = '1';
      return answered({});
    },
  },
} satisfies Answers;
