/*
 * Turns a list of PanelItem data into a scrollable panel, and starts dialogs, tips and reference
 * rectangles. show creates the panel and its container first, then an MCItem per entry, with a
 * node unless it is a line break, and doLayout places them. When a node changes its size, its item
 * is measured again and the whole layout runs anew. Reference rectangles are kept apart from the
 * panel, so close leaves them standing.
 */
import { moveBy, removeSelf, sequence } from '#engine/action';
import type { Touch, TouchPhase } from '#engine/input/touch';
import { Color } from '#engine/math';
import type { Node } from '#engine/scene/Node';
import { EditBox } from '#engine/ui/EditBox';
import { Label } from '#engine/ui/Label';
import { ScrollView } from '#engine/ui/ScrollView';
import { MCItem } from './MCItem';
import { addFillerSprite, addNode, addOnTop, addText, getNodeCanvas, registerTouchHandler } from './nodes';
import { showPicker } from './picker';
import { PRIVACY, PROMPT, showPrompt } from './prompts';
import { ReferenceRects } from './ReferenceRects';
import type { IMCPanel, PanelItem, PickerEntry, PromptCallback } from './types';

const EDGE = 10;
const GAP = 4;
const LINE = 20;
const BUTTON = { width: 150, height: 40 };
const FONT_SIZE = 20;

const BACKDROP = new Color(0, 0, 0, 191);
const FILL = new Color(200, 200, 200);
const HINT = new Color(128, 128, 128);
const PRESSED = new Color(0, 255, 0);

/** Draws the checker panel and its dialogs straight onto the canvas, without prefabs. */
export class MCPanelCreator implements IMCPanel {
  nodePanel: Node | null = null;
  nodeContainer: Node | null = null;
  items: MCItem[] = [];
  rects = new ReferenceRects();

  show(items: readonly PanelItem[]): void {
    const canvas = getNodeCanvas();
    if (!canvas) return;
    const panel = addOnTop(canvas, canvas.contentSize, 'MCPanel');
    addFillerSprite(panel, BACKDROP);
    // Keeps touches from the game that lies below the panel.
    panel.swallowsTouches = true;
    const container = addNode(panel, canvas.contentSize, 0, 0, 'container');
    // With the anchor at the upper left, x counts to the right and y is negative downwards, as
    // doLayout assumes.
    container.setAnchorPoint(0, 1);
    panel.addComponent(ScrollView).content = container;
    this.nodePanel = panel;
    // createItemByData reads this container, so it has to be set before the items are made.
    this.nodeContainer = container;
    this.items = items.map((item) => this.createItemByData(item));
    this.doLayout();
  }

  close(): void {
    this.nodePanel?.destroy();
    this.nodePanel = null;
    this.nodeContainer = null;
    this.items = [];
  }

  /**
   * Where several items share a name, the first one wins.
   */
  getItemByName(name: string): MCItem | undefined {
    return this.items.find((item) => item.name === name);
  }

  getItemText(name: string): string {
    return this.getItemByName(name)?.text ?? '';
  }

  setItemText(name: string, text: string): void {
    const item = this.getItemByName(name);
    if (!item) return;
    item.setText(text);
    // A button has its label in a child node, so a look at the item's own node would miss it.
    const label = item.renderNode?.getComponentInChildren(Label);
    if (label) label.string = text;
    const box = item.renderNode?.getComponentInChildren(EditBox);
    if (box) box.string = text;
  }

  // ---- items ----

  createItemByData(data: PanelItem): MCItem {
    const item = new MCItem().initByData(data);
    const lineWidth = this.nodeContainer!.width - 2 * EDGE;
    // A line break gets no node and takes a full line, whatever size it was given.
    if (item.type === 'newLine') {
      item.width = lineWidth;
      item.height = LINE;
      return item;
    }
    // Sizes that were left out arrive as 0 and become 150 x 40 here; a labelArea takes the full
    // line and ignores its own.
    const size =
      item.type === 'labelArea'
        ? { width: lineWidth, height: LINE }
        : { width: item.width || BUTTON.width, height: item.height || BUTTON.height };
    const node = addNode(
      this.nodeContainer!,
      size,
      0,
      0,
      item.name || (item.type === 'button' ? item.text : ''),
    );
    item.renderNode = node;
    if (item.type === 'button') this.#fillButton(node, item);
    else if (item.type === 'inputBox') this.#fillInputBox(node, item);
    else {
      const overflow = item.type === 'label' ? 'none' : 'resizeHeight';
      addText(node, item.text, Color.WHITE, { fontSize: FONT_SIZE, horizontalAlign: 'left', overflow });
    }
    const measure = () => {
      item.width = node.width;
      item.height = node.height;
    };
    measure();
    node.on('size-changed', () => {
      measure();
      this.onItemNodeResize();
    });
    return item;
  }

