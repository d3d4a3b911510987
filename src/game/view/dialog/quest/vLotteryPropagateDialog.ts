import { mgrAd } from '#game/manager/ad/mgrAd';
import { VideoOffer } from '#game/manager/ad/VideoOffer';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import { withPrefab } from '#zuframework/view/withPrefab';
import { WheelDialogBase } from './WheelDialogBase';

export const AD_VIDEO_LOTTERY_PROPAGATE = 'video_lottery_propagate';

/** A wheel of clothes that the player does not have yet; a draw takes a video. */
export class vLotteryPropagateDialog extends withPrefab(WheelDialogBase, 'dialog/vLotteryPropagateDialog') {
  /** The last row, which holds only clothes. */
  override selectedLotteryIndex = 6;

  readonly #video = this.addComponent(VideoOffer, (video) => {
    video.adEventId = AD_VIDEO_LOTTERY_PROPAGATE;
    video.onPaid = () => this.#draw();
  });

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.#refreshStart();
  }

  override refreshSuit(): void {
    super.refreshSuit();
    this.#refreshStart();
  }

  /** Without anything to win there is no video to watch. */
  #refreshStart(): void {
    this.buttonStart.node.active = !this.bActioning && this.#missing().length > 0;
  }

  #missing(): number[] {
    const rewards = this.lotteryData?.rewards ?? [];
    return [...rewards.keys()].filter((i) => mgrPlayer.getItemAmount(rewards[i]![0]) === 0);
  }

  onTouchButtonStart(event: TouchLike): void {
    if (!event.isClick() || !this.isReady()) return;
    if (this.#video.show()) this.#video.ask();
    else mgrAd.tellWhyNoVideo(AD_VIDEO_LOTTERY_PROPAGATE);
  }

  /** false: there is nothing to win. */
  #draw(): boolean {
    const index = Tools.randomGotOneArrayData(this.#missing());
    if (index === undefined || !this.isReady()) return false;
    this.buttonStart.node.active = false;
    this.doLottery(index);
    return true;
  }
}
