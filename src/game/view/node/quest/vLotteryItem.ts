/*
 * Shows one prize of a lottery row and lights up when the wheel selects it. The row's id and the
 * cell's index together lead to the item, whose icon and level are then shown. Subclasses can
 * change the table and the ring, and also the index by overriding getIndex, through which all
 * lookups go. The ring is borrowed on loading and returned on destruction.
 */
import { fadeIn } from '#engine/action';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import type { ItemId } from '#game/manager/core/mgrPlayer';
import type { Context } from '#zuframework/view/Context';
import type { AnimNode } from '#zuframework/view/node/AnimNode';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import { Borrowed } from '../core/Borrowed';
import { showLevel } from '../core/vLevelBar';

const STARS_SCALE = 0.5;

interface PrizeContext extends Context {
  /** Its place on the wheel, and in the rewards of the row. */
  index: number;
  /** The row of which it shows a reward. */
  lotteryId?: ItemId;
}

/** A prize on a wheel. */
export class vLotteryItem extends withPrefab(ViewBase, 'node/vLotteryItem') {
  declare context: PrizeContext;
  static override waits = ['setSelected', 'fillByLotteryId'];

  protected readonly table: 'lottery_db' | 'concert_lottery_db' = 'lottery_db';
  /** The effect around the cell in the light. */
  protected readonly ring: string = 'kuang';
  readonly #borrowed = new Borrowed();
  animNode: AnimNode | null = null;

  /**
   * Needs a lotteryId and an index within the row's rewards; the first entry of a reward is the
   * item's id.
   */
  get itemId(): ItemId {
    return mgrCfg.get(this.table, this.context.lotteryId!, 'rewards')[this.getIndex()][0];
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.animNode = this.#borrowed.take('animNode', this.ring, this.nodeIcon);
    // Without its ring the cell still works, which is why setSelected checks for it.
    if (!this.animNode) {
      console.error(`找不到animNode：${this.ring}`);
      return;
    }
    this.animNode.play();
    // It plays on unseen until the cell is selected.
    this.animNode.active = false;
  }

  override onDestroy(): void {
    super.onDestroy();
    this.#borrowed.giveAllBack();
  }

  getIndex(): number {
    return this.context.index;
  }

  isLotteryValid(): boolean {
    return !!this.context.lotteryId && this.getIndex() >= 0;
  }

  setSelected(bSelected: boolean): void {
    const grounds = [this.nodeBgNormal01, this.nodeBgNormal02, this.nodeBgNormal03];
    // The three grounds take turns by index: cell 4 uses the second, as 4 % 3 = 1. Only that one
    // is switched here, and a negative index would find none.
    grounds[this.getIndex() % grounds.length]!.active = !bSelected;
    this.nodeBgSelected.active = bSelected;
    if (this.animNode) this.animNode.active = bSelected;
  }

  fillByLotteryId(lotteryId: ItemId): void {
    // Must be set before itemId is read, because the getter looks up the row by it.
    this.context.lotteryId = lotteryId;
    const { itemId } = this;
    const icon = mgrCfg.get('item_template_db', itemId)?.icon;
    this.spriteIcon.node.active = !!icon;
    if (icon) this.spriteIcon.loadSpriteFrameAndKeepSize(icon);
    // Asked before showLevel, after which the node may have children.
    const bNew = !this.nodeLevel.children.length;
    const stars = showLevel(this.nodeLevel, itemId);
    // Only the first stars are scaled and faded in; a later fill leaves scale and opacity alone,
    // so they don't blink.
    if (!bNew) return;
    stars.scale = STARS_SCALE;
    stars.opacity = 0;
    stars.runAction(fadeIn(0.2));
  }
}
