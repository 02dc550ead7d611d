import { BarcodeDetector, prepareZXingModule } from 'barcode-detector/ponyfill';
import reader from 'zxing-wasm/reader/zxing_reader.wasm?url';

prepareZXingModule({ overrides: { locateFile: () => reader } });
const detector = new BarcodeDetector();

/** What the QR or bar code in a picture says. */
export const readCode = async (picture: ImageBitmapSource): Promise<string | undefined> =>
  (await detector.detect(picture)).find(({ rawValue }) => rawValue)?.rawValue;
