// One of everything that can be drawn, side by side.
import { Skeleton } from '#engine/animation';
import { assets } from '#engine/assets/assets';
import { frameOf } from '#engine/assets/textures';
import type { SpriteFrame } from '#engine/assets/types';
import { drawer } from '#engine/draw';
import { onPhase, runFrame } from '#engine/loop';
import { Color } from '#engine/math';
import { loadFonts } from '#engine/render/fonts';
import { createRenderer } from '#engine/render/renderer';
import { Canvas } from '#engine/scene/Canvas';
import { Node } from '#engine/scene/Node';
import { view } from '#engine/scene/view';
import { world } from '#engine/scene/world';
import { Camera, ModelPlayer, StageSpace } from '#engine/stage3d';
import { setFontTable } from '#engine/text/fonts';
import { Label } from '#engine/ui/Label';
import { LabelOutline } from '#engine/ui/LabelOutline';
import { Light } from '#engine/ui/Light';
import { Mask } from '#engine/ui/Mask';
import { Material } from '#engine/ui/material';
import { Sprite } from '#engine/ui/Sprite';

const FRAMES = ['panel', 'button-main-l', 'ribbon', 'well', 'bar', 'bar-fill', 'rays', 'card'].map(
  (name) => `2d/ui/${name}`,
);
const PICTURES = ['2d/head/head_1', '2d/icon/gold', '2d/icon/gem', '2d/icon/gift-box', '2d/bg/sky'];

/**
 * The order matters: `buildStage` adds the layers as listed, the back of the hair first and the
 * brow last.
 */
const PARTS = [
  'hair/wave/back',
  'dress/sailor/back',
  'body/xiaoxi/base',
  'shoes/maryjane/front',
  'dress/sailor/front',
  'body/xiaoxi/fore',
  'dress/sailor/sleeve',
  'dress/sailor/over',
  'body/xiaoxi/head',
  'hair/wave/front',
  'body/xiaoxi/brow',
].map((part) => `part/${part}`);

/**
 * Works only once `start` has loaded `FRAMES` and `PICTURES`; a path in neither list has no frame
 * to give.
 */
const frame = (path: string): SpriteFrame => assets.get(path, 'frame')!;

/** x and y from the upper left corner, as the reference screens have them. */
const put = (parent: Node, x: number, y: number, width = 0, height = 0): Node => {
  const node = new Node();
  node.setContentSize(width, height);
  // Turns a point counted from the upper left into one counted from the parent's middle with y
  // upwards: in a parent of 576 by 1024, 288, 300 becomes 0, 212. The parent must have its size by
  // now. In one without size, the point is simply an offset from its middle.
  node.setPosition(x - parent.width / 2, parent.height / 2 - y);
  parent.addChild(node);
  return node;
};

const picture = (parent: Node, path: string, x: number, y: number, width: number, height: number): Sprite => {
  const sprite = put(parent, x, y, width, height).addComponent(Sprite);
  sprite.spriteFrame = frame(path);
  return sprite;
};

const text = (
  parent: Node,
  string: string,
  x: number,
  y: number,
  size: number,
  color: string,
  more: Partial<Label> = {},
): Label => {
  const node = put(parent, x, y);
  node.color = Color.hex(color);
  const label = node.addComponent(Label);
  // `more` comes last and wins, which is how a label gets the font 'text' in place of 'title'.
  Object.assign(label, { font: 'title', fontSize: size, string, ...more });
  return label;
};

const outline = (label: Label, color: string, width: number): void => {
  Object.assign(label.node.addComponent(LabelOutline), { color: Color.hex(color), width });
};

/** A model, and the heroine as a flat figure beside it. */
const buildStage = (scene: Node): void => {
  const root = new Node('Stage3DRoot');
  root.addComponent(StageSpace);
  scene.addChild(root, -1);
  const eye = new Node('camera');
  eye.is3D = true;
  eye.addComponent(Camera);
  root.addChild(eye);

  const model = new Node('model');
  model.setPosition(-190, -400, 0);
  model.eulerAngles = { x: 0, y: 25, z: 0 };
  root.addChild(model);
  model.addComponent(ModelPlayer).model = assets.get('model/gugu', 'model')!;

  const girl = new Node('girl');
  girl.setPosition(10, -490, -50);
  girl.scale = 0.42;
  // `light` in `__bench` takes the first Light it finds in the scene, so a second one ahead of
  // this would take its place.
  girl.addComponent(Light);
  root.addChild(girl);
  for (const part of PARTS) {
    const layer = new Node(part);
    girl.addChild(layer);
    const skeleton = layer.addComponent(Skeleton);
    skeleton.skeletonData = assets.get(part, 'skeleton')!;
    // The same animation for every layer, or hair, dress and body would move apart.
    skeleton.defaultAnimation = 'mov_1';
    skeleton.rebuild();
  }
};

/**
 * Builds the flat part of the scene and returns a function that sets all that moves for a given
 * time. It adds nothing up from call to call, so the same time gives the same picture, which the
 * comparison before and after a lost context rests on.
 */
