import { mgrDirector } from '#game/manager/core/mgrDirector';
import type { ScleableButton } from '#zuframework/component/ScleableButton';
import { Seconds } from '#zuframework/component/Seconds';

/**
 * Counts down the seconds for which a button offers something. It waits while another dialog lies above, and while a finger
 * is on the button: that tap came in time.
 */
export const countDown = (
  button: ScleableButton,
  seconds: number,
  show: (left: number) => void,
  end: () => void,
): Seconds => {
  let left = seconds;
  show(left);
  const clock = button.node.addComponent(Seconds);
  clock.onSecond = () => {
    if (button._bFocused || mgrDirector.isCovered(button.node)) return;
    left = Math.max(0, left - 1);
    show(left);
    if (left) return;
    clock.destroy();
    end();
  };
  return clock;
};
