import { onPhase } from '../loop';
import type { Node } from '../scene/Node';
import { view } from '../scene/view';

const shown = new Set<Overlay>();

/** An element of the page that lies over a node and follows it. */
export class Overlay {
  constructor(
    readonly element: HTMLElement,
    readonly node: Node,
    /** Called with the number of page pixels per node pixel whenever the node has moved. */
    readonly onPlaced: (scale: number) => void = () => {},
  ) {
    element.style.position = 'fixed';
    element.style.boxSizing = 'border-box';
    document.body.append(element);
    shown.add(this);
    this.place();
  }

  remove(): void {
    shown.delete(this);
    this.element.remove();
  }

  place(): void {
    const { x, y, width, height } = this.node.worldBox();
    const corner = view.toScreen({ x, y: y + height });
    const { style } = this.element;
    style.left = `${corner.x}px`;
    style.top = `${corner.y}px`;
    style.width = `${width * view.scale}px`;
    style.height = `${height * view.scale}px`;
    this.onPlaced((height / (this.node.height || 1)) * view.scale);
  }
}

onPhase('draw', () => {
  for (const overlay of shown) overlay.place();
});
