import type { Node } from '#engine/scene/Node';
import { Camera } from '#engine/stage3d/Camera';
import { Const } from '#game/Const';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPool } from '#game/manager/core/mgrPool';
import type { Spine } from '#zuframework/view/node/Spine';

const onStage = (name: string): Node | null => Const.globalStageContent3D?.getChildByName(name) ?? null;

/** It can be seen as long as there is a main screen. */
export const showRoom = (bShown: boolean): void => {
  const room = onStage('CC_nodeHudMap');
  if (room) room.active = bShown;
};

const PICTURES = ['2d/bg/room-far', '2d/bg/room-middle', '2d/bg/room-floor'];

/** They leave memory while she is elsewhere. */
export const whenRoomIsThere = (done: () => void): void => {
  let missing = PICTURES.length;
  for (const url of PICTURES) mgrDirector.preloadRes(url, 'frame', () => --missing || done());
};

/** What moves in the room around her. */
export class Room {
  readonly #figures: Spine[] = [];

  constructor(lights: Node) {
    this.#hang(onStage('CC_nodeBalloonSpine'), 'cj_zjmsdj_qiqiu');
    this.#hang(lights, 'cj_zjm_deng');
  }

  #hang(place: Node | null, id: string): void {
    const figure = place && mgrPool.get('spine', id);
    if (!figure) return;
    place.addChild(figure);
    figure.play('mov_1');
    this.#figures.push(figure);
  }

  clear(): void {
    for (const figure of this.#figures.splice(0)) {
      figure.removeFromParent();
      mgrPool.put(figure);
    }
    const camera = Const.globalCamera3D?.getComponent(Camera);
    if (camera) camera.targetTexture = null;
  }
}
