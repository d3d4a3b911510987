/*
 * Keeps the amounts of diamonds, gold and energy on screen and tells mgrPlayer where won gold and
 * diamonds should fly. Messages drive it: a changed purse refreshes the texts, and a roll message
 * refreshes them and pulses the item concerned, while update keeps the energy countdown going.
 * Several bars can exist at once. The one that placed itself last holds the flying target, and
 * when a bar with bSetGoldNodePos is destroyed, its message makes the remaining ones with that
 * flag place themselves again.
 */
import { scaleTo, sequence } from '#engine/action';
import type { Node } from '#engine/scene/Node';
import { Const } from '#game/Const';
import { mgrAlu } from '#game/manager/core/mgrAlu';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { type ItemId, mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrShop } from '#game/manager/shop/mgrShop';
import { Timer } from '#zuframework/utils/Timer';
import type { TouchLike } from '#zuframework/utils/Tools';
import { zu } from '#zuframework/utils/zu';
import type { Context } from '#zuframework/view/Context';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';

declare global {
  interface Messages {
    MSG_ROLL_TITLE_BAR_ITEM_AMOUNT: { itemId: ItemId; delayTime: number };
    MSG_TITLE_BAR_GONE: void;
  }
}

/**
 * Each half takes 0.2 seconds, so a whole pulse lasts 0.4.
 */
const PULSE = { scale: 1.3, time: 0.2 };
const SECOND_PLACING = 2;
/** Seconds after which everything stands in its new place when the window has changed its size. */
const RESIZED = 0.1;
const ROUTERS = { rmb: 106, gold: 107, energy: 108 };
const REASON = '点击_加号';

interface TitleBarContext extends Context {
  bHideRmb?: boolean;
  bHideGold?: boolean;
  bHideEnergy?: boolean;
  /** Won gold and diamonds fly to this bar. */
  bSetGoldNodePos?: boolean;
  /** Without the way to the mall. */
  bDisableButtonAdd?: boolean;
}

/** Diamonds, gold and energy. */
export class vCommonTitleBar extends withPrefab(ViewBase, 'node/vCommonTitleBar') {
  declare context: TitleBarContext;
  static override waits = ['setItemNodePos'];

