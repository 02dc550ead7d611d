import { type Answers, done } from '../server';

interface Entry {
  vDictChild: string;
  vDictChildName: string;
  /** The code that it belongs to, on the level above. */
  vExtand: string;
  /** The customer status that a level belongs to. */
  vExtand1: string;
}
type Given = [code: string, name: string, parent?: string, status?: string];

const entries = (given: Given[]): Entry[] =>
  given.map(([vDictChild, vDictChildName, vExtand = '', vExtand1 = '']) => ({
    vDictChild,
    vDictChildName,
    vExtand,
    vExtand1,
  }));
const numbered = (...names: string[]): Given[] => names.map((name, at) => [String(at + 1).padStart(2, '0'), name]);

const sources: Given[] = [
  ['F1101', '自然到店', 'F11'],
  ['F1102', '老客户介绍', 'F11'],
  ['F1201', '物流园走访', 'F12'],
  ['F1202', '企业拜访', 'F12'],
  ['F2101', '车展', 'F21'],
  ['F2102', '品鉴会', 'F21'],
  ['F2201', '直播活动', 'F22'],
  ['F2202', '短视频留资', 'F22'],
  ['F4101', '公众号活动', 'F41'],
];
const nations =
  '汉族 蒙古族 回族 藏族 维吾尔族 苗族 彝族 壮族 布依族 朝鲜族 满族 侗族 瑶族 白族 土家族 哈尼族 哈萨克族 傣族 黎族 傈僳族 佤族 畲族 高山族 拉祜族 水族 东乡族 ' +
  '纳西族 景颇族 柯尔克孜族 土族 达斡尔族 仫佬族 羌族 布朗族 撒拉族 毛南族 仡佬族 锡伯族 阿昌族 普米族 塔吉克族 怒族 乌孜别克族 俄罗斯族 鄂温克族 德昂族 保安族 裕固族 京族 塔塔尔族 独龙族 鄂伦春族 赫哲族 门巴族 珞巴族 基诺族';
const lostReasons = numbered('竞品战败', '价格原因', '资金不足', '暂不购车', '购买二手车');

