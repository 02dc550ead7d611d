/** Absent, "", 0, false and an empty list are empty; "0" and blanks are not. */
export const isNullOrEmpty = (value: unknown) => !value || (Array.isArray(value) && value.length === 0);

const matches = (pattern: RegExp) => (text: string) => pattern.test(text);
export const isNumber = matches(/^[+-]?\d+$/);
/** @outside */
export const isInteger = isNumber;
/** Digits and capital letters only. */
export const isNumberOrLetter = matches(/^[0-9A-Z]+$/);
export const isMobile = matches(/^1[3-9]\d{9}$/);
export const isWeChat = matches(/^[a-zA-Z][\w-]{5,19}$/);
/** @outside */
export const isTelephone = matches(/^\d{3,4}-\d{8}$/);
export const isTelephoneNO = matches(/^0\d{2,3}-?\d{7,8}$/);
/** @outside */
export const isFax = matches(/^\d{3,4}-\d{7,8}$/);
/** @outside */
export const is400Telephone = (text: string) =>
  /^400\d{0,2}-\d{2,5}-\d{2,5}$/.test(text) && text.replaceAll('-', '').length === 10;
/** @outside */
export const isFloat = matches(/^(?:0|[1-9]\d*)(?:\.\d*)?$/);
export const isPost = matches(/^[1-9]\d{5}$/);
export const isEmail = matches(/^[\w.-]+@[\w-]+(?:\.[\w-]+)*$/);
/** @outside */
export const isName = matches(/^[\u4e00-\u9fa5]{1,15}$/);
export const isIdcard = matches(/^\d{17}[\dXx]$/);
/** @outside */
export const isPassword = (text: string) =>
  /^[0-9A-Za-z]{6,20}$/.test(text) && !/^\d+$/.test(text) && !/^[A-Za-z]+$/.test(text);
/** @outside */
export const isWebSite = matches(/^(?:[a-zA-Z~-]+\.)+(?:[0-9a-zA-Z~-]+\.)+[0-9a-zA-Z~/-]+$/);

/** A text's length as the services count it: characters from code 299 on count two. */
export function stringLength(text: string): number {
  let length = 0;
  for (let at = 0; at < text.length; at++) length += text.charCodeAt(at) < 299 ? 1 : 2;
  return length;
}

/** @outside Takes out what stands at a position of a list, if anything does. */
export const remove = (list: unknown[], at: number) => {
  if (at >= 0) list.splice(at, 1);
};

/** "yyyy-MM-dd" from an identity card's number, else nothing. */
export const getBirthdayFromIdCard = (number: string) =>
  isIdcard(number) ? `${number.slice(6, 10)}-${number.slice(10, 12)}-${number.slice(12, 14)}` : '';

/** The words of a formatted text. Of its markup only the line breaks count. */
export const plainText = (html: string) =>
  new DOMParser()
    .parseFromString(html.replace(/<br\s*\/?>|<\/(?:p|div|li)>/gi, '\n'), 'text/html')
    .body.textContent.trim();

/** Makes an address fit to be sent; what is encoded already stays so. */
export const encodeAddress = (address: string) => encodeURI(address).replace(/%25([\dA-F]{2})/gi, '%$1');
