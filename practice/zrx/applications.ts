import { type Answers, done, refused } from '../server';
import { type Application, applications, newStamp, stale, told } from './story';

const recordOf = (application: Application) => ({
  ...told(application),
  NNUM: application.quantity,
  NAMT: application.model.price * application.quantity,
  DNEED: application.need,
  VBHYY: application.rejection,
});

/**
 * What an organisation can do: the states that its two tabs show, and the new state for each old one, forward and back.
 * "10" waits for the office, "20" for the top of the sales organisation; the top has confirmed "30" and sent back "40".
 */
interface Step {
  tabs: [waiting: string[], decided: string[]];
  forward: Record<string, string>;
  backward: Record<string, string>;
}
/** First the office's step, then that of the top. */
const steps: Step[] = [
  { tabs: [['10'], ['20', '30', '40']], forward: { 10: '20', 40: '20' }, backward: { 20: '10', 40: '10' } },
  { tabs: [['20'], ['30', '40']], forward: { 20: '30' }, backward: { 20: '40', 30: '20' } },
];

/** The configuration, item by item: as the dealer wants it, as it is by default, and as a vehicle in stock has it. */
const configOf = ({ model }: Application) =>
  [
    ['发动机', `${model.power} 马力`, `${model.power} 马力`, `${model.power} 马力`, 0],
    ['驱动形式', model.drive, model.drive, model.drive, 0],
    ['变速箱', '16挡自动', '12挡手动', '12挡手动', 18600],
    ['后桥速比', '3.42', '3.7', '3.7', 0],
    ['油箱', '双铝油箱 600+400L', '铝油箱 600L', '铝油箱 400L', 3200],
    ['轮胎', '12R22.5 低滚阻', '12R22.5', '12R22.5', 1500],
    ['缓速器', '液力缓速器', '无', '无', 21000],
    ['驾驶室', '高顶双卧', '高顶双卧', '平顶双卧', 0],
    ['座椅', '气囊座椅', '气囊座椅', '机械座椅', 0],
    ['驻车空调', '有', '无', '无', 4800],
  ].map(([VITEMNAME, VAPPLYCONFIG, VSTANDARDCONFIG, VSTOCKCONFIG, NPRICEDIFF]) => ({
    VITEMNAME,
    VAPPLYCONFIG,
    VSTANDARDCONFIG,
    VSTOCKCONFIG,
    NPRICEDIFF,
  }));

export default {
  zrx: {
    '/ZRXService/getSalb017DataList': ({ vflag, vtab, vdatebegin, vdateend }) => {
      const states = steps[vflag]!.tabs[Number(vtab)]!;
      const isWanted = ({ state, asked }: Application) =>
        states.includes(state) && asked.slice(0, 10) >= vdatebegin && asked.slice(0, 10) <= vdateend;
      return done(null, applications.filter(isWanted).map(recordOf));
    },
    '/ZRXService/getSalb017Data': ({ nsalb017id }) =>
      done(null, applications.filter(({ id }) => id === nsalb017id).map(recordOf)),
    '/ZRXService/auditSalb017': ({ nsalb017id, vflag, vfx, vbhyy }) => {
      const found = applications.find(({ id }) => id === nsalb017id);
      const ways = steps[vflag]![vfx === '0' ? 'forward' : 'backward'];
      const state = found && ways[found.state];
      if (found?.state === '30' && vflag === 0) return refused('该申请已经确认，不能取消审核');
      if (!state) return refused(stale);
      Object.assign(found, { state, rejection: vbhyy, stamp: newStamp() });
      return done();
    },
    '/ZRXService/getProductCompare': ({ nsalb017id }) => {
      const found = applications.find(({ id }) => id === nsalb017id);
      return done(null, found ? configOf(found) : []);
    },
  },
} satisfies Answers;
