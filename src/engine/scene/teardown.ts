import { onPhase } from '../loop';
import { guard } from '../report';
import type { Node } from './Node';

/** Destroyed in this frame; taken down at its end. */
export const doomed = new Set<Node>();

/** Destroyed, or below a destroyed node: it only waits for the end of the frame. */
export const isLeaving = (node: Node): boolean => {
  if (!doomed.size) return !node.isValid;
  for (let up: Node | null = node; up; up = up.parent) if (!up.isValid) return true;
  return false;
};

onPhase('teardown', () => {
  // a tear-down may destroy further nodes
  for (const node of doomed) {
    doomed.delete(node);
    guard(`${node.name || node.constructor.name}, tear-down`, () => node.tearDown());
  }
});
