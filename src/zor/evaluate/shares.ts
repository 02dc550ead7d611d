/** One kind of evaluation among all. */
export interface Share {
  name: string;
  value: number | string;
  /** What was found wanting, for the worst. */
  tips?: string;
}
const colours = ['#12a5a8', '#0f62c9', '#cf3a33', '#e59a2f', '#7a4bb5', '#5fa8ff', '#1a7f42', '#8795a5'];
export const colourOf = (at: number) => colours[at % colours.length]!;

/** The five items that displease most can be explained. */
export const isWorst = (name: string) => /^不满意TOP[1-5]$/.test(name);

export function shareText({ name, value }: Share, all: readonly Share[]): string {
  const sum = all.reduce((total, share) => total + (Number(share.value) || 0), 0);
  const share = sum ? ((Number(value) || 0) * 100) / sum : 0;
  return `${name.length > 8 ? `${name.slice(0, 8)}...` : name}  ${share.toFixed(2)}%`;
}
