import { phone } from '../phone';
import { Page } from './pieces';
import { makeScanner, ScannerView } from './scanner';
import type { States } from './states';

const view = (openScanner: typeof phone.camera.openScanner, reads = true) => {
  const scanner = makeScanner(() => {});
  if (!reads) scanner.stop();
  return () => {
    // Set while drawing, as only the state that is shown is drawn.
    phone.camera.openScanner = openScanner;
    return (
      <Page title="扫码">
        <ScannerView of={scanner} hasLight />
      </Page>
    );
  };
};
const nothing = () => {};
const opened = async () => ({ start: nothing, stop: nothing, close: nothing, torch: async () => {} });

export default {
  reading: view(opened),
  resting: view(opened, false),
  opening: view(() => new Promise(() => {})),
  failed: view(() => Promise.reject({ message: '没有相机权限' })),
} satisfies States;
