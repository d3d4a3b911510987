import { registerLoader } from '../assets/loaders';
import type { DrawMaterial } from '../draw';
import { Color } from '../math';

type Value = DrawMaterial['values'][string];

/**
 * How a picture is painted. Loaded materials are shared; `new Material(loaded)` is a copy for one node.
 *
 * "grey" and "normal" are built in. The light sweep "em/material/sprite-flash-light" takes "lightColor",
 * "lightCenterPoint" ((0, 0) to (1, 1), from the lower left), "lightAngle", "lightWidth", "enableGradientFlag",
 * "enableCropAlphaFlag" and "enableFogFlag".
 */
export class Material implements DrawMaterial {
  readonly name: string;
  readonly values: Record<string, Value>;
  readonly #users = new Set<() => void>();

  constructor(from: DrawMaterial | 'grey' | 'normal') {
    this.name = typeof from === 'string' ? from : from.name;
    this.values = typeof from === 'string' ? {} : { ...from.values };
  }

  get(name: string): Value | undefined {
    return this.values[name];
  }

  /** Takes effect immediately. Colours become four numbers from 0 to 1, points two. */
  set(name: string, value: Value | Color | { x: number; y: number }): void {
    if (value instanceof Color) this.values[name] = [value.r, value.g, value.b, value.a].map((n) => n / 255);
    else if (typeof value === 'object' && !Array.isArray(value)) this.values[name] = [value.x, value.y];
    else this.values[name] = value;
    for (const tell of this.#users) tell();
  }

  /** Components painted with it join, to hear of changes. */
  join(tell: () => void): void {
    this.#users.add(tell);
  }

  leave(tell: () => void): void {
    this.#users.delete(tell);
  }
}

registerLoader(
  'material',
  async (source) => new Material({ name: source.path, values: await source.json() }),
);
