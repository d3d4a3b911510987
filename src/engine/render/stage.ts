import type { WebGLRenderer } from 'pixi.js';
import { loadScript } from '../assets/scripts';
import { Color } from '../math';
import type { DrawModel, ModelShape, StageCamera, StageDrawer, StageLight } from '../stage3d/draw';
import { keepStill } from '../stage3d/places';
import type { ModelScene } from './models';
import { screen } from './screen';

const IDENTITY = [1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1];

const DAYLIGHT: StageLight = {
  sky: Color.hex('#fff6fb'),
  ground: Color.hex('#e7c6dd'),
  ambient: 0.75,
  sun: Color.hex('#fff1de'),
  strength: 0.5,
  direction: [0.4, 1, 0.7],
};

/** A model as the scene has described it. The library that draws it may still be on its way. */
export class StageModel implements DrawModel {
  readonly matrix = Float32Array.from(IDENTITY);
  matrices: Float32Array;
  shown = true;
  alpha = 1;
  color = Color.WHITE;
  /** Something has changed since it was drawn. */
  changed = true;

  constructor(
    readonly shape: ModelShape,
    readonly leave: (model: StageModel) => void,
  ) {
    this.matrices = Float32Array.from({ length: shape.bones * 16 }, (_, i) => IDENTITY[i % 16]!);
  }

  place(matrix: ArrayLike<number>): void {
    this.matrix.set(matrix);
    this.#change();
  }

  pose(matrices: Float32Array): void {
    this.matrices.set(matrices);
    this.#change();
  }

  visible(on: boolean): void {
    this.shown = on;
    this.#change();
  }

  opacity(alpha: number): void {
    this.alpha = alpha;
    this.#change();
  }

  tint(color: Color): void {
    this.color = color;
    this.#change();
  }

  free(): void {
    this.leave(this);
    screen.changed = true;
  }

  #change(): void {
    this.changed = true;
    screen.changed = true;
  }
}

/** Draws the 3D stage under all screens, in the same picture. three.js is loaded with the first model or by `prepare`. */
export class Stage implements StageDrawer {
  readonly models = new Set<StageModel>();
  view: StageCamera | null = null;
  lights = DAYLIGHT;
  /** The canvas in device pixels, from the upper left corner of the picture. */
  area = { x: 0, y: 0, width: 1, height: 1 };

  #Scene: typeof ModelScene | null = null;
  #scene: ModelScene | null = null;
  #loading: Promise<void> | null = null;
  #listens = false;

  constructor(
    readonly canvas: HTMLCanvasElement,
    readonly gl: WebGL2RenderingContext,
    readonly background: string,
  ) {}

  model(shape: ModelShape): DrawModel {
    const model = new StageModel(shape, (gone) => {
      this.models.delete(gone);
      this.#scene?.remove(gone);
    });
    this.models.add(model);
    void this.prepare();
    return model;
  }

  prepare(): Promise<void> {
    this.#loading ??= this.#load();
    return this.#loading;
  }

  camera(view: StageCamera | null): void {
    this.view = view && { ...view, matrix: Array.from(view.matrix) };
    screen.changed = true;
  }

  light(light: StageLight): void {
    this.lights = light;
    screen.changed = true;
  }

  /** Whether there was something to draw: then the picture has been cleared, too. */
  draw(pixi: WebGLRenderer): boolean {
    if (!this.#listens)
      for (const runner of ['prerender', 'postrender'] as const) pixi.runners[runner].add(this);
    this.#listens = true;
    if (!this.#Scene || !this.view || !this.models.size) return false;
    // three.js expects this state, from its first picture on
    this.gl.pixelStorei(this.gl.UNPACK_PREMULTIPLY_ALPHA_WEBGL, false);
    this.#scene ??= new this.#Scene(this.canvas, this.gl);
    this.#scene.draw(this, this.view);
    pixi.resetState();
    return true;
  }

  // PixiJS calls these before and after each picture

  prerender(): void {
    keepStill(true);
  }
  postrender(): void {
    keepStill(false);
  }

  async #load(): Promise<void> {
    const { ModelScene } = await loadScript(() => import('./models'));
    this.#Scene = ModelScene;
    screen.changed = true;
  }
}
