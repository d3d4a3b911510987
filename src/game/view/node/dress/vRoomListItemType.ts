/*
 * Shows one kind of clothes as an icon that can be tapped, and reports taps to its owner through
 * the context. `fillByType` stores the type, which both the tap and the hint message rely on
 * later, and draws its icon. The selected and used marks are set separately and don't depend on
 * the type. A hint message for the same type makes the content pulse.
 */
import { call, scaleTo, sequence } from '#engine/action';
import { Node } from '#engine/scene/Node';
import type { CPartType } from '#game/Const';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrTip } from '#game/manager/core/mgrTip';
import { Timer } from '#zuframework/utils/Timer';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';

declare global {
  interface Messages {
    MSG_TIP_ROOM_LIST_PART_TYPE: { partType: CPartType };
  }
}

interface TypeCellContext extends Context {
  fOnClick(partType: CPartType): void;
  fOnResourceLoaded?(): void;
}

const CLICK_DELAY = 0.1;
const PULSE = { scale: 1.1, time: 0.3 };

/** A kind of clothes in the dressing room. */
export class vRoomListItemType extends withPrefab(ViewBase, 'node/vRoomListItemType', { nodeContent: Node }) {
  static override waits = ['showIcon', 'setSelected', 'setUsed'];

  declare context: TypeCellContext;
  type: CPartType = 0 as CPartType;

  override onResourceLoaded(): void {
    this.setContentSize(this.nodeResource!.width, this.nodeResource!.height);
    this.context.fOnResourceLoaded?.();
    this.registerListeners({ MSG_TIP_ROOM_LIST_PART_TYPE: this.onMsgTipRoomListPartType });
  }

  fillByType(type: CPartType): void {
    this.type = type;
    this.showIcon(type);
  }

  showIcon(type: CPartType): void {
    this.spriteIcon.loadSpriteFrame(mgrCfg.get('cosmetic_part_type_db', type, 'icon'));
  }

  setSelected(bSelected: boolean): void {
    this.spriteBgSelected.node.active = bSelected;
    this.spriteBgNormal.node.active = !bSelected;
  }

  /** Marks the kind when something of it is worn that isn't a default. */
  setUsed(bUsed: boolean): void {
    this.spriteUsed.node.active = bUsed;
  }

  onTouchButtonBg(event: TouchLike): void {
    if (!event.isClick()) return;
    const click = () => {
      this.context.fOnClick(this.type);
      mgrTip.sparkle(this);
    };
    // The type is read when the timer fires, so a cell refilled within the 0.1 seconds reports its
    // new type.
    Timer.callLater(CLICK_DELAY, click, this);
  }

  onMsgTipRoomListPartType({ partType }: { partType: CPartType }): void {
    // Both sides become numbers first, so 3 and '3' match.
    if (Number(partType) !== Number(this.type)) return;
    const { scale, time } = PULSE;
    const pulse = sequence(
      scaleTo(time, scale),
      call(() => mgrTip.sparkle(this)),
      scaleTo(time, 1),
    );
    // Two swells to 1.1 and back, four steps of 0.3 seconds or about 1.2 in all; the sparkle comes
    // at the first peak only, and the scale ends at 1.
    this.nodeContent.runAction(sequence(pulse, scaleTo(time, scale), scaleTo(time, 1)));
  }
}
