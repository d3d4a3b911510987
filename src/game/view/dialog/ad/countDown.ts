import { mgrAd } from '#game/manager/ad/mgrAd';
import type { ScleableButton } from '#zuframework/component/ScleableButton';
import { Timer } from '#zuframework/utils/Timer';

/**
 * Counts down the seconds for which a button offers something. It waits while a video is awaited, and while a finger is on
 * the button: that tap came in time.
 */
export const countDown = (
  button: ScleableButton,
  seconds: number,
  show: (left: number) => void,
  end: () => void,
): Timer => {
  let left = seconds;
  show(left);
  const tick = (timer: Timer) => {
    if (button._bFocused || mgrAd.isAwaitingVideo()) return;
    left = Math.max(0, left - 1);
    show(left);
    if (left) return;
    timer.stop();
    end();
  };
  return Timer.callLoop(1, tick, button.node);
};
