/*
 * Shows the rewards of the weekly boards without touching them, and takes them only when the
 * player collects. If VideoOffer has something to offer, the reward button pays double through a
 * video; the end of the countdown or a refusal turns the same button back to the plain amount.
 * Whether nodeAdButtonFlag is active decides which of the two a tap does. Both ways go through
 * #take, so the one that comes first empties the boards and a later one gets 0.
 */
import { Const } from '#game/Const';
import { VideoOffer } from '#game/manager/ad/VideoOffer';
import { mgrChannel } from '#game/manager/core/mgrChannel';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { grantItems } from '#game/manager/core/player/grantItems';
import { Winnings } from '#game/manager/core/player/Winnings';
import type { Seconds } from '#zuframework/component/Seconds';
import { Timer } from '#zuframework/utils/Timer';
import type { TouchLike } from '#zuframework/utils/Tools';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import { countDown } from '../ad/countDown';
import { weeklyBoards } from './rank/weeklyBoards';

/** How long the video is offered, unless the remote parameters say otherwise. */
const SECONDS = 3;
const CLOSE_DELAY = 3;
const REASON = '周比赛奖励';

/** Shows last week's ranks on the four boards, and pays what they have won. The boards keep it until then. */
export class vPvpDailyRewardDialog extends withPrefab(DialogBase, 'dialog/vPvpDailyRewardDialog') {
  readonly AD_VIDEO_PVP_WEEK_REWARD_NAME = 'video_pvp_week_reward_name';

  leftBackCount = SECONDS;
  #countdown: Seconds | null = null;
  readonly #prize = this.addComponent(Winnings);
  readonly #video = this.addComponent(VideoOffer, (video) => {
    video.adEventId = this.AD_VIDEO_PVP_WEEK_REWARD_NAME;
    video.pay = () => {
      // Boards that hold 30 and 20 give 50 here, and the video pays 100. If the boards are already
      // empty, nothing is granted and false is returned.
      const amount = 2 * this.#take();
      if (amount > 0) grantItems([{ itemId: Const.ITEM_ID_RMB, amount }], `${REASON}_广告`);
      return amount > 0;
    };
    video.onPaid = () => this.closeDialog();
    video.onRefused = () => this.#offerPlain();
  });

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    this.#fill();
    this.registerListeners({ MSG_DAY_CHANGED: this.#fill });
    this.#offerVideo();
  }

  #fill(): void {
    this.labelTitle.string = weeklyBoards.some((board) => board.isWeekRewardOld()) ? '上次排名' : '上周排名';
    const labels = [this.labelRankPvp, this.labelRankPkMirror, this.labelRankPart, this.labelRankSgame];
    for (const [i, board] of weeklyBoards.entries())
      labels[i]!.string = `${board.getLastWeekRank() || '未上榜'}`;
    // This only looks at the rewards, so it can run again when the day changes. A board without a
    // reward counts as 0.
    const won = weeklyBoards.map((board) => board.tryGetLastWeekRankReward()?.[1] ?? 0);
    this.labelRewardAmount.string = `+${won.reduce((sum, amount) => sum + amount, 0)}`;
  }

  #offerVideo(): void {
    this.#video.look = { mark: this.spriteAdButtonFlag.node, giveUp: this.buttonAdClose.node };
    const bOffered = this.#video.show();
    this.nodeAdButtonFlag.active = bOffered;
    this.labelButtonReward.string = bOffered ? '双倍领取' : '领取';
    // Without an offer the flag node stays inactive, and the button pays the plain amount.
    if (!bOffered) return;
    this.#video.report();
    if (!mgrChannel.isAdCloseBtn()) this.#startCountdown();
  }

  #startCountdown(): void {
    this.nodeBackTime.active = true;
    // A missing value and a 0 both fall back to SECONDS.
    const seconds = mgrSdk.getCopNumberValueByKey('back_count_ad_count_value') || SECONDS;
    const show = (left: number) => {
      this.leftBackCount = left;
      this.labelBackTime.string = `${left}`;
    };
    this.#countdown = countDown(this.buttonReward, seconds, show, () => {
      this.#stopCountdown();
      this.#offerPlain();
    });
  }

  #offerPlain(): void {
    this.nodeAdButtonFlag.active = false;
    this.labelButtonReward.string = '单倍领取';
  }

  #stopCountdown(): void {
    // The countdown may never have been started, so it can be null here.
    this.#countdown?.destroy();
    this.nodeBackTime.active = false;
  }

  /** Takes the rewards from the boards. Each of them gives it only once. */
  #take(): number {
    return weeklyBoards.reduce((sum, board) => sum + (board.tryReceiveWeekReward()?.[1] ?? 0), 0);
  }

  #payPlain(): void {
    // Several buttons lead here, and a second tap while the dialog closes must not pay or close
    // again.
    if (this.bClosing) return;
    const amount = this.#take();
    // The place from which the prize flies is read while the label is still on screen.
    const from = this.labelRewardAmount.node.toWorld();
    if (amount > 0) this.#prize.fly([{ itemId: Const.ITEM_ID_RMB, amount }], REASON, [from]);
    this.closeDialog();
  }

  onTouchButtonReward(event: TouchLike): void {
    if (!event.isClick()) return;
    if (!this.nodeAdButtonFlag.active) {
      this.#payPlain();
      return;
    }
    this.#stopCountdown();
    const showClose = () => {
      this.nodeClose.active = true;
    };
    // The close button appears three seconds after the video is asked for, so the player has a way
    // out if no result comes back.
    Timer.callLater(CLOSE_DELAY, showClose, this);
    this.#video.ask();
  }

  onTouchButtonAdClose(event: TouchLike): void {
    if (event.isClick()) this.#payPlain();
  }

  override onTouchButtonClose(event: TouchLike): void {
    // Closing still pays the plain reward, so nothing won is lost.
    this.onTouchButtonAdClose(event);
  }
}
