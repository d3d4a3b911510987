import { MCPanelCreator } from '../modulechecker/MCPanelCreator';
import type { IMCPanel, PanelItem, PickerEntry, PromptCallback } from '../modulechecker/types';

type Rect = Parameters<IMCPanel['showReferenceRect']>;

/** The hidden panel for testers, its dialogs and the notes over the game. */
export class ZuModuleCheckerManager {
  debugInfos = new Map<string, string>();
  panel: IMCPanel | null = null;

  init(): void {}

  showPanel(items: readonly PanelItem[] = []): void {
    this.getOrCreatePanel().show(items);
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
  showBigTextWithPickerDialog(_title: string, _text: string, _chunkLength: number): void {}

  addDebugInfo(key: string, text: string): void {
    this.debugInfos.set(key, text);
  }
  removeDebugInfo(key: string): void {
    this.debugInfos.delete(key);
  }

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

  getOrCreatePanel(): IMCPanel {
    this.panel ??= new MCPanelCreator();
    return this.panel;
  }
}
