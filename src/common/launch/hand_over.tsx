import type { ComponentChildren } from 'preact';
import type { Params } from '../../phone/phone';
import { phone } from '../phone';
import { encodeAddress } from '../text';
import { Page, Waiting } from '../ui/pieces';
import { closeWindow, inPlace, openPage } from '../windows';

/** A page of the web that a menu item leads to. */
interface OutsidePage {
  address: string;
  /** The query behind the address. */
  query?: () => Record<string, unknown>;
  /** What the page is handed apart from its address; null when the catalogue user that it needs is missing. */
  params?: () => Params | null;
}
export interface HandOverParams {
  menucode: string;
  menuname: string;
}
export interface WebviewParams {
  webview_url: string;
  webview_title: string;
  params?: Params;
}

/** Puts all values that aren't empty behind an address, unencoded: `showOutside` encodes the whole address. */
function getFinialUrl(address: string, options: Record<string, unknown> = {}): string {
  const pairs = Object.entries(options).filter(([, value]) => value);
  return address + (pairs.length ? `?${pairs.map(([key, value]) => `${key}=${value}`).join('&')}` : '');
}

/** Opens the page of the web that belongs to a menu item, in place of this window. `tell` says when there is none. */
export function handOver(pages: Record<string, OutsidePage>, webview: string, tell: (text: string) => unknown) {
  const { menucode = '', menuname = '' } = phone.windows.params as Partial<HandOverParams>;
  const giveUp = (text: string) => {
    phone.dialogs.toast(text);
    closeWindow();
  };

  async function disposeData() {
    const page = Object.hasOwn(pages, menucode) ? pages[menucode] : undefined;
    if (!page) {
      await tell('暂未处理此菜单');
      return closeWindow();
    }
    if (!page.address) return giveUp('请配置正确的URL');
    const params = page.params?.();
    if (params === null) return giveUp('未获取到EPC用户信息');
    const webview_url = getFinialUrl(page.address, page.query?.());
    const webviewParams = { webview_url, webview_title: menuname, params };
    if (!(await openPage(webview, webviewParams, { ...inPlace, slide: 0 }))) closeWindow();
  }
  return { initLoading: disposeData, view: () => <Loading title={menuname} /> };
}

/** Shows a page of the web under a title bar of ours; both close together. */
export function outsidePage() {
  const { webview_url = '', webview_title = '', params } = phone.windows.params as Partial<WebviewParams>;
  return { initLoading: () => showOutside(webview_url, params), view: () => <Loading title={webview_title} /> };
}
/** Opens a page of the web below this window's title bar. This window closes with it, or when it can't be opened. */
export async function showOutside(address: string, params: Params = {}) {
  const top = document.querySelector('header')?.offsetHeight ?? 0;
  try {
    await phone.windows.openOutside(encodeAddress(address), params, { inside: { top } });
  } catch {
    phone.dialogs.toast('请配置正确的URL');
  }
  closeWindow();
}

/** What is seen until the page of the web has come. */
export const Loading = ({ title, right }: { title: string; right?: ComponentChildren }) => (
  <Page title={title} right={right}>
    <Waiting>正在加载中...</Waiting>
  </Page>
);
