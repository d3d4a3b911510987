import type { Point } from '#engine/math';
import type { Node } from '#engine/scene/Node';
import { mgrPool } from '#game/manager/core/mgrPool';
import { Tools } from '#zuframework/utils/Tools';
import type { AnimNode } from '#zuframework/view/node/AnimNode';
import { type Board, CELLS } from './Board';

const FRAME = '47_fksk_bk';
const FRAME_ORDER = 100;

/** The places on the board and what they look like; the items lie above them. */
export class BoardCells {
  readonly #nodes: readonly Node[];
  readonly #looks: readonly Record<'bg' | 'bgMerging' | 'crazyBg' | 'crazyBgMerging' | 'mask', Node>[];
  /** Neon lights, once it has been crazy. */
  readonly #frames = new Map<number, AnimNode>();
  #bCrazy = false;

  constructor(
    layout: Node,
    readonly board: Board,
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

  /** Those below a point of the canvas. */
  under(point: Point): number[] {
    return CELLS.filter((cell) => Tools.isWorldLocaInNode(this.node(cell), point));
  }

  refreshCells(bCrazy = this.#bCrazy): void {
    this.#bCrazy = bCrazy;
    for (const cell of CELLS) this.refreshCellByIndex(cell);
  }

  refreshCellByIndex(cell: number): void {
    const bUnlocked = this.board.isUnlocked(cell);
    const bCrazy = bUnlocked && this.#bCrazy;
    const { bg, crazyBg, mask } = this.#looks[cell - 1]!;
    mask.active = !bUnlocked;
    bg.active = bUnlocked && !bCrazy;
    crazyBg.active = bCrazy;
    const frame = this.#frames.get(cell) ?? (bCrazy ? this.#addFrame(cell) : null);
    if (frame) frame.active = bCrazy;
    this.highlight(cell, false);
  }

  /** While it is merged by itself. */
  highlight(cell: number, bOn: boolean): void {
    const { bgMerging, crazyBgMerging } = this.#looks[cell - 1]!;
    bgMerging.active = bOn && !this.#bCrazy;
    crazyBgMerging.active = bOn && this.#bCrazy;
  }

  clear(): void {
    for (const frame of this.#frames.values()) {
      frame.removeFromParent();
      mgrPool.put(frame);
    }
    this.#frames.clear();
  }

  #addFrame(cell: number): AnimNode | null {
    const frame = mgrPool.get('animNode', FRAME);
    if (!frame) return null;
    this.node(cell).addChild(frame, FRAME_ORDER);
    frame.play();
    this.#frames.set(cell, frame);
    return frame;
  }
}