  /** The scales of the icons at rest. */
  #goldScale = 1;
  /**
   * Read once on loading, because an icon's scale in the middle of a pulse is not its resting
   * scale.
   */
  #rmbScale = 1;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const { bHideRmb, bHideGold, bHideEnergy } = this.context;
    this.refreshAddBtn();
    this.nodeEnergy.active = !bHideEnergy;
    this.nodeRmb.active = !bHideRmb;
    this.nodeGold.active = !bHideGold;
    this.registerListeners({
      MSG_PURSE_CHANGED: this.onMsgPurseChanged,
      MSG_ROLL_TITLE_BAR_ITEM_AMOUNT: this.onMsgRollTitleBarItemAmount,
      MSG_AD_VIDEO_VALID_COUNT_CHANGED: this.refreshAddBtn,
      // this bar may be the one that shows again
      MSG_TITLE_BAR_GONE: this.setItemNodePos,
      // The nodes are still at their old places when the message comes, so the placing waits for
      // RESIZED.
      MSG_VIEW_RESIZE: () => Timer.callLater(RESIZED, () => this.setItemNodePos(), this),
    });
    this.refreshData();
    // Must be read before a pulse can start, or the icon would come to rest at a wrong size.
    this.#goldScale = this.nodeGoldIcon.scale;
    this.#rmbScale = this.nodeRmbIcon.scale;
    this.setItemNodePos();
    // its screen may still be sliding in
    Timer.callLater(SECOND_PLACING, () => this.setItemNodePos(), this);
  }

  override onDestroy(): void {
    super.onDestroy();
    // Bars without the flag never held the target, so their end is of no interest to the others.
    if (this.context.bSetGoldNodePos) this.sendMsg('MSG_TITLE_BAR_GONE');
  }

  override update(dt: number): void {
    super.update(dt);
    // update can run before the prefab's labels exist.
    if (this.isResourceLoaded()) this.refreshTime();
  }

  refreshData(): void {
    const amount = (itemId: ItemId) => mgrPlayer.getShownAmount(itemId);
    this.labelRmb.string = mgrPlayer.getFineAmountStr(amount(Const.ITEM_ID_RMB));
    this.labelGold.string = mgrPlayer.getFineAmountStr(amount(Const.ITEM_ID_GOLD));
    // The energy label is optional, since the class also serves other prefabs.
    if (this.labelEnergy) {
      const [energy, most] = [amount(Const.ITEM_ID_ENERGY), amount(Const.ITEM_ID_MAX_ENERGY)];
      this.labelEnergy.string = zu.format('%d/%d', energy, most);
    }
    this.refreshTime();
  }

  /** The time until the next energy. */
  refreshTime(): void {
    if (!this.labelEnergyRecoverTime) return;
    // No remaining time counts as 0, which hides the label.
    const seconds = mgrPlayer.getRecoverRemainTime(Const.ITEM_ID_ENERGY) ?? 0;
    this.labelEnergyRecoverTime.node.active = seconds > 0;
    // 298.9 seconds give 4:58 and 65.4 give 1:05: both parts are rounded down and the seconds
    // padded to two digits.
    if (seconds > 0)
      this.labelEnergyRecoverTime.string = zu.format(
        '%d:%02d',
        Math.floor(seconds / 60),
        Math.floor(seconds % 60),
      );
  }

  /** Tells where gold and diamonds fly to. */
  setItemNodePos(): void {
    if (!this.context.bSetGoldNodePos) return;
    // World coordinates, since the flying icons don't belong to this bar's own node tree.
    mgrPlayer.setHudItemNodePos(Const.ITEM_ID_GOLD, this.nodeGold.toWorld({ x: 0, y: 0 }));
    mgrPlayer.setHudItemNodePos(Const.ITEM_ID_RMB, this.nodeRmb.toWorld({ x: 0, y: 0 }));
  }

  /**
   * Hides whichever add buttons the prefab has, on loading and again when the number of available
   * videos changes.
   */
  refreshAddBtn(): void {
    for (const button of [this.buttonAddEnergy, this.buttonAddGold, this.buttonAddRmb])
      if (button) button.node.active = false;
  }

  onMsgPurseChanged(): void {
    // While the gold or energy group itself is moving, the texts stay as they are. The pulse runs
    // on label and icon, not on the groups, so it doesn't hold a refresh back.
    const bMoving = [this.nodeGold, this.nodeEnergy].some((node) => node.getNumberOfRunningActions() > 0);
    if (!bMoving) this.refreshData();
  }

  onMsgRollTitleBarItemAmount({ itemId }: { itemId: ItemId }): void {
    // Unlike a changed purse, a roll message refreshes the texts even while something moves.
    this.refreshData();
    if (Number(itemId) === Const.ITEM_ID_GOLD)
      this.#pulse(this.labelGold.node, this.nodeGoldIcon, this.#goldScale);
    if (Number(itemId) === Const.ITEM_ID_RMB)
      this.#pulse(this.labelRmb.node, this.nodeRmbIcon, this.#rmbScale);
  }

  #pulse(label: Node, icon: Node, iconScale: number): void {
    // Many icons may land within one pulse; those that come during it change only the text.
    if (label.getNumberOfRunningActions()) return;
    const { scale, time } = PULSE;
    label.runAction(sequence(scaleTo(time, scale), scaleTo(time, 1)));
    // The icon grows relative to its own resting scale: at 0.5 it goes to 0.65 and back to 0.5.
    // The label's resting scale is 1.
    icon.runAction(sequence(scaleTo(time, scale * iconScale), scaleTo(time, iconScale)));
  }

  // ---- the ways to more; their buttons stay hidden ----

  onTouchButtonAddRmb(event: TouchLike): void {
    // The order matters: the router is tried first and, if it shows something, the mall stays
    // closed. bDisableButtonAdd stops only the mall, not the router.
    if (!event.isClick() || this.#route(ROUTERS.rmb) || this.context.bDisableButtonAdd) return;
    if (mgrAlu.check('video_rmb_yes')) mgrDirector.warpDialogWithSmallEffect('vMallDialog');
  }
  onTouchButtonAddGold(event: TouchLike): void {
    if (event.isClick()) this.#route(ROUTERS.gold);
  }
  onTouchButtonAddEnergy(event: TouchLike): void {
    if (event.isClick()) this.#route(ROUTERS.energy);
  }

  #route(routerId: number): boolean {
    // True if the shop had something to show for this router.
    return !!mgrShop.showRouterTargetWithDialog(routerId, REASON);
  }
}
