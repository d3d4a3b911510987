/*
 * Tells the player about a category with a reward to collect, showing that category's icon.
 * Confirming opens the suit dialog on the category and closes the tip; closing just dismisses it.
 * Showing, confirming and closing are reported under one event number with a different argument.
 */
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';

/** Statistics: the tip is shown (0), followed (1) or closed (2). */
const EVENT = 107002;

/** A full suit of this category waits for its reward. */
export class vSuitCategoryRewardTipDialog extends withPrefab(
  DialogBase,
  'dialog/vSuitCategoryRewardTipDialog',
) {
  declare context: Context & { categoryId: number };

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    mgrStatics.statisCommonEvent(EVENT, [0]);
    const icon = mgrCfg.get('suit_category_db', this.context.categoryId, 'icon');
    if (icon) this.spriteCategory.loadSpriteFrameAndKeepSize(icon);
  }

  onTouchButtonConfirm(event: TouchLike): void {
    if (!event.isClick()) return;
    mgrStatics.statisCommonEvent(EVENT, [1]);
    mgrDirector.warpDialogWithSmallEffect('vSubjectSuitDressDialog', { category: this.context.categoryId });
    this.closeDialog();
  }

  override onTouchButtonClose(event: TouchLike): void {
    // Just the click is counted, while the base class gets every touch event, since it does the
    // closing.
    if (event.isClick()) mgrStatics.statisCommonEvent(EVENT, [2]);
    super.onTouchButtonClose(event);
  }
}
