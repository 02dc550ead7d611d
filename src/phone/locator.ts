/** A fix, in the phone's own spelling: the services keep these records as they come. */
export interface LocationRecord {
  /** "android" or "ios". An iPhone also has "ios" in the fields below that it can't fill. */
  platForm: string;
  /** When the position was taken, and what the phone's clock said. */
  time: string;
  devicetime: string;
  /** The kind of fix, by the locator's own codes. */
  locType: string;
  latitude: number | string;
  lontitude: number | string;
  /** Metres around the position in which the phone surely is. */
  radius: number | string;
  /** True for raw satellite coordinates, false for the map's. */
  isGpsLoaction: boolean;
  describe: string;
  netType: string;
  netOwner: number | string;
  isSuccess: boolean;
}

export interface LocatorAnswer {
  /** "1": the phone has been located. */
  vSuccessFlag: string;
  vMessage: string;
  jsonResult: { nameValuePairs: Partial<LocationRecord> };
}

/**
 * An iPhone's fix: `date`, `getCurrentTimes`, `LATLOCTION` and `LONLOCTION` as JSON text. Behind the period, the plug-in
 * wants three texts that are always the same.
 */
export type IosLocator = (
  texts: [period: string, string, string, string],
  success: (answer: string) => void,
  failure: (reason: unknown) => void,
) => void;

/** Where the phone is. Each phone system has its own way to ask. What repeats ends with the window that asked. */
export interface Locator {
  /** Whether the phone's own switch for locating is off. */
  isSwitchedOff(): Promise<boolean>;
  /**
   * Android: one fix, or one every `period` milliseconds until `stopLocation` names the window. The locator runs
   * `routine` in that window with a `LocatorAnswer`.
   */
  getLocation(window: string, routine: string, period: number): void;
  stopLocation(window: string): void;
  /** iOS, plug-in "Singleplugin": one fix. */
  PluginSingleFunction: IosLocator;
  /** iOS, plug-in "Circleplugin": a fix every period, until it is called with "stop". */
  PluginCircleFunction: IosLocator;
}
