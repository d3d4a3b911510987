import type { Node } from '#engine/scene/Node';
import type { Label } from '#engine/ui/Label';
import { Tools } from '#zuframework/utils/Tools';

/** The rival never carries more; the player may. */
const MOST = 10;
/** Seconds. */
const REFRESH_TIME = 1;

interface Count {
  icons: Node;
  label: Label;
}

const show = ({ icons, label }: Count, count: number): void => {
  label.string = `${count}/${MOST}`;
  icons.children.forEach((icon, i) => {
    icon.active = i < count;
  });
};

/** Shows how many boxes the player and the rival carry. There is no real rival: its count changes by chance. */
export class BoxCounts {
  #rivalCount = 1;
  #lastTime = 0;

  constructor(
    readonly player: Count,
    readonly rival: Count,
  ) {}

  refresh(stack: number): void {
    if (!Tools.hasPassed(this.#lastTime, REFRESH_TIME)) return;
    const bFirst = !this.#lastTime;
    this.#lastTime = Tools.time();
    if (!bFirst) this.#changeRival();
    show(this.player, bFirst ? 1 : stack);
    show(this.rival, this.#rivalCount);
  }

  #changeRival(): void {
    const step = Tools.random(1, 3) * (Tools.random(100) < 50 ? -1 : 1);
    this.#rivalCount = Tools.clampf(this.#rivalCount + step, 1, MOST);
  }
}
