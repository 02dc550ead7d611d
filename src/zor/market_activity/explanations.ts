interface Explanation {
  /** The name of a picture. */
  icon?: string;
  content?: string;
}
/** An instruction text as its entries: "|" stands between them, and one "+" behind an entry's picture. */
export function explanations(text?: string | null): Explanation[] {
  if (!text) return [];
  return text.split('|').map((entry) => {
    const [first, second, ...more] = entry.split('+');
    if (more.length) return {};
    return second === undefined ? { content: first } : { icon: first, content: second };
  });
}
