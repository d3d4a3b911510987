import type { AdEventId } from '#content';
import { onReset } from '#engine/boot/reset';
import { MsgHandler } from '#zuframework/manager/MsgHandler';
import { type AdEventUserData, mgrAd } from '../mgrAd';

/** What the request is about. It comes back with the answer. */
export type Wish = Partial<AdEventUserData>;

export interface Asker {
  adEventId: AdEventId;
  /** Gives what the video was for. `bLate`: the player has stopped waiting. Returns false if it can't be given any more. */
  give(wish: Wish, bLate: boolean): boolean;
  refuse(wish: Wish): void;
}

/** The latest request for each ad event. */
const requests = new Map<string, VideoRequest>();

/** Waits for the result of a video, even after its screen has closed. A new request for the same video replaces it. */
export class VideoRequest {
  #bAwaited = true;
  readonly #adEventId: AdEventId;
  readonly #messages = new MsgHandler();

  constructor(
    private readonly asker: Asker,
    private readonly wish: Wish,
  ) {
    const { adEventId } = asker;
    this.#adEventId = adEventId;
    requests.get(adEventId)?.end();
    requests.set(adEventId, this);
    const isMine = (payload: { adEventId: AdEventId }) => payload.adEventId === adEventId;
    this.#messages.registerListeners({
      MSG_AD_EVENT_SUCCESSD: (payload) => isMine(payload) && this.#succeed(payload.userData),
      MSG_AD_EVENT_FAILD: (payload) => isMine(payload) && this.refuse(),
      MSG_AD_EVENT_CANCELED: (payload) => isMine(payload) && this.refuse(),
    });
    this.#messages.startProcMsg();
  }

  end(): void {
    this.#messages.stopProcMsg();
    requests.delete(this.#adEventId);
  }

  refuse(): void {
    if (!this.#bAwaited) return;
    this.#bAwaited = false;
    this.asker.refuse(this.wish);
  }

  #succeed(answered?: Wish | null): void {
    this.end();
    const bGiven = this.asker.give({ ...answered, ...this.wish }, !this.#bAwaited);
    if (!bGiven) mgrAd.oweVideo(this.#adEventId);
  }
}

onReset(() => requests.clear());
