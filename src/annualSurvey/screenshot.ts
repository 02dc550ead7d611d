import { toDataUrl } from '../phone/base64';

const loaded = (image: HTMLImageElement) => image.decode().then(() => image);

/** A picture may hold nothing from outside: what the page shows has to lie in it. */
async function embedPictures(copy: HTMLElement): Promise<void> {
  for (const image of copy.querySelectorAll('img'))
    try {
      const reply = await fetch(image.src, { mode: 'cors', signal: AbortSignal.timeout(3000) });
      if (!reply.ok) throw new Error(String(reply.status));
      image.src = await toDataUrl(await reply.blob());
    } catch {
      const text = document.createElement('span');
      text.className = image.className;
      text.textContent = image.alt;
      image.replaceWith(text);
    }
}

const styles = () =>
  [...document.styleSheets].flatMap((sheet) => [...sheet.cssRules].map(({ cssText }) => cssText)).join('\n');

/** Draws a part of the page, as large as the page, into a PNG picture. */
export async function getScreenshot(part: HTMLElement): Promise<string> {
  const { width, height } = document.body.getBoundingClientRect();
  const copy = part.cloneNode(true) as HTMLElement;
  await embedPictures(copy);
  const style = document.createElement('style');
  style.textContent = styles();
  copy.prepend(style);
  const rem = getComputedStyle(document.documentElement).fontSize;
  const content = new XMLSerializer().serializeToString(copy);
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" style="font-size:${rem}"><foreignObject width="100%" height="100%">${content}</foreignObject></svg>`;
  const picture = await loaded(Object.assign(new Image(), { src: `data:image/svg+xml,${encodeURIComponent(svg)}` }));

  const scale = devicePixelRatio || 1;
  const canvas = Object.assign(document.createElement('canvas'), { width: width * scale, height: height * scale });
  canvas.getContext('2d')!.drawImage(picture, 0, 0, canvas.width, canvas.height);
  return canvas.toDataURL('image/png');
}
