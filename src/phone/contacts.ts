/** Somebody in the phone's own book. */
export interface Contact {
  name: string;
  /** As the user has written them, with their blanks. */
  numbers: string[];
}

export interface Contacts {
  /** Everybody in the book, or those whom the user lets the app see. */
  read(): Promise<Contact[]>;
}
