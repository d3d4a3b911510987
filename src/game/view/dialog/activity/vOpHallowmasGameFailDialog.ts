/*
 * Shows the end of a failed play and inherits the start of another one. A tap on close first ends
 * the time statistics that the game dialog began, then closes.
 */
import { mgrStatics } from '#game/manager/core/mgrStatics';
import type { TouchLike } from '#zuframework/utils/Tools';
import { withPrefab } from '#zuframework/view/withPrefab';
import { HallowmasStartBase } from './HallowmasStartBase';

/** After a game that was lost or left. */
export class vOpHallowmasGameFailDialog extends withPrefab(
  HallowmasStartBase,
  'dialog/vOpHallowmasGameFailDialog',
) {
  protected readonly startEvent = 8006;

  override onTouchButtonClose(event: TouchLike): void {
    if (!event.isClick()) return;
    mgrStatics.tryEndStatisHallowmasSysTime();
    this.closeDialog();
  }
}
