/*
 * Offers a video before the result and passes the answer to one of two callbacks. The video offer
 * and the close button all end in #answer, which lets the first of them through, calls back and
 * closes the dialog.
 */
import type { AdEventId } from '#content';
import { VideoOffer } from '#game/manager/ad/VideoOffer';
import { mgrCosmetic } from '#game/manager/dress/mgrCosmetic';
import type { sAvatar } from '#game/manager/dress/sAvatar';
import { showAvatar } from '#game/view/node/dress/showAvatar';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';

interface PreResultContext extends Context {
  adEventId: AdEventId;
  /** The outfit that is handed in. */
  structAvatar?: sAvatar;
  fOnRefused?: () => void;
  fOnSuccessed?: () => void;
}

const GREETING = 'mov_7';

/** Offers more points for a video, between the dressing room and the result. Only the first answer counts. */
export class vPromptPreResultDialog extends withPrefab(DialogBase, 'dialog/vPromptPreResultDialog') {
  declare context: PreResultContext;
  /**
   * Stays set after the first request, so the video button works once.
   */
  bRequested = false;
  bAnswered = false;

  readonly #video = this.addComponent(VideoOffer, (video) => {
    video.adEventId = this.context.adEventId;
    video.onPaid = () => this.#answer(this.context.fOnSuccessed);
    video.onRefused = () => this.#answer(this.context.fOnRefused);
  });

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.#video.look = { mark: this.nodeAdButtonFlag };
    this.#video.dress();
    const structAvatar = this.context.structAvatar ?? mgrCosmetic.getLastAvatar();
    // The callback reads `avatar`, so it must not run before showAvatar has returned; an earlier
    // call would throw.
    const avatar = showAvatar(this.nodeAvatar, structAvatar, { fOnDrawn: () => avatar.playMovs(GREETING) });
  }

  override onTouchButtonClose(event: TouchLike): void {
    // Closing counts as refusing, even while a video is pending.
    if (event.isClick()) this.#answer(this.context.fOnRefused);
  }

  onTouchButtonVideo(event: TouchLike): void {
    if (!event.isClick() || this.bRequested || this.bAnswered) return;
    this.bRequested = true;
    this.#video.ask();
  }

  #answer(then?: () => void): void {
    if (this.bAnswered) return;
    // Set before the callback, so that an answer arriving from within it cannot count again.
    this.bAnswered = true;
    then?.();
    this.closeDialog();
  }
}
