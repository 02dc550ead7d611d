import type { Share } from './services';

/** Satisfied receivers are teal and usually come first. The reasons for complaints are shades of amber. */
const shades = ['#c47416', '#de8d28', '#eda54a', '#f4bd74', '#f8d19d', '#fbe2c2', '#fdeedb'];
export const isContent = (name = '') => !name.includes('不满意');
export const shareColour = (name: string | undefined, at: number) =>
  isContent(name) ? '#12a5a8' : shades.at((at - 1) % shades.length)!;

/** The five worst items, which have an explanation. */
export const isWorst = (name = '') => /^不满意TOP[1-5]$/.test(name);

export function shareText({ name = '', value }: Share, all: readonly Share[]): string {
  const sum = all.reduce((total, share) => total + (Number(share.value) || 0), 0);
  const percent = sum ? ((Number(value) || 0) * 100) / sum : 0;
  return `${name.length > 8 ? `${name.slice(0, 8)}...` : name}  ${percent.toFixed(2)}%`;
}
