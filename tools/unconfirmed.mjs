import { globSync, readFileSync, writeFileSync } from 'node:fs';

/**
 * Lists the names that nobody has confirmed yet, for those who connect real services. Where such a name is declared, a
 * comment above it says `@unconfirmed`, and what depends on it. `npm run unconfirmed` writes docs/services.md.
 */
const mark = /\/\*\* @unconfirmed (.+?) \*\/\s*([^\n]*)/g;
const nameOf = (code) =>
  code
    .match(/'([^']+)'|[\w$]+/)
    .slice(0, 2)
    .findLast(Boolean);
/** The record, the list or the service that a name belongs to. */
const ownerOf = (before) =>
  before.match(
    /(?:interface|type|const|function) (\w+)(?![\s\S]*\n(?:export )?(?:interface|type|const|function) )/,
  )?.[1] ?? '';

const modules = new Map();
for (const file of globSync('src/**/*.{ts,tsx}').sort()) {
  const text = readFileSync(file, 'utf8');
  for (const { index, 1: depends, 2: code } of text.matchAll(mark)) {
    const row = `| \`${nameOf(code)}\` | ${ownerOf(text.slice(0, index))} | ${depends} | [${file}](../${file}) |`;
    const module = file.split(/[\\/]/)[1];
    modules.set(module, [...(modules.get(module) ?? []), row]);
  }
}
const tables = [...modules].map(
  ([module, rows]) =>
    `## ${module}\n\n| name | of | what depends on it | declared in |\n|---|---|---|---|\n${rows.join('\n')}\n`,
);
writeFileSync(
  'docs/services.md',
  `# Names to confirm with real services\n\nThe practice services know these names; whether real ones do is still to be seen. Check them in this order, correct what differs where it is declared, remove the \`@unconfirmed\` there, and run \`npm run unconfirmed\`.\n\n${tables.join('\n')}`,
);
