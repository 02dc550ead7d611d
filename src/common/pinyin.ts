import { pinyin } from 'pinyin-pro';

export interface Spelt {
  /** "#" for a name that doesn't begin with a letter. */
  letter: string;
  /** "zjj" for 张建军. */
  initials: string;
  full: string;
}
/** How a person's or a firm's name is spoken. Some characters sound different when they are a surname. */
export function spell(name: string): Spelt {
  const syllables = pinyin(name, { toneType: 'none', type: 'array', surname: 'head', nonZh: 'consecutive' });
  const spoken = syllables.map((syllable) => syllable.replace(/\s/g, '').toLowerCase()).filter(Boolean);
  const first = spoken[0]?.charAt(0).toUpperCase() ?? '';
  return {
    letter: /[A-Z]/.test(first) ? first : '#',
    initials: spoken.map((syllable) => syllable.charAt(0)).join(''),
    full: spoken.join(''),
  };
}
