/*
 * Moves the labels of the boards out of a common holder to their places and back, and turns their
 * backgrounds in crazy mode. After landing, a label floats and sends up coins through
 * `EarnedGold`. Each change first stops the running actions of its node, so the methods may
 * interrupt one another at any time.
 */
import { call, jumpTo, repeatForever, rotateBy, rotateTo, sequence } from '#engine/action';
import type { Point } from '#engine/math';
import type { Node } from '#engine/scene/Node';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import { mgrPool } from '#game/manager/core/mgrPool';
import type { AnimNode } from '#zuframework/view/node/AnimNode';
import { EarnedGold } from './income';
import type { BoardNodes, IncomeNodes } from './incomeNodes';

const JUMP = { time: 0.5, height: 200 };
const HALO = { id: '47_fksk_hb', scale: 1.1, turn: 1.8 };

/** The round labels beside the heroine that say what each board earns, while the merge board is open. */
export class MergeLabels {
  readonly #gold: EarnedGold;
  readonly #homes: ReadonlyMap<Node, Point>;
  readonly #halos = new Map<Node, AnimNode>();

  constructor(readonly nodes: IncomeNodes) {
    const labels = nodes.boards.map(({ merged }) => merged);
    this.#gold = new EarnedGold(nodes.popHolder.parent!, labels);
    // The homes are read before `popOut` first moves the labels; later they could be read in
    // mid-flight or at the holder.
    this.#homes = new Map(labels.map((label) => [label, { x: label.x, y: label.y }]));
  }

  popOut(): void {
    const { x, y } = this.nodes.popHolder;
    for (const board of this.nodes.boards) {
      const { merged } = board;
      // This also cancels a `vanish` still pending from `popIn`, which would otherwise hide the
      // label after it has come out again.
      merged.stopAllActions();
      merged.setPosition(x, y);
      merged.opacity = 255;
      // The floating starts only after the landing, as both move the same node.
      const float = call(() => this.effectPartFlagNodeMerge(board));
      merged.runAction(sequence(jumpTo(JUMP.time, this.#homes.get(merged)!, JUMP.height), float));
    }
  }

  popIn(): void {
    const { popHolder } = this.nodes;
    for (const { merged } of this.nodes.boards) {
      // Hiding comes last in the sequence, so that the label is seen on its way back.
      const vanish = call(() => {
        merged.opacity = 0;
      });
      merged.stopAllActions();
      merged.runAction(sequence(jumpTo(JUMP.time, { x: popHolder.x, y: popHolder.y }, JUMP.height), vanish));
    }
  }

  effectPartFlagNodeMerge({ merged, type }: BoardNodes): void {
    // The offset counts in the label's own space: a label 120 wide lets its coins rise 60 to the
    // right and 10 up.
    const offset = { x: merged.width / 2, y: 10 };
    mgrEffect.easeUpDownFlutter(merged, () => this.#gold.rise(merged, type, offset));
  }

  tryChangeMergeOutBg(bCrazy: boolean): void {
    for (const { mergedBg } of this.nodes.boards) {
      // Without this, a second call with `true` would add another endless turn and the background
      // would spin faster. One turn takes 3.6 seconds.
      mergedBg.stopAllActions();
      if (bCrazy) {
        mergedBg.runAction(repeatForever(rotateBy(HALO.turn, 180)));
        this.#addHalo(mergedBg);
      } else {
        this.#halos.get(mergedBg)?.destroy();
        // The entry has to go too, or `#addHalo` would take the destroyed halo for a present one.
        this.#halos.delete(mergedBg);
        mergedBg.runAction(rotateTo(0.5, 0));
      }
    }
  }

  #addHalo(bg: Node): void {
    if (this.#halos.has(bg)) return;
    const halo = mgrPool.get('animNode', HALO.id);
    // Nothing is noted in this case, so the next call tries again.
    if (!halo) return;
    this.#halos.set(bg, halo);
    bg.addChild(halo).scale = HALO.scale;
    halo.play();
  }
}
