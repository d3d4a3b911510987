/*
 * Dresses a doll from a contestant's serialized outfit and lays the worn pieces out in slots, one
 * per part type. fillData fills structAvatar once, and both the icons and the taps on slots look
 * the parts up there through #parts. Changes in the player's items redraw the slots, and a like is
 * passed on to the opener through the context.
 */
import { Const, CPartType } from '#game/Const';
import { isPlayer, type PvpData } from '#game/manager/contest/OfflineWeeklyRank';
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import type { ItemId } from '#game/manager/core/mgrPlayer';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { sAvatar } from '#game/manager/dress/sAvatar';
import { showLevel } from '#game/view/node/core/vLevelBar';
import { showAvatar } from '#game/view/node/dress/showAvatar';
import type { vAvatar } from '#game/view/node/dress/vAvatar';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';

interface PlayerContext extends Context {
  player: PvpData;
  fOnClickLike?: (uid: string) => void;
}

const SHADOW = 210;
/**
 * Changes in these amounts don't redraw the slots.
 */
const COINS: readonly number[] = [Const.ITEM_ID_GOLD, Const.ITEM_ID_RMB];
const AVATAR_SCALE = 0.9;
/** Face and hair have no slot. */
const SLOTS = [
  CPartType.DRESS,
  CPartType.WING,
  CPartType.HAIR_DECO,
  CPartType.NECKLACE,
  CPartType.DECOR_BELT,
  CPartType.SHOE,
  CPartType.SOCK,
  CPartType.GLOVES,
  CPartType.HAND_DECO,
] as const;
/**
 * The union of the part types in SLOTS. Its values complete the names of prefab nodes, such as
 * `buttonType…`, so each entry needs its set of nodes.
 */
type Slot = (typeof SLOTS)[number];

/** Shows what somebody on the rank board wears, piece by piece. */
export class vRankCollectionPlayerPartDialog extends withPrefab(
  DialogBase,
  'dialog/vRankCollectionPlayerPartDialog',
  { CC_buttonBack: 'onTouchButtonClose' },
) {
  declare context: PlayerContext;
  structAvatar = new sAvatar();
  /**
   * Null until fillData has shown the doll.
   */
  viewAvatar: vAvatar = null!;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    mgrStatics.statisCommonEvent(7070);
    this.setShadowOpacity(SHADOW);
    for (const type of SLOTS)
      this[`buttonType${type}`].registerOnTouchCallback(
        (event) => event.isClick() && this.onClickCollectionItemByType(type),
      );
    this.fillData();
    this.registerListeners({ MSG_ITEM_AMOUNT_CHANGED: this.onMsgItemAmountChanged });
  }

  fillData(): void {
    const { player } = this.context;
    const { data, faceId, name } = player;
    this.labelTitle.string = name || '';
    this.structAvatar.fillBySerializeText(data, faceId);
    // A name is passed along only for somebody else's doll; for the player's own record `whose` is
    // undefined.
    this.viewAvatar = showAvatar(this.nodeAvatar, this.structAvatar, {
      scale: AVATAR_SCALE,
      whose: isPlayer(player) ? undefined : name,
    });
    this.refreshParts();
  }

  /** The worn parts that count for the score. */
  #parts(): Row<'cosmetic_part_db'>[] {
    // Ids without a row in the table drop out, so callers get only existing rows.
    return this.structAvatar
      .getUsedPartIds()
      .map((id) => mgrCfg.get('cosmetic_part_db', id))
      .filter((part) => !!part);
  }

  refreshParts(): void {
    for (const { id, icon, type } of this.#parts()) {
      // Face and hair must be skipped before the names below are built, since there are no such
      // nodes. The check also justifies the cast to Slot.
      if (!SLOTS.includes(type)) continue;
      const slot = type as Slot;
      // Only filled slots lose their background; an empty one keeps it.
      this[`nodeTypeBg${slot}`].active = false;
      this[`spriteIconType${slot}`].loadSpriteFrameAndKeepSize(icon);
      showLevel(this[`nodeLevelType${slot}`], id);
    }
  }

  onClickCollectionItemByType(type: Slot): void {
    const part = this.#parts().find((worn) => worn.type === type);
    // An empty slot still reacts to a tap, but only with a message.
    if (!part) mgrTip.showMsgTip('这里没有装扮部件');
    else mgrTip.showItemDetailDialog(part.id, 1, { bCanBuy: false });
  }

  onMsgItemAmountChanged({ itemId }: { itemId: ItemId }): void {
    // The id may come as a string, which `includes` would never match with the numbers in COINS.
    if (!COINS.includes(Number(itemId))) this.refreshParts();
  }

  onTouchButtonLike(event: TouchLike): void {
    if (!event.isClick()) return;
    this.context.fOnClickLike?.(this.context.player.uid);
    mgrTip.showMsgTip('点赞成功');
    // Hidden after the first like, so one opening of the dialog sends at most one.
    this.buttonLike.node.active = false;
  }
}
