import { call, delay, ease, fadeIn, moveBy, moveTo, parallel, scaleTo, sequence } from '#engine/action';
import type { Node } from '#engine/scene/Node';
import type { Sprite } from '#engine/ui/Sprite';
import type { Borrowed } from '#game/view/node/core/Borrowed';

/** Where each note ends on the staff. */
const PLACES = [
  { x: -157, y: 40, scale: 1 },
  { x: -66, y: 32, scale: 0.8 },
  { x: 13, y: 13, scale: 0.6 },
  { x: 95, y: -2, scale: 0.5 },
  { x: 185, y: 2, scale: 0.6 },
];
const RISE = 30;
const SHRINK_TIME = 0.6;

/** Notes fly from their keys to the staff; once the last one is there, the melody shines. */
export class Staff {
  /** The melody has shone: its song may follow. */
  bAllEffFinished = false;
  readonly #effects: Borrowed;

  constructor(
    readonly notes: readonly Sprite[],
    readonly effectHolder: Node,
    effects: Borrowed,
  ) {
    this.#effects = effects;
  }

  /** Removes all notes, also those that still fly. */
  clear(): void {
    this.bAllEffFinished = false;
    this.#effects.giveAllBack();
    for (const { node } of this.notes) {
      node.stopAllActions();
      node.active = false;
    }
  }

  fly(index: number, key: Node, texture: string): void {
    const note = this.notes[index]!;
    const { node } = note;
    const { x, y, scale } = PLACES[index]!;
    note.loadSpriteFrame(texture);
    node.active = true;
    node.opacity = 0;
    node.scale = 0;
    const from = node.parent!.toLocal(key.toWorld({ x: 0, y: 0 }));
    node.setPosition(from.x, from.y);
    node.runAction(
      sequence(
        parallel(fadeIn(0.4), moveBy(0.4, { x: 0, y: RISE }), scaleTo(0.4, 1)),
        delay(0.4),
        moveTo(0.4, { x, y }).easing(ease.backOut()),
        scaleTo(index ? SHRINK_TIME : 0, scale),
        call(() => this.#effects.playOnce('47_note_white', node, () => this.#onLanded(index))),
      ),
    );
  }

  #onLanded(index: number): void {
    if (index < PLACES.length - 1) return;
    this.#effects.playOnce('47_note_yf', this.effectHolder, () => {
      this.bAllEffFinished = true;
    });
  }
}
