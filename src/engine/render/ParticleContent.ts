/*
 * Draws particles as turned rectangles that all show the same sprite frame. `look` sets the
 * texture and the frame's place and shape in it; `points` writes corners and colours straight into
 * the arrays of the quads. A new frame's place and shape reach the quads only with the next
 * `points`.
 */
import { DRAWN } from '../animation/particles';
import type { SpriteFrame } from '../assets/types';
import type { DrawParticles } from '../draw';
import { RAD } from '../math';
import { Content } from './content';
import type { NodeView } from './NodeView';
import { CORNERS } from './Quads';
import { textureOf } from './textures';

export class ParticleContent extends Content implements DrawParticles {
  #uv: [number, number, number, number] = [0, 0, 1, 1];
  /** Height for a width of 1. */
  #ratio = 1;

  constructor(view: NodeView) {
    super(view, 0);
    this.quads.colors = new Uint32Array(0);
  }

  look(frame: SpriteFrame | null, additive: boolean): void {
    this.quads.additive = additive;
    this.quads.texture = textureOf(frame);
    if (frame) {
      const { rect, texture } = frame;
      const [x, y, width, height] = rect;
      this.#uv = [
        x / texture.width,
        y / texture.height,
        (x + width) / texture.width,
        (y + height) / texture.height,
      ];
      this.#ratio = height / width;
    }
    this.quads.change();
  }

  points(count: number, values: Float32Array): void {
    const { quads } = this;
    // `reserve` may replace both arrays, so they are read after it; quads beyond `count` become
    // all 0 and cover nothing.
    quads.reserve(count);
    const { corners } = quads;
    const colors = quads.colors!;
    const [u0, v0, u1, v1] = this.#uv;
    for (let i = 0; i < count; i++) {
      const from = i * DRAWN;
      const x = values[from]!;
      const y = -values[from + 1]!;
      const half = values[from + 2]! / 2;
      const angle = -values[from + 3]! * RAD;
      // (ax, ay) leads from the middle to the right edge, (bx, by) to the lower one: width 40,
      // ratio 0.5 and no turn give (20, 0) and (0, 10).
      const ax = Math.cos(angle) * half;
      const ay = Math.sin(angle) * half;
      const bx = -ay * this.#ratio;
      const by = ax * this.#ratio;
      const to = i * CORNERS;
      corners[to] = x - ax - bx;
      corners[to + 1] = y - ay - by;
      corners[to + 2] = u0;
      corners[to + 3] = v0;
      corners[to + 4] = x + ax - bx;
      corners[to + 5] = y + ay - by;
      corners[to + 6] = u1;
      corners[to + 7] = v0;
      corners[to + 8] = x + ax + bx;
      corners[to + 9] = y + ay + by;
      corners[to + 10] = u1;
      corners[to + 11] = v1;
      corners[to + 12] = x - ax + bx;
      corners[to + 13] = y - ay + by;
      corners[to + 14] = u0;
      corners[to + 15] = v1;
      // Packed as 0xaabbggrr from shares of 1; a full alpha shifted by 24 is negative, and `>>> 0`
      // makes it positive again.
      colors[i] =
        (((values[from + 7]! * 255) << 24) |
          ((values[from + 6]! * 255) << 16) |
          ((values[from + 5]! * 255) << 8) |
          (values[from + 4]! * 255)) >>>
        0;
    }
    quads.change();
  }

  protected override layOut(): void {}
}
