import { call, ease, moveTo, scaleTo, sequence } from '#engine/action';
import type { Point } from '#engine/math';
import type { Node } from '#engine/scene/Node';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import type { vMergeItem } from '#game/view/node/merge/vMergeItem';
import { type Board, CELLS } from './Board';
import type { BoardCells } from './BoardCells';

const GLIDE_TIME = 0.2;
const POP_TIME = 0.25;

/** The items of the shown board: a node for each cell, even for an empty one. */
export class BoardItems {
  items: vMergeItem[] = [];

  constructor(
    readonly parent: Node,
    readonly board: Board,
    readonly cells: BoardCells,
  ) {}

  __getItemByIndex(cell: number): vMergeItem | undefined {
    return this.items.find((item) => item.index === cell);
  }

  placeOf(cell: number): Point {
    const { x, y } = this.cells.node(cell);
    return { x, y };
  }

  build(): void {
    this.clear();
    for (const cell of CELLS) this.add(cell);
  }

  clear(): void {
    for (const item of this.items) item.destroy();
    this.items = [];
  }

  add(cell: number, bCrazyMode = false): vMergeItem {
    const item = mgrDirector.createView('vMergeItem', { bCrazyMode })!;
    this.items.push(item);
    this.parent.addChild(item);
    item.index = cell;
    this.refill(cell);
    return item;
  }

  /** Shows what the cell holds now, in its place. */
  refill(cell: number): vMergeItem | undefined {
    const item = this.__getItemByIndex(cell);
    if (!item) return undefined;
    const { x, y } = this.placeOf(cell);
    item.fillByTypeIndex(this.board.type, cell);
    item.setPosition(x, y);
    item.active = this.board.isUnlocked(cell);
    return item;
  }

  /** Shows what the cell holds now, and lets it spring up. */
  pop(cell: number): void {
    const item = this.refill(cell);
    if (item) mgrEffect.scalePop(item, POP_TIME, this.board.disable(cell));
  }

  /** Draws attention to an item that has just changed. */
  pulse(cell: number): void {
    const item = this.__getItemByIndex(cell);
    item?.runAction(
      sequence(
        scaleTo(0.25, 1.2).easing(ease.powerOut(3)),
        scaleTo(0.25, 0.6).easing(ease.powerIn(3)),
        scaleTo(0.3, 1).easing(ease.backOut()),
        call(this.board.disable(cell)),
      ),
    );
  }

  /** Takes items out of the board. They live on as pictures until the caller destroys them. */
  take(...taken: vMergeItem[]): void {
    this.items = this.items.filter((item) => !taken.includes(item));
  }

  /** Lets an item glide back to its cell, which is busy meanwhile. */
  glideHome(item: vMergeItem): void {
    const enable = this.board.disable(item.index);
    item.runAction(
      sequence(moveTo(GLIDE_TIME, this.placeOf(item.index)).easing(ease.sineOut()), call(enable)),
    );
  }
}
