import type { Node } from '#engine/scene/Node';
import { Timer } from '#zuframework/utils/Timer';
import { Tools } from '#zuframework/utils/Tools';

const TICK = 1 / 60;
const LONGEST_TICK = 1 / 30;

/** The time of a play. On a slow device it runs slower, so that nobody loses time between two frames. */
export class JigsawClock {
  remainTime = 0;
  #last = 0;
  readonly #countDownTimer1 = new Timer(TICK, -1, () => this.#tick());

  constructor(
    readonly screen: Node,
    readonly onTick: () => void,
  ) {}

  resume(): void {
    this.#countDownTimer1.startAndBindToNode(this.screen);
  }

  hold(): void {
    this.#countDownTimer1.stop();
  }

  #tick(): void {
    const now = Tools.time();
    const passed = Tools.clampf(now - this.#last, 0, LONGEST_TICK);
    this.#last = now;
    this.remainTime = Math.max(0, this.remainTime - passed);
    this.onTick();
  }
}
