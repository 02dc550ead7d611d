/** A sales zone, as the service and the map know it. */
interface Zone {
  code: number;
  name: string;
  /** The name without 战区. */
  short: string;
  colour: string;
  provinces: readonly string[];
  /**
   * Where the map names it. Close up, the short name stands in one `province`, below a dot `at` a place. From afar there
   * is no dot, and the name is moved `beside` the province by so many pixels, to where there is room.
   */
  sign?: { province: string; at: [lng: number, lat: number]; beside: [x: number, y: number] };
}
const zone = (code: number, short: string, colour: string, provinces: string, sign?: Zone['sign']): Zone => ({
  code,
  name: `${short}战区`,
  short,
  colour,
  provinces: provinces.split(' '),
  sign,
});
const sign = (province: string, at: [number, number], beside: [number, number]) => ({ province, at, beside });
export const zones: readonly Zone[] = [
  zone(10, '燕赵', '#646289', '北京 天津 河北', sign('河北', [115.502461, 38.845474], [24, -14])),
  zone(20, '安徽', '#6c7aa1', '安徽', sign('安徽', [117.283042, 32.16119], [-34, 10])),
  zone(30, '中原', '#4c4b68', '河南', sign('河南', [113.665412, 34.157975], [-24, 0])),
  zone(40, '齐鲁', '#8f8eae', '山东', sign('山东', [118.000923, 36.475807], [34, 0])),
  zone(50, '东南', '#445279', '浙江 福建 广东 海南 南海诸岛', sign('福建', [118.306239, 26.875302], [-22, 32])),
  zone(60, '苏沪', '#9faac9', '上海 江苏', sign('江苏', [120.148871818, 33.1798618771], [30, 4])),
  zone(70, '江西', '#818ba8', '江西', sign('江西', [115.892151, 28.476493], [-28, 8])),
  zone(
    80,
    '西部',
    '#5b5a76',
    '重庆 云南 新疆 广西 甘肃 陕西 贵州 青海 西藏 四川 宁夏',
    sign('青海', [97.778916, 35.883178], [0, 0]),
  ),
  zone(90, '其他', '#c2c2ca', '辽宁 黑龙江 湖南 湖北 山西 内蒙古 吉林 台湾 香港 澳门'),
];
/** The zones' sum. */
const nation = { code: 0, name: '全国' };

/** What was touched on the map: a province stands for its zone. @outside A dot stands for the whole country. */
export const zoneOf = (province: string): { code: number; name: string } =>
  zones.find(({ provinces }) => provinces.includes(province)) ?? nation;
