/*
 * Shows the concert's poster and leads to the concert dialog or simply closes. Showing, following
 * and closing are each reported under EVENT_POSTER with a number of their own. The particle effect
 * is borrowed on loading and given back on destruction.
 */
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { Borrowed } from '#game/view/node/core/Borrowed';
import type { TouchLike } from '#zuframework/utils/Tools';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';

/** Statistics: the poster is shown (0), followed (1) or closed (2). */
const EVENT_POSTER = 107003;
const EVENT_CONCERT = 7403;

/** Invites to the concert. */
export class vConcertPosterDialog extends withPrefab(DialogBase, 'dialog/vConcertPosterDialog') {
  readonly #borrowed = new Borrowed();

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    // While a video is left, the label keeps the prefab's text. The 300 is written out here, so it
    // must change together with PRICE in vConcertAdDialog.
    if (mgrAd.getAdEventRemainCount('video_concert') <= 0) this.labelPrice.string = '一首歌：300钻石';
    mgrStatics.statisCommonEvent(EVENT_POSTER, [0]);
    this.#borrowed.take('particle', '47_star_loop_06', this.nodeEff);
  }

  override onDestroy(): void {
    super.onDestroy();
    this.#borrowed.giveAllBack();
  }

  onTouchButtonGo(event: TouchLike): void {
    // The check of `bClosing` keeps a second tap from opening the concert twice.
    if (!event.isClick() || this.bClosing) return;
    mgrDirector.warpDialogWithSmallEffect('vConcertDialog');
    mgrStatics.statisCommonEvent(EVENT_POSTER, [1]);
    mgrStatics.statisCommonEvent(EVENT_CONCERT);
    this.closeDialog();
  }

  override onTouchButtonClose(event: TouchLike): void {
    if (!event.isClick() || this.bClosing) return;
    mgrStatics.statisCommonEvent(EVENT_POSTER, [2]);
    this.closeDialog();
  }
}
