/*
 * Plays particles and animations from `mgrPool` once and clears them away when they end. The
 * shorter helpers fill in defaults and lead to `playParticleOnce` or `playAnimNodeOnce`, which
 * fetch the effect and let `place` attach it. If the pool yields nothing, they stop without an
 * error.
 */
import { Node } from '#engine/scene/Node';
import { mgrPool } from '../mgrPool';
import { tipRootNode } from './toasts';

export const EFFECT_ORDER = 9999;

interface Place {
  /** In the parent; without one the effect lies above all dialogs, at that point of the canvas. */
  x: number;
  y: number;
  parent?: Node | null;
  scaleX: number;
  scaleY: number;
  angle: number;
}

const place = (node: Node, { x, y, parent, scaleX, scaleY, angle }: Place): void => {
  const root = parent ?? tipRootNode();
  node.setScale(scaleX, scaleY);
  node.angle = angle;
  root.addChild(node, EFFECT_ORDER);
  // A point of the canvas has to be converted for the tip root, while a point given with a parent
  // is already in that parent's coordinates.
  const at = parent ? { x, y } : root.toLocal({ x, y });
  node.setPosition(at.x, at.y);
};

/**
 * A single scale serves both axes: 2 for `scaleX` alone gives 2 by 2.
 */
export function playParticleOnce(
  id: string,
  x: number,
  y: number,
  scaleX = 1,
  scaleY = scaleX,
  angle = 0,
  parent?: Node | null,
): Node | null {
  const particle = mgrPool.get('particle', id);
  if (!particle) return null;
  place(particle, { x, y, parent, scaleX, scaleY, angle });
  particle.setAutoRemoveOnFinish(true);
  return particle;
}

export function playAnimNodeOnce(
  id: string,
  x: number,
  y: number,
  scaleX = 1,
  scaleY = scaleX,
  angle = 0,
  parent?: Node | null,
): void {
  const effect = mgrPool.get('animNode', id);
  if (!effect) return;
  // The holder takes the position, scale and angle, so `place` changes nothing on the pooled
  // effect itself.
  const holder = new Node('effect');
  holder.addChild(effect);
  place(holder, { x, y, parent, scaleX, scaleY, angle });
  effect.registerEventCallback(({ name }) => {
    if (name !== 'finished') return;
    // The effect leaves the holder before the holder is destroyed, because it goes back to the
    // pool and must outlive it.
    effect.removeFromParent();
    mgrPool.put(effect);
    holder.destroy();
  });
  effect.play();
}

/** Where in the parent, in its own coordinates, and how large. */
interface Spot {
  x?: number;
  y?: number;
  scale?: number;
}

export function playParticleIn(
  parent: Node,
  id: string,
  { x = 0, y = 0, scale = 1 }: Spot = {},
): Node | null {
  return playParticleOnce(id, x, y, scale, scale, 0, parent);
}

export function playAnimNodeIn(parent: Node, id: string, { x = 0, y = 0, scale = 1 }: Spot = {}): void {
  playAnimNodeOnce(id, x, y, scale, scale, 0, parent);
}

/** A few small stars from the middle of the node. */
export function sparkle(node: Node, scale = 0.6): void {
  playParticleIn(node, 'result_bao1', { scale });
}
