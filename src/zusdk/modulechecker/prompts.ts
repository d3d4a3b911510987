/*
 * Builds modal dialogs from plain nodes: a shade over the canvas, on it a box with a title,
 * content and a row of buttons. `showPrompt` does the shared work and asks a `Kind` for the size
 * and the content node. A `Watcher` on the shade calls back when the shade goes, and the prompt is
 * then made again with the same arguments. Closing by a button clears that callback first, so the
 * dialog ends for good.
 */
import { Color, type Size } from '#engine/math';
import type { Node } from '#engine/scene/Node';
import { Mask } from '#engine/ui/Mask';
import { ScrollView } from '#engine/ui/ScrollView';
import { ZuTimer } from '../utils/ZuTimer';
import {
  addBackground,
  addFillerSprite,
  addNode,
  addOnTop,
  addText,
  getNodeCanvas,
  registerTouchHandler,
} from './nodes';
import type { PromptCallback } from './types';
import { Watcher } from './Watcher';

/** Seconds after which a prompt comes again that has disappeared without an answer. */
const RETRY = 0.1;
const BUTTON = { width: 160, height: 56 };
const BUTTON_GAP = 30;

const SHADE = new Color(0, 0, 0, 127);
const TITLE = new Color(38, 38, 38);
const CONTENT = new Color(96, 96, 96);

/**
 * Holds what differs between the two dialogs. `name` only goes into log messages.
 */
interface Kind {
  name: 'showPromptDialog' | 'showPrivacyDialog';
  sizeOn(canvas: Size): Size;
  addContent(dialog: Node, text: string): void;
}

/** A small dialog for a few sentences. */
export const PROMPT: Kind = {
  name: 'showPromptDialog',
  sizeOn: () => ({ width: 460, height: 320 }),
  addContent(dialog, text) {
    const node = addNode(dialog, { width: 410, height: 160 }, 0, 5, 'content');
    addText(node, text || '内容', CONTENT, { fontSize: 24 });
  },
};

/** A large dialog that scrolls, for a text of any length. */
export const PRIVACY: Kind = {
  name: 'showPrivacyDialog',
  sizeOn({ width, height }) {
    // A canvas 900 wide and 600 high has a share of about 420, below 500, so the box takes 600 -
    // 160 = 440. At a height of 1000 the share of 700 is used. The width is 720 here and stops at
    // 800.
    const share = height * 0.7;
    return { width: Math.min(width * 0.8, 800), height: share < 500 ? height - 160 : share };
  },
  addContent(dialog, text) {
    const { width, height } = dialog;
    const view = addNode(dialog, { width: width - 50, height: height - 160 }, 0, 6, 'content');
    view.addComponent(Mask);
    view.swallowsTouches = true;
    // Starts without height because the text sets it through `resizeHeight`. The anchor at the top
    // edge lets a longer text grow downwards.
    const node = addNode(view, { width: view.width, height: 0 });
    node.setAnchorPoint(0.5, 1);
    addText(node, text, Color.BLACK, {
      ...({ fontSize: 20, lineHeight: 26, overflow: 'resizeHeight' } as const),
      ...({ horizontalAlign: 'left', verticalAlign: 'top' } as const),
    });
    view.addComponent(ScrollView).content = node;
  },
};

/** Stays until one of its buttons has been tapped, even when the scene changes. */
export const showPrompt = (
  kind: Kind,
  title: string,
  content: string,
  btnTexts: readonly string[],
  callbacks: readonly PromptCallback[],
): void => {
  const again = () => ZuTimer.callLater(RETRY, () => showPrompt(kind, title, content, btnTexts, callbacks));
  const canvas = getNodeCanvas();
  if (!canvas) {
    console.warn(`MCPanelCreator.${kind.name} nodeCanvas not found!`);
    again();
    return;
  }
  const shadow = addOnTop(canvas, canvas.contentSize, 'MCPrompt');
  addFillerSprite(shadow, SHADE);
  // A tap beside the dialog is only logged and closes nothing.
  registerTouchHandler(shadow, (_phase, event) => {
    if (event.isTap) console.debug('click bg');
  });
  const watcher = shadow.addComponent(Watcher);
  watcher.onGone = () => {
    console.debug(`MCPanelCreator.${kind.name} nodeShadow被意外销毁，0.1秒后尝试重新创建提示`);
    again();
  };
  const close = () => {
    // Must come before `destroy`, or the watcher would take the closing for a loss and bring the
    // prompt back.
    watcher.onGone = null;
    shadow.destroy();
  };

  const { width, height } = kind.sizeOn(canvas);
  const dialog = addNode(shadow, { width, height }, 0, 0, 'dialog');
  addBackground(dialog, 'bg_01', `MCPanelCreator.${kind.name} nodeDialogBg load sprite error`);
  registerTouchHandler(dialog);
  const titleNode = addNode(dialog, { width: width - 10, height: 40 }, 0, height / 2 - 45, 'title');
  addText(titleNode, title || '标题', TITLE, { fontSize: 32, lineHeight: 40, wrap: false });
  kind.addContent(dialog, content);

  const step = BUTTON.width + BUTTON_GAP;
  btnTexts.forEach((text, i) => {
    // Centres the row. With a step of 190, two buttons sit at -95 and 95, three at -190, 0 and
    // 190.
    const x = (i - (btnTexts.length - 1) / 2) * step;
    const button = addNode(dialog, BUTTON, x, -height / 2 + 50, `button${i}`);
    addBackground(button, 'btn_01', `MCPanelCreator.${kind.name} nodeButtonBg load sprite error`);
    const label = addNode(button, { width: 150, height: 46 }, 0, 2, 'text');
    addText(label, text || `按钮${i + 1}`, Color.WHITE, { fontSize: 30, lineHeight: 40, wrap: false });
    registerTouchHandler(button, (phase, event) => {
      if (phase === 'began') button.scale = 1.1;
      else if (phase !== 'moved') button.scale = 1;
      // A missing callback gives undefined and so closes the prompt; a truthy result keeps it open
      // for another tap.
      if (event.isTap && !callbacks[i]?.()) close();
    });
  });
};