  #fillButton(node: Node, item: MCItem): void {
    addFillerSprite(node, FILL);
    const label = addNode(node, { width: node.width - GAP, height: node.height }, 0, 0, 'text');
    addText(label, item.text, Color.BLACK, { fontSize: FONT_SIZE, wrap: false });
    const touched = (phase: TouchPhase, event: Touch) => {
      if (phase === 'began') label.color = PRESSED;
      else if (phase !== 'moved') label.color = Color.BLACK;
      // A drag that ends takes the green colour away again but runs nothing, as only a tap counts.
      if (event.isTap) item.triggerOnClick();
    };
    // Without swallowing, the scroll view hears the touch as well, and a drag that starts on a
    // button can move the panel.
    registerTouchHandler(node, touched, { bSwallow: false });
  }

  /** Shows its hint until the tester types, whatever text the item has. */
  #fillInputBox(node: Node, item: MCItem): void {
    addFillerSprite(node, FILL);
    const box = addNode(node, node.contentSize, 0, 0, 'box').addComponent(EditBox);
    box.fontSize = FONT_SIZE;
    box.fontColor = Color.BLACK;
    box.placeholder = '<<输入框>>';
    box.placeholderColor = HINT;
    box.padding = GAP;
    box.node.on('text-changed', () => item.setText(box.string));
  }

  onItemNodeResize(): void {
    this.doLayout();
  }

  /** Places the items in rows, from the upper left of the panel. */
  doLayout(): void {
    const { nodePanel: panel, nodeContainer: container } = this;
    if (!panel || !container) return;
    const limit = panel.width - 2 * EDGE;
    let [x, top, height] = [EDGE, EDGE, 0];
    let row: MCItem[] = [];
    // The height of a row is known only at its end, so y is set then, with each item centred on
    // the tallest. A row that begins at 78 and is 80 high gets y = -(78 + 40) = -118.
    const endRow = () => {
      for (const { renderNode } of row) if (renderNode) renderNode.y = -(top + height / 2);
    };
    for (const item of this.items) {
      // A line break is as wide as the limit and x is at least 10, so it wraps from any place.
      // After it x lies past the limit, so the next item wraps, too.
      if (x + item.width > limit) {
        endRow();
        top += height + GAP;
        [x, height, row] = [EDGE, 0, []];
      }
      height = Math.max(height, item.height);
      row.push(item);
      if (item.renderNode) item.renderNode.x = x + item.width / 2;
      x += item.width + GAP;
    }
    // The last row has no item after it that would end it.
    endRow();
    // A short list still fills the panel; a longer one makes the container higher than the panel,
    // which gives the scroll view its way.
    container.height = Math.max(panel.height, top + height + EDGE);
  }

  // ---- dialogs ----

  showMsgTip(text: string): void {
    const canvas = getNodeCanvas();
    if (!canvas) return;
    const strip = addOnTop(canvas, { width: canvas.width, height: LINE }, 'MCTip');
    strip.y = canvas.height / 4;
    addFillerSprite(strip, BACKDROP);
    const node = addNode(strip, { width: canvas.width - 2 * EDGE, height: LINE });
    const fit = () => strip.setContentSize(canvas.width, node.height + 2 * EDGE);
    // The text may wrap to more lines, so the strip follows its node: a text 60 high gives a strip
    // of 80.
    node.on('size-changed', fit);
    addText(node, text, Color.WHITE, { fontSize: FONT_SIZE, overflow: 'resizeHeight' });
    fit();
    strip.runAction(sequence(moveBy(1.5, { x: 0, y: 50 }), removeSelf()));
  }

  showPickerDialog<T>(
    title: string,
    entries: readonly PickerEntry<T>[],
    onPick: (value: T) => void,
    bKeepOpen = false,
  ): void {
    showPicker(title, entries, onPick, bKeepOpen);
  }

  showPromptDialog(
    title: string,
    content: string,
    btnTexts: readonly string[],
    callbacks: readonly PromptCallback[],
  ): void {
    // The prompt and the privacy dialog share one way of drawing and differ only in this first
    // argument.
    showPrompt(PROMPT, title, content, btnTexts, callbacks);
  }

  showPrivacyDialog(
    title: string,
    content: string,
    btnTexts: readonly string[],
    callbacks: readonly PromptCallback[],
  ): void {
    showPrompt(PRIVACY, title, content, btnTexts, callbacks);
  }

  // ---- reference rectangles ----

  showReferenceRect(...place: Parameters<IMCPanel['showReferenceRect']>): void {
    console.debug('MCPanelCreator.showReferenceRect', ...place);
    this.rects.show(...place);
  }
  showReferenceRectFromViewPoint(...place: Parameters<IMCPanel['showReferenceRectFromViewPoint']>): void {
    console.debug('MCPanelCreator.showReferenceRectFromViewPoint', ...place);
    this.rects.showFromViewPoint(...place);
  }
  hideReferenceRect(name: string): void {
    console.debug('MCPanelCreator.hideReferenceRect', name);
    this.rects.hide(name);
  }
  hideAllReferenceRects(): void {
    console.debug('MCPanelCreator.hideAllReferenceRects');
    this.rects.hideAll();
  }
}
