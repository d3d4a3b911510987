/*
 * Watches taps in the two upper corners of the screen and opens a hidden tester panel once they
 * spell the configured code. Touches are caught on the scene's canvas ahead of the nodes below and
 * turned into letters; a full match collects items over the event bus and shows them. One panel
 * object, made on first use, also serves the tips, dialogs and reference rectangles. Notes for the
 * tester are kept by key and drawn on one blinking label, which is built anew, like the touch
 * listeners, for each launched scene.
 */
import { fadeTo, repeatForever, sequence } from '#engine/action';
import type { Touch } from '#engine/input/touch';
import { Color } from '#engine/math';
import { HIGHEST_Z, Node } from '#engine/scene/Node';
import { world } from '#engine/scene/world';
import { Label } from '#engine/ui/Label';
import { ZuEventDispatcher } from '../events/ZuEventDispatcher';
import { MCPanelCreator } from '../modulechecker/MCPanelCreator';
import type { IMCPanel, PanelItem, PickerEntry, PromptCallback } from '../modulechecker/types';
import { ZuTools } from '../utils/ZuTools';
import { ZuConfig } from './ZuConfig';
import { ZuConsts } from './ZuConsts';

type Rect = Parameters<IMCPanel['showReferenceRect']>;
type Corner = 'l' | 'r';

/** The two upper corners in which the tap code is entered. */
const CORNER = { width: 100, height: 200 };
/** Seconds between two taps of the code. */
const LONGEST_PAUSE = 2;

const newLine: PanelItem = { type: 'newLine' };

/** The hidden panel for testers, its dialogs and the notes over the game. */
export class ZuModuleCheckerManager {
  inputCode = '';
  lastInputTime = 0;
  /**
   * A known key that is set again keeps its place, so the lines do not change order.
   */
  debugInfos = new Map<string, string>();
  debugInfoRenderNode: Node | null = null;
  panel: IMCPanel | null = null;
  /** The latest touch is part of the tap code: the game does not hear it. */
  #bEntering = false;

  init(): void {
    this.registerTouchListener();
    this.refreshDebugInfo();
    // A new scene has another canvas, so the listeners must be added again. The old label belonged
    // to the former scene: dropping the reference makes the refresh build a new one instead of
    // writing to it.
    world.events.on('scene-launched', () => {
      this.registerTouchListener();
      this.debugInfoRenderNode = null;
      this.refreshDebugInfo();
    });
  }

  // ---- the tap code ----

