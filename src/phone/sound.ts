/** The microphone and the loudspeaker. */
export interface Sound {
  /** Records into a new AMR file of the folder. Answers when the microphone listens. */
  record(folder: string): Promise<Recording>;
  /** Plays a file, or what lies at a web address. Answers when it can be heard. */
  play(source: string): Promise<Playing>;
}

export interface Recording {
  /** The file's path. It comes after `stop`, or when the phone itself ended the recording, as a call does. */
  readonly file: Promise<string>;
  stop(): void;
}

export interface Playing {
  /** In seconds. The duration may be missing for a while. */
  readonly duration: number;
  readonly position: number;
  /** At the end of the sound, or after `stop`. */
  readonly ended: Promise<void>;
  stop(): void;
}
