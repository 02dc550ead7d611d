import { phone } from './phone';

/** Fields that hold a password, a token, a key or somebody's identity, by their names; `vCol` are certificates'. */
const secret =
  /pwd|passw|token|secret|gesture|loginkey|accesskey|yingyankey|^ak$|vsign|^sign$|confirmcode|verifycode|^vcode$|idcard|idno|cuscard|cardno|cardnumber|identityno|certno|certificateno|passport|credit(?:no|number|id)|socialcredit|taxno|bankac|ocrresult|base64|filedata|^vcol(?:0[2-9]|1[01])$|imagestr|imgdata|fileimg|imgstr|picstr/i;
const quoted = /"((?:[^"\\]|\\.){1,64})"(\s*:\s*)(?:"(?:[^"\\]|\\.)*"?|[\w.+-]+)/g;
/** Like `quoted`, for JSON inside a text that is itself quoted. */
const nested = /\\"([\w.$-]{1,64})\\"(\s*:\s*)(?:\\"(?:[^"\\]|\\\\(?:\\["\\]|[^"\\]))*(?:\\")?|[\w.+-]+)/g;
const inQuery = /([?&;\s]|^)([\w.-]{1,64})=([^&\s"]*)/g;
/** Not `{400,}`: Chromium fails at that where a text is as long as a film. */
const long = /[\w+/=\\-]{400}[\w+/=\\-]*/g;
/** Identity cards of 18 digits, and the older ones of 15. */
const identity = /\b\d{6}(?:(?:19|20)\d{9}[\dXx]|\d\d(?:0[1-9]|1[0-2])(?:0[1-9]|[12]\d|3[01])\d{3})\b/g;

/** What may stand in a log: no passwords, keys or identities, and of pictures only how long they are. */
export function forLog(text: string): string {
  return text
    .replace(long, (run) => `…${run.length}…`)
    .replace(quoted, (all, name: string, colon: string) => (secret.test(name) ? `"${name}"${colon}"***"` : all))
    .replace(nested, (all, name: string, colon: string) => (secret.test(name) ? `\\"${name}\\"${colon}\\"***\\"` : all))
    .replace(inQuery, (all, before: string, name: string, value: string) =>
      secret.test(name) && value ? `${before}${name}=***` : all,
    )
    .replace(identity, (number) => `${number.slice(0, 6)}************`);
}

export function writelog(tag: string, text: string): void {
  const line = forLog(text);
  try {
    if (phone.log) return phone.log(tag, line);
  } catch {
    // The phone's log is full or gone; the console still takes the line.
  }
  console.log(`${tag}:${line}`);
}

/** @outside While this is 1, debug lines go to the console. */
export const isDebug: number = 1;
export function logDebug(text: string): void {
  if (isDebug === 1) console.log(forLog(text));
}

export function logError(text: string, error?: unknown): void {
  console.error(forLog(error === undefined ? text : text + errorText(error)));
}

export const errorText = (error: unknown): string =>
  String((error as Error | undefined)?.message ?? JSON.stringify(error) ?? '');
