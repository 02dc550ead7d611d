import './messages.css';
import { signal } from '@preact/signals';
import { CheckCheck, Clock, MessageSquareText } from 'lucide-preact';
import type { ComponentChildren } from 'preact';
import { phone } from '../../common/phone';
import { type Answer, call, type Reply } from '../../common/requests';
import { getUserInfo } from '../../common/settings';
import { List, pagedList } from '../../common/ui/list';
import { Badge, Entry, Icon, IconButton, Page } from '../../common/ui/pieces';
import { SwipeRow } from '../../common/ui/swipe_row';
import { isWebAddress, openEMPWindow } from '../../common/windows';
import { linesOf, type Piece, piecesOf, RichText } from './rich_text';

export interface Message {
  ID: string | number;
  VTITLE: string;
  DCREATE: string;
  /** Lines of text and links, with "#" between them. */
  VCONTENTS: string;
  /** "0": unread. */
  VREADFLAG: string | number;
  VSOURCETYPE?: string | number;
}
/** What the screen of one message is opened with. */
export interface MessageParams {
  msgTitle: string;
  msgContent: string;
  createTime: string;
  msgSource?: string | number;
}

const size = 50;
/** Messages come and go in silence: what fails stays as it was. */
const ask = (path: string, data: object): Promise<Answer<Reply>> =>
  call(path, { nOperatorID: getUserInfo().userid, ...data }, { failure: 'silent' });

interface Kind {
  /** Without a name they are the only ones. */
  name: '提醒' | '通知' | '';
  /** Where a page comes from, and what the service wants to know for it. */
  path: string;
  asks: (page: number) => object;
  /** What the reply says of this kind. */
  read: (reply: Reply) => { unread: unknown; messages?: Message[] };
  /** Marks one message as read or deleted. */
  mark: string;
  readAll: string;
  /** What the service is told with every mark. */
  more?: object;
  open: (message: MessageParams) => unknown;
  replaces?: boolean;
  /** Only the newest are shown. */
  onePage?: boolean;
}
export type Messages = ReturnType<typeof makeMessages>;

/** One kind of the user's messages: a list with its unread count. */
export function makeMessages({ name, path, asks, read, mark, readAll, more, open, replaces, onePage }: Kind) {
  const unread = signal(0);
  const isReminder = name === '提醒';
  /** The page that comes next, which a neighbour's question names too. */
  let next = 1;
  const list = pagedList<Message>({
    size,
    replaces,
    ended: onePage ? () => true : undefined,
    delay: 600,
    fetch(page) {
      next = page;
      return ask(path, asks(page));
    },
    read(reply, page) {
      const { unread: count, messages } = read(reply);
      unread.value = Number(count) || 0;
      next = page + 1;
      return messages;
    },
  });

  const post = (ID: Message['ID'], vReadFlag: '1' | '9') => ask(mark, { nMessageID: ID, ...more, vReadFlag });
  const isUnread = ({ VREADFLAG }: Message) => String(VREADFLAG) === '0';
  async function markRead({ ID }: Message) {
    if (!(await post(ID, '1')).ok) return;
    const now = list.rows.peek().find((one) => one.ID === ID);
    // A second tap, or fresh rows, may have got there first.
    if (!now || !isUnread(now)) return;
    list.update(
      (one) => one.ID === ID,
      (one) => ({ ...one, VREADFLAG: '1' }),
    );
    unread.value--;
  }
  function show(message: Message) {
    if (isUnread(message)) markRead(message);
    const { VTITLE: msgTitle, VCONTENTS: msgContent, DCREATE: createTime, VSOURCETYPE: msgSource } = message;
    open({ msgTitle, msgContent, createTime, msgSource });
  }
  const agreed = async (title: string, text: string) =>
    (await phone.dialogs.confirm(text, title, ['确定', '取消'])) === 0;
  async function remove({ ID }: Message) {
    if ((await agreed('删除记录', '您确定删除该记录吗？')) && (await post(ID, '9')).ok) list.refresh();
  }
  async function markAll() {
    if (!list.rows.peek().length) return;
    if (!(await agreed('全部已读', `您确定将所有${name}消息变为已读吗？`))) return;
    if ((await ask(readAll, { ...more })).ok) list.refresh();
  }

  const row = (message: Message) => {
    const text = isReminder ? linesOf(message.VCONTENTS)[0]! : piecesOf(message.VCONTENTS);
    return (
      <SwipeRow key={message.ID} onDelete={() => remove(message)}>
        <div class={isUnread(message) ? 'is-unread' : ''}>
          <Entry
            title={
              <span class="message-title">
                <Icon icon={isReminder ? MessageSquareText : Clock} small />
                <span>{message.VTITLE}</span>
              </span>
            }
            onTap={() => show(message)}
          >
            <time>{message.DCREATE}</time>
            <div class="message-text">
              <RichText of={text} onLink={openLink} />
            </div>
          </Entry>
        </div>
      </SwipeRow>
    );
  };
  return {
    name,
    list,
    unread,
    next: () => next,
    ReadAll: () => <IconButton icon={CheckCheck} label="全部已读" onTap={markAll} />,
    view: () => <List of={list} row={row} icon={MessageSquareText} empty={`暂无${name}消息`} />,
  };
}

/** A link in a list leads to the vehicle's remote diagnosis, or nowhere. */
function openLink({ href }: Piece) {
  if (isWebAddress(href))
    openEMPWindow('crm/views/repairbill/yczdDetail', { webview_url: href, webview_title: '远程诊断' });
}

/** A count as its badge shows it. */
export const badgeText = (count: number) => (count > 99 ? '99+' : count > 0 ? count : undefined);

interface PageProps {
  title: string;
  of: Messages;
  onBack: () => void;
  /** What stands above the list. */
  children?: ComponentChildren;
}
/** A screen with one kind of messages. */
export function MessagesPage({ title, of: { unread, ReadAll, view }, onBack, children }: PageProps) {
  const count = badgeText(unread.value);
  return (
    <Page
      title={
        <>
          {title} {count && <Badge>{count}</Badge>}
        </>
      }
      onBack={onBack}
      right={<ReadAll />}
    >
      {children}
      {view()}
    </Page>
  );
}
