import { fadeIn, fadeOut } from '#engine/action';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import type { vPkMirrorRoomDialog } from '../vPkMirrorRoomDialog';

const TIME = 0.4;
const WINNER = { scale: 1.06, inwards: 34 };
const LOSER = { scale: 0.9, inwards: -6 };
/** What the sign of the result and its ribbon leave of the screen's height, for a winner of her usual size. */
const ROOM = { above: 445, height: 670 };
const RAYS_TURN = 14;

/** The winner steps into the light, the other half of the stage goes dark, and what the game needed goes. */
export const playFinale = (room: vPkMirrorRoomDialog, bWon: boolean): void => {
  const { player, enemy, nodeEnemyMask: shade, nodeWinnerLight: light } = room;
  const [winner, loser] = bWon ? [player, enemy] : [enemy, player];
  const used = [room.nodeCenterTop, room.nodeLeftTop, room.nodeRightTop, player.sign, enemy.sign];
  for (const node of used) node.runAction(fadeOut(TIME));
  const side = Math.sign(loser.base.x);
  shade.x = side * Math.abs(shade.x);
  shade.scaleX = -side;
  light.x = winner.base.x + side * WINNER.inwards;
  // from behind: the loser, the shade, the light, the winner
  for (const [i, node] of [loser.base, shade, light, winner.base].entries()) node.zIndex = i;
  for (const node of [shade, light]) {
    node.stopAllActions();
    node.active = true;
    node.opacity = 0;
    node.runAction(fadeIn(TIME));
  }
  mgrEffect.rotateForever(room.nodeWinnerRays, RAYS_TURN);
  const scale = Math.min(WINNER.scale, (room.height - ROOM.above) / ROOM.height);
  winner.lean(scale, 0, WINNER.inwards, TIME);
  loser.lean(LOSER.scale * Math.min(1, scale), 0, LOSER.inwards, TIME);
};
