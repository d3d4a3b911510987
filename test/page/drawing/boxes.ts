// Models of one shape that stand together on the 3D stage, each different in one way; beside them, lines drawn by code.
import { runFrame } from '#engine/loop';
import { Color } from '#engine/math';
import { createRenderer } from '#engine/render/renderer';
import { Node } from '#engine/scene/Node';
import { view } from '#engine/scene/view';
import { world } from '#engine/scene/world';
import { Camera, ModelPlayer, StageSpace } from '#engine/stage3d';
import { type ModelFile, readModel } from '#engine/stage3d/model';
import { Graphics } from '#engine/ui/Graphics';

const half = (side: number, color: string, more = {}) => ({
  bone: 'root',
  solid: { kind: 'box' as const, size: [20, 40, 40] as [number, number, number] },
  at: [side * 10, 0, 0] as [number, number, number],
  color,
  ...more,
});

/** Red on the left, blue on the right; the lamp changes nothing of them. */
const BRIGHT: ModelFile = {
  bones: [{ name: 'root' }],
  parts: [half(-1, '#ff0000', { glow: true }), half(1, '#0000ff', { glow: true })],
};
const DULL: ModelFile = { bones: [{ name: 'root' }], parts: [half(-1, '#cc8844'), half(1, '#cc8844')] };
/** Its hat, on a bone of its own, hops up. */
const HAT: ModelFile = {
  bones: [{ name: 'root' }, { name: 'hat', parent: 'root', at: [0, 30, 0] }],
  parts: [
    half(1, '#00ff00', { glow: true }),
    { ...half(-1, '#ff00ff', { glow: true }), bone: 'hat', solid: { kind: 'box', size: [20, 20, 20] } },
  ],
  clips: {
    hop: {
      time: 1,
      keys: {
        hat: {
          y: [
            [0, 0],
            [1, 40],
          ],
        },
      },
    },
  },
};

export interface Boxes {
  /** Draws until all that comes late is there. */
  show(): Promise<void>;
  lose(): Promise<void>;
  /** Fades all models together, by the opacity of their stage. */
  fade(opacity: number): void;
  /** Adds a row of models, more than there was room for. */
  add(count: number): void;
}

export const start = async (): Promise<Boxes> => {
  view.setScreen({ width: 576, height: 1024 });
  const canvas = document.createElement('canvas');
  document.body.style.margin = '0';
  document.body.append(canvas);
  const { pixi } = await createRenderer(canvas, { background: '#ffffff', pixelRatio: () => 1 });
  const scene = new Node('main');
  world.run(scene);
  const stage = new Node('stage');
  stage.addComponent(StageSpace);
  scene.addChild(stage);
  const eye = new Node('camera');
  eye.is3D = true;
  eye.addComponent(Camera);
  stage.addChild(eye);

  const models = [BRIGHT, DULL, HAT].map((file) => readModel(file, new Map()));
  /** x and y from the upper left corner of the canvas; its front stands at z 0. */
  const put = (kind: number, x: number, y: number, parent = stage): Node => {
    const node = new Node();
    node.setPosition(x - 288, 512 - y, -20);
    parent.addChild(node);
    node.addComponent(ModelPlayer).model = models[kind]!;
    return node;
  };

  put(0, 100, 100);
  put(0, 200, 100).color = Color.hex('#ff0000');
  put(0, 300, 100).opacity = 127.5;
  put(0, 400, 100).setScale(-1, 1);
  put(0, 500, 100).active = false;
  put(0, 100, 200).opacity = 0;
  put(0, 200, 200, scene);
  put(0, 300, 200).destroy();
  // one behind the other, both half transparent
  put(0, 400, 200).opacity = 127.5;
  const behind = put(0, 400, 200);
  behind.z = -120;
  behind.setScale(2);
  behind.opacity = 127.5;

  put(1, 100, 300);
  put(1, 200, 300).setScale(-1, 1);
  put(1, 300, 300).eulerAngles = { x: 30, y: 40, z: 0 };
  put(1, 400, 300).setScale(1.5, 0.5);

  put(2, 100, 500);
  put(2, 200, 500);
  put(2, 300, 500).getComponent(ModelPlayer)!.play('hop', 1);

  const lines = new Node();
  lines.setPosition(450, 512);
  scene.addChild(lines);
  const graphics = lines.addComponent(Graphics);
  graphics.rect({ x: -50, y: -50, width: 100, height: 100 }, { width: 12, color: '#ff0000' });
  graphics.circle({ x: 0, y: 0 }, 20, { fill: true, color: '#00ff00' });
  graphics.circle({ x: 0, y: 0 }, 32, { width: 4, color: '#0000ff' });
  graphics.line({ x: -50, y: -80 }, { x: 50, y: -80 }, { width: 4, color: '#000000' });

  const show = async () => {
    for (let i = 0; i < 40; i++) {
      runFrame(0);
      await new Promise((next) => setTimeout(next, 10));
    }
  };
  return {
    show,
    async lose() {
      const { loseContext } = pixi.context.extensions;
      loseContext!.loseContext();
      await show();
      const isBack = new Promise((done) =>
        canvas.addEventListener('webglcontextrestored', done, { once: true }),
      );
      loseContext!.restoreContext();
      await isBack;
      await show();
    },
    fade(opacity) {
      stage.opacity = opacity;
      runFrame(0);
    },
    add(count) {
      for (let i = 0; i < count; i++) put(0, 50 + i * 50, 700);
      runFrame(0);
    },
  };
};
