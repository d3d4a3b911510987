/*
 * Draws the same 5000 moving sprites in two ways, through the engine's scene tree and with PixiJS
 * directly, so the second figure shows what the first would cost without the engine. Both scenes
 * come behind one small interface, with a canvas and a renderer of their own. The measuring loop
 * alternates between them, times a few frames in a row, and then waits for the graphics card off
 * the clock.
 */
import { Container, Sprite as PixiSprite, Texture as PixiTexture, WebGLRenderer } from 'pixi.js';
import { frameOf, textureFromImage } from '#engine/assets/textures';
import { runFrame } from '#engine/loop';
import { createRenderer } from '#engine/render/renderer';
import { Node } from '#engine/scene/Node';
import { view } from '#engine/scene/view';
import { world } from '#engine/scene/world';
import { Sprite } from '#engine/ui/Sprite';
import { typical } from './moments';

const COUNT = 5000;
const ROUNDS = 60;
const FRAMES = 5;
/** Few pixels, so that the main thread never waits for the card. */
const RATIO = 1 / 8;
const SIZE = { width: 576, height: 1024 };

/** One place for each sprite and frame, the same for both scenes. */
const x = (i: number, frame: number) => 288 + Math.sin(i + frame / 20) * 250;
/**
 * Stays between 32 and 992, as x does between 38 and 538, so no sprite ever leaves the 576 by 1024
 * screen and both scenes keep drawing all of them.
 */
const y = (i: number, frame: number) => 512 + Math.cos(i * 1.7 + frame / 30) * 480;

/**
 * Four separate bitmaps, so each scene makes four textures from the same pictures.
 */
const dots = ['#ff6f9f', '#ffc233', '#5fbdfb', '#3fd0a2'].map((color) => {
  const dot = new OffscreenCanvas(8, 8);
  const g = dot.getContext('2d')!;
  g.fillStyle = color;
  g.fillRect(0, 0, 8, 8);
  return dot.transferToImageBitmap();
});

const newCanvas = (): HTMLCanvasElement => {
  const canvas = document.createElement('canvas');
  document.body.append(canvas);
  return canvas;
};

/**
 * All that the loop needs: show moves and draws one frame, and gl lets it wait for the card that
 * drew it.
 */
interface Scene {
  gl: WebGL2RenderingContext;
  show(frame: number): void;
}

const ours = async (): Promise<Scene> => {
  view.setScreen(SIZE);
  // At a ratio of 1/8 the canvas has 72 by 128 pixels, while positions still use the full size.
  const { pixi } = await createRenderer(newCanvas(), { pixelRatio: () => RATIO });
  const frames = dots.map((dot) => frameOf(textureFromImage(dot)));
  const scene = new Node('main');
  const nodes = Array.from({ length: COUNT }, (_, i) => {
    const node = new Node();
    node.setContentSize(8, 8);
    // Neighbours get different pictures: sprite 5 takes the second of four. The direct scene deals
    // them out by the same rule.
    node.addComponent(Sprite).spriteFrame = frames[i % frames.length]!;
    scene.addChild(node);
    return node;
  });
  world.run(scene);
  // Moving the nodes belongs to the timed work, as setting the positions does in the direct scene.
  const show = (frame: number) => {
    for (let i = 0; i < COUNT; i++) nodes[i]!.setPosition(x(i, frame), y(i, frame));
    runFrame(1 / 60);
  };
  return { gl: pixi.gl, show };
};

const direct = async (): Promise<Scene> => {
  const renderer = new WebGLRenderer();
  await renderer.init({
    canvas: newCanvas(),
    ...SIZE,
    resolution: RATIO,
    antialias: true,
    skipExtensionImports: true,
  });
  const textures = dots.map((dot) => PixiTexture.from(dot));
  const stage = new Container();
  const sprites = Array.from({ length: COUNT }, (_, i) => {
    // The anchor puts the middle of the sprite, not its corner, on the given place.
    const sprite = new PixiSprite({ texture: textures[i % textures.length]!, anchor: 0.5 });
    stage.addChild(sprite);
    return sprite;
  });
  const show = (frame: number) => {
    for (let i = 0; i < COUNT; i++) sprites[i]!.position.set(x(i, frame), y(i, frame));
    renderer.render(stage);
  };
  return { gl: renderer.gl, show };
};

/** Milliseconds on the main thread for one frame, taken in turns. */
export const measure = async (): Promise<{ value: number; yardstick: number }> => {
  // The order counts: the index in this list picks the list of times below, 0 for the engine and 1
  // for PixiJS alone.
  const scenes = [await ours(), await direct()];
  const times: [number[], number[]] = [[], []];
  for (let round = 0; round < ROUNDS; round++) {
    // Both scenes take their turn in every round, so a slow spell of the machine is likely to
    // touch both.
    for (const [at, { gl, show }] of scenes.entries()) {
      const start = performance.now();
      // Goes on where the last round ended: round 3 shows frames 15 to 19, the same ones in both
      // scenes.
      for (let frame = 0; frame < FRAMES; frame++) show(round * FRAMES + frame);
      // The first ten rounds only warm up, which leaves 50 times for each scene. Five frames in 20
      // ms are noted as 4.
      if (round > 9) times[at]!.push((performance.now() - start) / FRAMES);
      // reading waits until the card has caught up
      gl.readPixels(0, 0, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, new Uint8Array(4));
      await new Promise((done) => setTimeout(done, 5));
    }
  }
  return { value: typical(times[0]), yardstick: typical(times[1]) };
};
