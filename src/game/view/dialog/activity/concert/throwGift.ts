import { actionFloat, hide, sequence } from '#engine/action';
import type { Node } from '#engine/scene/Node';
import type { ProgressBar } from '#engine/ui/ProgressBar';
import type { Borrowed } from '#game/view/node/core/Borrowed';

const REST_TIME = 2;

/** Throws a gift onto the stage. Its bar runs down, and until that is empty the gift can't be thrown again. */
export const throwGift = (
  bar: ProgressBar,
  effects: Borrowed,
  id: string,
  holder: Node,
  { y = 0, scale = 1 } = {},
): void => {
  if (bar.node.active) return;
  bar.progress = 1;
  bar.node.active = true;
  bar.node.runAction(
    sequence(
      actionFloat(REST_TIME, 1, 0, (share) => {
        bar.progress = share;
      }),
      hide(),
    ),
  );
  const gift = effects.playOnce(id, holder);
  if (!gift) return;
  gift.y = y;
  gift.scale = scale;
};
