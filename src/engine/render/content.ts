import type { DrawMaterial } from '../draw';
import type { Color, Rect } from '../math';
import type { NodeView } from './NodeView';
import { Quads } from './Quads';

/** What a component shows on its node: one run of quads, laid out again when its looks change. */
export abstract class Content {
  protected readonly quads: Quads;

  constructor(view: NodeView, capacity: number) {
    this.quads = new Quads(view, capacity);
    view.add(this.quads);
  }

  protected abstract layOut(): void;

  box(rect: Rect): void {
    this.quads.box = rect;
    this.layOut();
    this.quads.change();
  }

  tint(color: Color): void {
    this.quads.setTint(color);
  }

  visible(on: boolean): void {
    this.quads.shown = on;
    this.quads.change();
  }

  material(material: DrawMaterial | null): void {
    this.quads.setMaterial(material);
  }

  free(): void {
    this.quads.view.drop(this.quads);
  }
}
