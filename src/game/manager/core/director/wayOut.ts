import { isInReach, reach } from '#engine/input/reach';
import { touchDown, touchUp } from '#engine/input/touch';
import type { DialogBase } from '#zuframework/view/DialogBase';

/** No finger has it. */
const TOUCH = -1;

/** Touches the button that leads out of the dialog; nothing happens where there is none, or where a player can't touch it. */
export const takeWayOut = (dialog: DialogBase): void => {
  const names = dialog.getWayOut();
  const button = [...dialog.descendants()].find((node) => names.test(node.name) && isInReach(node));
  if (!button) return;
  const point = reach(button);
  touchDown(TOUCH, point);
  touchUp(TOUCH, point);
};
