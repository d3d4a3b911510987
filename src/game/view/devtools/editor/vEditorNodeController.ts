/*
 * Lets a user change position, rotation, order, scale, skew and anchor of one node through number
 * boxes, anchor buttons and a drag handle. All of these changes go through #edit, which applies
 * them, shows the node's resulting state in the panel and then tells the owner. The way back into
 * the boxes is silent, otherwise a refill would count as a new edit. The target belongs to the
 * owner, which may destroy it at any time, so its validity is checked before it is used for an
 * edit or the line.
 */
import { Color } from '#engine/math';
import type { Node } from '#engine/scene/Node';
import type { Label } from '#engine/ui/Label';
import { plainLabel } from '#game/view/dialog/dev/plainLabel';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { LayerColor } from '#zuframework/view/LayerColor';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import { Carry } from './Carry';
import { vEditorInputBox } from './vEditorInputBox';

export interface NodeControllerContext extends Context {
  /** The target has been changed here. */
  onValueChanged?: () => void;
}

/**
 * get and set speak in the numbers the box shows, and set has to undo whatever get converts.
 */
interface Field {
  title: string;
  interval?: number;
  get: (node: Node) => number;
  set: (node: Node, value: number) => void;
}

const plain = (
  title: string,
  key: 'x' | 'y' | 'scaleX' | 'scaleY' | 'skewX' | 'skewY',
  interval?: number,
): Field => ({
  title,
  interval,
  get: (node) => node[key],
  set: (node, value) => {
    node[key] = value;
  },
});

/** By the node that holds the box. */
const FIELDS = {
  nodeX: plain('x:', 'x'),
  nodeY: plain('y:', 'y'),
  // it is shown clockwise
  nodeRotation: {
    title: '°:',
    // An angle of 90 shows as -90. The "|| 0" turns the -0 that comes from negating 0 into a plain
    // 0.
    get: (node) => -node.angle || 0,
    set: (node, value) => {
      node.angle = -value || 0;
    },
  },
  nodeOrder: {
    title: 'z:',
    get: (node) => node.zIndex,
    set: (node, value) => {
      // Typing 2.6 stores 3, and the refill after the edit puts the 3 into the box.
      node.zIndex = Math.round(value);
    },
  },
  nodeScaleX: plain('x:', 'scaleX', 0.01),
  nodeScaleY: plain('y:', 'scaleY', 0.01),
  nodeSkewX: plain('x:', 'skewX'),
  nodeSkewY: plain('y:', 'skewY'),
  nodeAnchorX: {
    title: 'x:',
    interval: 0.01,
    get: (node) => node.anchorX,
    // Both anchors are set together, so the other one is passed on unchanged.
    set: (node, value) => node.setAnchorPoint(value, node.anchorY),
  },
  nodeAnchorY: {
    title: 'y:',
    interval: 0.01,
    get: (node) => node.anchorY,
    set: (node, value) => node.setAnchorPoint(node.anchorX, value),
  },
} satisfies Record<string, Field>;
type FieldName = keyof typeof FIELDS;
/**
 * Each name is at once the key of a field, of its box and of the prefab node that holds the box,
 * so a renamed field needs the same name in the prefab.
 */
const NAMES = Object.keys(FIELDS) as FieldName[];

const ARROWS = ['↖', '↑', '↗', '←', '·', '→', '↙', '↓', '↘'];
const ARROW_SIZE = 76;
const ARROW_STEP = 80;
const ARROW_COLOR = new Color(0, 0, 0, 63);
const CHOSEN = new Color(0, 255, 0);

interface AnchorButton {
  apx: number;
  apy: number;
  label: Label;
}

/** Shows and edits the transform of one node. */
export class vEditorNodeController extends withPrefab(ViewBase, '_editor/vEditorNodeController') {
  /**
   * fillTarget writes to the boxes, which exist only once onResourceLoaded has built them.
   */
  static override waits = ['fillTarget'];

  declare context: NodeControllerContext;
  target: Node | null = null;
  bEqualScale = false;
  _buttonAnchors: AnchorButton[] = [];
  readonly boxes = {} as Record<FieldName, vEditorInputBox>;
  #carry: Carry | null = null;

