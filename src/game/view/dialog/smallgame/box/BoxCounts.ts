import type { Node } from '#engine/scene/Node';
import type { Label } from '#engine/ui/Label';
import { Tools } from '#zuframework/utils/Tools';
import { zu } from '#zuframework/utils/zu';

/** What the rival carries at most; she may have more. */
const MOST = 10;
const GAP = 1;

interface Count {
  icons: Node;
  label: Label;
}

const show = ({ icons, label }: Count, count: number): void => {
  label.string = zu.format('%s/10', count);
  icons.children.forEach((icon, i) => {
    icon.active = i < count;
  });
};

/** How many boxes she and her rival carry, told once a second. */
export class BoxCounts {
  #rivalCount = 1;
  #lastTime = 0;

  constructor(
    readonly player: Count,
    readonly rival: Count,
  ) {}

  refresh(stack: number): void {
    if (!Tools.hasPassed(this.#lastTime, GAP)) return;
    const bFirst = !this.#lastTime;
    this.#lastTime = Tools.time();
    if (!bFirst) this.#wander();
    show(this.player, bFirst ? 1 : stack);
    show(this.rival, this.#rivalCount);
  }

  #wander(): void {
    const step = Tools.random(1, 3) * (Tools.random(100) < 50 ? -1 : 1);
    this.#rivalCount = Tools.clampf(this.#rivalCount + step, 1, MOST);
  }
}
