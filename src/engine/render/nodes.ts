import type { DrawLight, DrawNode } from '../draw';
import { type Matrix, RAD } from '../math';
import { NodeView } from './NodeView';

/** Nodes that stand on the 3D stage; their place is asked for in each drawn frame. */
export const figures = new Set<NodeView>();

/** Hands the changes of a scene node on. The scene counts y upwards, the screen downwards. */
export class ViewNode implements DrawNode {
  readonly view = new NodeView();
  readonly #place = this.view.position;
  #skewed = false;

  move(x: number, y: number): void {
    this.#place.set(x, -y);
  }

  shape(scaleX: number, scaleY: number, angle: number, skewX: number, skewY: number): void {
    const { view } = this;
    view.scale.set(scaleX, scaleY);
    view.rotation = -angle * RAD;
    if (!skewX && !skewY && !this.#skewed) return;
    this.#skewed = true;
    view.skew.set(-skewX * RAD, -skewY * RAD);
  }

  opacity(alpha: number): void {
    this.view.alpha = alpha;
    this.view.renderable = alpha > 0;
  }

  visible(on: boolean): void {
    this.view.visible = on;
  }

  insert(child: DrawNode, index: number): void {
    const { view } = this;
    view.addChildAt((child as ViewNode).view, Math.min(index, view.children.length));
  }

  remove(): void {
    this.view.removeFromParent();
  }

  figure(matrix: (() => Matrix) | null): void {
    this.view.figure = matrix;
    if (matrix) figures.add(this.view);
    else figures.delete(this.view);
    this.view._onUpdate();
  }

  light(light: DrawLight | null): void {
    this.view.shine(light);
  }

  free(): void {
    figures.delete(this.view);
    this.view.destroy();
  }
}
