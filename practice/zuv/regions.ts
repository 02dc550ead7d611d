import { readFileSync } from 'node:fs';
import { type Answers, done } from '../server';

interface Region {
  /** Six digits: two for the province, two for the city, two for the county. */
  value: string;
  text: string;
  children: Region[];
}
const region = (value: string, text: string, children: Region[] = []): Region => ({
  value: value.padEnd(6, '0'),
  text,
  children,
});

/** The country's places: a province a line, below it its cities, each with its counties. */
export const provinces: Region[] = [];
for (const line of readFileSync('practice/places.txt', 'utf8').trimEnd().split('\n')) {
  const [number = '', name = '', ...counties] = line.trim().split(' ');
  if (line[0] !== ' ') {
    provinces.push(region(number, name));
    continue;
  }
  const province = provinces.at(-1)!;
  const code = province.value.slice(0, 2) + number;
  const children = counties.map((county, at) => region(code + String(at + 1).padStart(2, '0'), county));
  province.children.push(region(code, name, children));
}

/** The province and the city with these names, and the city's first county, which stands for all of them. */
export function placeOf({ province, city }: { province: string; city: string }) {
  const one = provinces.find(({ text }) => text === province);
  const two = one?.children.find(({ text }) => text === city);
  return [one, two, two?.children[0]] as const;
}

export default {
  zuv: { '/SysCommon/GetProvinceCityCounty': () => done(null, provinces) },
} satisfies Answers;