const build = (canvas: Node): ((time: number) => void) => {
  picture(canvas, '2d/ui/panel', 288, 300, 520, 460);
  picture(canvas, '2d/ui/ribbon', 288, 75, 380, 96);
  const title = text(canvas, '今日搭配 Lv5', 288, 66, 40, '#ffffff', {
    drop: { x: 0, y: -3, color: Color.hex('#8E2A5A55') },
  } as Partial<Label>);
  outline(title, '#B72A63', 7);

  picture(canvas, '2d/head/head_1', 100, 170, 90, 90);
  picture(canvas, '2d/head/head_1', 200, 170, 90, 90).material = new Material('grey');
  const sweep = new Material({
    name: 'em/material/sprite-flash-light',
    values: { lightWidth: 0.3, lightAngle: 30, enableGradientFlag: 1, enableCropAlphaFlag: 1 },
  });
  sweep.set('lightColor', new Color(255, 255, 255, 200));
  picture(canvas, '2d/icon/gift-box', 300, 170, 90, 90).material = sweep;
  picture(canvas, '2d/icon/gem', 400, 170, 24, 24);
  const light = picture(canvas, '2d/icon/gold', 470, 170, 90, 90);
  light.additive = true;

  // Smaller than the picture in it, 130 by 90 against 150 by 150, so the mask has something to cut
  // on all sides.
  const window_ = put(canvas, 120, 290, 130, 90);
  window_.addComponent(Mask);
  picture(window_, '2d/head/head_1', 65, 45, 150, 150);
  // Has no size of its own, so 0, 0 below is its very middle. `scale` in `__bench` finds it by the
  // name.
  const holder = put(canvas, 270, 290);
  holder.name = 'holder';
  const round = put(holder, 0, 0, 110, 90);
  round.addComponent(Mask).shape = 'ellipse';
  picture(round, '2d/head/head_1', 55, 45, 150, 150);
  const turned = put(canvas, 420, 290, 90, 90);
  turned.angle = 20;
  turned.addComponent(Mask);
  picture(turned, '2d/head/head_1', 45, 45, 150, 150);

  // The first two are filled to 0.7 and stay so; the radial one runs backwards from 0.25 and gets
  // a new range from each call of the returned function.
  const fills = (['horizontal', 'vertical', 'radial'] as const).map((fillType, i) => {
    const sprite = picture(canvas, '2d/icon/gold', 90 + i * 80, 385, 70, 70);
    return Object.assign(sprite, {
      mode: 'filled' as const,
      fillType,
      fillStart: i === 2 ? 0.25 : 0,
      fillRange: i === 2 ? -0.7 : 0.7,
    });
  });
  picture(canvas, '2d/ui/bar', 420, 385, 200, 30);
  picture(canvas, '2d/ui/bar-fill', 350, 385, 30, 20);

  text(canvas, '今天穿什么好？', 288, 440, 24, '#5B2A56', { font: 'text' });
  text(canvas, '第一行\n第二行 second', 288, 490, 20, '#8F5F8B', { font: 'text' });
  const button = picture(canvas, '2d/ui/button-main-l', 288, 590, 220, 94);
  outline(
    text(button.node, '开始搭配', 110, 44, 34, '#ffffff', {
      drop: { x: 0, y: -2, color: Color.hex('#BF6608') },
    } as Partial<Label>),
    '#BF6608',
    6,
  );

  const amounts = Array.from({ length: 15 }, (_, i) => {
    // Five to a row: number 7 stands in column 2 of row 1, counted from 0, at 290, 716.
    const label = text(canvas, '0', 110 + (i % 5) * 90, 680 + Math.floor(i / 5) * 36, 24, '#ffffff');
    outline(label, '#8A3A78', 6);
    return label;
  });

  // a picture of the button: mirrored, as pictures have their lowest row first
  const mirrored = put(canvas, 288, 620);
  mirrored.setScale(1, -1);
  // Group 5 fits the mask `1 << 5` of the camera below, so that it sees the button without the
  // rest of the scene.
  mirrored.group = 5;
  const eye = put(canvas, 288, 620).addComponent(Camera);
  Object.assign(eye, { zoomRatio: 1.5, cullingMask: 1 << 5, backgroundColor: new Color(80, 40, 120, 100) });
  eye.targetTexture = { url: '', width: 330, height: 140, scale: 1.5, version: 0 };
  const { parent } = button.node;
  const { position } = button.node;
  mirrored.addChild(button.node);
  button.node.setPosition(0, 0);
  // Draws at once, not with the next frame, so the button can go home right after.
  eye.render();
  // Has to come before `mirrored.destroy()`, or the button would still be a child of the node that
  // goes.
  parent!.addChild(button.node);
  button.node.position = position;
  mirrored.destroy();
  const copy = put(canvas, 490, 880, 165, 70).addComponent(Sprite);
  copy.spriteFrame = frameOf(eye.targetTexture);

  const node = put(canvas, 460, 800, 200, 100);
  const shapes = drawer!.shapes(node.drawNode!);
  const sparks = drawer!.particles(put(canvas, 420, 950).drawNode!);
  sparks.look(frame('2d/icon/gem'), true);
  // Room for 50 sparks of 8 numbers each, filled again on every call instead of made anew.
  const values = new Float32Array(50 * 8);

  return (time) => {
    const v = (time / 3) % 1;
    sweep.set('lightCenterPoint', { x: v, y: v });
    // At time 2.2, v is about 0.733, so the range becomes -0.733.
    fills[2]!.fillRange = -v;
    // Each label counts at its own pace: at time 2.2 the first shows 2200万, the second 4400万.
    for (const [i, label] of amounts.entries()) label.string = `${Math.floor(time * 1000 * (i + 1))}万`;
    shapes.clear();
    shapes.polygon([-90, -40, 90, -40, 90, 40, -90, 40], new Color(255, 255, 255, 160));
    const points = Array.from({ length: 40 }, (_, i) => [i * 4 - 80, Math.sin(i / 4 + time * 3) * 30]).flat();
    shapes.line(points, 4, Color.hex('#F04C86'));
    for (let i = 0; i < 50; i++) {
      const angle = i * 2.4 + time;
      values.set(
        [Math.cos(angle) * i * 1.5, Math.sin(angle) * i * 1.5, 26, angle * 60, 1, 1, 1, 1 - i / 50],
        i * 8,
      );
    }
    sparks.points(50, values);
  };
};

