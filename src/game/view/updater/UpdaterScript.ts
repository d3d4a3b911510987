import { host, type PatchService } from '#engine/host/host';
import { sendHttp } from '#engine/http/http';
import type { Node } from '#engine/scene/Node';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { Timer } from '#zuframework/utils/Timer';
import {
  hasPatchInfo,
  type Patch,
  type PatchInfo,
  patchAddress,
  patchesAfter,
  patchInfoOf,
  readInstalled,
} from './patchInfo';
import { playLogo } from './playLogo';

export interface UpdateProgress {
  /** 0 to 1, of the patch that is loading. */
  bytePercent?: number;
  /** 0 to 1, of the patches that have loaded. */
  filePercent?: number;
  /** From 0. */
  patchIdx?: number;
  patchCount?: number;
}

export type UpdaterMsg =
  | 'UPDATER_UI_MSG_GET_VERSION'
  | 'UPDATER_UI_MSG_DOWNLOAD_PROGRESS'
  | 'UPDATER_UI_MSG_DOWNLOAD_SUCCESS'
  | 'UPDATER_UI_MSG_ENTER_NEXT_SCENE'
  | 'UPDATER_UI_MSG_PLAY_LOGO_BEGIN'
  | 'UPDATER_UI_MSG_PLAY_LOGO_END';

export type OnUiMsg = (msg: UpdaterMsg, data?: UpdateProgress) => void;

/** Seconds until the game starts without patches: nothing moves on, or they can't be unpacked. */
const PATIENCE = { standstill: 10, unpacking: 60 };

/** In native apps: installs the patches that are missing before anything of the game is read, then lets it start. */
export class UpdaterScript {
  timeoutTimer: Timer | null = null;
  requestPatchInfoXhr: { abort(): void } | null = null;
  /** Aborted when the game starts: whatever still runs then ends with it. */
  readonly #work = new AbortController();

  constructor(
    readonly page: Node,
    readonly fOnUiMsg: OnUiMsg | null,
  ) {}

  startUpdate(): void {
    void this.#update()
      .catch((error) => {
        if (!this.#isOver) console.warn('no patches, the game starts with what is installed:', error);
      })
      .then(() => this.startGame());
  }

  /** Once, however often it is asked to. */
  startGame(): void {
    if (this.#isOver) return;
    this.#work.abort();
    this.stopTimeoutTimer();
    this.releaseRequestPatchInfoXhr();
    this.sendUiMsg('UPDATER_UI_MSG_ENTER_NEXT_SCENE');
  }

  sendUiMsg(msg: UpdaterMsg, data?: UpdateProgress): void {
    this.fOnUiMsg?.(msg, data);
  }

  onTimeout(): void {
    console.warn('the patches take too long, the game starts without them');
    this.startGame();
  }

  stopTimeoutTimer(): void {
    this.timeoutTimer?.stop();
    this.timeoutTimer = null;
  }

  releaseRequestPatchInfoXhr(): void {
    this.requestPatchInfoXhr?.abort();
    this.requestPatchInfoXhr = null;
  }

  get #isOver(): boolean {
    return this.#work.signal.aborted;
  }

  async #update(): Promise<void> {
    if (!hasPatchInfo()) {
      console.debug('patch_info.json未找到，直接进入游戏');
      return;
    }
    console.debug('发现patch_info.json，准备更新');
    const installed = readInstalled();
    await this.#playLogos(installed.CONF.LOGO_TEXTURES);
    const service = host.native!.patches;
    if (service && installed.HOST) await this.#prepareUpdate(service, installed);
  }

  async #playLogos(pictures: readonly string[]): Promise<void> {
    this.#waitAtMost(PATIENCE.standstill);
    const frames = await this.#inTime(
      Promise.all(pictures.map((path) => mgrDirector.promiseLoadRes(path, 'frame'))),
    );
    this.stopTimeoutTimer();
    const logos = pictures.filter((_path, i) => frames[i]);
    if (!logos.length) return;
    this.sendUiMsg('UPDATER_UI_MSG_PLAY_LOGO_BEGIN');
    try {
      for (const logo of logos) await playLogo(this.page, logo);
    } finally {
      this.sendUiMsg('UPDATER_UI_MSG_PLAY_LOGO_END');
    }
  }

  async #prepareUpdate(service: PatchService, installed: PatchInfo): Promise<void> {
    this.sendUiMsg('UPDATER_UI_MSG_GET_VERSION');
    const address = patchAddress(installed.HOST, installed.PATCH_INFO_FILENAME, installed);
    const newest = patchInfoOf(await this.#inTime(this.#requestPatchInfo(address)));
    const patches = patchesAfter(installed.P_ID, newest);
    if (!patches.length) return;
    const files: string[] = [];
    for (const [i, patch] of patches.entries()) {
      const file = patchAddress(installed.HOST_CDN, `${patch.version}.zip`, installed);
      await this.#download(service, file, patch, i, patches.length);
      files.push(file);
    }
    this.sendUiMsg('UPDATER_UI_MSG_DOWNLOAD_SUCCESS');
    this.#waitAtMost(PATIENCE.unpacking);
    await this.#inTime(service.apply(files, this.#work.signal));
    // a patch that didn't take would restart the app again and again
    if (patchesAfter(readInstalled().P_ID, newest).length) throw new Error('the patches are not in force');
    if (patches.some(({ reboot }) => reboot)) await this.#reboot(service);
  }

  /** If the app doesn't restart in time, the game starts all the same. */
  #reboot(service: PatchService): Promise<never> {
    this.#waitAtMost(PATIENCE.standstill);
    service.reboot();
    return new Promise(() => {});
  }

  #requestPatchInfo(url: string): Promise<unknown> {
    this.#waitAtMost(PATIENCE.standstill);
    return new Promise<string>((done, fail) => {
      this.requestPatchInfoXhr = sendHttp({ url }, ({ status, text, fault }) => {
        this.requestPatchInfoXhr = null;
        if (status === 200) done(text);
        else fail(new Error(`${url}: ${fault ?? status}`));
      });
    }).then(JSON.parse);
  }

  /** Refuses a file whose hash is not the one that was announced. */
  async #download(
    service: PatchService,
    url: string,
    { hash }: Patch,
    patchIdx: number,
    patchCount: number,
  ): Promise<void> {
    let shown = -1;
    const tell = (bytePercent: number) => {
      const percent = Math.floor(100 * bytePercent);
      if (this.#isOver || !(percent > shown)) return;
      shown = percent;
      this.#waitAtMost(PATIENCE.standstill);
      const filePercent = patchIdx / patchCount;
      this.sendUiMsg('UPDATER_UI_MSG_DOWNLOAD_PROGRESS', { bytePercent, filePercent, patchIdx, patchCount });
    };
    tell(0);
    const found = await this.#inTime(service.download(url, tell, this.#work.signal));
    if (found.toLowerCase() !== hash.toLowerCase()) throw new Error(`${url} has been changed`);
  }

  #waitAtMost(seconds: number): void {
    this.stopTimeoutTimer();
    this.timeoutTimer = Timer.callLater(seconds, () => this.onTimeout());
  }

  /** Throws if the game has started meanwhile: a late answer must change nothing. */
  async #inTime<T>(coming: Promise<T>): Promise<T> {
    const result = await coming;
    if (this.#isOver) throw new Error('too late');
    return result;
  }
}
