import { call, fadeIn, fadeOut, hide, sequence } from '#engine/action';
import type { vGourdSugerItem } from '#game/view/node/smallgame/vGourdSugerItem';
import { zu } from '#zuframework/utils/zu';

const FLY_TIME = 0.1;
const BLINK_TIME = 0.05;

/** A fruit that was hit flies to the one on the skewer that takes its place. Both may move meanwhile. */
export const flyOnto = (suger: vGourdSugerItem, onSkewer: vGourdSugerItem): void => {
  const home = suger.x;
  const from = suger.toWorld();
  const fly = zu.actionFloat(FLY_TIME, 0, 1, (share) => {
    if (!onSkewer.isValid) return;
    const to = onSkewer.toWorld();
    const world = { x: from.x + (to.x - from.x) * share, y: from.y + (to.y - from.y) * share };
    const { x, y } = suger.parent!.toLocal(world);
    suger.setPosition(x, y);
  });
  const arrive = call(() => {
    if (onSkewer.isValid) onSkewer.opacity = 255;
    // the fruits behind it keep their distance from this place
    suger.x = home;
  });
  suger.runAction(sequence(fly, arrive, hide()));
};

/** A bad fruit blinks and is gone. */
export const blinkAway = (suger: vGourdSugerItem): void => {
  const blink = () => [fadeOut(BLINK_TIME), fadeIn(BLINK_TIME)];
  suger.runAction(sequence(...blink(), ...blink(), hide()));
};
