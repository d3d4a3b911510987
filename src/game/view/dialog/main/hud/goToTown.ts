/*
 * Plays the scene that leads from the main screen into the small-game dialog. `goToTown` prepares
 * the stage and borrows two animations, then one action sequence on the clapper's holder calls the
 * steps in turn. The steps share the borrowed animations, which go back just before the dialog
 * changes.
 */
import { call, delay, fadeOut, jumpTo, parallel, rotateBy, scaleTo, sequence } from '#engine/action';
import { Node } from '#engine/scene/Node';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrSmallGameTask } from '#game/manager/smallgame/mgrSmallGameTask';
import { Borrowed } from '#game/view/node/core/Borrowed';
import { Tools } from '#zuframework/utils/Tools';
import type { vHudDialog } from '../vHudDialog';

const TOWN = 'vSmallGameMainDialog';

const CLAPPER = 'ui_changjiban';
const SMALL_SHE = 'q_suxiaoxi';
const SMOKE = '47_smoke_01';
const SOUND = { clap: 305, change: 306, greet: 304 };

/** Seconds from one step to the next. */
const STEP = { clap: 0.3, change: 0.4, greet: 0.5, leave: 2.5 };
const FLIGHT = { wait: 0.1, time: 0.5, height: 100, to: { x: 0, y: 30 } };
const GROWTH = { from: 0.3, to: 0.8, time: 0.5 };

/** In smoke and a flash the heroine gives way to the small one. */
const showSmall = (hud: vHudDialog): void => {
  const { nodeAvatarSmallGame: small, nodeWhiteMask: flash } = hud;
  mgrSound.play(SOUND.change);
  mgrTip.playAnimNodeIn(hud.nodeAvataChangeEffHolder, SMOKE, { y: 150, scale: 2 });
  hud.nodeAvatarBase.active = false;
  // `goToTown` has kept this figure at opacity 0, so it appears only now, at 0.3 of its size, and
  // grows to 0.8 in half a second.
  small.opacity = 255;
  small.scale = GROWTH.from;
  small.runAction(scaleTo(GROWTH.time, GROWTH.to));
  flash.opacity = 255;
  flash.runAction(fadeOut(1));
};

/** The way to the town: a clapper flies out of the button and shuts, and the heroine has become as small as the town. */
export const goToTown = (hud: vHudDialog, button: Node): void => {
  mgrSmallGameTask.setPriorityTaskType(null);
  mgrSmallGameTask.setPriorityTaskId(null);
  const { nodeSmallGameEff: stage, nodeAvatarSmallGame: small } = hud;
  hud.nodeMask.active = true;
  stage.active = true;
  hud.nodeBlackMask.zIndex = -100;

  const holder = new Node('clapper');
  stage.addChild(holder, -10);
  // The button and the stage have different parents, so the starting point goes through world
  // coordinates.
  const { x, y } = stage.toLocal(button.toWorld({ x: 0, y: 0 }));
  holder.setPosition(x - 50, y - 50);
  holder.scale = 0;
  const borrowed = new Borrowed();
  const clapper = borrowed.take('spine', CLAPPER, holder);
  // If no animation could be borrowed, the calls on it are skipped, but the sequence still runs to
  // the end and the dialog still changes.
  clapper?.play('mov_1');
  small.opacity = 0;
  const she = borrowed.take('spine', SMALL_SHE, small);

  const clap = (): void => {
    mgrSound.play(SOUND.clap);
    clapper?.play('mov_2', false);
  };
  const change = (): void => {
    showSmall(hud);
    she?.play('mov_1', false);
  };
  const greet = (): void => {
    mgrSound.play(SOUND.greet);
    she?.play(`mov_${Tools.random(2, 3)}`);
  };
  const leave = (): void => {
    borrowed.giveAllBack();
    mgrDirector.warpDialogWithEffect(TOWN);
  };

  // Both are faded out at 0.2 seconds; `nodeHudUI` is switched off only when the clapper lands.
  for (const node of [hud.nodeHudUI, hud.mergeMove.nodes.info])
    node.runAction(sequence(delay(FLIGHT.wait), fadeOut(0.1)));
  // Counted from the start, the clapper lands at 0.6 seconds, claps at 0.9, the change comes at
  // 1.3, the greeting at 1.8 and the new dialog at 4.3. All of it hangs on this one node: stopping
  // its actions early would also drop `leave`.
  holder.runAction(
    sequence(
      delay(FLIGHT.wait),
      parallel(jumpTo(FLIGHT.time, FLIGHT.to, FLIGHT.height), scaleTo(0.4, 1), rotateBy(FLIGHT.time, -360)),
      call(() => (hud.nodeHudUI.active = false)),
      delay(STEP.clap),
      call(clap),
      delay(STEP.change),
      call(change),
      delay(STEP.greet),
      call(greet),
      delay(STEP.leave),
      call(leave),
    ),
  );
};
