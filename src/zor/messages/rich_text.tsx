import type { ComponentChildren } from 'preact';
import { withLines } from '../../common/text';

/** A run of text. */
export interface Piece {
  text: string;
  /** Only in a link: the address that it carries, or "" if it has none. */
  href?: string;
}

/** Reads only the words, line breaks and links of a service's HTML. Everything else is left out, scripts too. */
export function piecesOf(html = ''): Piece[] {
  const { body } = new DOMParser().parseFromString(withLines(html), 'text/html');
  const read = (node: Node, href?: string): Piece[] => {
    if (node.nodeType === Node.TEXT_NODE) return [{ text: node.textContent ?? '', href }];
    const { tagName = '', dataset } = node as Partial<HTMLElement>;
    if (/^(script|style|template)$/i.test(tagName)) return [];
    const inside = /^a$/i.test(tagName) ? (dataset?.href ?? '') : href;
    return [...node.childNodes].flatMap((child) => read(child, inside));
  };
  return read(body);
}

/** The lines of a message, which "#" separates. A "#" in a link's address doesn't count. */
export function linesOf(html = ''): Piece[][] {
  const lines: Piece[][] = [[]];
  for (const { text, href } of piecesOf(html))
    for (const [at, part] of text.split('#').entries()) {
      if (at) lines.push([]);
      if (part) lines.at(-1)!.push({ text: part, href });
    }
  return lines;
}

interface RichTextProps {
  of: readonly Piece[];
  /** What a tap on a link does; without it links are text. */
  onLink?: (piece: Piece) => unknown;
}
export const RichText = ({ of, onLink }: RichTextProps): ComponentChildren =>
  of.map((piece, at) =>
    piece.href === undefined || !onLink ? (
      piece.text
    ) : (
      <button
        key={at}
        type="button"
        class="message-link"
        onClick={(event) => {
          event.stopPropagation();
          onLink(piece);
        }}
      >
        {piece.text}
      </button>
    ),
  );
