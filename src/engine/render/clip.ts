/*
 * Clips what a node's children draw to a rectangle or an ellipse. `begin` chooses between scissors
 * and stencil and `end` keeps to that choice, so the two belong together around the children's
 * instructions. Scissor instructions run through ClipPipe, which holds a stack of nested boxes in
 * pixels of the target; the stencil way draws a shape before and after the children. While
 * scissors serve, a new area needs only a repaint; a change of shape, or any new area under the
 * stencil, rebuilds the instructions.
 */
import {
  ExtensionType,
  extensions,
  type Instruction,
  type InstructionSet,
  Matrix,
  type Renderer,
  Texture,
  type WebGLRenderer,
} from 'pixi.js';
import type { DrawMask } from '../draw';
import { bounds, type Rect } from '../math';
import type { NodeView } from './NodeView';
import { Quads } from './Quads';
import { screen } from './screen';

/**
 * Must be even, as each quad of the fan takes two sides.
 */
const SIDES = 48;

interface ClipInstruction extends Instruction {
  action: 'in' | 'out';
  clip: Clip;
}

/** Clips the children of a node: upright rectangles with scissors, everything else with the stencil. */
export class Clip implements DrawMask {
  area: Rect = { x: 0, y: 0, width: 0, height: 0 };
  #round = false;
  /**
   * Chosen in `begin` and kept until the next one, so that it tells what the present instructions
   * use, even if the node has turned since.
   */
  #scissors = true;
  /** Drawn into the stencil before and after the children; they are no content of the node. */
  readonly #shapes: [Quads, Quads];

