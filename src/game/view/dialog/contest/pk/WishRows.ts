/*
 * Scrolls rows of lottery items to the left without end, using a fixed set of items. `fill` builds
 * the rows, `update` shifts whole row nodes every frame and once a second moves items that have
 * left the screen to the back. Each `items` array is kept in order from left to right, which this
 * recycling depends on.
 */
import type { Node } from '#engine/scene/Node';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { vPvpLotteryItem } from '#game/view/node/contest/vPvpLotteryItem';
import { Tools } from '#zuframework/utils/Tools';

/** Units a second, by row. */
const SPEEDS = [240, 200, 280, 220];
const ITEMS = 4;
const FIRST_X = 150;
const ITEM_WIDTH = 300;
const CHECK_TIME = 1;

const around = (most: number): number => Tools.random(-most, most);

/** Four endless rows in which things that could be won fly past. */
export class WishRows {
  #rows: { node: Node; homeX: number; items: vPvpLotteryItem[] }[] = [];
  #time = 0;

  constructor(readonly parent: Node) {}

  fill(): void {
    this.clear();
    const wishes = Object.values(mgrCfg.getDb('pvp_offline_lottery_effect_db') ?? {});
    this.#rows = SPEEDS.map((_speed, i) => {
      const node = this.parent.getChildByName(`CC_nodeLotteryRow${i + 1}`)!;
      const homeX = node.x;
      let x = FIRST_X;
      const items = Array.from({ length: ITEMS }, () => {
        const item = vPvpLotteryItem.with({ content: Tools.randomGotOneArrayData(wishes)?.content ?? '' });
        node.addChild(item).setPosition(x, around(50));
        // The first item stands at 150 and the second between 510 and 570, as each step is 300
        // plus a gap of 60 to 120.
        x += ITEM_WIDTH + Tools.random(60, 120);
        return item;
      });
      node.x = homeX - Tools.random(mgrDirector.width / 2);
      return { node, homeX, items };
    });
  }

  update(dt: number): void {
    for (const [i, { node }] of this.#rows.entries()) node.x -= SPEEDS[i]! * dt;
    this.#time += dt;
    if (this.#time < CHECK_TIME) return;
    this.#time = 0;
    for (const { items } of this.#rows) {
      const [first, last] = [items[0]!, items.at(-1)!];
      // The point 150 to the right of the item's origin, half of ITEM_WIDTH, must have passed the
      // left edge at world x 0. One item per row and check is enough: the fastest row covers 280
      // units in a second, less than the smallest spacing of 330.
      if (first.toWorld({ x: FIRST_X, y: 0 }).x >= 0) continue;
      first.setPosition(last.x + ITEM_WIDTH + Tools.random(30, 100), around(10));
      // The array follows the move, so that index 0 is again the leftmost item.
      items.push(items.shift()!);
    }
  }

  clear(): void {
    for (const { node, homeX, items } of this.#rows.splice(0)) {
      // `update` moves the row node itself. Without this reset the next `fill` would take the
      // scrolled position for home.
      node.x = homeX;
      for (const item of items) item.destroy();
    }
  }
}
