interface Explanation {
  /** The name of a picture. */
  icon?: string;
  content?: string;
}

/** An instruction text as its entries: "|" stands between them, and "+" behind an entry's picture. */
export function explanations(text?: string): Explanation[] {
  if (!text) return [];
  return text.split('|').map((entry) => {
    const [first, second, ...more] = entry.split('+');
    // With a second "+" nobody knows what is what.
    if (more.length) return {};
    return second === undefined ? { content: first } : { icon: first, content: second };
  });
}
