import './menu.css';
import { signal } from '@preact/signals';
import { build, outsideAddress } from '../build_settings';
import { phone } from '../phone';
import { type Banner, setBannerInfo } from '../settings';
import { isWebAddress } from '../windows';

/** What a menu shows before its service has named any picture. */
export const firstBanners: Banner[] = [
  { ID: 0, VTYPE: '1', VPICTUREDESC: '', VINTERNALADDRESS: '5', VEXTERNALADDRESS: build.makerSite },
];

/** How long the menu waits for a picture. One that comes later still takes its place. */
const patience = 2000;
const turning = 5000;

const slides = signal<Banner[]>([]);
/** The address of each picture that has come. */
const pictures = signal<Record<string, string>>({});
let passes = 0;
let shownPass = 0;

/** Gets one picture: null when it can't be had. */
export type GetPicture = (id: Banner['ID']) => Promise<string | null>;

/**
 * Fetches a list's pictures and shows them once each has answered or kept us waiting for too long. True when the list
 * is on show: an empty one, and one that a newer list has overtaken, change nothing.
 */
export async function setBanner(list: Banner[], getPicture: GetPicture, isNew = false): Promise<boolean> {
  if (!list.length) return false;
  const pass = ++passes;
  const answered = list.map(async ({ ID }) => {
    const address = await getPicture(ID).catch(() => null);
    if (address) pictures.value = { ...pictures.value, [ID]: address };
  });
  await Promise.race([Promise.all(answered), new Promise((late) => setTimeout(late, patience))]);
  if (pass < shownPass) return false;
  shownPass = pass;
  slides.value = list;
  if (isNew) setBannerInfo(list);
  return true;
}

interface BannersProps {
  /** What stands there until a picture has come. */
  name: string;
  openPage: (address: string) => void;
}
function addBannerClickEvent(banner: Banner, openPage: BannersProps['openPage']) {
  const { VTYPE, VINTERNALADDRESS, VEXTERNALADDRESS } = banner;
  if (String(VTYPE) === '0' && VINTERNALADDRESS) return openPage(VINTERNALADDRESS);
  const address = String(VTYPE) === '1' && VEXTERNALADDRESS && outsideAddress(VEXTERNALADDRESS);
  if (isWebAddress(address)) phone.app.openAddress(address);
}

/** The pictures above the menu: they turn by themselves, follow the finger, and go round without an end. */
export function Banners({ name, openPage }: BannersProps) {
  const list = slides.value;
  const round = list.length > 1 ? [list.at(-1)!, ...list, list[0]!] : list;
  return (
    <section class="banners" aria-label="公告">
      <ul key={list} ref={turn}>
        {round.map((banner, at) => {
          const copy = list.length > 1 && (at === 0 || at === round.length - 1);
          const picture = pictures.value[banner.ID];
          return (
            <li key={at} aria-hidden={copy}>
              <button
                type="button"
                tabIndex={copy ? -1 : 0}
                aria-label={banner.VPICTUREDESC || name}
                onClick={() => addBannerClickEvent(banner, openPage)}
              >
                {picture ? <img src={picture} alt="" draggable={false} /> : <span>{name}</span>}
              </button>
            </li>
          );
        })}
      </ul>
      {list.length > 1 && (
        <div class="banner-dots" aria-hidden="true">
          {list.map((_, at) => (
            <i key={at} class={at === current.value ? 'is-active' : ''} />
          ))}
        </div>
      )}
    </section>
  );
}
const current = signal(0);

/** Moves a track of slides: the first and the last are copies, left as soon as they have been reached. */
function turn(track: HTMLUListElement | null) {
  const count = (track?.children.length ?? 0) - 2;
  if (!track || count < 2) return;
  const goTo = (at: number, behavior: ScrollBehavior) => track.scrollTo({ left: at * track.clientWidth, behavior });
  const at = () => Math.round(track.scrollLeft / (track.clientWidth || 1));
  let resting: ReturnType<typeof setTimeout>;
  let held = false;
  const settle = () => {
    if (held) return;
    if (at() === 0) goTo(count, 'instant');
    else if (at() === count + 1) goTo(1, 'instant');
  };
  current.value = 0;
  track.onscroll = () => {
    current.value = (at() - 1 + count) % count;
    clearTimeout(resting);
    resting = setTimeout(settle, 120);
  };
  track.ontouchstart = () => {
    held = true;
  };
  track.ontouchend = track.ontouchcancel = () => {
    held = false;
    resting = setTimeout(settle, 120);
  };
  new ResizeObserver(() => goTo(current.peek() + 1, 'instant')).observe(track);
  const still = matchMedia('(prefers-reduced-motion: reduce)').matches;
  const timer = setInterval(() => {
    if (!track.isConnected) return clearInterval(timer);
    if (!still && !held && !document.hidden) goTo(at() + 1, 'smooth');
  }, turning);
}
