import { signal } from '@preact/signals';
import { phone } from '../common/phone';
import { call } from '../common/requests';
import { getUserInfo, readRecord, setUserInfo, writeRecord } from '../common/settings';
import { openSheet, SheetClose } from '../common/ui/sheet';
import { dealerSettings } from './zuv_app_settings';

export interface DealerNode {
  text: string;
  /** The dealer's data source, and its company code until a sign-in has told the real one. */
  value?: string;
  dealer?: string;
  id?: string;
  children?: DealerNode[];
}
const titles = ['省份', '城市', '经销商'];

/** One list a level. A list is replaced only by a choice on the level above. */
const lists = signal<DealerNode[][]>([[], [], []]);
const chosen = signal<(DealerNode | null)[]>([null, null, null]);
const level = signal(0);
/** Where each list stood when it was left. */
const offsets = [0, 0, 0];
export const dealerName = signal(dealerSettings.getSysLoginInfo().companyname);

async function getDealerList() {
  if (lists.value[0]!.length) return;
  const answer = await call<{ data: { dealerList: DealerNode[] } }>('/SysCommon/GetDealerList');
  if (answer.ok) lists.value = [answer.reply.data.dealerList, [], []];
}

/** Province, city, dealer: the choice is remembered, so it is made once. */
export function pickDealer(): void {
  openSheet((close) => {
    const now = level.value;
    return (
      <div class="levels">
        <div class="tabs" role="tablist">
          {titles.map((title, tab) => (
            <button
              key={title}
              type="button"
              role="tab"
              aria-selected={tab === now}
              class="mbx-poppicker-item"
              onClick={() => openLevel(tab)}
            >
              {chosen.value[tab]?.text ?? title}
            </button>
          ))}
        </div>
        <ul
          key={now}
          class="sui-poppicker-list"
          ref={(list) => list?.scrollTo(0, offsets[now]!)}
          onScroll={(event) => {
            offsets[now] = event.currentTarget.scrollTop;
          }}
        >
          {lists.value[now]!.map((node) => (
            <li key={node.text}>
              <button
                type="button"
                class={`sui-poppicker-item ${chosen.value[now] === node ? 'is-active' : ''}`}
                onClick={() => choose(node, close)}
              >
                {node.text}
              </button>
            </li>
          ))}
        </ul>
        <SheetClose onTap={close} />
      </div>
    );
  });
  getDealerList();
}

function openLevel(tab: number) {
  const above = lists.value[tab - 1];
  if (above && !lists.value[tab]!.length)
    return phone.dialogs.toast(`请先选择${above.length ? titles[tab - 1] : titles[0]}`);
  level.value = tab;
}

function choose(node: DealerNode, close: () => void) {
  const now = level.value;
  chosen.value = chosen.value.map((old, at) => (at < now ? old! : at === now ? node : null));
  if (now === 2) {
    takeDealer(node);
    close();
    return;
  }
  lists.value = lists.value.map((list, at) => (at === now + 1 ? (node.children ?? []) : list));
  offsets.fill(0, now + 1);
  level.value = now + 1;
}

function takeDealer({ value = '', text, dealer, id }: DealerNode) {
  const login = dealerSettings.getSysLoginInfo();
  writeRecord(dealerSettings.LoginInfoKey, {
    ...login,
    dbType: value,
    companycode: value,
    companyname: text,
    dealercode: dealer,
  });
  if (readRecord(dealerSettings.UserKey)) setUserInfo({ ...getUserInfo(), companyid: id ?? '' });
  dealerName.value = text;
}
