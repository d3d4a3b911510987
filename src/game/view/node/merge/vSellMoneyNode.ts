/*
 * Shows one of two pictures and an amount, then lets the label alone rise and fade. The context is
 * read once, while loading; play only moves what has been filled in by then.
 */
import { delay, fadeOut, moveBy, parallel, sequence } from '#engine/action';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import type { Context } from '#zuframework/view/Context';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';

/**
 * The fade lies within the rise: the label waits 0.5 - 0.2 = 0.3 s and then fades for 0.2 s, so
 * both end together.
 */
const RISE = { time: 0.5, height: 50, fade: 0.2 };

interface SellContext extends Context {
  amount?: number;
  /** Shows the picture for a lot of money. */
  bRight?: boolean;
}

/** The money for something sold, rising. */
export class vSellMoneyNode extends withPrefab(ViewBase, 'node/vSellMoneyNode') {
  declare context: SellContext;
  static override waits = ['play'];

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const { bRight, amount } = this.context;
    this.nodeMoneyBig.active = !!bRight;
    this.nodeMoneySmall.active = !bRight;
    this.labelCount.string = `+${mgrPlayer.getFineAmountStr(amount || 0)}`;
  }

  play(): void {
    const { time, height, fade } = RISE;
    const rise = moveBy(time, { x: 0, y: height });
    this.labelCount.node.runAction(parallel(rise, sequence(delay(time - fade), fadeOut(fade))));
  }
}
