import { onPhase } from '../loop';

export interface Ticking {
  tick(dt: number): void;
}

/** Advances everything that plays, once a frame. Anything added during a frame begins with the next one. */
class Ticker {
  readonly #all = new Set<Ticking>();
  readonly #round: Ticking[] = [];

  add(one: Ticking): void {
    this.#all.add(one);
  }

  remove(one: Ticking): void {
    this.#all.delete(one);
  }

  run(dt: number): void {
    const round = this.#round;
    for (const one of this.#all) round.push(one);
    for (const one of round) {
      if (!this.#all.has(one)) continue;
      try {
        one.tick(dt);
      } catch (error) {
        console.error(`${one.constructor.name}:`, error);
      }
    }
    round.length = 0;
  }
}

export const ticker = new Ticker();

onPhase('animation', (dt) => ticker.run(dt));
