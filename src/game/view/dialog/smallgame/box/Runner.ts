import { adopt } from '#engine/scene/adopt';
import { copyNode } from '#engine/scene/copy';
import { Node } from '#engine/scene/Node';
import { mgrPool } from '#game/manager/core/mgrPool';
import { BOX_WH } from '#game/manager/smallgame/BoxRun';
import { Tools } from '#zuframework/utils/Tools';
import { zu } from '#zuframework/utils/zu';
import type { Animation3D } from '#zuframework/view/node/Animation3D';
import { wearHerColors } from './wearHerColors';

export const RUNNER_MODEL = 'suxiaoxi';
/** With her back to the viewer. */
const DOWN_THE_ROAD = { x: 0, y: -180, z: 0 };
/** A stack of `from` boxes or more hides what comes, so it turns to glass. `speed` is in opacity per second. */
const GLASS = { from: 3, opacity: 140, speed: 900 };

/** She and the boxes she stands on. */
export class Runner {
  /** Where she stands, on top of the boxes. All actions of the run go on this node. */
  readonly holder = new Node('runner');
  readonly model: Animation3D | null;
  /** The boxes under her, the lowest one first. */
  readonly #stack: Node[] = [];

  constructor(
    player: Node,
    readonly boxBase: Node,
  ) {
    this.holder.isSpace = true;
    this.holder.is3D = true;
    player.addChild(this.holder);
    this.model = mgrPool.get('anim3D', RUNNER_MODEL);
    if (!this.model) return;
    this.holder.addChild(this.model);
    this.model.play('mov_2');
    this.model.eulerAngles = DOWN_THE_ROAD;
    void wearHerColors(this.model);
  }

  addBoxes(count: number): void {
    for (let i = 0; i < count; i++) {
      const box = copyNode(this.boxBase);
      box.active = true;
      this.boxBase.parent!.addChild(box);
      this.#stack.push(box);
    }
    this.resetPlayerAndBoxPos();
  }

  /** The lowest boxes stay behind at the wall. */
  leaveBoxes(count: number, wall: Node): void {
    for (const box of this.#stack.splice(0, count)) {
      box.opacity = 255;
      adopt(wall, box);
    }
  }

  /** Before a wall her boxes turn to glass, so that the column in her way can be seen. */
  seeThrough(bWallNear: boolean, seconds: number): void {
    const goal = bWallNear && this.#stack.length >= GLASS.from ? GLASS.opacity : 255;
    const most = GLASS.speed * seconds;
    for (const box of this.#stack)
      if (box.opacity !== goal) box.opacity += Tools.clampf(goal - box.opacity, -most, most);
  }

  resetPlayerAndBoxPos(): void {
    this.holder.stopAllActions();
    for (const [node, height] of this.#heights()) node.y = height;
  }

  actionDownPlayerAndBoxPos(seconds: number): void {
    this.holder.stopAllActions();
    const ways = this.#heights().map(([node, height]) => [node, node.y, height] as const);
    const fall = zu.actionFloat(seconds, 0, 1, (share) => {
      for (const [node, from, to] of ways) node.y = from + (to - from) * share;
    });
    this.holder.runAction(fall);
  }

  /** Gives the model back to the pool. */
  free(): void {
    this.model?.removeFromParent();
    mgrPool.put(this.model);
  }

  #heights(): [Node, number][] {
    const boxes = this.#stack.map((box, i): [Node, number] => [box, BOX_WH * i]);
    return [...boxes, [this.holder, BOX_WH * this.#stack.length]];
  }
}
