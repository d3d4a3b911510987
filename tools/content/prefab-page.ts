// One prefab on the real renderer, without the game: ?name=view/dialog/vX[&over=room-far,room-floor][&dim][&show=CC_a,CC_b]
import { assets } from '#engine/assets/assets';
import '#engine/input/TouchBlocker';
import { onPhase, runFrame } from '#engine/loop';
import { Color } from '#engine/math';
import { loadFonts } from '#engine/render/fonts';
import { createRenderer } from '#engine/render/renderer';
import { Canvas } from '#engine/scene/Canvas';
import { Component } from '#engine/scene/Component';
import { Node } from '#engine/scene/Node';
import { instantiate } from '#engine/scene/prefab';
import { registerComponents } from '#engine/scene/registry';
import { view } from '#engine/scene/view';
import { world } from '#engine/scene/world';
import { setFontTable } from '#engine/text/fonts';
import '#engine/ui';
import { Sprite } from '#engine/ui/Sprite';

declare global {
  interface Window {
    __bench?: unknown;
  }
}

// nothing is touched here
class Button extends Component {
  pressed = null;
  nodeNormal = null;
  nodePressed = null;
  defaultIsPressed = false;
}
// Prefabs name their components by type. These three names share one class that holds values and
// does nothing.
registerComponents({ ScleableButton: Button, ToggleButton: Button, TouchHoldButton: Button });

const BASE = '/content/';
const options = new URLSearchParams(location.search);

/**
 * Makes a promise of the callback. Loaded assets are handed out in the "assets" phase of a frame,
 * and no loop runs here, so this runs frames itself until the answer is there. They last 0
 * seconds, so waiting longer doesn't move any animation on.
 */
const load = async (kind: 'prefab' | 'frame', path: string): Promise<any> => {
  let answer: { error: Error | null; asset: unknown } | undefined;
  assets.load(path, kind, (error, asset) => {
    answer = { error, asset };
  });
  while (!answer) {
    await new Promise((done) => setTimeout(done, 10));
    runFrame(0);
  }
  if (answer.error) throw answer.error;
  return answer.asset;
};

const start = async (): Promise<void> => {
  view.setScreen({ width: innerWidth, height: innerHeight });
  // The side that is tighter decides, so the whole design stays in sight. For a design of 600 x
  // 1000, a window of 900 x 1000 is wide and fits the height.
  const wide = innerWidth / innerHeight > view.design.width / view.design.height;
  view.setDesign(view.design, { fitWidth: !wide, fitHeight: wide });
  await createRenderer(document.body.appendChild(document.createElement('canvas')));
  const list = await (await fetch(`${BASE}assets.json`)).json();
  assets.init(list, BASE);
  // Has to be in place before the first load, which would otherwise wait forever.
  onPhase('assets', () => {
    while (assets.deliver());
  });
  const fonts = await (await fetch(BASE + list.files['json:fonts'])).json();
  setFontTable(fonts);
  await loadFonts(fonts, BASE);

  const scene = new Node('main');
  const canvas = new Node('Canvas');
  scene.addChild(canvas);
  canvas.addComponent(Canvas);
  world.run(scene);
  // Backgrounds go in before the prefab and in the order given, the farthest first. A bare name
  // such as "room-far" means "2d/bg/room-far"; one with a slash is taken as it is.
  for (const name of options.get('over')?.split(',') ?? []) {
    const back = new Node(name);
    back.setContentSize(768, 1152);
    canvas.addChild(back);
    back.addComponent(Sprite).spriteFrame = await load('frame', name.includes('/') ? name : `2d/bg/${name}`);
  }
  if (options.has('dim')) {
    const shade = new Node('shade');
    shade.setContentSize(2000, 2000);
    shade.color = Color.BLACK;
    // Of 255, so what lies below keeps about 41 percent of its light.
    shade.opacity = 150;
    canvas.addChild(shade);
    shade.addComponent(Sprite).spriteFrame = await load('frame', '2d/default/white_dot');
  }
  const root = instantiate(await load('prefab', options.get('name')!));
  const shown = options.get('show')?.split(',') ?? [];
  // Every node of a listed name is switched on. One may be hidden by being inactive or by being
  // transparent, so both are set.
  for (const node of root.descendants()) {
    if (!shown.includes(node.name)) continue;
    node.active = true;
    node.opacity = 255;
  }
  canvas.addChild(root);
  root.setPosition(0, 0);
  // Exactly 0.05 seconds pass, however long the loading took, so that pictures of one prefab show
  // the same moment.
  for (let i = 0; i < 3; i++) runFrame(1 / 60);
  // Set last: whoever finds it knows that the frames have run.
  window.__bench = root;
};

void start();
