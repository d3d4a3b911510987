import { isInReach, reach } from '#engine/input/reach';
import { touchDown, touchUp } from '#engine/input/touch';
import { Timer } from '#zuframework/utils/Timer';
import type { DialogBase } from '#zuframework/view/DialogBase';
import { mgrDirector } from '../mgrDirector';

/** An id that no real finger has. */
const TOUCH_ID = -1;

/** After the first of two quick gestures the dialog that closes still keeps taps at the same place from the next one. */
const PATIENCE = 0.4;
const RETRY_TIME = 0.05;

/** Presses the button that leads out of the dialog, if there is one that the player could press. */
export const takeWayOut = (dialog: DialogBase, patience = PATIENCE): void => {
  const names = dialog.getWayOut();
  const button = [...dialog.descendants()].find((node) => names.test(node.name) && isInReach(node));
  if (!button) {
    const retry = () => mgrDirector.topDialog() === dialog && takeWayOut(dialog, patience - RETRY_TIME);
    if (patience > 0) Timer.callLater(RETRY_TIME, retry, dialog);
    return;
  }
  const point = reach(button);
  touchDown(TOUCH_ID, point);
  touchUp(TOUCH_ID, point);
};
