import { isInReach, reach } from '#engine/input/reach';
import { touchDown, touchUp } from '#engine/input/touch';
import type { DialogBase } from '#zuframework/view/DialogBase';

/** An id that no real finger has. */
const TOUCH_ID = -1;

/** Presses the button that leads out of the dialog, if there is one that the player could press. */
export const takeWayOut = (dialog: DialogBase): void => {
  const names = dialog.getWayOut();
  const button = [...dialog.descendants()].find((node) => names.test(node.name) && isInReach(node));
  if (!button) return;
  const point = reach(button);
  touchDown(TOUCH_ID, point);
  touchUp(TOUCH_ID, point);
};
