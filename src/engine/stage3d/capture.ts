import type { Texture } from '../assets/types';
import type { DrawNode } from '../draw';
import { type Color, type Matrix, multiply } from '../math';
import type { Node } from '../scene/Node';
import { world } from '../scene/world';
import type { Camera } from './Camera';

export const ClearFlag = { COLOR: 1, DEPTH: 2, STENCIL: 4 } as const;

export interface Picture {
  /**
   * From bottom to top, each with everything below it in the tree. `place`: from its parent to pixels of the target, y
   * upwards.
   */
  nodes: { draw: DrawNode; place: Matrix }[];
  target: Texture;
  /** null: paints over what is already there. */
  clear: Color | null;
}

let painter: ((picture: Picture) => void) | null = null;

/** Set by the renderer; there is none when headless. */
export const setPainter = (next: typeof painter): void => {
  painter = next;
};

/** The camera's position appears in the middle of the target. */
export const capture = (camera: Camera, target: Texture): void => {
  if (!painter) return;
  const { zoomRatio: zoom, cullingMask: mask, clearFlags } = camera;
  const middle = camera.node.toWorld();
  const see: Matrix = {
    a: zoom,
    b: 0,
    c: 0,
    d: zoom,
    tx: target.width / 2 - middle.x * zoom,
    ty: target.height / 2 - middle.y * zoom,
  };
  const nodes: Picture['nodes'] = [];
  const visit = (node: Node): void => {
    if (!node.active) return;
    if (node.drawNode && (mask >>> node.group) & 1) {
      nodes.push({
        draw: node.drawNode,
        place: node.parent ? multiply(see, node.parent.worldMatrix()) : see,
      });
    } else for (const child of node.children) visit(child);
  };
  if (world.scene) visit(world.scene);
  painter({ nodes, target, clear: clearFlags & ClearFlag.COLOR ? camera.backgroundColor : null });
};