  registerTouchListener(): void {
    const canvas = world.scene?.getChildByName('Canvas');
    if (!canvas) return;
    // ahead of whatever lies under the finger
    canvas.on(
      'touch-start',
      (touch: Touch) => {
        const { x, y } = touch.location;
        const { width, height } = canvas;
        // On a canvas 576 wide and 1024 high, the corners span y 824 to 1024, with x 0 to 100 on
        // the left and 476 to 576 on the right.
        const bUp = y >= height - CORNER.height && y <= height;
        if (bUp && x >= 0 && x <= CORNER.width) this.onTouchSpecialArea('l');
        else if (bUp && x >= width - CORNER.width && x <= width) this.onTouchSpecialArea('r');
        else this.onTouchSpecialArea(null);
        // Asked after the calls above, since they decide it for this very touch.
        if (this.#bEntering) touch.stopPropagation();
      },
      this,
      true,
    );
    const ended = () => {
      const data = { lastTouchScreenEnd: ZuTools.time() };
      ZuEventDispatcher.getInstance().dispatch(ZuConsts.CMD_SDK_TOUCH_SCREEN_END, data);
    };
    canvas.on('touch-end', ended, this, true);
  }

  /** null: a touch elsewhere. */
  onTouchSpecialArea(corner: Corner | null): void {
    const now = ZuTools.time();
    this.#bEntering = false;
    // A gap of exactly 2 s is already too long. Tested before the new letter is added, so a late
    // tap begins a new code instead of being lost.
    if (this.inputCode && now - this.lastInputTime >= LONGEST_PAUSE) {
      console.debug('ZuModuleCheckerManager inputCode: touch gap is too long time, cancel.');
      this.inputCode = '';
    }
    if (!corner) {
      if (this.inputCode) console.debug('ZuModuleCheckerManager inputCode: touch invalid area, cancel.');
      this.inputCode = '';
      return;
    }
    // Wrong letters stay in, as the whole text must equal the code: l followed by rrrrlrrr gives
    // lrrrrlrrr and opens nothing.
    this.inputCode += corner;
    this.lastInputTime = now;
    // Read at each corner tap, so a changed setting holds at once. Without one the code is "",
    // which the text, now at least one letter long, can't equal.
    const code = String(ZuConfig.get('s_sdk_module_checker_tap_code') ?? '');
    // not yet while only one corner has been touched: that may still be play
    this.#bEntering = code.startsWith(this.inputCode) && new Set(this.inputCode).size > 1;
    if (this.inputCode !== code) return;
    this.inputCode = '';
    this.showPanel([...this.moreGameAbTestConfig(), ...this.collectionConfig()]);
  }

  moreGameAbTestConfig(): PanelItem[] {
    const { CMD_SDK_COLLECTION_MODULE_CHECKER_MORE_GAME_AB_TEST_CONFIG: command } = ZuConsts;
    return ZuEventDispatcher.getInstance().dispatchWithReturn(command, {}) ?? [];
  }
  collectionConfig(): PanelItem[] {
    const { CMD_SDK_COLLECTION_MODULE_CHECKER_CONFIG: command } = ZuConsts;
    return ZuEventDispatcher.getInstance().dispatchWithReturn(command, {}) ?? [];
  }

  // ---- the panel ----

  showPanel(items: readonly PanelItem[] = []): void {
    this.closePanel();
    this.getOrCreatePanel().show([
      ...[newLine, newLine],
      { type: 'label', text: '小游戏模块调试器' },
      { type: 'button', text: '关闭', onClick: () => this.closePanel() },
      ...[newLine, ...items, newLine, newLine, newLine],
    ]);
  }
  closePanel(): void {
    this.panel?.close();
  }
  getItemText(name: string): string | undefined {
    return this.panel?.getItemText(name);
  }
  setItemText(name: string, text: string): void {
    this.panel?.setItemText(name, text);
  }

  getOrCreatePanel(): IMCPanel {
    this.panel ??= new MCPanelCreator();
    return this.panel;
  }

  // ---- dialogs ----

  showMsgTip(text: string): void {
    this.getOrCreatePanel().showMsgTip(text);
  }
  alertPrompt(title: string, content: string, btnText: string, callback?: PromptCallback): void {
    this.getOrCreatePanel().showPromptDialog(title, content, [btnText], [callback]);
  }
  alertPrompt2(
    title: string,
    content: string,
    btnText1: string,
    btnText2: string,
    callback1?: PromptCallback,
    callback2?: PromptCallback,
  ): void {
    this.getOrCreatePanel().showPromptDialog(title, content, [btnText1, btnText2], [callback1, callback2]);
  }
  alertPrivacy(
    title: string,
    content: string,
    btnTexts: readonly string[],
    callbacks: readonly PromptCallback[],
  ): void {
    this.getOrCreatePanel().showPrivacyDialog(title, content, btnTexts, callbacks);
  }
  showPickerDialog<T>(
    title: string,
    entries: readonly PickerEntry<T>[],
    onPick: (value: T) => void,
    bKeepOpen = false,
  ): void {
    this.getOrCreatePanel().showPickerDialog(title, entries, onPick, bKeepOpen);
  }
  /** A long text in pieces; a tap on one shows it alone. */
  showBigTextWithPickerDialog(title: string, text: string, chunkLength: number): void {
    const entries: PickerEntry<string>[] = [];
    // 100 letters with a length of 40 give 0 to 40, 40 to 80 and 80 to 100. The length must be
    // above 0, or the loop would not end; an empty text gives no rows.
    for (let at = 0; at < text.length; at += chunkLength) {
      const piece = text.slice(at, at + chunkLength);
      entries.push({ text: piece, value: piece });
    }
    this.showPickerDialog(title, entries, (piece) => this.alertPrompt('完整内容', piece, '好的'), true);
  }

  // ---- notes over the game ----

  addDebugInfo(key: string, text: string): void {
    this.debugInfos.set(key, text);
    this.refreshDebugInfo();
  }
  removeDebugInfo(key: string): void {
    this.debugInfos.delete(key);
    this.refreshDebugInfo();
  }

  refreshDebugInfo(): void {
    if (!this.debugInfos.size) {
      this.debugInfoRenderNode?.destroy();
      this.debugInfoRenderNode = null;
      return;
    }
    // Without a canvas the texts just stay in the map; the refresh after the next scene launch
    // draws them.
    const canvas = world.scene?.getChildByName('Canvas');
    if (!this.debugInfoRenderNode && canvas) this.debugInfoRenderNode = makeNotes(canvas);
    const label = this.debugInfoRenderNode?.getComponent(Label);
    if (label) label.string = [...this.debugInfos.values()].join('\n');
  }

  // ---- reference rectangles ----

  showReferenceRect(...rect: Rect): void {
    this.getOrCreatePanel().showReferenceRect(...rect);
  }
  showReferenceRectFromViewPoint(...rect: Rect): void {
    this.getOrCreatePanel().showReferenceRectFromViewPoint(...rect);
  }
  hideReferenceRect(name: string): void {
    this.getOrCreatePanel().hideReferenceRect(name);
  }
  hideAllReferenceRects(): void {
    this.getOrCreatePanel().hideAllReferenceRects();
  }
}

/** Hangs down from the middle of the screen and blinks, over the game but below the panel and its dialogs. */
const makeNotes = (canvas: Node): Node => {
  const node = new Node('debugInfo');
  // Anchored at the top edge with a height of 0: the label sets its own height, so more lines grow
  // downwards.
  node.setAnchorPoint(0.5, 1);
  node.setContentSize(canvas.width - 10, 0);
  node.color = new Color(255, 0, 0);
  node.addComponent(Label).overflow = 'resizeHeight';
  canvas.addChild(node, HIGHEST_Z - 1);
  // Fades to 63 of 255, about a quarter, and back, one second each way.
  node.runAction(repeatForever(sequence(fadeTo(1, 63), fadeTo(1, 255))));
  return node;
};
