import { call, delay, fadeIn, sequence } from '#engine/action';
import { Widget } from '#engine/ui/Widget';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrBannerInt } from '#game/manager/ad/mgrBannerInt';
import { mgrOfflinePvp } from '#game/manager/contest/mgrOfflinePvp';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { nameFirst } from '#game/manager/core/player/nameFirst';
import { Timer } from '#zuframework/utils/Timer';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';

const ENTRANCE_TIME = 1;

/** The common base of the contest's screens. They take no touch while they open, and ask for a name before they begin. */
export abstract class ContestScreen extends withPrefab(DialogBase, [
  'dialog/vHudRankDialog',
  'dialog/vPvpBoxListDialog',
  'dialog/vPvpListDialog',
]) {
  declare context: Context & { bFromResult?: boolean };

  /** Seconds from the end of the opening until the screen asks for a name. */
  protected readonly initDelay: number = 0.3;

  abstract onLoadedInit(): void;

  override onLoad(): void {
    super.onLoad();
    mgrSdk.closeCrossRecommend();
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    const banner = mgrBannerInt.isBannerView(this.getDialogName()!) ? mgrAd.getBannerHeight() : 0;
    this.nodeLayoutContent.getComponent(Widget)!.bottom = banner - mgrDirector.getBottomSurplusHeight();
  }

  override onOpenDialogCompleted(): void {
    super.onOpenDialogCompleted();
    this.playUIActionIn();
    Timer.callLater(this.initDelay, () => nameFirst(this, () => this.onLoadedInit()), this);
  }

  playUIActionIn(): void {
    const open = () => {
      this.buttonClose.node.runAction(fadeIn(0.1));
      this.nodeMask.active = false;
    };
    this.nodeMask.runAction(sequence(delay(ENTRANCE_TIME), call(open)));
  }

  /** A player who comes from a new show may get gifts first. */
  protected takeJoinGifts(go: () => void): void {
    const rewardLikeAmount =
      this.context.bFromResult && mgrOfflinePvp.canRewardJoinLike()
        ? mgrOfflinePvp.getRewardJoinLikeAmount()
        : 0;
    if (rewardLikeAmount <= 0) go();
    else
      mgrDirector.warpDialogWithSmallEffect('vPvpResultRankUpDialog', {
        rewardLikeAmount,
        fOnDialogClose: go,
      });
  }
}
