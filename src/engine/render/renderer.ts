import { DOMAdapter, getMaxFragmentPrecision, Ticker, WebGLRenderer } from 'pixi.js';
import { frameOf } from '../assets/textures';
import type { Texture } from '../assets/types';
import { setDrawer } from '../draw';
import { onPhase } from '../loop';
import type { Node } from '../scene/Node';
import { view } from '../scene/view';
import { world } from '../scene/world';
import { setPainter } from '../stage3d/capture';
import { setStageDrawer } from '../stage3d/draw';
import { pause } from '../time/clock';
import { Atlas } from './atlas';
import './batchers';
import { pixiDrawer } from './drawer';
import { drawTexts, refreshTexts } from './LabelContent';
import { NodeView } from './NodeView';
import { figures, type ViewNode } from './nodes';
import { paintPicture } from './painter';
import { screen } from './screen';
import { SHADERS, shaderFor } from './shaders';
import { Stage } from './stage';
import { textureOf } from './textures';

export interface RendererOptions {
  /** Seen where the scene shows nothing. */
  background?: string;
  /** Device pixels per page pixel; capped at 3. */
  pixelRatio?: () => number;
}

const SHARPEST = 3;
const TIDY_EVERY = 30_000;
const MOST_SHADERS = 10;
const MOST_TRIES = 20;
/** Milliseconds. */
const TRY_EVERY = 100;

/** There is none for a moment while the phone starts its GPU anew. */
const contextOf = async (
  canvas: HTMLCanvasElement,
  wanted: WebGLContextAttributes,
): Promise<WebGL2RenderingContext | null> => {
  for (let tries = 1; ; tries++) {
    const gl = canvas.getContext('webgl2', wanted);
    if (gl || tries === MOST_TRIES) return gl;
    await pause(TRY_EVERY);
  }
};

/**
 * PixiJS asks once how precise the shaders are, and opens a second WebGL context for that: a tenth of a second on a slow
 * phone. This lets it ask the one that is there.
 */
const tellPrecision = (gl: WebGL2RenderingContext): void => {
  const { FRAGMENT_SHADER, HIGH_FLOAT } = gl;
  const probe = {
    FRAGMENT_SHADER,
    HIGH_FLOAT,
    getShaderPrecisionFormat: () => gl.getShaderPrecisionFormat(FRAGMENT_SHADER, HIGH_FLOAT),
    // otherwise PixiJS would keep it to test other things
    isContextLost: () => true,
  };
  const adapter = DOMAdapter.get();
  DOMAdapter.set({ ...adapter, createCanvas: () => ({ getContext: () => probe }) as never });
  getMaxFragmentPrecision();
  DOMAdapter.set(adapter);
};

/**
 * PixiJS tries ever shorter shaders until one compiles. On a lost context none does, and the page would hang: there it ends
 * after MOST_SHADERS.
 */
const boundSearch = (gl: WebGL2RenderingContext): void => {
  const ask = gl.getShaderParameter.bind(gl);
  let failed = 0;
  gl.getShaderParameter = (shader, name) => {
    const answer = ask(shader, name);
    failed = answer ? 0 : failed + 1;
    return answer || failed > MOST_SHADERS;
  };
};

/**
 * Draws the scene on the canvas from now on, at the end of each frame in which something has changed. Nodes made before
 * this call are never seen.
 */
