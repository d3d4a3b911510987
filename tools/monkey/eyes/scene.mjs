// What a player sees of the scene, and where a finger reaches it. All boxes are in design pixels.
import { nodeAt } from '#engine/input/hit';
import { view } from '#engine/scene/view';
import { world } from '#engine/scene/world';
import { EditBox } from '#engine/ui/EditBox';
import { Mask } from '#engine/ui/Mask';
import { ScrollView } from '#engine/ui/ScrollView';
import { ScleableButton } from '#zuframework/component/ScleableButton';
import { DialogBase } from '#zuframework/view/DialogBase';
import { LayerColor } from '#zuframework/view/LayerColor';

const TOUCHES = ['touch-start', 'touch-end'];

export const area = (r) => Math.max(0, r.width) * Math.max(0, r.height);

export const common = (a, b) => {
  const x = Math.max(a.x, b.x);
  const y = Math.max(a.y, b.y);
  return {
    x,
    y,
    width: Math.min(a.x + a.width, b.x + b.width) - x,
    height: Math.min(a.y + a.height, b.y + b.height) - y,
  };
};

export const middleOf = ({ x, y, width, height }) => ({ x: x + width / 2, y: y + height / 2 });

export const screen = () => ({ x: 0, y: 0, width: view.width, height: view.height });

/** A dialog or a background, not one of many things on the screen. */
export const isLarge = (box) => area(box) > 0.4 * area(screen());

// ---- nodes ----

export const roots = () => [world.scene, ...world.kept].filter(Boolean);

export const nameOf = (node) => node.name || node.constructor.name;

export const isWithin = (node, outer) => {
  for (let up = node; up; up = up.parent) if (up === outer) return true;
  return false;
};

/** All active nodes in drawing order, with their opacity and what masks leave of the screen for them. */
export function* shown(node = null, opacity = 1, clip = screen(), scrolls = false) {
  if (!node) {
    for (const top of roots()) yield* shown(top, 1, clip);
    return;
  }
  if (!node.activeInScene || !node.isValid) return;
  const seen = opacity * (node.opacity / 255);
  yield { node, opacity: seen, clip, scrolls };
  const mask = node.getComponent(Mask);
  const inner = mask?.enabledInScene ? common(clip, node.worldBox()) : clip;
  const list = scrolls || !!node.getComponent(ScrollView);
  for (const child of [...node.children]) yield* shown(child, seen, inner, list);
}

export const dialogs = () =>
  [...shown()].map(({ node }) => node).filter((node) => node instanceof DialogBase && !node.bClosing);

export const dialogOf = (node) => {
  for (let up = node; up; up = up.parent) if (up instanceof DialogBase) return up;
  return null;
};

// ---- touches ----

/** What a touch of the node is for; null when it takes none. */
export const kindOf = (node) => {
  if (node.getComponent(EditBox)?.enabledInScene) return 'field';
  if (node.getComponent(ScrollView)?.enabledInScene) return 'list';
  if (node.getComponent(ScleableButton)?.enabledInScene) return 'button';
  if (node instanceof LayerColor) return 'shadow';
  return TOUCHES.some((type) => node.hasListener(type)) ? 'area' : null;
};

/** Whether it is there to be tapped, unlike a list or a shadow. */
export const isTarget = (node) => ['button', 'field', 'area'].includes(kindOf(node));

const GRID = [0.5, 0.25, 0.75, 0.1, 0.9];

/** A point of the screen at which a finger hits this node and no other. */
export const freePoint = (node, clip) => {
  const { x, y, width, height } = node.box;
  for (const v of GRID)
    for (const u of GRID) {
      const point = node.toWorld({ x: x + width * u, y: y + height * v });
      const inside =
        point.x > clip.x &&
        point.y > clip.y &&
        point.x < clip.x + clip.width &&
        point.y < clip.y + clip.height;
      if (inside && nodeAt(point) === node) return point;
    }
  return null;
};

/** In CSS pixels. */
export const toPage = (point) => {
  const p = view.toScreen(point);
  return { x: Math.round(p.x * 10) / 10, y: Math.round(p.y * 10) / 10 };
};
