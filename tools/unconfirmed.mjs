import { readdirSync, readFileSync, writeFileSync } from 'node:fs';

/**
 * Lists the names that nobody has confirmed yet, for those who connect real services. Where such a name is declared or
 * used, a comment before it says `@unconfirmed`, and what depends on it. `npm run unconfirmed` writes docs/services.md.
 */
const mark = /\/\*\* @unconfirmed (.+?) \*\/\s*(.*)/g;
/** What stands behind the mark: a name in quotes, such as a path, else the first word. */
const nameIn = (code) => code.match(/'([^']+)'/)?.[1] ?? code.match(/[\w$]+/)[0];
/** The paths of the services that send or get the record with this name, or a record that contains it. */
function pathsOf(text, at) {
  const [, record] = [...text.slice(0, at).matchAll(/(?:interface|type) (\w+)/g)].at(-1) ?? [];
  const holders = new Set([record]);
  const isHeldIn = (code) => {
    const words = code.replace(/\/\*.*?\*\//gs, '').match(/\w+/g);
    return words.some((word) => holders.has(word));
  };
  // Each declaration is taken whole: up to its closing brace, or to the next line that isn't indented.
  for (const [whole, name] of text.matchAll(/^(?:export )?(?:interface|type) (\w+)(?:(?!^\S).|^\})*/gms))
    if (isHeldIn(whole)) holders.add(name);
  const asked = [...text.matchAll(/'(\/[\w/]+)':(.*?)(?=\n +'\/|\n {2}\})/gs)].filter(([, , contract]) =>
    isHeldIn(contract),
  );
  return asked.map(([, path]) => `\`${path}\``).join('<br>');
}

const modules = {};
for (const name of readdirSync('src', { recursive: true }).sort()) {
  if (!/\.tsx?$/.test(name)) continue;
  const file = name.replaceAll('\\', '/');
  const text = readFileSync(`src/${file}`, 'utf8');
  for (const { index, 1: depends, 2: code } of text.matchAll(mark)) {
    const row = `| ${pathsOf(text, index)} | \`${nameIn(code)}\` | ${depends} | [${file}](../src/${file}) |`;
    const [module] = file.split('/');
    modules[module] = [...(modules[module] ?? []), row];
  }
}
const tables = Object.entries(modules).map(([module, rows]) =>
  [`\n## ${module}\n`, '| path | name | what depends on it | where |', '|---|---|---|---|', ...rows, ''].join('\n'),
);
writeFileSync(
  'docs/services.md',
  `# Names to confirm with real services

The practice services know these names; whether real ones do is still to be seen. Correct what differs where it stands,
remove its \`@unconfirmed\`, and run \`npm run unconfirmed\`.
${tables.join('')}`,
);