export const createRenderer = async (
  canvas: HTMLCanvasElement,
  options: RendererOptions = {},
): Promise<Renderer> => {
  const pixelRatio = options.pixelRatio ?? (() => devicePixelRatio || 1);
  // pixels of dense screens are too small for steps to be seen
  const antialias = pixelRatio() < 2;
  const gl = await contextOf(canvas, { alpha: false, antialias, stencil: true, depth: true });
  if (!gl) throw new Error('this browser has no WebGL 2');
  tellPrecision(gl);
  boundSearch(gl);
  setDrawer(pixiDrawer);
  const background = options.background ?? '#f9e6ef';
  const stage = new Stage(canvas, gl, background);
  setStageDrawer(stage);
  const pixi = new WebGLRenderer();
  // each change of its size takes the GPU's time
  const { width, height } = canvas;
  await pixi.init({
    canvas,
    context: gl,
    width,
    height,
    background,
    skipExtensionImports: true,
    gcActive: false,
  });
  // frames come from the loop alone
  Ticker.system.autoStart = false;
  Ticker.system.stop();
  // compiled now, while the first files are on their way, not when the first screen opens
  for (const name of SHADERS) pixi.shader.bind(shaderFor(name, pixi.limits.maxBatchableTextures), true);
  // a GPU that has just gone answers nothing, and the browser tells of the loss a moment later
  const isDead = () => !pixi.limits.maxBatchableTextures;
  await pause(0);
  for (let tries = 0; isDead() && !gl.isContextLost() && tries < MOST_TRIES; tries++) await pause(TRY_EVERY);
  if (isDead() || gl.isContextLost())
    throw new Error('the WebGL context was lost while the renderer was made');
  const renderer = new Renderer(pixi, stage, pixelRatio);
  onPhase('draw', () => renderer.draw());
  return renderer;
};

export class Renderer {
  readonly #root = new NodeView();
  readonly #atlas: Atlas;
  #size = '';
  #roots: Node[] = [];
  #tidied = 0;

  constructor(
    readonly pixi: WebGLRenderer,
    readonly stage: Stage,
    readonly pixelRatio: () => number,
  ) {
    this.#atlas = new Atlas(pixi);
    setPainter((picture) => paintPicture(pixi, this.#atlas, picture));
    pixi.canvas.addEventListener('webglcontextrestored', () => {
      // the 3D stage is restored after this and expects a fresh context
      pixi.resetState();
      refreshTexts();
      screen.changed = true;
    });
  }

  /** Hands a picture to the GPU now, not in the first frame that shows it. */
  prepare(texture: Texture): void {
    if (texture.source) this.pixi.texture.initSource(textureOf(frameOf(texture)).source);
  }

  draw(): void {
    this.#fit();
    this.#attach();
    if (!this.#changed() || this.pixi.gl.isContextLost()) return;
    this.render();
  }

  render(): void {
    const { pixi, stage } = this;
    for (const figure of figures) figure._onUpdate();
    drawTexts(this.#atlas);
    // whatever changes from here on is for the next frame
    screen.changed = false;
    const below = stage.draw(pixi);
    pixi.render({ container: this.#root, clear: !below });
    const now = performance.now();
    if (now - this.#tidied < TIDY_EVERY) return;
    this.#tidied = now;
    pixi.gc.run();
  }

  /** Whether there is anything to draw anew. PixiJS keeps lists of what has changed in its tree. */
  #changed(): boolean {
    const group = this.#root.renderGroup;
    if (screen.changed || !group || group.structureDidChange || group.childrenRenderablesToUpdate.index)
      return true;
    for (const depth in group.childrenToUpdate) if (group.childrenToUpdate[depth]!.index) return true;
    return false;
  }

  /** Follows the size of the window and of the design. */
  #fit(): void {
    const ratio = Math.min(SHARPEST, this.pixelRatio());
    const { width, height } = view.screen;
    const size = [width, height, ratio, view.scale, view.left, view.top, view.height].join();
    if (size === this.#size) return;
    this.#size = size;
    this.pixi.resize(Math.round(width * ratio), Math.round(height * ratio));
    Object.assign(this.pixi.canvas.style!, { display: 'block', width: `${width}px`, height: `${height}px` });

    const scale = view.scale * ratio;
    this.#root.scale.set(scale);
    this.#root.position.set(view.left * ratio, (view.top + view.height * view.scale) * ratio);
    this.stage.area = {
      x: view.left * ratio,
      y: view.top * ratio,
      width: view.width * scale,
      height: view.height * scale,
    };
    this.#root.rebuild();
    if (scale === screen.resolution) return;
    screen.resolution = scale;
    refreshTexts();
  }

  /** Follows the roots of the scene. */
  #attach(): void {
    const roots = world.scene ? [world.scene, ...world.kept] : world.kept;
    if (roots.length === this.#roots.length && roots.every((root, i) => root === this.#roots[i])) return;
    this.#root.removeChildren();
    this.#roots = [...roots];
    for (const root of roots) if (root.drawNode) this.#root.addChild((root.drawNode as ViewNode).view);
    screen.changed = true;
  }
}
