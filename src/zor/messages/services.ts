import type { Done, Told } from '../../common/services';

interface StoredMessage {
  ID: string;
  VTITLE: string;
  DCREATE: string;
  /** The message's lines, separated by "#". They may contain links. @outside Their address stands in `data-href`. */
  VCONTENTS: string;
  /** "0": unread. */
  VREADFLAG: string;
  /** "30": the matter of the message is settled. */
  VSOURCETYPE?: string;
}
export type Message = Told<StoredMessage>;

/** A page of one kind of messages, or of two kinds at once, with the numbers of unread ones. */
interface StoredMessages extends Done {
  data: { remindCount?: number; nrRemind?: number; nrNotice?: number };
  datalist?: StoredMessage[];
  datalist1: StoredMessage[];
}
export type Messages = Told<StoredMessages>;

interface Reader {
  nOperatorID: string;
}
interface Mark extends Reader {
  nMessageID: string;
  /** Read, or deleted. */
  vReadFlag: '1' | '9';
}
/** The class of the messages; without it, those of all classes. */
export interface OfClass {
  msgTitle?: string;
}
/** The pages to read: for dealers, each request reads one page of reminders and one of notices. */
export interface DealerPages {
  remindNum: number;
  remindCount: number;
  noticeNum: number;
  noticeCount: number;
}
export interface MakerPage {
  /** Messages of one type. */
  msgTitleText?: string;
  pageNum: number;
  pageCount: number;
}

declare module '../../common/services' {
  interface Services {
    '/SysCommon/GetMessageListDealer': (pages: Reader & DealerPages) => StoredMessages;
    '/SysCommon/UpdateMessageReadFLagDealer': (mark: Mark) => Done;
    '/SysCommon/UpdateNoticeReadFLagDealer': (mark: Mark) => Done;
    '/SysCommon/UpdateAllRemaidMessageDealer': (reader: Reader) => Done;
    '/SysCommon/UpdateAllNoticeMessageDealer': (reader: Reader) => Done;

    '/SysCommon/GetMessageList': (page: Reader & MakerPage & OfClass) => StoredMessages;
    '/SysCommon/UpdateMessageReadFLag': (mark: Mark & OfClass) => Done;
    '/SysCommon/UpdateAllRemindMessage': (reader: Reader & OfClass) => Done;
  }
}
