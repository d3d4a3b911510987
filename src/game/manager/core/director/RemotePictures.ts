import { assets } from '../../../../engine/assets/assets';
import { frameOf } from '../../../../engine/assets/textures';
import type { SpriteFrame } from '../../../../engine/assets/types';
import type { Node } from '../../../../engine/scene/Node';
import { Tools } from '../../../../zuframework/utils/Tools';

type Done = (error: unknown, frame: SpriteFrame | null) => void;

interface Request {
  url: string;
  callback: Done;
  caller: Node | null;
  bHaveCaller: boolean;
  /** Failures so far, and when it may be tried again. */
  failures: number;
  notBefore: number;
}

const RETRY_TIME = 0.3;
const LONGEST_RETRY_TIME = 60;

const isWanted = (request: Request): boolean => !request.bHaveCaller || !!request.caller?.isValid;

/** Loads remote pictures one at a time. One that fails goes behind the others and waits longer each time. */
export class RemotePictures {
  RemoteResLoadQueue: Request[] = [];
  curLoadingRemoteResInfo: Request | null = null;

  add(url: string, callback: Done, caller: Node | null, bHaveCaller: boolean): void {
    console.log(`添加新的远程加载:${url}`);
    this.RemoteResLoadQueue.push({ url, callback, caller, bHaveCaller, failures: 0, notBefore: 0 });
  }

  processRemoteResLoad(): void {
    if (this.curLoadingRemoteResInfo || !this.RemoteResLoadQueue.length) return;
    this.RemoteResLoadQueue = this.RemoteResLoadQueue.filter(isWanted);
    const now = Tools.time();
    const at = this.RemoteResLoadQueue.findIndex((r) => r.notBefore <= now);
    if (at < 0) return;
    const request = this.RemoteResLoadQueue.splice(at, 1)[0]!;
    this.curLoadingRemoteResInfo = request;
    assets.loadRemote(request.url, (error, texture) => {
      this.curLoadingRemoteResInfo = null;
      if (!isWanted(request)) return;
      if (texture) request.callback(null, frameOf(texture));
      else this.#again(request, error);
    });
  }

  #again(request: Request, error: unknown): void {
    if (!request.failures) console.warn(`加载资源失败:${request.url}:`, error);
    const pause = Math.min(RETRY_TIME * 2 ** request.failures, LONGEST_RETRY_TIME);
    request.failures++;
    request.notBefore = Tools.time() + pause;
    this.RemoteResLoadQueue.push(request);
  }
}
