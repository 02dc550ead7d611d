/** The first thing that every page runs: find the phone, load what all screens share, then the screen itself. */
async function findPhone() {
  try {
    if (window.parent.workbenchShell) return;
  } catch {
    // The page around us belongs to somebody else, so there is no shell.
  }
  const { plainPhone } = await import('../phone/plain');
  window.workbenchShell = plainPhone();
}

const styled = (address: string) =>
  new Promise<void>((done) => {
    if (document.querySelector(`link[href="${address}"]`)) return done();
    const link = Object.assign(document.createElement('link'), { rel: 'stylesheet', href: address });
    link.onload = link.onerror = () => done();
    document.head.append(link);
  });

export async function start(js?: string) {
  await findPhone();
  const shared = import('./screen');
  if (js) {
    await import(/* @vite-ignore */ js);
    return;
  }
  await shared;
  window.becomeScreen = async (page) => {
    history.replaceState(null, '', `/${page.id.split('#')[0]}.html`);
    await Promise.all(page.css.map(styled));
    await import(/* @vite-ignore */ page.js);
  };
}
