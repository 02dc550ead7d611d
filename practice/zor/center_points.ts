import { type Answers, done, refused } from '../server';
import { placeOf, warehouses } from './story';

interface Entered {
  VLNG: string;
  VLAT: string;
  VCHANGECODE: string;
}
const entered = new Map<string, Entered>();
/** Two warehouses have a point already: one can't change it, the other may enter it again. */
for (const [at, VCHANGECODE] of [
  [1, '0'],
  [2, '1'],
] as const) {
  const { id, lng, lat } = warehouses[at]!;
  entered.set(id, { VLNG: String(lng), VLAT: String(lat), VCHANGECODE });
}

export default {
  zor: {
    '/SysCommon/getCenterPoint': ({ vId }) => {
      const point = entered.get(vId);
      return done(null, point ? [point] : []);
    },
    '/SysCommon/insertCenterPoint': ({ vId, vLng, vLat }) => {
      if (!placeOf(vId)) return refused('未找到该仓库或网点！');
      if (entered.get(vId)?.VCHANGECODE === '0') return refused('中心点已录入，不允许修改！');
      entered.set(vId, { VLNG: String(vLng), VLAT: String(vLat), VCHANGECODE: '0' });
      return done();
    },
  },
} satisfies Answers;
