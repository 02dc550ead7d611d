import { type Camera, type CameraAnswer, type PhotoSlot, unreadCertificate } from '../../phone/camera';
import type { Windows } from '../../phone/phone';
import { refuse } from '../../phone/refuse';

/** What the user is asked to take, whichever phone system asked for it. */
export interface Task {
  kind: 'photo' | 'code' | 'certificate';
  title: string;
  /** Wider pictures are scaled down to this width. */
  width: number;
  /** The slots to go through, from `first` on; none for a single photo. */
  slots: PhotoSlot[];
  first: string;
  /** Which certificate, and whether it stands upright. */
  scanType: string;
  upright: boolean;
}
export interface Taken {
  slot: string;
  path: string;
  base64: string;
  code?: string;
  /** Missing when the certificate could not be read. */
  fields?: Record<string, string>;
}
/** Opens a camera. It hands over what it takes, and null when it closes without anything more. */
export type Shoot = (task: Task, answer: (taken: Taken | null) => void) => Promise<Session>;
export interface Session {
  handled(outcome: 'success' | 'error'): void;
  /** Closes without an answer. */
  drop(): void;
}

interface Means extends Pick<Camera, 'pickPictures' | 'recordVideo' | 'savePicture' | 'compress' | 'openScanner'> {
  shoot: Shoot;
}
type Listener = Parameters<Camera['onEvent']>[1];

/** The camera as either phone system offers it to one window. */
export function makeCamera({ shoot, ...means }: Means) {
  let session: Promise<Session> | undefined;
  const start = async (task: Task, answer: (taken: Taken | null) => void) => {
    // There is one camera for all windows: only the newest request gets an answer.
    const former = session;
    const own = shoot(task, (taken) => session === own && answer(taken));
    session = own;
    (await former?.catch(() => undefined))?.drop();
    await own;
  };

  return (windows: Pick<Windows, 'id' | 'run'>): Camera => {
    const listeners = new Map<string, Set<Listener>>();
    const raise = (event: string, ...details: Parameters<Listener>) => {
      // A window that has closed meanwhile has no id any more.
      if (windows.id) for (const listener of listeners.get(event) ?? []) listener(...details);
    };
    return {
      startCameraActivity(type, page, routine, parameters) {
        const task = androidTask(type, JSON.parse(parameters));
        return start(task, (taken) => windows.run(page, routine, [JSON.stringify(androidAnswer(task.kind, taken))]));
      },
      openController(controller, _routine, text) {
        const task = controllers[controller]?.(text);
        if (!task) return Promise.reject(refuse('missing', `${controller} is no camera`));
        // An iPhone's camera tells codes by an event of their own.
        const event = task.kind === 'code' ? 'upLoadPhotoTabEvenRepair' : 'upLoadPhotoTabEven';
        return start(task, (taken) => {
          const { slot = '', path = '', base64 = '', code = '', fields } = taken ?? {};
          raise(event, slot, task.kind === 'code' ? code : base64, path, fields ? JSON.stringify(fields) : '');
        });
      },
      onEvent(event, listener) {
        const all = listeners.get(event) ?? new Set();
        listeners.set(event, all.add(listener));
        return () => void all.delete(listener);
      },
      photoHandled: (outcome) => void session?.then((open) => open.handled(outcome)),
      // This notification closes the native recogniser's screen. Ours has closed by the time it answers.
      postNotification: () => {},
      ...means,
    };
  };
}

interface CameraParameters {
  targetWidth?: number | string;
  id?: string;
  title?: string;
  list?: string;
  ProductType?: string;
  ActivityDirection?: string;
}
function taskOf(kind: Task['kind'], given: CameraParameters, scanType = '', direction = ''): Task {
  const slots: PhotoSlot[] = JSON.parse(given.list || '[]');
  // A screen without a list of slots sends a placeholder, which has no title.
  const named = slots.filter(({ VAttaNameVolk, IsChange }) => VAttaNameVolk && IsChange === '1');
  return {
    kind,
    title: given.title ?? '',
    width: Number(given.targetWidth) || 1024,
    slots: named,
    first: given.id ?? '',
    scanType,
    upright: direction === '1',
  };
}

const androidKinds: Record<string, Task['kind']> = { '01': 'photo', '03': 'code' };
const androidTask = (type: string, given: CameraParameters) =>
  taskOf(androidKinds[type] ?? 'certificate', given, given.ProductType, given.ActivityDirection);

function androidAnswer(kind: Task['kind'], taken: Taken | null): CameraAnswer {
  if (!taken) return { vSuccessFlag: '2', vMessage: '', path: '', result: { nameValuePairs: {} } };
  const { slot, path, base64, code, fields } = taken;
  if (kind === 'certificate' && !fields)
    return { vSuccessFlag: '0', vMessage: unreadCertificate, path, result: { nameValuePairs: {} } };
  const nameValuePairs =
    kind === 'code'
      ? { QRCode: code }
      : { PhotoName: slot, Base64Str: base64, ...(fields && { OcrResult: { nameValuePairs: fields } }) };
  return { vSuccessFlag: '1', vMessage: '', path, result: { nameValuePairs } };
}

/** An iPhone's screens take one text, as `id&title&photoTab&&{…}&[…]`; a title may hold any character. */
const pictureTask = (kind: Task['kind']) => (text: string) =>
  taskOf(kind, JSON.parse(/&photoTab&&(\{.*\})&\[/s.exec(text)?.[1] ?? '{}'));
/** The text for a certificate is `window&type&&&direction&{…}`; its last part may be missing. */
function certificateTask(text: string): Task {
  const [, scanType, , , direction, ...parameters] = text.split('&');
  return taskOf('certificate', JSON.parse(parameters.join('&') || '{}'), scanType, direction);
}
const controllers: Record<string, (text: string) => Task> = {
  PhotoViewController: pictureTask('photo'),
  ScanQRCodeViewController: pictureTask('code'),
  SVLCameraController: certificateTask,
  PhotoRecognitionViewController: certificateTask,
};
