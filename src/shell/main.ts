import './shell.css';
import type { App } from '../phone/phone';
import { openDatabase } from './database';
import { device, makeApp } from './device';
import { dialogs } from './dialogs';
import { makeFiles } from './files';
import { makeHttp } from './http';
import { makePush } from './push';
import { makeCredentials, makeStore } from './store';
import { makeWindows } from './windows';

/** A phone, played by the browser. Each edition keeps its own records, as two installed apps would. */
const edition = document.documentElement.dataset.edition as App['edition'];
const startScreens = { dealer: 'launch_dealer/views/login_dealer', maker: 'launch_mfrs/views/login_start' };

const database = openDatabase(edition);
const files = makeFiles(database);
const windows = makeWindows(document.getElementById('screens')!);
const shared = {
  store: makeStore(edition),
  credentials: makeCredentials(database),
  files,
  http: makeHttp(files),
  dialogs,
  device,
  push: makePush(async () => (await device.info()).uuid),
  app: makeApp(edition, files, windows.quit, begin),
};

window.workbenchShell = { connect: (frame) => ({ ...shared, windows: windows.of(frame) }) };

const terms = 'app/views/zrqh_plus';
const accepted = `accepted ${edition}`;
function begin() {
  localStorage.setItem(accepted, '1');
  windows.start(startScreens[edition], terms);
}
const asks = edition === 'dealer' && device.platform === 'ANDROID' && !localStorage.getItem(accepted);
windows.start(asks ? terms : startScreens[edition]);
