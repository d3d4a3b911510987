/*
 * Hangs the contestant and the set under the main screen's stage nodes and moves them together
 * with the camera and the curtain. A single number, `#away`, drives all of it: `#place` turns it
 * into positions relative to those recorded in the constructor, and `#walk` animates it from its
 * present value. `clear` has to run at the end, because the room that was hidden and the shared
 * camera belong to the main screen.
 */
import { actionFloat, call, sequence } from '#engine/action';
import { Const } from '#game/Const';
import type { StageCameraNode } from '#game/manager/core/director/stageCamera';
import { onStage, showRoom } from '#game/view/dialog/main/hud/Room';
import { vPvpPkItemLeft } from '#game/view/node/contest/vPvpPkItemLeft';
import { Borrowed } from '#game/view/node/core/Borrowed';
import { Tools } from '#zuframework/utils/Tools';
import type { Spine } from '#zuframework/view/node/Spine';
import type { vPvpPkDialog } from '../vPvpPkDialog';

const CAMERA_MOVE_X_DIS = 172.89;
const AVATAR_MOVE_X_DIS = 400;
const GENGYI_MOVE_X_DIS = 100;
/** Degrees. */
const MAP_ROTATION_Y_DIS = 10;
const WALK_TIME = 0.5;
const TAG_WALK = 1;
/** Where the contestant stands, in percent of her way: in the changing room, or in the middle of the stage. */
const AWAY = 100;
const HOME = 0;

/** The set, the changing room beside it, and the contestant who walks between the two. The camera follows her. */
export class LiveStage {
  readonly item: vPvpPkItemLeft;
  readonly #borrowed = new Borrowed();
  readonly #curtain: Spine | null;
  readonly #camera: StageCameraNode | null = Const.globalCamera3D;
  /**
   * Starting values, read before the first `#place`. Offsets are added to these and not to the
   * current positions, so calling `#place` every frame doesn't let them pile up.
   */
  readonly #home: { camera: number; human: number; curtain: number; turn: number };
  #away = AWAY;

  constructor(readonly view: vPvpPkDialog) {
    const { nodeAvatarBase, nodeAvatarHuman, nodeGengyi, nodePvpMapRes } = view;
    this.#home = {
      camera: this.#camera?._originPos?.x ?? 0,
      human: nodeAvatarHuman.x,
      curtain: nodeGengyi.x,
      turn: nodePvpMapRes.eulerAngles.y,
    };
    this.#curtain = this.#borrowed.take('spine', 'cj_gengyilian', nodeGengyi);
    onStage('CC_nodePvpMap')?.addChild(nodePvpMapRes);
    nodePvpMapRes.opacity = 255;
    this.#showSet(true);
    onStage('CC_nodeAvatar3D')?.addChild(nodeAvatarHuman);
    const mark = () => Tools.changeNodeTo3D(nodeAvatarHuman);
    this.item = vPvpPkItemLeft.with({ bAvatar3D: true, fOnLoaded: mark });
    nodeAvatarHuman.addChild(this.item);
    mark();
    nodeAvatarHuman.opacity = 0;
    nodeAvatarBase.active = false;
    this.#place(AWAY);
  }

  /** The set takes the place of the main screen's room. */
  #showSet(bShown: boolean): void {
    const set = onStage('CC_nodePvpMap');
    if (set) set.active = bShown;
    showRoom(!bShown);
  }

  /**
   * Two switches count here. The constructor leaves the base inactive and the contestant at
   * opacity 0, and `walkIn` raises only the opacity, so this stays false until the base is
   * activated from elsewhere.
   */
  get isContestantSeen(): boolean {
    return this.view.nodeAvatarBase.active && this.view.nodeAvatarHuman.opacity > 0;
  }

  /** The curtain moves while somebody changes behind it. */
  shakeCurtain(times: number): void {
    // The shakes are queued before the closing movement: `times` of 2 plays mov_2, mov_2, mov_1.
    this.#curtain?.play([...Array<string>(times).fill('mov_2'), 'mov_1']);
  }

  walkIn(onDone: () => void): void {
    this.#place(AWAY);
    this.view.nodeAvatarHuman.opacity = 255;
    this.#walk(HOME, onDone);
  }

  /** She leaves from wherever she is. */
  walkOut(onDone: () => void): void {
    this.#walk(AWAY, onDone);
  }

  #walk(to: number, onDone: () => void): void {
    const { nodeAvatarHuman } = this.view;
    // An unfinished walk is dropped together with its `onDone`, so two walks never pull at `#away`
    // at once. A caller can't count on the callback of a walk that was interrupted.
    nodeAvatarHuman.stopActionByTag(TAG_WALK);
    const way = actionFloat(WALK_TIME, this.#away, to, (away) => this.#place(away));
    nodeAvatarHuman.runAction(sequence(way, call(onDone))).tag = TAG_WALK;
  }

  /**
   * Puts everything where it belongs for one value of `away`. At 50 the share is 0.5: the camera
   * is 86.445 and the contestant 200 from home, the set is turned back by 5 degrees, and the
   * curtain is shifted by 50. The curtain runs the other way round, at home for AWAY and fully
   * shifted for HOME.
   */
  #place(away: number): void {
    this.#away = away;
    const share = away / 100;
    const { camera, curtain, human, turn } = this.#home;
    const { nodeAvatarHuman, nodeGengyi, nodePvpMapRes } = this.view;
    if (this.#camera) this.#camera.x = camera + CAMERA_MOVE_X_DIS * share;
    nodeGengyi.x = curtain + GENGYI_MOVE_X_DIS * (1 - share);
    nodeAvatarHuman.x = human + AVATAR_MOVE_X_DIS * share;
    nodePvpMapRes.eulerAngles = { x: 0, y: turn - MAP_ROTATION_Y_DIS * share, z: 0 };
  }

  clear(): void {
    this.#borrowed.giveAllBack();
    const { nodeAvatarHuman, nodePvpMapRes } = this.view;
    // The constructor moved these two nodes under stage nodes where those exist, so they are
    // destroyed here explicitly.
    nodeAvatarHuman.destroy();
    nodePvpMapRes.destroy();
    this.#showSet(false);
    // The camera isn't owned by this class and may be gone by now, hence the check before it is
    // written to.
    if (this.#camera?.isValid) this.#camera.x = this.#home.camera;
  }
}
