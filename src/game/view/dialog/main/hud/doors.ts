import type { Node } from '../../../../../engine/scene/Node';
import { ScleableButton } from '../../../../../zuframework/component/ScleableButton';

type Mode = 'right' | 'left' | 'down' | 'up';

/** A door that leads nowhere yet is not shown. */
export const hideClosedDoors = (root: Node): void => {
  for (const button of root.getComponentsInChildren(ScleableButton))
    if (!button.fOnTouchCallback) button.node.active = false;
};

/** One after another from the group's own place; hidden ones leave no hole. */
export const layoutDoors = (group: Node, mode: Mode, gap = 0): void => {
  let last: Node | null = null;
  let at = 0;
  for (const door of group.children) {
    if (!door.active) continue;
    const across = mode === 'right' || mode === 'left';
    if (last) at += across ? last.width + gap : last.height / 2 + gap + door.height / 2;
    const place = mode === 'left' || mode === 'down' ? -at : at;
    door.setPosition(across ? place : door.x, across ? door.y : place);
    last = door;
  }
};

const STRIP_END = 24;
const STRIP_STEP = 66;

/** The strip under the host's services is as long as they are. */
export const layStrip = (strip: Node, services: Node): void => {
  const count = services.children.filter((service) => service.active).length;
  strip.active = count > 0;
  const left = strip.x - strip.width / 2;
  strip.setContentSize(STRIP_END + STRIP_STEP * count, strip.height);
  strip.x = left + strip.width / 2;
};

/** The ways to play share the width of the dock. */
export const spreadOverDock = (doors: readonly Node[], width: number): void => {
  const open = doors.filter((door) => door.active);
  for (const [n, door] of open.entries())
    door.x = door.parent!.toLocal({ x: ((n + 0.5) / open.length) * width, y: 0 }).x;
};
