import { phone } from '../phone';
import { stringLength } from '../text';

interface Options {
  /** The class of the fields to check. */
  el?: string;
  /** When a field is checked: at "input" or "keyup", else when the user leaves it. */
  trigger?: string;
  /** What the rules' attributes begin with. */
  prefix?: string;
  errorClass?: string;
  errorMessage?: string;
}
type Field = HTMLInputElement | HTMLTextAreaElement;

const word = "[a-z\\d\\x7f-\\uffff!#$%&'*+/=?^_`{|}~-]+";
const email = new RegExp(`^${word}(?:\\.${word})*@(?:[a-z\\d](?:[a-z\\d-]*[a-z\\d])?\\.)+[a-z]{2,}$`, 'i');
/** In the order in which they are tried. Each gets the field's text and what its attribute says. */
const rules: Record<string, (text: string, asked: string) => boolean> = {
  required: (text) => text !== '',
  regexp: (text, pattern) => new RegExp(pattern).test(text),
  equals: (text, id) => text === (document.getElementById(id) as Field | null)?.value,
  /** @outside Numbers that begin with 16 or 19 are refused. */
  mobile: (text) => /^1[34578]\d{9}$/.test(text),
  email: (text) => email.test(text),
  number: (text) => /^\s*[+-]?(?:\d+(?:[.,]\d+)?|[.,]\d+)\s*$/.test(text),
  digits: (text) => /^\s*\d+\s*$/.test(text),
  maxLength: (text, most) => stringLength(text) <= Number(most),
  minLength: (text, least) => stringLength(text) >= Number(least),
  zh: (text) => /^[\u0391-\uffe5]+$/.test(text),
};

/** @outside How the last rule that was tried on this page ended. A field without rules takes it for its own. */
let passed = true;

/**
 * @outside Checks fields by the rules that their attributes name, such as `data-sui-mobile="1"` with its text in
 * `data-sui-mobile-message`: each when the user leaves it, all of them with `_submit`, which gives true when no field
 * of the page is marked as wrong.
 */
export function Validate({
  el = 'sui-validate',
  trigger = 'blur',
  prefix = 'data-sui-',
  errorClass = 'sui-has-error',
  errorMessage = '验证错误，默认提示！',
}: Options = {}) {
  const fields = [...document.querySelectorAll<Field>(`input.${el}, textarea.${el}`)].filter(
    ({ type }) => type !== 'submit' && type !== 'button',
  );
  function check(field: Field): void {
    const asked = (rule: string) => field.getAttribute(prefix + rule);
    const isFree = (rule: string) => !asked('required') && !field.value && rule !== 'equals';
    for (const rule of Object.keys(rules).filter(asked)) {
      passed = isFree(rule) || rules[rule]!(field.value, asked(rule)!);
      if (passed) continue;
      phone.dialogs.toast(asked(`${rule}-message`) || errorMessage);
      break;
    }
    field.classList.toggle(errorClass, !passed);
  }
  const event = ['input', 'keyup'].includes(trigger) ? trigger : 'blur';
  for (const field of fields) field.addEventListener(event, () => check(field));
  return {
    _submit(): boolean {
      for (const field of fields) {
        field.dispatchEvent(new Event(event, { bubbles: true, cancelable: true }));
        if (!passed) break;
      }
      return !document.getElementsByClassName(errorClass).length;
    },
  };
}
