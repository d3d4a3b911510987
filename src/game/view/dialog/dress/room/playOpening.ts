import { call, delay, fadeIn, sequence } from '#engine/action';
import { Const } from '#game/Const';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import { Timer } from '#zuframework/utils/Timer';
import type { vRoomDialog } from '../vRoomDialog';

/** The heroine comes first, everything around her follows. */
const SHE = { from: -500, time: 1 };
const REST = { wait: 1, time: 0.5 };
const END = 1.6;

/** Everything slides in from the nearest edge. `onDone` runs when all has arrived. */
export const playOpening = (room: vRoomDialog, onDone: () => void): void => {
  const { panelType, nodeLeftBottom } = room;
  const { wait, time } = REST;
  room.nodeUIRoot.opacity = 255;
  const extra = mgrDirector.width - Const.RESOLUTION_RANGE.minWidth;
  mgrEffect.playComebackTogetherAction([room.nodeAvatarBase], { dx: SHE.from - extra, time: SHE.time });
  mgrEffect.playComebackTogetherAction([room.nodeCenterTop], { dy: 600, ...REST });
  // this also ends the slide to the first kind of clothes, so that the player chooses one
  const { node, homeX, awayX } = panelType;
  const entry = {
    node,
    beginPos: { x: awayX + 200, y: node.y },
    endPos: { x: homeX, y: node.y },
    delayTime: wait,
    dur: time,
  };
  mgrEffect.playMoveToActionArr([entry], 0);
  // the list rolls while it comes in, and rests when the opening is over and taps count
  Timer.callLater(wait, () => room.listType.scrollToHead(time), room);
  // the buttons start at a place that can be seen, so they are hidden at first
  nodeLeftBottom.opacity = 0;
  nodeLeftBottom.runAction(sequence(delay(wait), fadeIn(0.1)));
  const buttons = [room.buttonReset.node, room.buttonSubmit.node];
  mgrEffect.playComebackTogetherAction(buttons, { dx: -300, ...REST });
  // an action, so that it keeps step with the others
  room.nodeMask.runAction(sequence(delay(END), call(onDone)));
};
