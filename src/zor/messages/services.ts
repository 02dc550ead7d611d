import type { Done, Told } from '../../common/services';

interface StoredMessage {
  ID: string;
  VTITLE: string;
  DCREATE: string;
  /** Lines of text and links, with "#" between them. */
  VCONTENTS: string;
  /** "0": unread. */
  VREADFLAG: string;
  /** "30": settled meanwhile. */
  VSOURCETYPE?: string;
}
export type Message = Told<StoredMessage>;

/** A page of one kind, or of two side by side, with how many are unread. */
interface MessagePage extends Done {
  data: { remindCount?: number; nrRemind?: number; nrNotice?: number };
  datalist?: StoredMessage[];
  datalist1: StoredMessage[];
}
export type Messages = Told<MessagePage>;

interface Reader {
  nOperatorID: string;
}
interface Mark extends Reader {
  nMessageID: string;
  /** Read, or deleted. */
  vReadFlag: '1' | '9';
}
/** Without a class they are all meant. */
interface OfClass {
  msgTitle?: string;
}
/** Which page is asked for; dealers' reminders and notices come side by side. */
export interface DealerPages {
  remindNum: number;
  remindCount: number;
  noticeNum: number;
  noticeCount: number;
}
export interface MakerPage extends OfClass {
  /** Messages of one type. */
  msgTitleText?: string;
  pageNum: number;
  pageCount: number;
}

declare module '../../common/services' {
  interface Services {
    '/SysCommon/GetMessageListDealer': (pages: Reader & DealerPages) => MessagePage;
    '/SysCommon/UpdateMessageReadFLagDealer': (mark: Mark) => Done;
    '/SysCommon/UpdateNoticeReadFLagDealer': (mark: Mark) => Done;
    '/SysCommon/UpdateAllRemaidMessageDealer': (reader: Reader) => Done;
    '/SysCommon/UpdateAllNoticeMessageDealer': (reader: Reader) => Done;

    '/SysCommon/GetMessageList': (page: Reader & MakerPage) => MessagePage;
    '/SysCommon/UpdateMessageReadFLag': (mark: Mark & OfClass) => Done;
    '/SysCommon/UpdateAllRemindMessage': (reader: Reader & OfClass) => Done;
  }
}