  constructor(readonly view: NodeView) {
    this.#shapes = [new Quads(view, 0), new Quads(view, 0)];
    for (const shape of this.#shapes) shape.texture = Texture.WHITE;
    view.clip = this;
    view.rebuild();
  }

  rect(rect: Rect): void {
    this.#set(rect, false);
  }

  ellipse(rect: Rect): void {
    this.#set(rect, true);
  }

  free(): void {
    // A later clip may have taken over the view; freeing the older one must not remove it.
    if (this.view.clip !== this) return;
    this.view.clip = null;
    this.view.rebuild();
  }

  /**
   * Scissors can cut only along the pixel axes, so any turn or skew beyond rounding rules them
   * out, a quarter turn too.
   */
  get upright(): boolean {
    const { b, c } = this.view.relativeGroupTransform;
    return Math.abs(b) < 1e-5 && Math.abs(c) < 1e-5;
  }

  begin(set: InstructionSet, renderer: Renderer): void {
    this.#scissors = !this.#round && this.upright;
    // Closes the current batch, so that quads collected so far are drawn before the clip begins.
    renderer.renderPipes.batch.break(set);
    if (this.#scissors)
      set.add({ renderPipeId: 'clip', canBundle: false, action: 'in', clip: this } as ClipInstruction);
    else this.#stencil(set, renderer, 'pushMask', this.#shapes[0]);
  }

  end(set: InstructionSet, renderer: Renderer): void {
    // The children's last quads must be drawn while the clip still holds.
    renderer.renderPipes.batch.break(set);
    if (this.#scissors)
      set.add({ renderPipeId: 'clip', canBundle: false, action: 'out', clip: this } as ClipInstruction);
    else this.#stencil(set, renderer, 'popMask', this.#shapes[1]);
  }

  /** The node, or what it hangs on, has moved since the batches were made. */
  follow(): void {
    // The scissors' box is worked out anew each time the instruction runs. The stencil's shapes
    // have their moved corners stored in the batch and must be packed again.
    if (this.#scissors) return;
    for (const shape of this.#shapes) shape._batcher.updateElement(shape);
  }

  #stencil(set: InstructionSet, renderer: Renderer, action: string, shape: Quads): void {
    const step = (when: string) =>
      set.add({
        renderPipeId: 'stencilMask',
        canBundle: false,
        action: action + when,
        inverse: false,
      } as Instruction);
    step('Begin');
    renderer.renderPipes.batch.addToBatch(shape, set);
    // Without this break the shape would still wait in the batch when the mask step ends, and miss
    // the stencil.
    renderer.renderPipes.batch.break(set);
    step('End');
  }

  #set(area: Rect, round: boolean): void {
    this.area = area;
    // Compared before the new shape is stored, otherwise the two would always be equal.
    const changed = round !== this.#round || !this.#scissors;
    this.#round = round;
    screen.changed = true;
    // Both shapes are filled even while scissors serve, so that a later `begin` can turn to the
    // stencil without a new area.
    for (const shape of this.#shapes) {
      const { x, y, width, height } = area;
      shape.reserve(round ? SIDES / 2 : 1);
      // The area counts upwards, corners downwards: y 10 with height 40 has its centre at -30.
      if (round) ellipse(shape.corners, x + width / 2, -y - height / 2, width / 2, height / 2);
      else shape.put(0, x, -y - height, x + width, -y, 0, 0, 1, 1);
    }
    if (changed) this.view.rebuild();
    else this.view.repaint();
  }
}

/** A fan of quads: each has the centre and three points of the rim. */
const ellipse = (corners: Float32Array, x: number, y: number, rx: number, ry: number): void => {
  let at = 0;
  const point = (px: number, py: number) => {
    corners[at] = px;
    corners[at + 1] = py;
    at += 4;
  };
  for (let i = 0; i < SIDES; i += 2) {
    // The centre has to come first: both triangles of a quad share its first corner, and so form
    // two neighbouring slices.
    point(x, y);
    // Three rim points, the last of which is the next quad's first. The last quad ends at 48 / 48,
    // a full turn, and closes the ellipse.
    for (let k = i; k <= i + 2; k++) {
      const angle = (k / SIDES) * 2 * Math.PI;
      point(x + Math.cos(angle) * rx, y + Math.sin(angle) * ry);
    }
  }
};

class ClipPipe {
  static readonly extension = { type: [ExtensionType.WebGLPipes], name: 'clip' } as const;
  readonly #renderer: WebGLRenderer;
  /**
   * Each box is already cut by those around it, so the top one alone says what may be drawn.
   */
  readonly #stack: Rect[] = [];
  readonly #matrix = new Matrix();

  constructor(renderer: Renderer) {
    this.#renderer = renderer as WebGLRenderer;
  }

  execute({ action, clip }: ClipInstruction): void {
    if (action === 'in') {
      // turned since the batches were made: from the next frame on by the stencil
      if (!clip.upright) clip.view.rebuild();
      // Pushed even when empty, since the matching 'out' takes one off in any case.
      this.#stack.push(this.#cut(clip));
    } else this.#stack.pop();
    this.#apply();
  }

  destroy(): void {}

  #cut(clip: Clip): Rect {
    const { globalUniforms, renderTarget } = this.#renderer;
    const m = this.#matrix.copyFrom(clip.view.relativeGroupTransform);
    // With a render group of its own, the node's transform is already part of the world matrix and
    // would count twice.
    if (clip.view.renderGroup) m.identity();
    m.prepend(globalUniforms.globalUniformData.worldTransformMatrix);
    const { x, y, width, height } = clip.area;
    const box = bounds(m, { x, y: -y - height, width, height });
    const { resolution } = renderTarget.renderTarget;
    // Edges are rounded, not sizes, so that boxes sharing an edge meet at the same pixel. From
    // 10.4 with width 20.3 at resolution 1 the box goes from 10 to 31.
    let left = Math.round(box.x * resolution);
    let top = Math.round(box.y * resolution);
    let right = Math.round((box.x + box.width) * resolution);
    let bottom = Math.round((box.y + box.height) * resolution);
    const outer = this.#stack.at(-1);
    if (outer) {
      left = Math.max(left, outer.x);
      top = Math.max(top, outer.y);
      right = Math.min(right, outer.x + outer.width);
      bottom = Math.min(bottom, outer.y + outer.height);
    }
    // Boxes that don't overlap give a size of 0, which draws nothing; WebGL refuses negative
    // sizes.
    return { x: left, y: top, width: Math.max(0, right - left), height: Math.max(0, bottom - top) };
  }

  #apply(): void {
    const { gl, renderTarget } = this.#renderer;
    const cut = this.#stack.at(-1);
    // The outermost clip has ended, so what follows may draw everywhere again.
    if (!cut) {
      gl.disable(gl.SCISSOR_TEST);
      return;
    }
    gl.enable(gl.SCISSOR_TEST);
    // the screen counts from below, textures from above
    const { isRoot, pixelHeight } = renderTarget.renderTarget;
    // On a screen 600 high, a box at 100 with height 50 starts at 450 from below.
    gl.scissor(cut.x, isRoot ? pixelHeight - cut.y - cut.height : cut.y, cut.width, cut.height);
  }
}

// The name registered here is the `renderPipeId` by which the instructions find the pipe.
extensions.add(ClipPipe);
