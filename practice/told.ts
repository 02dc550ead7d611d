/** The reply that goes back to the workbench. */
export interface HttpReply {
  status: number;
  type: string;
  body: string | Buffer;
  /** The line breaks off instead. */
  cut?: boolean;
}
