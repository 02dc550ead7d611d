/**
 * What differs from one installation to the next: addresses, client keys, secrets, switches. The values here reach the
 * practice services; a file `workbench.json` beside package.json replaces any of them at the next build. A switch may
 * stand there as a text or as a number.
 */

declare const __WORKBENCH__: Record<string, unknown>;

/**
 * For the practice services only: an installation with real services sets their secrets in `workbench.json`. This one
 * is cut off at 41 characters, the length of the real ones.
 */
const practiceSecret = 'practicesecretpracticesecretpracticesecre';

type Switch = string | number;

const defaults = {
  /** The name of the firm that runs the workbench, as the agreement and the privacy policy give it. */
  owner: 'zu商用车有限公司',

  /**
   * Where each service really is, with its path: "https://server/ZOVavAzerovu/ZUV_Mobile_ZUV". An empty one is played by
   * the practice services. In a browser the requests go to the workbench's own server, which forwards them.
   */
  services: {
    zuv: '',
    zor: '',
    usedCar: '',
    bi: '',
    zrx: '',
    dudApp: '',
    crm: '',
    dud: '',
    epc: '',
    zar: '',
    ocr: '',
    /**
     * Names points, finds places and the way between them: "https://server", which knows the paths /geocoding/v3/,
     * /reverse_geocoding/v3/ and /directionlite/v1/driving. The practice services don't play it; without it the
     * outlines that we ship know places down to the city.
     */
    map: '',
    /** Knows where vehicles have driven: "https://server" with the path /api/v3/track/gettrack. */
    track: '',
  },
  /** The map's pictures, such as "https://server/{z}/{x}/{y}.png?key={key}". Without them the map shows outlines. */
  map: {
    tiles: '',
    /** The coordinate system of the pictures: "GCJ02" or "WGS84". */
    system: 'GCJ02',
    /** The credit line, where the owner of the pictures demands one. */
    credit: '',
    /** The access key of map service and pictures. */
    key: '',
  },
  secrets: {
    zuv: practiceSecret,
    zor: practiceSecret,
    /** Outlets and spare-parts centres ask field sales under a client key of their own. */
    branch: practiceSecret,
    usedCar: practiceSecret,
    bi: practiceSecret,
    zrx: practiceSecret,
    crm: practiceSecret,
    dud: practiceSecret,
    epcDealer: practiceSecret,
    epcMaker: practiceSecret,
  },

  /** The client keys that each installation gets of its own; the others are fixed. */
  clientKeys: { dud: 'pr000000001', bi: 'practicedashboard' },

  /** The account with which the dealer edition signs every user into the parts catalogue. */
  epcDealerAccount: { personid: '1', username: 'practice' },

  /** @outside The remote-diagnosis and repair-support kit: its switch and its application ids. */
  AndroidOpenDUVPlugin: '1' as Switch,
  IOSOpenDUVPlugin: '1' as Switch,
  AndroidDUVDealerAppid: '1000000000000000001',
  AndroidDUVMfsAppid: '1000000000000000002',
  IOSRXDDealerAppid: '1000000000000000003',
  IOSroidDUVMfsAppid: '1000000000000000004',

  /** "1": signing in needs the consent to agreement and privacy policy; the maker's edition has its own switch. */
  OpenLoginProtocol: '1' as Switch,
  OpenLoginProtocolMaker: '0' as Switch,

  /** Pages and apps outside. */
  EPCOpenUrl: '/practice/outside/epc',
  ORBITurl: '/practice/outside/leads',
  ZUVCarShowUrl: '/practice/outside/show',
  YCZDurl: '/practice/outside/diagnosis',
  /** The article-sharing service's page for one article. */
  ZAROpenUrl: '/practice/outside/article',
  /** Where the pictures "passed" and "failed" of an inspection report come from. */
  inspectionBadges: '/practice/badge',
  zeduraDownloadUrl: '/practice/outside/zedura',
  zeduraPackageName: 'practice.zedura',
  /** Where the dashboards' newest version is. */
  zrbiDownloadUrl: '/practice/outside/dashboards',
  makerSite: '/practice/outside/maker',
  /**
   * The big-data dashboard and the spare-parts overview of the maker's edition, and the keys that sign the way there. The
   * practice services have no page for the dashboard.
   */
  BIBDOpenUrl: '',
  BIBDKey: '',
  BJJYGKOpenUrl: '/practice/outside/parts',
  BJJYGKKey: 'practice-parts-key',
  RemoteTourUrl: '/practice/outside/patrol',
  /** The remote-diagnosis page decrypts its address with these two: 16 letters and digits each. */
  YCZDkey: 'practicekey00001',
  YCZDiv: 'practiceiv000001',
};

type BuildSettings = typeof defaults;
export type ServiceName = keyof BuildSettings['services'];

// The build's own tools read this file too, and there nothing is put in for `__WORKBENCH__`.
const given = (typeof __WORKBENCH__ === 'undefined' ? {} : __WORKBENCH__) as Partial<BuildSettings>;
export const build: BuildSettings = {
  ...defaults,
  ...given,
  services: { ...defaults.services, ...given.services },
  secrets: { ...defaults.secrets, ...given.secrets },
  map: { ...defaults.map, ...given.map },
  clientKeys: { ...defaults.clientKeys, ...given.clientKeys },
};

/** Each service's path on the workbench's own server, which plays or forwards it. */
export const servicePaths: Record<ServiceName, string> = {
  zuv: '/ZOVavAzerovu/ZUV_Mobile_ZUV',
  zor: '/ZOVavAzerovu/ZUV_Mobile_ZOR',
  usedCar: '/ZOVavAzerovu/ZUV_Mobile_UsedCar',
  bi: '/ZOVavAzerovu/ZUV_Mobile_ZRBI',
  zrx: '/ZOVavAzerovu/ZUV_Mobile_ZRX',
  dudApp: '/ZOVavAzerovu/ZUV_Mobile_DUD',
  crm: '/RudAvuZedurer',
  dud: '/services/dud',
  epc: '/services/epc',
  zar: '/services/zar',
  ocr: '/services/ocr',
  map: '/services/map',
  track: '/services/track',
};

/** A service's base address as this window reaches it. */
export const serviceAddress = (service: ServiceName) => location.origin + servicePaths[service];

/** An outside page's address; those that we play lie on the workbench's own server. */
export const outsideAddress = (address: string) => (address.startsWith('/') ? location.origin + address : address);
