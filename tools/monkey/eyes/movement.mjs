// What still moves to its place. What pulses on the spot does not count.
import { Label } from '#engine/ui/Label';
import {
  dialogs,
  freePoint,
  isLarge,
  isTarget,
  isWithin,
  kindOf,
  middleOf,
  screen,
  shown,
} from './scene.mjs';

/** Design pixels between two looks. */
const STEP = 3;

/** Where each text and button stood at the last `layout`. */
let stood = new Map();

/**
 * Changes while things move. `ready` when the dialog has opened and there is something to touch: shows play long before their
 * buttons come.
 */
export function layout() {
  const top = dialogs().at(-1);
  if (!top) return { view: '', ready: false, places: '' };
  const places = [];
  stood = new Map();
  const { layerShadow } = top;
  let free = !!layerShadow?.isValid && top.isClickShadowClose() && !!freePoint(layerShadow, screen());
  for (const { node, opacity, clip } of shown()) {
    if (!isWithin(node, top) || (!kindOf(node) && !node.getComponent(Label))) continue;
    const box = node.worldBox();
    if (opacity > 0.05 && isTarget(node) && !isLarge(box)) free ||= !!freePoint(node, clip);
    const { x, y } = middleOf(box);
    stood.set(node, { x, y });
    places.push(`${node.name} ${Math.round(x / STEP)},${Math.round(y / STEP)} ${Math.round(opacity * 5)}`);
  }
  return { view: top.constructor.name, ready: top.bOpenCompleted && free, places: places.join(';') };
}

/** Since the last `layout`. */
export const isMoving = (node) => {
  const [now, before] = [middleOf(node.worldBox()), stood.get(node)];
  return !before || Math.abs(now.x - before.x) > STEP || Math.abs(now.y - before.y) > STEP;
};
