/** What the app's own native part does beside the phone's services. */
export interface Plugins {
  /** Service "pluginDeviceInfo", on Android only: the device's details as JSON text. */
  pluginGetDeviceInfo: { getDeviceInfo(kinds: ['01']): Promise<string> };
  /** Service "pluginPermission": answers 1 when the app may know where the phone is. It asks the user where needed. */
  pluginCheckPermission: { checkPermission(kinds: ['01']): Promise<unknown> };
  /** Service "videoCompressPlugin": the path of a smaller copy, or the empty text when there is none. */
  getVideoCompressPlugin: { compressVideo(address: string): Promise<string> };
  /** Service "pluginZedura", the article-sharing app. It is named by its package on Android, by its address on iOS. */
  pluginCheckZedura: {
    /** Answers 1 when it is installed. */
    checkZedura(app: string): Promise<unknown>;
    openZedura(app: string, dealer: string, user: string): Promise<void>;
  };
  /** Service "pluginDUV", the remote-diagnosis and repair-support kit. A refusal's message is the kit's code. */
  pluginDUVDetection: Record<DuvAction, (appId: string, ...facts: unknown[]) => Promise<unknown>>;
}

export type DuvAction =
  'advanceDetection' | 'remoteRequest' | 'vehicleDetection' | 'sdkLogin' | 'remoteDetectionHistory' | 'knownledgeBall';
