/*
 * Shows one step of the online reward and refreshes it twice a second from mgrOnline. Nothing is
 * pushed to it: time, state and the next step are read anew on each refresh. The glow is borrowed
 * on loading and given back when the view is destroyed.
 */
import { OnlineState } from '#game/Const';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrOnline } from '#game/manager/quest/mgrOnline';
import { Timer } from '#zuframework/utils/Timer';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import { Borrowed } from '../core/Borrowed';

const GLOW = 'jiesuan';
const GLOW_SCALE = 0.6;
const REFRESH_TIME = 0.5;

/** One step of the reward for staying: its gold, and how long until it can be had. */
export class vHudOnlineRewardItem extends withPrefab(ViewBase, 'node/vHudOnlineRewardItem') {
  declare context: Context & { index: number; fOnClick: (index: number) => void };

  readonly #borrowed = new Borrowed();

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const glow = this.#borrowed.take('animNode', GLOW, this.nodeEffect);
    // The glow may be missing; the step then works without it.
    if (glow) glow.scale = GLOW_SCALE;
    glow?.play();
    this.refresh();
    Timer.callLoop(REFRESH_TIME, () => this.refresh(), this);
  }

  /**
   * The step is compared with the next one to sign. If that is 3, steps 1 and 2 show as got, 3 has
   * the timing ground, and 4 has neither.
   */
  refresh(): void {
    const { index } = this.context;
    const next = mgrOnline.getSignIndex();
    // The state belongs to the next step alone. Null for all others keeps their time and glow
    // hidden, although the time text is set on every step.
    const state = index === next ? mgrOnline.getState() : null;
    this.labelAmount.string = mgrPlayer.getFineAmountStr(mgrOnline.getRewardGoldNumByIndex(index));
    this.labelTime.string = Tools.formatTime(mgrOnline.getRemainTime(), '%H:%M:%S');
    this.nodeTime.active = state === OnlineState.waitGap;
    this.nodeBgTiming.active = index === next;
    this.nodeBgGot.active = index < next;
    this.nodeEffect.active = state === OnlineState.canSign;
  }

  onTouchButtonItem(event: TouchLike): void {
    if (event.isClick()) this.context.fOnClick(this.context.index);
  }

  override onDestroy(): void {
    super.onDestroy();
    // A borrowed node isn't this view's own and must go back.
    this.#borrowed.giveAllBack();
  }
}
