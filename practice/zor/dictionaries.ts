import { type Answers, done } from '../server';

const dictionaries: Record<string, [code: string, name: string][]> = {
  APPMSGTYPEFORSAL: [
    ['01', '发运通知'],
    ['02', '到货提醒'],
    ['03', '库存预警'],
    ['04', '活动通知'],
  ],
  FENCECHANGEAPPLYSTATE: [
    ['10', '已保存'],
    ['20', '待审核'],
    ['30', '审核通过'],
    ['40', '审核驳回'],
  ],
};

export default {
  zor: {
    '/SysCommon/GetDictionaryByCode': ({ vDict }) =>
      done(
        null,
        (dictionaries[vDict] ?? []).map(([VDICTCHILD, VDICTCHILDNAME]) => ({ VDICTCHILD, VDICTCHILDNAME })),
      ),
  },
} satisfies Answers;
