import { expect, test } from 'vitest';
import { cityName, findRegions, regionName } from './regions';

const places = (...names: string[]) => names.map((text) => ({ code: text, text }));

test.each([
  [['山东省', '济南市', '历下区'], '山东省 济南市 历下区', '济南市'],
  [['北京市', '北京市', '东城区'], '北京市 东城区', '北京市'],
  [['重庆市', '县', '忠县'], '重庆市 县 忠县', '重庆市'],
  [['台湾省'], '台湾省', '台湾省'],
  [[], '', ''],
])('%j', (names, line, city) => {
  expect([regionName(places(...names)), cityName(places(...names))]).toEqual([line, city]);
  expect(regionName(places(...names), true)).toBe(names.join(' '));
});

test('regions are found as far as they are known', () => {
  const jinan = { code: '3701', text: '济南市', children: [{ code: '370102', text: '历下区' }] };
  const shandong = { code: '37', text: '山东省', children: [jinan] };
  expect(findRegions([shandong], 'code', ['37', '3701', '370199'])).toEqual([shandong, jinan]);
  expect(findRegions([shandong], 'text', ['山东省', '济南市', '历下区'])).toHaveLength(3);
  expect(findRegions([shandong], 'text', ['北京市', '济南市'])).toEqual([]);
});
