import { render } from 'preact';
import type { States } from '../src/common/ui/states';
import { plainPhone } from '../src/phone/plain';

window.workbenchShell = plainPhone();
import.meta.hot?.on('screen-changed', () => location.reload());

/**
 * `npm run gallery` shows each shared piece in each of its states. A piece brings its states in a file beside it,
 * `<piece>.gallery.tsx`, as `export default { 'the state': () => <Piece … /> }`.
 */
const files = import.meta.glob<{ default: States }>('../src/**/*.gallery.tsx');
const nameOf = (path: string) => path.match(/([^/]+)\.gallery/)![1]!;

const asked = new URLSearchParams(location.search);
const piece = asked.get('piece');
const state = asked.get('state');

if (piece && state) {
  // One state, in a window of its own: what covers the screen covers this one.
  // Both files look for the phone as soon as they load, so they come after it.
  const { screen } = await import('../src/common/screen');
  const { makeSettings } = await import('../src/common/settings');
  const { default: states } = await Object.entries(files).find(([path]) => nameOf(path) === piece)![1]();
  const settings = makeSettings({
    SystemCode: '',
    host: location.origin,
    secretKey: '',
    appKey: '',
    queryKeys: () => ({}),
  });
  // `never`, since the gallery is no screen of the app: it has no contract.
  screen('gallery' as never, { settings, view: states[state] });
} else {
  const width = asked.get('width') ?? '390';
  const all = await Promise.all(
    Object.entries(files)
      .filter(([path]) => !piece || nameOf(path) === piece)
      .map(async ([path, load]) => [nameOf(path), Object.keys((await load()).default)] as const),
  );
  render(
    <main style="font: 14px/1.5 system-ui; padding: 20px; background: #dde3ea; min-height: 100vh">
      <nav>
        {['320', '390', '768'].map((size) => (
          <a key={size} href={`?width=${size}${piece ? `&piece=${piece}` : ''}`} style="margin-right: 16px">
            {size} px
          </a>
        ))}
      </nav>
      {all.map(([name, states]) => (
        <section key={name}>
          <h2>
            <a href={`?piece=${name}&width=${width}`}>{name}</a>
          </h2>
          <div style="display: flex; flex-wrap: wrap; gap: 20px">
            {states.map((one) => (
              <figure key={one} style="margin: 0">
                <figcaption>{one}</figcaption>
                <iframe
                  title={one}
                  loading="lazy"
                  src={`?piece=${name}&state=${encodeURIComponent(one)}`}
                  style={`width: ${width}px; height: 560px; border: 0; border-radius: 14px; background: #fff`}
                />
              </figure>
            ))}
          </div>
        </section>
      ))}
    </main>,
    document.body,
  );
}