/** What the page offers in `__bench`. */
export interface Drawing {
  /** Settles when everything that loads late has been drawn. */
  show(): Promise<void>;
  /** How often a picture was drawn though nothing had changed. */
  idle(): number;
  /** The WebGL context is lost and comes back. */
  lose(): Promise<void>;
  /**
   * `seconds` is a point in time, not a length: the moving things are set to it and a single frame
   * is run.
   */
  play(seconds: number): void;
  /** Scales the parent of the elliptic mask, and nothing else. */
  scale(scale: number): void;
  /** Colours the ground below the flat figure. */
  light(color: string): void;
}

const start = async (): Promise<void> => {
  const canvas = document.createElement('canvas');
  document.body.append(canvas);
  view.setScreen({ width: innerWidth, height: innerHeight });
  const renderer = await createRenderer(canvas);
  const base = 'content/';
  assets.init(await (await fetch(`${base}assets.json`)).json(), base);
  // Hands over everything that has arrived, in each frame; the loop ends when `deliver` has no
  // more to give.
  onPhase('assets', () => {
    while (assets.deliver());
  });
  const table = await (
    await fetch(base + (await (await fetch(`${base}assets.json`)).json()).files['json:fonts'])
  ).json();
  setFontTable(table);
  const fonts = loadFonts(table, base);
  // One for each of the three loads below; another load needs a higher number, or the wait ends
  // too early.
  let missing = 3;
  const done = () => void missing--;
  assets.loadList([...FRAMES, ...PICTURES], 'frame', done);
  assets.loadList(PARTS, 'skeleton', done);
  assets.load('model/gugu', 'model', done);
  while (missing) {
    await new Promise((done) => setTimeout(done, 10));
    // Needed for the wait to end, since loaded files are handed over in the 'assets' phase of a
    // frame.
    runFrame(0);
  }
  await fonts;
  // the stage fetches it with its first model
  await import('#engine/render/models');

  const scene = new Node('main');
  const middle = new Node('Canvas');
  scene.addChild(middle);
  middle.addComponent(Canvas);
  world.run(scene);
  buildStage(scene);
  const move = build(middle);
  // pictures for near figures come after the first frame
  const settle = async (): Promise<void> => {
    for (let i = 0; i < 60; i++) {
      // The same time in every round, so only what loads late can change the picture.
      move(2.2);
      runFrame(0);
      await new Promise((next) => setTimeout(next, 10));
    }
  };
  const { pixi } = renderer;
  window.__bench = {
    show: settle,
    idle() {
      const before = pixi.tick;
      for (let i = 0; i < 10; i++) runFrame(0);
      return pixi.tick - before;
    },
    async lose() {
      const { loseContext } = pixi.context.extensions;
      loseContext!.loseContext();
      // Frames go on while the context is gone, so the loop has to bear that too.
      await settle();
      // Listens before the context is asked back, or the event could be missed.
      const isBack = new Promise((done) =>
        canvas.addEventListener('webglcontextrestored', done, { once: true }),
      );
      loseContext!.restoreContext();
      await isBack;
      await settle();
    },
    play(seconds) {
      move(seconds);
      runFrame(1 / 60);
    },
    scale(scale) {
      middle.getChildByName('holder')!.scale = scale;
      runFrame(0);
    },
    light(color) {
      scene.getComponentInChildren(Light)!.color = color;
      runFrame(0);
    },
  } satisfies Drawing;
};

// Nothing waits for this promise; that the scene stands is seen by `__bench` being there.
void start();
