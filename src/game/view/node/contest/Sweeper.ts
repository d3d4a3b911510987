/*
 * Puts a borrowed bunny and a cloud of dust on a floor node and gives both back when the tidying
 * is over. The bunny field tells whether they are out.
 */
import type { Node } from '#engine/scene/Node';
import { Borrowed } from '#game/view/node/core/Borrowed';
import type { AnimNode } from '#zuframework/view/node/AnimNode';
import type { Spine } from '#zuframework/view/node/Spine';

const LOOK = { scale: 0.85, y: -30 };

/** A bunny that tidies a room after its show. */
export class Sweeper {
  readonly #borrowed = new Borrowed();
  #bunny: Spine | null = null;
  #dust: AnimNode | null = null;

  constructor(readonly floor: Node) {}

  come(): void {
    // Callers may repeat come() at each refresh; without this check a second pair would be
    // borrowed.
    if (this.#bunny) return;
    this.#bunny = this.#borrowed.take('spine', 'ui_dasao', this.floor);
    this.#dust = this.#borrowed.take('animNode', '47_smoke_02', this.floor);
    for (const node of [this.#bunny, this.#dust]) {
      node?.setScale(LOOK.scale);
      node?.setPosition(0, LOOK.y);
    }
    this.#bunny?.play('mov_1');
    this.raiseDust();
  }

  raiseDust(): void {
    this.#dust?.play();
  }

  leave(): void {
    this.#borrowed.giveAllBack();
    // Cleared so that the next come() borrows again and raiseDust() leaves returned dust alone.
    this.#bunny = this.#dust = null;
  }
}
