import './camera.css';
import { signal } from '@preact/signals';
import { RotateCw, SwitchCamera, X, Zap } from 'lucide-preact';
import { render } from 'preact';
import type { Files } from '../../phone/phone';
import { element, putAbove } from '../dialogs';
import type { Shoot, Taken } from './camera';
import { documentName } from './certificates';
import { inFrame, isPractising, type Live, openLive } from './live';
import { type Drawn, toBase64, toJpeg } from './pictures';
import type { PracticePicture } from './practice_pictures';
import { makeRecogniser } from './recognise';
import { FileButton, Tiles } from './tiles';

/** `choose`: there is no live picture, so pictures are chosen or taken with the phone's own camera app. */
type Stage = 'opening' | 'live' | 'choose' | 'review' | 'busy';
const names = { photo: '拍照', code: '扫码' };

/** The camera on the screen: aim, take, look at it, use it or take it again. */
export const makeShoot =
  (files: Files): Shoot =>
  async (task, answer) => {
    const paper = documentName(task.scanType);
    if (task.kind === 'certificate' && !paper) throw { kind: 'missing', message: '暂不支持识别此类证件' };
    const from = task.slots.findIndex(({ VAttaType }) => VAttaType === task.first);
    const slots = task.slots.slice(Math.max(0, from));

    const stage = signal<Stage>('opening');
    const still = signal<{ file: Blob; address: string } | null>(null);
    const note = signal('');
    const position = signal(0);
    const live = signal<Live | null>(null);
    const lit = signal(false);
    const practice = signal<PracticePicture[]>([]);
    const video = Object.assign(element('video', 'camera-video') as HTMLVideoElement, {
      muted: true,
      playsInline: true,
    });
    const frame = element('i', 'camera-frame');
    const recogniser = makeRecogniser();
    const screen = element('section', 'camera');
    let open = true;

    const drop = () => {
      if (!open) return;
      open = false;
      live.value?.close();
      recogniser.close();
      forget();
      remove();
      render(null, screen);
    };
    const finish = (taken: Taken | null) => {
      if (!open) return;
      drop();
      answer(taken);
    };
    const forget = () => {
      if (still.value) URL.revokeObjectURL(still.value.address);
      still.value = null;
    };
    const aim = () => {
      forget();
      note.value = '';
      stage.value = live.value ? 'live' : 'choose';
      if (live.value && task.kind === 'code') watch();
    };
    const remove = putAbove(screen, () => (stage.value === 'review' ? aim() : finish(null)));

    /** Something on the way may fail; then the user reads why and goes on from where he was. */
    const attempt = async (words: string, work: () => Promise<unknown>) => {
      const before = stage.value;
      note.value = '';
      try {
        await work();
      } catch {
        note.value = words;
        stage.value = before;
      }
    };
    const keep = async (file: Blob): Promise<Taken> => {
      const path = `_doc/camera/${Date.now()}.jpg`;
      await files.write(path, file);
      return { slot: slots[position.value]?.VAttaType ?? task.first, path, base64: await toBase64(file) };
    };

    const take = (source: Drawn) =>
      attempt('无法使用这张图片', async () => {
        const cut = source === video && task.kind === 'certificate' ? inFrame(video, frame) : undefined;
        const file = await toJpeg(source, { width: task.width }, cut);
        if (task.kind !== 'code') {
          still.value = { file, address: URL.createObjectURL(file) };
          stage.value = 'review';
          return;
        }
        const { readCode } = await import('./codes');
        const code = await readCode(source);
        if (code) finish({ ...(await keep(file)), code });
        else note.value = '没有找到二维码或条形码';
      });
    /** Looks for a code until there is one. */
    const watch = async () => {
      const { readCode } = await import('./codes');
      while (open && stage.value === 'live') {
        const code = await readCode(video).catch(() => undefined);
        if (code && open) {
          navigator.vibrate?.(60);
          return finish({ ...(await keep(await toJpeg(video, { width: task.width }))), code });
        }
        await new Promise((next) => setTimeout(next, 120));
      }
    };
    const use = () => {
      const { file } = still.value!;
      const words = task.kind === 'certificate' ? '识别组件加载失败，请检查网络后重试' : '照片保存失败，请检查存储空间';
      return attempt(words, async () => {
        stage.value = 'busy';
        const taken = await keep(file);
        if (task.kind === 'certificate')
          return finish({ ...taken, fields: await recogniser.recognise(file, task.scanType) });
        if (slots.length) answer(taken);
        else finish(taken);
      });
    };
    const next = () => {
      if (position.value + 1 >= slots.length) return finish(null);
      position.value++;
      aim();
    };

    const title = () => slots[position.value]?.VAttaNameVolk || task.title || paper || names[task.kind as 'photo'];
    const busyText = () => (task.kind === 'certificate' ? '正在识别..' : '正在上传照片..');
    const mount = (place: HTMLElement | null) => {
      if (!video.isConnected) place?.append(video, frame);
    };

    const Camera = () => (
      <>
        <header>
          <button type="button" aria-label="关闭" onClick={() => finish(null)}>
            <X class="icon" />
          </button>
          <h1>
            {title()}
            {slots.length > 1 && <small>{` ${position.value + 1}/${slots.length}`}</small>}
          </h1>
          {slots.length > 1 && !still.value && (
            <button type="button" onClick={next}>
              跳过
            </button>
          )}
        </header>
        <div class={`camera-view is-${task.kind} ${task.upright ? 'is-upright' : ''}`}>
          <div class="camera-live" hidden={stage.value !== 'live'} ref={mount} />
          {still.value && <img src={still.value.address} alt={title()} />}
          {stage.value === 'choose' && <Choice />}
          {(stage.value === 'busy' || stage.value === 'opening') && (
            <div class="camera-busy" role="status">
              <i class="spinner" />
              {stage.value === 'busy' && busyText()}
            </div>
          )}
          {note.value && (
            <p class="camera-note" role="alert">
              {note}
            </p>
          )}
        </div>
        {stage.value === 'live' && <LiveButtons />}
        {still.value && (
          <footer>
            <button type="button" class="btn" disabled={stage.value === 'busy'} onClick={aim}>
              重拍
            </button>
            <button type="button" class="btn btn-main" disabled={stage.value === 'busy'} onClick={use}>
              {task.kind === 'certificate' ? '开始识别' : '使用照片'}
            </button>
          </footer>
        )}
      </>
    );
    const LiveButtons = () => {
      const { torch, turn } = live.value!;
      return (
        <footer class="camera-buttons">
          {torch ? (
            <button
              type="button"
              aria-label="闪光灯"
              aria-pressed={lit.value}
              onClick={() => torch((lit.value = !lit.value))}
            >
              <Zap class="icon" />
            </button>
          ) : (
            <span />
          )}
          {task.kind === 'code' ? (
            <p>将二维码或条形码对准框内</p>
          ) : (
            <button type="button" class="camera-shutter" aria-label="拍照" onClick={() => take(video)} />
          )}
          {turn ? (
            <button
              type="button"
              aria-label="切换摄像头"
              onClick={async () => {
                lit.value = false;
                live.value = await turn();
              }}
            >
              <SwitchCamera class="icon" />
            </button>
          ) : (
            <span />
          )}
        </footer>
      );
    };
    const Choice = () => (
      <div class="camera-choice">
        {practice.value.length > 0 && (
          <>
            <p>这台设备没有相机，可以选一张练习图片。</p>
            <Tiles pictures={practice.value} onTap={async (picture) => take(await picture.draw())} />
            {task.kind === 'code' && (
              <form
                class="search"
                onSubmit={async (event) => {
                  event.preventDefault();
                  const text = new FormData(event.currentTarget).get('code');
                  if (!text) return;
                  const { drawCode } = await import('./practice_pictures');
                  take(await drawCode(String(text)));
                }}
              >
                <input name="code" placeholder="或输入编码内容" aria-label="编码内容" />
                <button type="submit" aria-label="生成并扫描">
                  <RotateCw class="icon-small" />
                </button>
              </form>
            )}
          </>
        )}
        <FileButton
          camera
          onFiles={([file]) => attempt('无法打开这张图片', async () => take(await createImageBitmap(file!)))}
        >
          {practice.value.length ? '从本机选择图片' : '打开手机相机'}
        </FileButton>
      </div>
    );

    render(<Camera />, screen);
    openLive(video)
      .then((opened) => {
        if (!open) return opened.close();
        live.value = opened;
      })
      .catch(async (error: Error) => {
        if (error.name === 'NotAllowedError') note.value = '没有相机权限，请在浏览器设置中允许使用相机';
        else if (await isPractising()) {
          const { practicePictures } = await import('./practice_pictures');
          practice.value = practicePictures(task);
        }
      })
      .then(() => {
        const { value } = note;
        if (open) aim();
        note.value = value;
      });
    return {
      drop,
      handled(outcome) {
        if (stage.value !== 'busy') return;
        if (outcome === 'success') return next();
        note.value = '照片上传失败，请重试';
        stage.value = 'review';
      },
    };
  };
