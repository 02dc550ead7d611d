/** How many bytes are turned into characters at once, as a function call takes only so many arguments. */
const part = 0x8000;

/** A file as Base64 text. WebKit's own reader now and then never answers, so the bytes are written here. */
export async function toBase64(file: Blob): Promise<string> {
  const bytes = new Uint8Array(await file.arrayBuffer());
  const parts: string[] = [];
  for (let at = 0; at < bytes.length; at += part) parts.push(String.fromCharCode(...bytes.subarray(at, at + part)));
  return btoa(parts.join(''));
}
export const toDataUrl = async (file: Blob) => `data:${file.type};base64,${await toBase64(file)}`;
