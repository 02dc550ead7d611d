/** An app on this phone that takes what is shared. */
export interface ShareService {
  /** "weixin": WeChat. */
  id: string;
  /** What its user calls it. */
  description: string;
  authenticated: boolean;
}
export interface SharedPage {
  href: string;
  title: string;
  /** The path of a small picture. */
  thumb: string;
  /** Where in WeChat it goes: to a friend, or among the user's moments. */
  scene: 'WXSceneSession' | 'WXSceneTimeline';
}
/** Hands pages of the web to other apps. */
export interface Sharing {
  services(): Promise<ShareService[]>;
  /** Asks the app whether we may share through it. */
  authorize(id: string): Promise<void>;
  /** Answers when the user has sent it on. */
  send(id: string, page: SharedPage): Promise<void>;
}
