/*
 * Shows one of two start buttons, depending on whether a free play is left, and opens the game
 * dialog from it. The buttons are chosen when the resources have loaded, again when the day
 * changes, and after a video that paid late. A video that pays in time leads straight into the
 * game.
 */
import { FREE_START, hallowmas } from '#game/manager/activity/hallowmas';
import { VideoOffer } from '#game/manager/ad/VideoOffer';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';

/** Starts a game of the pumpkin boxes: free, or for a video when the free ones are used up. */
export abstract class HallowmasStartBase extends withPrefab(DialogBase, [
  'dialog/vOpHallowmasGameConfirmDialog',
  'dialog/vOpHallowmasGameFailDialog',
]) {
  /** Statistics: a game starts, with 1 when a video has paid for it. */
  protected abstract readonly startEvent: number;

  protected readonly video = this.addComponent(VideoOffer, (video) => {
    video.adEventId = FREE_START;
    video.pay = () => mgrPlayer.addJoinHallowmasGames();
    // A late payment only refreshes the buttons, so the play it has added waits for a click.
    video.onPaid = (_, bLate) => (bLate ? this.fill() : this.play(true));
  });

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.video.look.mark = this.spriteAdFlag.node;
    this.fill();
    this.registerListeners({ MSG_DAY_CHANGED: this.fill });
  }

  protected fill(): void {
    this.labelRemainCount.string = hallowmas.remainText();
    // The buttons follow the answer of show(), not the wish passed to it, and exactly one of them
    // is active.
    const bVideo = this.video.show(!hallowmas.hasFreePlay());
    this.buttonStart.node.active = !bVideo;
    this.buttonStartAd.node.active = bVideo;
  }

  protected gameContext(): Context {
    return {};
  }

  protected play(bVideo: boolean): void {
    // If show() answers false although no free play is left, the plain button stays, and its click
    // ends here with the tip.
    if (!bVideo && !hallowmas.hasFreePlay()) {
      mgrTip.showMsgTip('今日次数已用完，明天再来吧');
      return;
    }
    mgrStatics.statisCommonEvent(this.startEvent, [Number(bVideo)]);
    mgrDirector.warpDialogWithSmallEffect('vOpHallowmasDialog', this.gameContext());
    this.closeDialog(true);
  }

  onTouchButtonStart(event: TouchLike): void {
    if (event.isClick() && !this.bClosing) this.play(false);
  }

  onTouchButtonStartAd(event: TouchLike): void {
    if (event.isClick() && !this.bClosing) this.video.ask();
  }
}
