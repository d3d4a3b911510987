/*
 * Shows the small effects that give the game its feel: badges, rolling numbers, flying icons,
 * flashes and touch trails. Each test opens a dark layer and builds its props on it with picture,
 * words and button, then hands them to the managers for effects, shaders and tips. The layer owns
 * the props, so closing it by a tap takes them along.
 */
import { Color, type Point } from '#engine/math';
import { Node } from '#engine/scene/Node';
import { Label } from '#engine/ui/Label';
import { LabelOutline } from '#engine/ui/LabelOutline';
import { Sprite } from '#engine/ui/Sprite';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import { mgrShader } from '#game/manager/core/mgrShader';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrTip } from '#game/manager/core/mgrTip';
import { Tools } from '#zuframework/utils/Tools';
import type { TestGroup } from '../vTestDialog';
import { DARK, openLayer } from './layer';

const GOLD = 2;
const SOUND_ARRIVED = 111;

const stage = (): Node => openLayer(DARK);

/**
 * Without a width the picture keeps its natural size; with a width alone it becomes a square. It
 * is added to the parent before it is returned, so callers may ask for its world position at once.
 */
const picture = (parent: Node, url: string, x: number, y: number, width = 0, height = width): Node => {
  const node = mgrDirector.createSpriteNode(url);
  if (width) {
    // The size set on the next line is meant to hold, so the sprite must not take its own from the
    // picture.
    node.getComponent(Sprite)!.sizeMode = 'custom';
    node.setContentSize(width, height);
  }
  node.setPosition(x, y);
  parent.addChild(node);
  return node;
};

/**
 * Returns the label and not its node, because the effects for rolling and typing work on the text.
 */
const words = (parent: Node, text: string, x: number, y: number, fontSize = 30): Label => {
  const node = new Node('words');
  const label = node.addComponent(Label);
  Object.assign(label, { font: 'title', fontSize, string: text });
  Object.assign(node.addComponent(LabelOutline), { color: '#8a3f6b', width: 6 });
  node.setPosition(x, y);
  parent.addChild(node);
  return label;
};

const button = (parent: Node, text: string, x: number, y: number): Node => {
  const node = picture(parent, '2d/ui/button-main-l', x, y, 240, 92);
  words(node, text, 0, 4);
  return node;
};

/** Stands for the title bar: the amount, and the place where icons arrive. */
const titleBar = (parent: Node): { amount: Label; place: Point } => {
  const y = parent.height / 2 - 70;
  picture(parent, '2d/ui/pill', -130, y, 200, 56);
  const icon = picture(parent, '2d/icon/gold', -212, y, 64);
  // The icon already hangs on the layer, so its origin can be turned into the world position that
  // the flying icons aim for.
  return { amount: words(parent, '500', -115, y, 28), place: icon.toWorld({ x: 0, y: 0 }) };
};

const fly = (flyCount: number): void => {
  const layer = stage();
  const { amount, place } = titleBar(layer);
  const from = button(layer, '领取', 0, -120);
  // Both ends of the flight are world positions: it starts at the button's origin and ends at the
  // icon in the title bar.
  mgrEffect.tryFlyGotItem(GOLD, 1000 * flyCount, from.toWorld({ x: 0, y: 0 }), {
    endWorldPos: place,
    pNode: layer,
    flyCount,
    bOffsetPos: true,
    startFlyOffScale: flyCount > 1 ? 0.4 : 1,
    popItemSoundId: 115,
    // The number starts rolling when the flight is completed, by 1000 for each icon: twelve take
    // it from 500 to 12500.
    completedCallback: () => {
      mgrSound.play(SOUND_ARRIVED);
      mgrEffect.rollLabelAmount(amount, 0.3, 500, 500 + 1000 * flyCount);
    },
  });
};

export default {
  title: '手感',
  tests: {
    角标: () => {
      const layer = stage();
      mgrTip.setBadgeEnabled(button(layer, '红点', 0, 250), true, -78, -34);
      mgrTip.setCountBadgeValue(button(layer, '数字', 0, 100), 12, 10, 0);
      mgrTip.setBadgeParticleEnabled(button(layer, '星星', 0, -50), true);
      // picture needs a parent, so the icon starts out on the layer and is then handed over as the
      // badge.
      const icon = picture(layer, '2d/icon/gift-box', 0, 0, 56);
      mgrTip.setIconBadgeValue(button(layer, '图标', 0, -200), icon, 1);
    },
    数字滚动: () => mgrEffect.rollLabelAmount(words(stage(), '0', 0, 60, 64), 0.6, 0, 12800),
    一个图标飞向标题栏: () => fly(1),
    十二个图标飞向标题栏: () => fly(12),
    标题逐字出现: () => mgrEffect.wordForWordShow(words(stage(), '', 0, 60, 48), '今天也要闪闪发光！'),
    流光: () => {
      const layer = stage();
      mgrEffect.flashLight(picture(layer, '2d/ui/ribbon-gold', 0, 150, 420, 110), 3, 1, Color.WHITE, 70);
      mgrEffect.flashLight(picture(layer, '2d/icon/part-dress', 0, -60, 220), 3);
    },
    变灰再还原: () => {
      const node = button(stage(), '开始', 0, 0);
      // Grey is set per component, so the background and the text on it are both collected.
      const parts = [node.getComponent(Sprite)!, node.getComponentInChildren(Label)!];
      for (const part of parts) mgrShader.setGray(part);
      mgrEffect.scalePop(node, 0.25, () => {
        // Colour returns at the end of a chain: pop, then flutter, then setNormal. forEach calls
        // setNormal without its object and passes the index as a second argument, so its signature
        // matters here.
        mgrEffect.easeUpDownFlutter(node, () => parts.forEach(mgrShader.setNormal), 2, 20);
      });
    },
    一起飞回来: () => {
      const layer = stage();
      // Four pictures 110 apart and centred on the layer: x is -165, -55, 55 and 165.
      const nodes = ['hair', 'dress', 'shoes', 'wing'].map((part, i) =>
        picture(layer, `2d/icon/part-${part}`, -165 + 110 * i, 0, 90),
      );
      mgrEffect.playComebackTogetherAction(nodes, { dy: -600, time: 0.9 });
    },
    漂浮和摇晃: () => {
      const layer = stage();
      mgrEffect.floatNode(picture(layer, '2d/icon/gift-box', -150, 100, 110));
      mgrEffect.shineNode(picture(layer, '2d/icon/crown', 0, 100, 110));
      mgrEffect.roke(picture(layer, '2d/icon/music-box', 150, 100, 110));
      mgrEffect.rotateForever(picture(layer, '2d/ui/rays', -100, -120, 240));
      mgrEffect.scaleForever(picture(layer, '2d/icon/love-letter', 130, -120, 110));
    },
    点一点划一划: () => {
      const layer = stage();
      // Taps have to reach the touch effect without closing the layer, so its own handler goes and
      // the button below takes over the closing.
      Tools.unregisterTouchHandler(layer);
      words(layer, '点击有星光，滑动有彩带', 0, 0);
      const close = button(layer, '关闭', 0, -300);
      // A swipe that ends on the button is no click and leaves the layer open.
      Tools.registerTouchHandler(close, (touch) => touch.isClick() && layer.destroy());
      mgrTip.addScreenTouchEffect(layer);
    },
  },
} satisfies TestGroup;
