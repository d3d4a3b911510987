import type { Node } from '#engine/scene/Node';
import { Camera } from '#engine/stage3d/Camera';
import { Const } from '#game/Const';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { Borrowed } from '#game/view/node/core/Borrowed';

/** A node of the 3D stage, by its name. */
export const onStage = (name: string): Node | null =>
  Const.globalStageContent3D?.getChildByName(name) ?? null;

/** The main screen's room on the 3D stage. Whoever shows another place there hides it meanwhile. */
export const showRoom = (bShown: boolean): void => {
  const room = onStage('CC_nodeHudMap');
  if (room) room.active = bShown;
};

const PICTURES = ['2d/bg/room-far', '2d/bg/room-middle', '2d/bg/room-floor'];

/** Waits for the room's pictures, which leave memory while other screens are open. */
export const whenRoomIsThere = (done: () => void): void => {
  let missing = PICTURES.length;
  for (const url of PICTURES) mgrDirector.preloadRes(url, 'frame', () => --missing || done());
};

/** The balloons and the lights that move in the room. */
export class Room {
  readonly #borrowed = new Borrowed();

  constructor(lights: Node) {
    const balloons = onStage('CC_nodeBalloonSpine');
    if (balloons) this.#borrowed.take('spine', 'cj_zjmsdj_qiqiu', balloons)?.play('mov_1');
    this.#borrowed.take('spine', 'cj_zjm_deng', lights)?.play('mov_1');
  }

  clear(): void {
    this.#borrowed.giveAllBack();
    const camera = Const.globalCamera3D?.getComponent(Camera);
    if (camera) camera.targetTexture = null;
  }
}
