/*
 * Shows one type of clothing as a tab with an icon and a chosen state, and reports its type on a
 * tap. The cell doesn't select itself: the owner hears of the tap and calls setSelected.
 */
import type { CPartType } from '#game/Const';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';

/** A kind of clothes, for tab bars that are built by code. */
export class vShopItemType extends withPrefab(ViewBase, 'node/vShopItemType') {
  declare context: Context & { fOnClick?: (type: CPartType | 0) => void };
  static override waits = ['fillByPartType', 'setSelected'];

  /**
   * Stays 0 until fillByPartType has run, which is why the callback's type allows 0.
   */
  type: CPartType | 0 = 0;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.buttonBg.setActionEnable(false);
  }

  fillByPartType(type: CPartType): void {
    this.type = type;
    this.spriteFlag.node.active = false;
    this.spriteIcon.loadSpriteFrameAndKeepSize(mgrCfg.get('cosmetic_part_type_db', type, 'icon'));
  }

  setSelected(bSelected: boolean): void {
    this.nodeSelected.active = bSelected;
    // The icon gives way to the chosen mark, so exactly one of the two is switched on.
    this.spriteIcon.node.active = !bSelected;
  }

  onTouchButtonBg(event: TouchLike): void {
    if (event.isClick()) this.context.fOnClick?.(this.type);
  }
}
