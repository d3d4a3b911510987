/*
 * Switches the pictures of the board's cells between locked, normal and crazy, and finds the cells
 * below a point. The lock state is read from `Board` at each refresh, while the crazy mode is
 * remembered here, so a single cell can be refreshed without naming the mode. Cells count from 1,
 * the arrays from 0.
 */
import type { Point } from '#engine/math';
import type { Node } from '#engine/scene/Node';
import type { Borrowed } from '#game/view/node/core/Borrowed';
import { Tools } from '#zuframework/utils/Tools';
import type { AnimNode } from '#zuframework/view/node/AnimNode';
import { type Board, CELLS } from './Board';

const FRAME = '47_fksk_bk';
const FRAME_ORDER = 100;

/** The cells of the board and their looks. The items lie above them. */
export class BoardCells {
  readonly #nodes: readonly Node[];
  readonly #looks: readonly Record<'bg' | 'bgMerging' | 'crazyBg' | 'crazyBgMerging' | 'mask', Node>[];
  /** The neon frames of crazy time, by cell. */
  readonly #frames = new Map<number, AnimNode>();
  #bCrazy = false;

  constructor(
    layout: Node,
    readonly board: Board,
    readonly borrowed: Borrowed,
  ) {
    this.#nodes = CELLS.map((cell) => layout.getChildByName(`CC_nodeItem${cell}`)!);
    const look = (node: Node, name: string) => [name, node.getChildByName(name)!];
    this.#looks = this.#nodes.map((node) =>
      Object.fromEntries(
        ['bg', 'bgMerging', 'crazyBg', 'crazyBgMerging', 'mask'].map((name) => look(node, name)),
      ),
    );
  }

  node(cell: number): Node {
    return this.#nodes[cell - 1]!;
  }

  /** The cells below a point of the canvas. */
  under(point: Point): number[] {
    // In ascending order, which matters where cells overlap: `Board.dropOn` lets the first
    // unlocked one decide.
    return CELLS.filter((cell) => Tools.isWorldLocaInNode(this.node(cell), point));
  }

  /**
   * Without an argument the current mode stays.
   */
  refreshCells(bCrazy = this.#bCrazy): void {
    this.#bCrazy = bCrazy;
    for (const cell of CELLS) this.refreshCellByIndex(cell);
  }

  refreshCellByIndex(cell: number): void {
    const bUnlocked = this.board.isUnlocked(cell);
    // A locked cell shows only its mask, even in crazy time.
    const bCrazy = bUnlocked && this.#bCrazy;
    const { bg, crazyBg, mask } = this.#looks[cell - 1]!;
    mask.active = !bUnlocked;
    bg.active = bUnlocked && !bCrazy;
    crazyBg.active = bCrazy;
    // A frame is made when its cell is first shown crazy, then kept and only switched on and off.
    // If none could be had, the next crazy refresh tries again.
    const frame = this.#frames.get(cell) ?? (bCrazy ? this.#addFrame(cell) : null);
    if (frame) frame.active = bCrazy;
    // Turns off both highlights, so one lit before a change of mode doesn't stay behind.
    this.highlight(cell, false);
  }

  /** Marks a cell while auto merge works on it. */
  highlight(cell: number, bOn: boolean): void {
    const { bgMerging, crazyBgMerging } = this.#looks[cell - 1]!;
    bgMerging.active = bOn && !this.#bCrazy;
    crazyBgMerging.active = bOn && this.#bCrazy;
  }

  #addFrame(cell: number): AnimNode | null {
    const frame = this.borrowed.take('animNode', FRAME, this.node(cell), FRAME_ORDER);
    if (!frame) return null;
    frame.play();
    this.#frames.set(cell, frame);
    return frame;
  }
}
