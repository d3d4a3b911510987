import { runFrame } from '#engine/loop';
import { createRenderer } from '#engine/render/renderer';
import { Node } from '#engine/scene/Node';
import { view } from '#engine/scene/view';
import { world } from '#engine/scene/world';
import { Camera, ModelPlayer, StageSpace } from '#engine/stage3d';
import { type ModelFile, readModel } from '#engine/stage3d/model';
import box from '../../content/models/runner/box.mjs';
import { typical } from './moments';

const COUNT = 400;
const ROUNDS = 60;
/** Few pixels, so that the main thread never waits for the card. */
const RATIO = 1 / 8;

const put = (parent: Node, ...parts: (typeof StageSpace | typeof ModelPlayer | typeof Camera)[]): Node => {
  const node = new Node();
  for (const part of parts) node.addComponent(part as typeof StageSpace);
  parent.addChild(node);
  return node;
};

/** Milliseconds on the main thread for a drawn frame: with one box, with all standing, and below a root that moves. */
export const measure = async (): Promise<{ one: number; standing: number; moving: number }> => {
  view.setScreen({ width: 576, height: 1024 });
  const canvas = document.createElement('canvas');
  document.body.append(canvas);
  const { pixi } = await createRenderer(canvas, { pixelRatio: () => RATIO });
  const scene = new Node('main');
  world.run(scene);
  const stage = put(scene, StageSpace);
  const eye = put(stage, Camera);
  eye.is3D = true;
  const root = put(put(stage, StageSpace), StageSpace);
  const road = put(root, StageSpace);
  const model = readModel(box as ModelFile, new Map());
  const fill = (count: number) => {
    for (let i = road.childrenCount; i < count; i++) {
      const node = put(road, ModelPlayer);
      node.setPosition(((i % 5) - 2) * 40, -200, -20 * Math.floor(i / 5));
      node.getComponent(ModelPlayer)!.model = model;
    }
  };
  // without it nothing would be drawn while they stand
  const spark = put(scene);

  const { gl } = pixi;
  const time = async (change: (round: number) => void): Promise<number> => {
    const times: number[] = [];
    for (let round = 0; round < ROUNDS; round++) {
      const start = performance.now();
      spark.x = round;
      change(round);
      runFrame(1 / 60);
      // by then all is warm
      if (round > 9) times.push(performance.now() - start);
      // reading waits until the card has caught up
      gl.readPixels(0, 0, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, new Uint8Array(4));
      await new Promise((done) => setTimeout(done, 1));
    }
    return typical(times);
  };
  const stand = () => {};
  fill(1);
  // the drawing library comes with the first model
  await time(stand);
  const one = await time(stand);
  fill(COUNT);
  const standing = await time(stand);
  const moving = await time((round) => void (root.z = round));
  return { one, standing, moving };
};
