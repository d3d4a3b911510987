import { moveTo } from '#engine/action';
import type { Node } from '#engine/scene/Node';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { SUGER_ITEM_SIZE } from '#game/manager/smallgame/SkewerGame';
import type { vGourdSugerItem } from '#game/view/node/smallgame/vGourdSugerItem';

/** The gap between the fruits, by their number. Without a gap they touch each other. */
const SUGER_COUNT_2_FIRE_GAP: Record<number, number> = { 0: 0, 1: 0, 2: 6, 3: 4, 4: 0, 5: 0, 6: 0 };
const MOVE_TIME = 0.1;

/** The fruits on the skewer. */
export class Skewer {
  /** The lowest one first. */
  #sugers: vGourdSugerItem[] = [];

  constructor(
    readonly node: Node,
    readonly center: Node,
  ) {}

  /** Puts a fruit on top of the others. It stays invisible until the one that was hit has arrived there. */
  add(sugerId: number): vGourdSugerItem {
    const suger = mgrDirector.createView('vGourdSugerItem', { sugerId, lineIndex: 0 })!;
    suger.opacity = 0;
    this.node.addChild(suger);
    this.#sugers.push(suger);
    this.#layout(suger);
    return suger;
  }

  clear(): void {
    for (const suger of this.#sugers) suger.destroy();
    this.#sugers = [];
  }

  #layout(newest: vGourdSugerItem): void {
    const count = this.#sugers.length;
    const step = SUGER_ITEM_SIZE.height + (SUGER_COUNT_2_FIRE_GAP[count] ?? 0);
    const { x, y } = this.center;
    this.#sugers.forEach((suger, i) => {
      const place = { x, y: y + (i - (count - 1) / 2) * step };
      suger.stopAllActions();
      if (suger === newest) suger.setPosition(place.x, place.y);
      else suger.runAction(moveTo(MOVE_TIME, place));
    });
  }
}
