import { assets } from '#engine/assets/assets';
import { frameOf } from '#engine/assets/textures';
import type { SpriteFrame } from '#engine/assets/types';
import { guard } from '#engine/report';
import type { Node } from '#engine/scene/Node';
import { clock } from '#engine/time/clock';

type Done = (error: unknown, frame: SpriteFrame | null) => void;

interface Asker {
  callback: Done;
  caller: Node | null;
  bHaveCaller: boolean;
}

interface Request {
  url: string;
  /** Everybody who has asked for this picture. */
  askers: Asker[];
  failures: number;
  /** When it may be tried again, on the clock that nobody can change. */
  notBefore: number;
}

/** Milliseconds. */
const RETRY_TIME = 300;
/** With growing pauses that add up to 38 seconds. */
const MOST_TRIES = 8;

/** An asker that is bound to a node waits only as long as the node lives. */
const isWaiting = ({ bHaveCaller, caller }: Asker): boolean => !bHaveCaller || !!caller?.isValid;
const isWanted = ({ askers }: Request): boolean => askers.some(isWaiting);

const answer = ({ url, askers }: Request, error: unknown, frame: SpriteFrame | null): void => {
  for (const asker of askers)
    if (isWaiting(asker)) guard(`remote picture ${url}`, () => asker.callback(error, frame));
};

/** Loads remote pictures one at a time. One that fails goes to the end of the queue and waits longer after each try. */
export class RemotePictures {
  RemoteResLoadQueue: Request[] = [];
  curLoadingRemoteResInfo: Request | null = null;

  add(url: string, callback: Done, caller: Node | null, bHaveCaller: boolean): void {
    const asker = { callback, caller, bHaveCaller };
    const same = [this.curLoadingRemoteResInfo, ...this.RemoteResLoadQueue].find((r) => r?.url === url);
    if (same) {
      same.askers.push(asker);
      return;
    }
    console.debug(`添加新的远程加载:${url}`);
    this.RemoteResLoadQueue.push({ url, askers: [asker], failures: 0, notBefore: 0 });
  }

  processRemoteResLoad(): void {
    if (this.curLoadingRemoteResInfo || !this.RemoteResLoadQueue.length) return;
    this.RemoteResLoadQueue = this.RemoteResLoadQueue.filter(isWanted);
    const now = clock.elapsed();
    const at = this.RemoteResLoadQueue.findIndex((r) => r.notBefore <= now);
    if (at < 0) return;
    const request = this.RemoteResLoadQueue.splice(at, 1)[0]!;
    this.curLoadingRemoteResInfo = request;
    assets.loadRemote(request.url, (error, texture) => {
      this.curLoadingRemoteResInfo = null;
      if (!isWanted(request)) return;
      if (texture) answer(request, null, frameOf(texture));
      else this.#again(request, error);
    });
  }

  #again(request: Request, error: unknown): void {
    if (!request.failures) console.warn(`加载资源失败:${request.url}:`, error);
    const pause = RETRY_TIME * 2 ** request.failures;
    request.failures++;
    if (request.failures >= MOST_TRIES) {
      console.error(`the picture can't be had: ${request.url}`, error);
      answer(request, error, null);
      return;
    }
    request.notBefore = clock.elapsed() + pause;
    this.RemoteResLoadQueue.push(request);
  }
}
