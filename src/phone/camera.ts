/** One of the photos that a camera takes in turn. */
export interface PhotoSlot {
  VAttaType: string;
  /** The slot's title. */
  VAttaNameVolk: string;
  /** "1": may be taken or replaced; the camera skips the others. */
  IsChange: string;
}

export interface PhotoResult {
  /** The slot that the photo is for. */
  PhotoName?: string;
  Base64Str?: string;
  QRCode?: string;
  OcrResult?: { nameValuePairs: Record<string, string> };
}

/** What the camera says of a picture without a readable certificate. */
export const unreadCertificate = '证件识别失败 请重新识别！';

export interface CameraAnswer {
  /** "1": a picture; "0": a failure, told in `vMessage`; "2": the user turned back. */
  vSuccessFlag: string;
  vMessage: string;
  path: string;
  result?: { nameValuePairs: PhotoResult };
}

export interface Compression {
  /** Of the JPEG, 1 to 100. */
  quality?: number;
  /** Wider pictures become this wide. A text is a whole percentage of their size: "26%". */
  width?: number | string;
  /** The path of the result. Without it, the result replaces the picture. */
  to?: string;
}

/** A scanner that stays open in a part of a window. */
export interface OpenScanner {
  /** Begins to look for codes. The scanner rests at first, after each code that it has found, and after `stop`. */
  start(): void;
  stop(): void;
  /** Where the device has a light. */
  torch?(on: boolean): Promise<void>;
  close(): void;
}

/**
 * The camera and what it can read. Each phone system has its own way to ask; either way the user takes one photo, or one
 * for each slot of a list, and the camera's last word is a photo, a failure or that he turned back.
 */
export interface Camera {
  /**
   * Android. The types: "01" photo, "02" certificate, "03" photo of a QR or bar code, "04" business licence and
   * certificate of conformity. The camera runs `routine` in the window `page` with a `CameraAnswer` as JSON text.
   */
  startCameraActivity(type: string, page: string, routine: string, parameters: string): Promise<void>;
  /** iOS: hands a text to a controller's routine, then opens `screen`. The answer is an event in this window. */
  openController(controller: string, routine: string, text: string, screen: string): Promise<void>;
  /** iOS: the slot, the photo as Base64 text or the code, the photo's path, what was recognised as JSON text. */
  onEvent(event: string, handler: (slot: string, content: string, path: string, fields: string) => void): () => void;
  /**
   * What became of a photo; a camera with a list goes on only when it has been kept. Android's camera hears it as the
   * broadcast "DealImage" with the word as its extra "DealImage", the iPhone's as the notification
   * "dismissLoadingSuccess" or "dismissLoadingFailure".
   */
  photoHandled(outcome: 'success' | 'error'): void;
  /** iOS: the recogniser's own screen waits until "dismissLoadingSuccess" says that its answer has been heard. */
  postNotification(name: string): void;
  /** Copies of the pictures that the user chose, as local paths; none when he turned back. */
  pickPictures(most: number): Promise<string[]>;
  /** Films for so many seconds at most. Answers with the film's path, or null when the user turned back. */
  recordVideo(seconds: number): Promise<string | null>;
  /** Puts a copy into the phone's own gallery. */
  savePicture(path: string): Promise<void>;
  /** Answers with the result's path. */
  compress(path: string, options: Compression): Promise<string>;
  /** Shows what the camera sees in a part of the page, and hands over the QR and bar codes that it reads there. */
  openScanner(place: HTMLElement, onCode: (code: string) => void): Promise<OpenScanner>;
}
