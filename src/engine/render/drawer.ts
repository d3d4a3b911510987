/*
 * Plugs the PixiJS views into the engine's drawing interface: a node is made first, and each
 * content then attaches to the view that this node owns.
 */
import type { Drawer, DrawNode } from '../draw';
import { Clip } from './clip';
import { LabelContent } from './LabelContent';
import { ViewNode } from './nodes';
import { ParticleContent } from './ParticleContent';
import { ShapeContent } from './ShapeContent';
import { SkeletonContent } from './SkeletonContent';
import { SpriteContent } from './SpriteContent';

/**
 * Unchecked cast: it holds for nodes that came from `node` below.
 */
const viewOf = (node: DrawNode) => (node as ViewNode).view;

export const pixiDrawer: Drawer = {
  node: () => new ViewNode(),
  sprite: (on) => new SpriteContent(viewOf(on)),
  label: (on) => new LabelContent(viewOf(on)),
  mask: (on) => new Clip(viewOf(on)),
  skeleton: (on) => new SkeletonContent(viewOf(on)),
  particles: (on) => new ParticleContent(viewOf(on)),
  shapes: (on) => new ShapeContent(viewOf(on)),
};
