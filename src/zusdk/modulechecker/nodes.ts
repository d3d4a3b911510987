import { assets } from '#engine/assets/assets';
import { TOUCH_TYPES, type Touch, type TouchPhase } from '#engine/input/touch';
import { Color, type Size } from '#engine/math';
import { HIGHEST_Z, Node } from '#engine/scene/Node';
import { world } from '#engine/scene/world';
import { Label } from '#engine/ui/Label';
import { Sprite } from '#engine/ui/Sprite';

const UI = '_zusdk_ui';

/** The node that the panel draws on; null before the first scene. */
export const getNodeCanvas = (): Node | null => {
  const canvas = world.scene?.getChildByName('Canvas') ?? null;
  if (!world.scene) console.warn('MCPanelCreator.getNodeCanvas scene not found!');
  else if (!canvas) console.warn('MCPanelCreator.getNodeCanvas nodeCanvas not found!');
  return canvas;
};

/** The middle of the new node stands at the given place of its parent. */
export const addNode = (parent: Node, { width, height }: Size, x = 0, y = 0, name = ''): Node => {
  const node = new Node(name);
  node.setContentSize(width, height);
  node.setPosition(x, y);
  parent.addChild(node);
  return node;
};

/** On top of the game and of all that the panel has drawn before. */
export const addOnTop = (canvas: Node, size: Size, name: string): Node => {
  const node = new Node(name);
  node.setContentSize(size.width, size.height);
  canvas.addChild(node, HIGHEST_Z);
  return node;
};

/** A picture behind all that the node holds, always as large as the node. */
const addPicture = (node: Node, picture: string, warning: string, bSliced: boolean): Node => {
  const back = new Node('back');
  const sprite = back.addComponent(Sprite);
  const fit = () => {
    back.setAnchorPoint(node.anchorX, node.anchorY);
    back.setContentSize(node.width, node.height);
  };
  node.on('size-changed', fit, back);
  node.on('anchor-changed', fit, back);
  fit();
  node.addChild(back, -1);
  assets.load(`${UI}/${picture}`, 'frame', (_error, frame) => {
    if (!frame) console.warn(warning);
    if (!frame || !sprite.isValid) return;
    const [x, y] = [frame.size.width / 3, frame.size.height / 3];
    if (bSliced) sprite.insets = [y, x, y, x];
    sprite.spriteFrame = frame;
  });
  return back;
};

export const addFillerSprite = (node: Node, color: Color): void => {
  const back = addPicture(node, 'white_dot', 'MCPanelCreator.addFillerSprite err!', false);
  back.color = new Color(color.r, color.g, color.b);
  back.opacity = color.a;
};

/** Its corners keep their shape at every size. */
export const addBackground = (node: Node, picture: 'bg_01' | 'btn_01', warning: string): void =>
  void addPicture(node, picture, warning, true);

type TextLooks = Partial<
  Pick<Label, 'fontSize' | 'lineHeight' | 'horizontalAlign' | 'verticalAlign' | 'overflow' | 'wrap'>
>;

/** A text that shrinks into its node, unless the looks say otherwise. */
export const addText = (node: Node, text: string, color: Color, looks: TextLooks): Label => {
  node.color = color;
  const label = node.addComponent(Label);
  Object.assign(label, { overflow: 'shrink', minScale: 0.4, ...looks });
  label.string = text;
  return label;
};

interface TouchOptions {
  /** Every finger counts, not only the first one. */
  bMultiTouch?: boolean;
  /** False in a list, which has to hear the touch, too. */
  bSwallow?: boolean;
  /** Ahead of what lies on the node. */
  bCapture?: boolean;
}

/** The node follows one finger at a time, unless `bMultiTouch`. */
export const registerTouchHandler = (
  node: Node,
  handler?: (phase: TouchPhase, event: Touch) => void,
  { bMultiTouch = false, bSwallow = true, bCapture = false }: TouchOptions = {},
): void => {
  let finger: number | null = null;
  node.swallowsTouches = bSwallow;
  const hear = (event: Touch) => {
    const { id, name } = event;
    if (name === 'began') finger ??= id;
    if (id !== finger && !bMultiTouch) return;
    if (name === 'ended' || name === 'cancelled') finger = null;
    handler?.(name, event);
  };
  for (const type of TOUCH_TYPES) node.on(type, hear, node, bCapture);
};

export const onTap = (node: Node, tapped: () => void, bInList = false): void =>
  registerTouchHandler(node, (_phase, event) => event.isTap && tapped(), {
    bSwallow: !bInList,
  });
