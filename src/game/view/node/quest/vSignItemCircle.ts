/*
 * Shows one sign of a day as a round cell with its reward, its place in the row and its state. A
 * SignRow passed to fillData is kept in context.template, from which refresh and a tap read it
 * later. fillData sets the picture and texts, lets refresh work out the received mark and the
 * countdown, then turns the glow on or off by that mark. The glow is on loan from Borrowed and
 * goes back when it is no longer wanted or the cell is destroyed.
 */
import { Const, SignState } from '#game/Const';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrSign, type SignRow } from '#game/manager/quest/mgrSign';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import type { AnimNode } from '#zuframework/view/node/AnimNode';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import { Borrowed } from '../core/Borrowed';
import { showLevel } from '../core/vLevelBar';

const GLOW = '47_qiandao_glow2';
const GLOW_ORDER = 100;
const SLOTS = 4;

/** One sign of a day: what it pays, whether it was made, how long until it can be. */
export class vSignItemCircle extends withPrefab(ViewBase, 'node/vSignItemCircle') {
  declare context: Context & { template?: SignRow };
  static override waits = ['fillData'];

  readonly #borrowed = new Borrowed();
  #glow: AnimNode | null = null;

  fillData(row?: SignRow): void {
    if (!row) return;
    const shown = this.context.template;
    const bSame = row.day === shown?.day && row.index === shown.index;
    // a sign that was made goes on showing what it paid
    const template = bSame && row.index < mgrSign.getSignIndex() ? shown : row;
    this.context.template = template;
    const { rewardItemId, rewardAmount, index } = template;
    this.spriteItem.loadSpriteFrameAndKeepSize(mgrPlayer.getIcon(rewardItemId));
    this.labelAmount.string = rewardAmount > 1 ? mgrPlayer.getFineAmountStr(rewardAmount) : '';
    // Numbers run from 1 to 4 and start over: index 3 gives 3, index 4 gives 0 and so falls back
    // to 4, index 5 gives 1.
    this.labelIndex.string = String(index % SLOTS || SLOTS);
    this.nodeLevel.active = mgrPlayer.getFlag(rewardItemId) === Const.ITEM_FLAG_PART;
    if (this.nodeLevel.active) showLevel(this.nodeLevel, rewardItemId);
    this.refresh();
    // Must come after refresh, which has just set nodeReceived.active.
    this.#showGlow(!this.nodeReceived.active);
  }

  refresh(): void {
    const row = this.context.template;
    if (!row) return;
    const next = mgrSign.getSignIndex();
    const state = mgrSign.getState();
    this.nodeReceived.active =
      row.day === mgrSign.getSignDay() && (state === SignState.signOver || next > row.index);
    // Just the next sign can count down. The time is read once per call, so the label moves on
    // only when refresh runs again.
    const bWaits = next === row.index && state === SignState.waitGap;
    this.labelTimeout.node.active = bWaits;
    if (bWaits) this.labelTimeout.string = Tools.formatTime(mgrSign.getRemainTime(), '%H:%M:%S');
  }

  onTouchButtonItem(event: TouchLike): void {
    const row = this.context.template;
    if (event.isClick() && row?.rewardItemId)
      mgrTip.showItemDetailDialog(row.rewardItemId, row.rewardAmount, { bCanBuy: false });
  }

  override onDestroy(): void {
    super.onDestroy();
    this.#borrowed.giveAllBack();
  }

  #showGlow(bShown: boolean): void {
    // Nothing to do if the glow is already as wanted; a second fill therefore doesn't borrow
    // another one.
    if (bShown === !!this.#glow) return;
    this.#borrowed.giveBack(this.#glow);
    this.#glow = bShown ? this.#borrowed.take('animNode', GLOW, this.nodeEffect, GLOW_ORDER) : null;
    this.#glow?.play();
  }
}