/** The lists of choices of dealer sales, by their codes; a blank at the end of a code belongs to it. */
export const dictionaries: Record<string, Entry[]> = Object.fromEntries(
  Object.entries<Given[]>({
    VFromCode1: [
      ['OFF', '线下'],
      ['ON', '线上'],
    ],
    VFromCode2: [
      ['F1', '展厅与外拓', 'OFF'],
      ['F2', '市场活动', 'OFF'],
      ['F4', '新媒体', 'OFF'],
    ],
    VFromCode3: [
      ['F11', '展厅', 'F1'],
      ['F12', '外拓', 'F1'],
      ['F21', '线下活动', 'F2'],
      ['F22', '线上活动', 'F2'],
      ['F41', '公众号', 'F4'],
    ],
    VFromCode4: sources,
    'VFromCode4 ': sources,
    BranchClass: [
      ['00', '直营网点'],
      ['01', '合作二网'],
      ['02', '主营网点'],
    ],
    CertificateType: [
      ['01', '身份证'],
      ['02', '营业执照'],
      ['03', '护照'],
    ],
    vSex: [
      ['1', '男'],
      ['0', '女'],
    ],
    LCSTATUS: [
      ['00', '潜在'],
      ['10', '订单客户'],
      ['20', '成交客户'],
      ['30', '战败客户'],
    ],
    HOPEDEGREE: [
      ['H', 'H级(7天内购车)', '', '00'],
      ['A', 'A级(7-30天购车)', '', '00'],
      ['B', 'B级(30-90天购车)', '', '00'],
      ['C', 'C级(90天后购车)', '', '00'],
      ['O', 'O级(已订车)', '', '10'],
      ['F', 'F级(战败)', '', '30'],
    ],
    LOSTREASON: lostReasons,
    'LOSTREASON ': lostReasons,
    VIEBRAND: numbered('zu商用车', '远岭', '江拓', '恒川', '北渡', '瑞驰', '海拓'),
    CusAddrType: numbered('家庭地址', '单位地址', '停车场'),
    VISITWAY: numbered('到店', '电话', '微信', '外出拜访'),
    CUSTYPE: numbered('个人', '个体车队', '物流公司', '工程公司'),
    FirstLinkWay: numbered('手机', '微信', '固定电话'),
    VCONTACTTIME: numbered('上午', '中午', '下午', '晚上'),
    VNation: numbered(...nations.split(' ')),
    VMARRIAGE: numbered('未婚', '已婚'),
    VEDUCATION: numbered('初中及以下', '高中或中专', '大专', '本科及以上'),
    CCORPORATIONPROPTY: numbered('国有企业', '民营企业', '合资企业', '个体工商户'),
    IndustryClass: numbered('快递快运', '煤炭', '港口集装箱', '城建渣土', '冷链', '危化品', '绿通'),
    VSETTLE: numbered('全款', '分期付款', '融资租赁'),
    MainGoods: numbered('百货', '煤炭', '砂石', '集装箱', '钢材', '果蔬', '危化品'),
    FWCommSpeed: numbered('60 km/h 以下', '60-70 km/h', '70-80 km/h', '80 km/h 以上'),
    PRICELEVEL: numbered('20万以下', '20-30万', '30-40万', '40-50万', '50万以上'),
    NFBUYINF: numbered('首购', '增购', '换购'),
    TransportIndustry: numbered('干线物流', '区域配送', '工程运输', '港口运输', '资源运输'),
    SaleProbability: numbered('很有信心', '较有信心', '一般', '信心不足'),
    VSALEUSE: numbered('自用', '公司营运', '挂靠营运', '租赁'),
    vHobby: numbered('钓鱼', '打牌', '篮球', '短视频', '茶酒', '旅游'),
    VCWAY: numbered('朋友推荐', '网络', '广告', '路过', '老客户'),
    ATTFACTOR: numbered('油耗', '动力', '价格', '可靠性', '服务', '舒适性', '保值率'),
    Vregulation: numbered('国六标准', '蓝牌新规', '老旧车淘汰补贴', '新能源路权'),
    JobEnvironment: numbered('高速', '国道', '市区', '工地', '矿山', '港口'),
    RoadbedSta: numbered('良好', '一般', '较差', '非铺装'),
    CommTerrain: numbered('平原', '丘陵', '山区', '高原'),
    VAllotType: [
      ['00', '首次分配'],
      ['01', '专员离职'],
      ['02', '跟进不及时'],
      ['03', '客户要求更换'],
    ],
    ClewInvalidReason: numbered('空号错号', '非购车需求', '重复线索', '恶意留资'),
    InviteStatus: [
      ['10', '继续跟进'],
      ['20', '邀约失败'],
      ['30', '邀约成功'],
    ],
    TryStatus: [
      ['10', '已申请'],
      ['20', '待评价'],
      ['30', '已评价'],
    ],
    DriveFeeling: numbered('不满意', '一般', '满意', '非常满意'),
    DriveService: numbered('较差', '一般', '专业', '非常专业'),
    CluberSysOrderState: [
      ['20', '待接单'],
      ['30', '已接单'],
      ['40', '已出库'],
      ['50', '已完成'],
    ],
    LOSETYPE: [
      ['00', '无'],
      ['10', '失控'],
      ['20', '战败'],
    ],
    Align: numbered('姓名', '电话', '车型', '用途', '购车时间', '购买方式'),
    ACCWAY: [
      ['01', '电话'],
      ['02', '微信'],
      ['03', '上门拜访'],
      ['04', '邀约到店'],
      ['101', '市场活动'],
      ['102', '公众号活动'],
      ['103', '巡展'],
    ],
  }).map(([code, given]) => [code, entries(given)]),
);
export const nameOf = (code: string, child: string | undefined) =>
  dictionaries[code]?.find(({ vDictChild }) => vDictChild === child)?.vDictChildName ?? '';
/** The names of several codes in one text, with commas between them. */
export const namesOf = (code: string, children: string) =>
  children
    .split(',')
    .map((child) => nameOf(code, child))
    .join(',');

export default {
  zuv: {
    '/SysCommon/GetDictionaryByCode': ({ vDict }) => done(null, dictionaries[vDict] ?? []),
  },
} satisfies Answers;
