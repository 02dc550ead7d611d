/** What goes back over the line. */
export interface Told {
  status: number;
  type: string;
  body: string | Buffer;
  /** The line breaks off instead. */
  cut?: boolean;
}