  override onResourceLoaded(): void {
    for (const name of NAMES) {
      const { title, interval }: Field = FIELDS[name];
      const onValueChanged = (value: number) => this.#edit(() => this.#apply(name, value));
      this.boxes[name] = vEditorInputBox.with({ title, interval, onValueChanged });
      this[name].addChild(this.boxes[name]);
    }
    this._buttonAnchors = ARROWS.map((arrow, i) => this.#newAnchorButton(arrow, i));
    // what misses a button isn't meant for the preview; a blocker would keep the mouse from the editor's host, too
    Tools.registerTouchHandler(this.nodeResource!, () => {});
    Tools.registerTouchHandler(this.nodeDrag, (event) => this.#onTouchDrag(event));
    Tools.registerTouchHandler(this.nodeEqualScale, (event) => {
      if (event.isClick()) this.#setEqualScale(!this.bEqualScale);
    });
    // Nothing changes here; it gives the label the text and colour of the initial state.
    this.#setEqualScale(this.bEqualScale);
  }

  override update(): void {
    this.onEnterFrame();
  }

  /** A line leads from the panel to the target. */
  onEnterFrame(): void {
    if (!this.isResourceLoaded()) return;
    // Clearing comes before the check, so the line vanishes when the target is gone or has no
    // parent.
    this.graphicsLine.clear();
    if (!this.target?.isValid || !this.target.parent) return;
    // The line is drawn in the space of its own node, so the target's world position is converted
    // into it.
    const end = this.graphicsLine.node.toLocal(this.target.toWorld());
    this.graphicsLine.line(end, { x: 0, y: 0 }, { color: '#ff0000' });
  }

  setTarget(target: Node | null): void {
    this.target = target;
    this.fillTarget();
  }

  fillTarget(): void {
    const { target } = this;
    this.labelPosition.string = target ? `(${target.x}, ${target.y})` : '';
    for (const { apx, apy, label } of this._buttonAnchors) {
      // Without a target the first comparison is already false. The values 0, 0.5 and 1 are exact,
      // so strict equality works; a typed anchor of 0.3 leaves all arrows white.
      const bChosen = target?.anchorX === apx && target.anchorY === apy;
      label.node.color = bChosen ? CHOSEN : Color.WHITE;
    }
    // Without a target the boxes keep their last numbers, but edits then do nothing.
    if (target) for (const name of NAMES) this.boxes[name].setValue(FIELDS[name].get(target), true);
  }

  #apply(name: FieldName, value: number): void {
    const target = this.target!;
    // With equal scaling either box sets both axes, and the refill copies the value into the other
    // box.
    if (this.bEqualScale && (name === 'nodeScaleX' || name === 'nodeScaleY')) target.setScale(value);
    else FIELDS[name].set(target, value);
  }

  /**
   * Without a valid target the change is not run and the owner is not told, so the callbacks
   * passed here may rely on the target.
   */
  #edit(change: () => void): void {
    if (!this.target?.isValid) return;
    change();
    this.fillTarget();
    this.context.onValueChanged?.();
  }

  #setEqualScale(on: boolean): void {
    this.bEqualScale = on;
    this.labelEqualScale.string = on ? '等比缩放' : '非等比缩放';
    this.labelEqualScale.node.color = on ? CHOSEN : Color.WHITE;
  }

  #onTouchDrag(event: TouchLike): void {
    // A drag that begins without a target carries nothing; its moves are stopped in #edit.
    if (event.name === 'began') this.#carry = this.target && new Carry(this.target);
    else if (event.name === 'moved') this.#edit(() => this.#carry?.follow(event));
    else this.#carry = null;
  }

  #newAnchorButton(arrow: string, i: number): AnchorButton {
    // Rows run from top to bottom while anchors grow upwards: i = 0 (↖) gives (0, 1) and i = 5 (→)
    // gives (1, 0.5). The position then maps 0, 0.5 and 1 to -80, 0 and 80.
    const [apx, apy] = [(i % 3) / 2, 1 - Math.floor(i / 3) / 2];
    const button = new LayerColor(ARROW_COLOR);
    button.name = arrow;
    button.setContentSize(ARROW_SIZE, ARROW_SIZE);
    button.setPosition((2 * apx - 1) * ARROW_STEP, (2 * apy - 1) * ARROW_STEP);
    const label = plainLabel(ARROW_SIZE, ARROW_SIZE);
    label.string = arrow;
    button.addChild(label.node);
    Tools.registerTouchHandler(button, (event) => {
      if (event.isClick()) this.#edit(() => this.target!.setAnchorPoint(apx, apy));
    });
    this.nodeAnchors.addChild(button);
    return { apx, apy, label };
  }
}
