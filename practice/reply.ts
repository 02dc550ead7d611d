/** What the practice server sends back for a request. */
export interface PracticeReply {
  status: number;
  type: string;
  body: string | Buffer;
  /** The line breaks off instead. */
  cut?: boolean;
}
