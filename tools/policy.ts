const anywhere = 'http: https:';
/** What pages may load and run. No code but their own, whatever text a service sends; pictures may lie anywhere. */
const always = [
  "object-src 'none'",
  // WebAssembly draws the codes to practise with, in the page itself.
  "script-src 'self' 'wasm-unsafe-eval'",
  "style-src 'self' 'unsafe-inline'",
  `img-src 'self' blob: data: ${anywhere}`,
  `media-src 'self' blob: data: ${anywhere}`,
  "worker-src 'self' blob:",
  "base-uri 'none'",
  "form-action 'none'",
];
const rules = {
  /** A screen speaks to nobody but the phone and its own server. */
  screen: ["connect-src 'self' blob: data:", "frame-src 'none'"],
  /**
   * The shell fetches files for the screens, and shows pages of the web in frames. A rule for frames, or `default-src` in
   * its place, would count for each link in them too: at a tap on a phone number or an app, Chrome would empty the page.
   */
  shell: [`connect-src 'self' blob: data: ${anywhere}`],
};

/** What a service sends is no page of ours: opened by its address, it must not get at what the app keeps. */
export const apart = 'sandbox allow-scripts allow-forms allow-popups allow-downloads';

export const policyOf = (page: keyof typeof rules) => [...always, ...rules[page]].join('; ');
