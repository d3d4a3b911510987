import { call, delay, fadeIn, sequence } from '#engine/action';
import { Const } from '#game/Const';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import { Timer } from '#zuframework/utils/Timer';
import type { vRoomDialog } from '../vRoomDialog';

/** She comes first, everything around her follows. */
const SHE = { from: -500, time: 1 };
const REST = { wait: 1, time: 0.5 };
const END = 1.6;

/** Everybody slides in from the nearest edge; `onDone` when all have arrived. */
export const playOpening = (room: vRoomDialog, onDone: () => void): void => {
  const { panelType, nodeLeftBottom } = room;
  const { wait, time } = REST;
  room.nodeUIRoot.opacity = 255;
  const extra = mgrDirector.width - Const.RESOLUTION_RANGE.minWidth;
  mgrEffect.playComebackTogetherAction([room.nodeAvatarBase], SHE.from - extra, 0, 0, SHE.time);
  mgrEffect.playComebackTogetherAction([room.nodeCenterTop], 0, 600, wait, time);
  // this also ends the slide to the first kind of clothes, so that she chooses for herself
  const { node, homeX, awayX } = panelType;
  const entry = {
    node,
    beginPos: { x: awayX + 200, y: node.y },
    endPos: { x: homeX, y: node.y },
    delayTime: wait,
    dur: time,
  };
  mgrEffect.playMoveToActionArr([entry], 0);
  // the tabs roll as they come in: at the end of the opening a tap finds them at rest
  Timer.callLater(wait, () => room.listType.scrollToHead(time), room);
  // their place to start from lies on the screen
  nodeLeftBottom.opacity = 0;
  nodeLeftBottom.runAction(sequence(delay(wait), fadeIn(0.1)));
  mgrEffect.playComebackTogetherAction([room.buttonReset.node, room.buttonSubmit.node], -300, 0, wait, time);
  // in the time of the frames, as all the others
  room.nodeMask.runAction(sequence(delay(END), call(onDone)));
};
