/*
 * Plays two timed passages of the room: the bars and controls come in, and the opponent walks to
 * her place. Each starts something at once, leaves the rest to a delayed step of the room, and
 * calls onDone when the next stage may begin.
 */
import { call, delay, fadeIn, moveTo, repeatForever, rotateBy, sequence } from '#engine/action';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import { mgrSound } from '#game/manager/core/mgrSound';
import type { vPkMirrorRoomDialog } from '../vPkMirrorRoomDialog';

const SOUND_OPENED = 407;
const SOUND_TURN = 163;
const TOP = { dy: 600, wait: 1 };
const OPENING_TIME = 1.6;
const READYING_TIME = 3;
const ENTRANCE = { from: -200, time: 0.7 };

/** The bars come down, and the clock and the signs appear. */
export const playOpening = (room: vPkMirrorRoomDialog, onDone: () => void): void => {
  mgrSound.play(SOUND_OPENED);
  mgrEffect.playComebackTogetherAction([room.nodeCenterTop], TOP);
  room.later(OPENING_TIME, () => {
    room.buttonBack.node.runAction(sequence(delay(0.3), fadeIn(0.3)));
    room.nodeReadyingFlag.runAction(repeatForever(sequence(rotateBy(2, 360), delay(0.5))));
    for (const side of [room.enemy, room.player]) side.sign.runAction(fadeIn(0.3));
    // An action still running on the clock would compete with the fade, and one cut short could
    // leave the scale off 1, so both are reset first.
    room.nodeBackTime.stopAllActions();
    room.nodeBackTime.scale = 1;
    room.nodeBackTime.runAction(fadeIn(0.3));
    onDone();
  });
};

/** The opponent keeps the player waiting, then steps before her mirror. */
export const playEntrance = (room: vPkMirrorRoomDialog, onDone: () => void): void => {
  const { enemy, nodeEnemyReadying } = room;
  nodeEnemyReadying.active = true;
  room.later(READYING_TIME, () => {
    nodeEnemyReadying.active = false;
    enemy.holder.opacity = 255;
    enemy.shadow.active = true;
    const arrive = () => {
      mgrSound.play(SOUND_TURN);
      onDone();
    };
    // Without a drawn doll there is nobody to watch walking in, so the duel goes on at once.
    if (!enemy.bBuilt) {
      arrive();
      return;
    }
    const { x, y } = enemy.base;
    enemy.doll.playMovs(['mov_8', 'mov_1']);
    // She starts 200 to the left of the place read above and moves back to it: from x = -350 if
    // that place is at -150.
    enemy.base.x = x + ENTRANCE.from;
    enemy.base.runAction(sequence(moveTo(ENTRANCE.time, { x, y }), call(arrive)));
  });
};
