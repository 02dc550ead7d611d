interface Explanation {
  /** The name of a picture. */
  icon?: string;
  content?: string;
}

/** Splits an instruction text into entries: "|" separates them, and "+" separates an entry's picture from its text. */
export function explanations(text?: string): Explanation[] {
  if (!text) return [];
  return text.split('|').map((entry) => {
    const [first, second, ...more] = entry.split('+');
    // With a second "+" it isn't clear where the text begins, so the entry stays empty.
    if (more.length) return {};
    return second === undefined ? { content: first } : { icon: first, content: second };
  });
}
