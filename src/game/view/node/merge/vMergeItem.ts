/*
 * Draws what lies in one cell of a merge board: nothing, a normal gift, a special gift or an item
 * with its level. fillByTypeIndex looks the level up in mgrMerge and passes it to fillByTypeLevel,
 * which stores it and draws inside a guard. Crazy mode only swaps which of two level labels can be
 * seen, and a message makes the item show its earnings for a moment. The gift box is borrowed on
 * first need and given back on destruction.
 */
import { guard } from '#engine/report';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrChannel } from '#game/manager/core/mgrChannel';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { GIFT_IDS, mgrMerge } from '#game/manager/merge/mgrMerge';
import { Borrowed } from '#game/view/node/core/Borrowed';
import { Tools } from '#zuframework/utils/Tools';
import { zu } from '#zuframework/utils/zu';
import type { Context } from '#zuframework/view/Context';
import type { Spine } from '#zuframework/view/node/Spine';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';

const BOX = 'ui_hechenglihe%s';
const OUTPUT_HOME_Y = -25;

/** The table's row of a level, or of the first one when there is no such level. */
export const mergeRow = (type: number, level: number) => {
  // An id of 0 or none falls back to the first level's id.
  const [id, firstId] = mgrMerge.getMergeId(type, level);
  return mgrCfg.get('merge_db', id || firstId);
};

interface MergeItemContext extends Context {
  bCrazyMode?: boolean;
  /** The item never shows what it earns. */
  bDisableOutputTip?: boolean;
}

/** The content of a cell on a merge board. */
export class vMergeItem extends withPrefab(ViewBase, 'node/vMergeItem') {
  declare context: MergeItemContext;
  static override waits = ['fillByTypeLevel', 'changeMode'];

  type = 0;
  /** Its cell. */
  index = 0;
  /** 0: the cell is empty; below 0: a gift. */
  level = 0;
  bCrazyMode = false;
  /** The box of a normal gift, once there has been one. */
  spineHezi: Spine | null = null;
  readonly #borrowed = new Borrowed();

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    // Hidden until the first message about earnings.
    this.nodeOutput.active = false;
    // The context gives the mode at the start; from then on the two messages below change it.
    this.changeMode(!!this.context.bCrazyMode);
    this.registerListeners({
      MSG_SHOW_OUTPUT_TIP: this.onMsgShowOutputTip,
      MSG_ENTER_IN_CRAZY_MODE: () => this.changeMode(true),
      MSG_QUIT_OUT_CRAZY_MODE: () => this.changeMode(false),
    });
  }

  override onDestroy(): void {
    super.onDestroy();
    this.#borrowed.giveAllBack();
  }

  fillByTypeIndex(type: number, index: number): void {
    // Both are kept because the earnings message looks up the level of this cell through them.
    this.type = type;
    this.index = index;
    this.fillByTypeLevel(type, mgrMerge.getLevelByTypeIndex(type, index));
  }

  /** An error in one item must not stop the others. */
  fillByTypeLevel(type: number, level: number): void {
    // Stored before the guard, so the level is right even if the drawing fails.
    this.level = level;
    guard(`item of level ${level} on board ${type}`, () => this.#show(type, level));
  }

  #show(type: number, level: number): void {
    const bSpecial = level === GIFT_IDS.special;
    this.nodeGiftSpecial.active = false;
    this.nodeGiftNormal.active = level === GIFT_IDS.normal;
    if (this.nodeGiftNormal.active) this.#showBox();
    this.nodeAdFlag.active = bSpecial;
    if (bSpecial) mgrChannel.changeAdIcon(this.nodeAdFlag);
    // Both gifts have a level below 0, but the special one shows the level of the part inside it.
    this.nodeLevel.active = level > 0 || bSpecial;
    if (!this.nodeLevel.active) {
      // Empty cells and normal gifts have no icon; a cell that held an item before would otherwise
      // keep its picture.
      this.spriteIcon.spriteFrame = null;
      return;
    }
    // For a special gift the level is only a marker, so the level of its part is asked for by
    // cell.
    const row = mergeRow(type, bSpecial ? mgrMerge.getSpecialGiftPartLevel(type, this.index) : level);
    if (!row) return;
    this.spriteIcon.loadSpriteFrame(row.partData?.icon ?? '');
    // Both labels are filled each time, so changeMode can swap them without drawing the item
    // again.
    this.labelLevel.string = this.labelLevelCrazy.string = `${row.level}`;
    // The output of one unit times the interval between two tips: 20 per unit and an interval of 3
    // would show +60.
    const output = mgrMerge.__getUnitOutputByTypeLevel(type, row.level) * mgrMerge.tipInterval;
    this.labelOutput.string = bSpecial ? '' : `+${mgrPlayer.getFineAmountStr(output)}`;
  }

  changeMode(bCrazy: boolean): void {
    this.bCrazyMode = bCrazy;
    // Opacity is used, not active, so the parent node alone decides whether a level shows at all.
    this.labelLevel.node.opacity = bCrazy ? 0 : 255;
    this.labelLevelCrazy.node.opacity = bCrazy ? 255 : 0;
  }

  /** Shows what the item has earned since the last time. */
  onMsgShowOutputTip(): void {
    const { type, index, nodeOutput } = this;
    // Asks mgrMerge for the present level instead of using the stored one. Empty cells and gifts,
    // at 0 or below, earn nothing to show.
    if (this.context.bDisableOutputTip || !(mgrMerge.getLevelByTypeIndex(type, index) > 0)) return;
    nodeOutput.active = true;
    // A tip that comes while the last one still rises has to start from the home height again.
    nodeOutput.y = OUTPUT_HOME_Y;
    mgrEffect.easeUpFlutter(nodeOutput, () => {
      nodeOutput.active = false;
      nodeOutput.y = OUTPUT_HOME_Y;
    });
  }

  #showBox(): void {
    // Once borrowed, the box stays and keeps its randomly chosen look for every later gift in this
    // cell. If none could be borrowed, the next gift tries again.
    if (this.spineHezi) return;
    this.spineHezi = this.#borrowed.take('spine', zu.format(BOX, Tools.random(3)), this.nodeGiftNormal);
    this.spineHezi?.play('mov_1');
  }
}
