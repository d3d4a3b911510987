import {
  type Container,
  ExtensionType,
  extensions,
  type InstructionSet,
  Matrix,
  type Renderer,
  type RenderLayer,
  ViewContainer,
} from 'pixi.js';
import type { DrawLight } from '../draw';
import type { Matrix as NodeMatrix } from '../math';
import type { Clip } from './clip';
import type { Quads } from './Quads';

/** One display object for a scene node and all that it shows by itself; the children lie above that. */
export class NodeView extends ViewContainer {
  override readonly renderPipeId = 'node';
  readonly batched = true;
  readonly contents: Quads[] = [];
  clip: Clip | null = null;
  light: DrawLight | null = null;
  /** Gives the whole transform on the canvas, whatever stands above in the tree. */
  figure: (() => NodeMatrix) | null = null;

  constructor() {
    super({});
    this.allowChildren = true;
  }

  add(quads: Quads): void {
    this.contents.push(quads);
    this.rebuild();
  }

  drop(quads: Quads): void {
    const at = this.contents.indexOf(quads);
    if (at < 0) return;
    this.contents.splice(at, 1);
    this.rebuild();
  }

  /** The contents look different. */
  repaint(): void {
    this.onViewUpdate();
  }

  /** All below share the object: light that only changes its colours leaves the batches as they are. */
  shine(light: DrawLight | null): void {
    if (this.light && light) {
      Object.assign(this.light, light);
      this.repaintAll();
    } else {
      this.light = light;
      this.rebuild();
    }
  }

  repaintAll(): void {
    if (this.contents.length) this.repaint();
    for (const child of this.children) (child as NodeView).repaintAll();
  }

  /** The order or number of things to draw has changed. */
  rebuild(): void {
    const group = this.renderGroup ?? this.parentRenderGroup;
    if (group) group.structureDidChange = true;
  }

  override updateLocalTransform(): void {
    const own = this.localTransform;
    // a figure that shows nothing needs no place on the stage
    if (!this.figure || !(this.contents.length || this.children.length)) {
      // as the base class does it, but for the pivot, which no node has
      const { _position: at, _scale: scale } = this;
      own.a = this._cx * scale._x;
      own.b = this._sx * scale._x;
      own.c = this._cy * scale._y;
      own.d = this._sy * scale._y;
      own.tx = at._x;
      own.ty = at._y;
      return;
    }
    const { a, b, c, d, tx, ty } = this.figure();
    own.set(a, -b, -c, d, tx, -ty);
    const { parent } = this;
    if (parent && !parent.renderGroup) {
      own.prepend(inverse.copyFrom(parent.relativeGroupTransform).invert());
    }
  }

  override collectRenderables(set: InstructionSet, renderer: Renderer, layer: RenderLayer): void {
    if (this.globalDisplayStatus === ALL_SHOWN) this.collectRenderablesWithEffects(set, renderer, layer);
  }

  override collectRenderablesWithEffects(set: InstructionSet, renderer: Renderer, layer: RenderLayer): void {
    const { batch } = renderer.renderPipes;
    const outer = shining;
    shining = this.light ?? outer;
    for (const quads of this.contents) {
      quads.join(shining);
      if (quads.listed) batch.addToBatch(quads, set);
    }
    this.didViewUpdate = false;
    const { children } = this;
    if (children.length) {
      this.clip?.begin(set, renderer);
      for (let i = 0; i < children.length; i++) children[i]!.collectRenderables(set, renderer, layer);
      this.clip?.end(set, renderer);
    }
    shining = outer;
  }

  protected override updateBounds(): void {
    this._bounds.set(0, 0, 0, 0);
  }
}

const ALL_SHOWN = 7;
/** What lights the nodes that are being collected. */
let shining: DrawLight | null = null;
const inverse = new Matrix();

/** Tells PixiJS what a changed node means for the batches: none of its quads may fit any more, or they are written again. */
class NodePipe {
  static readonly extension = { type: [ExtensionType.WebGLPipes], name: 'node' } as const;

  validateRenderable(view: Container): boolean {
    if (view.globalDisplayStatus < ALL_SHOWN) return false;
    for (const quads of (view as NodeView).contents) if (quads.needsNewBatch()) return true;
    return false;
  }

  updateRenderable(view: Container): void {
    const { contents, clip, children } = view as NodeView;
    for (let i = 0; i < contents.length; i++) {
      const quads = contents[i]!;
      if (quads.listed) quads._batcher.updateElement(quads);
    }
    if (children.length) clip?.follow();
  }

  addRenderable(): void {}
  destroyRenderable(): void {}
  destroy(): void {}
}

extensions.add(NodePipe);
