import type { IMCPanel, PanelItem, PickerEntry, PromptCallback } from './types';

/** Draws nothing yet. */
export class MCPanelCreator implements IMCPanel {
  show(_items: readonly PanelItem[]): void {}
  close(): void {}
  getItemText(_name: string): string {
    return '';
  }
  setItemText(_name: string, _text: string): void {}
  showMsgTip(_text: string): void {}
  showPickerDialog<T>(
    _title: string,
    _entries: readonly PickerEntry<T>[],
    _onPick: (value: T) => void,
    _bKeepOpen = false,
  ): void {}
  showPromptDialog(
    _title: string,
    _content: string,
    _btnTexts: readonly string[],
    _callbacks: readonly PromptCallback[],
  ): void {}
  showPrivacyDialog(
    _title: string,
    _content: string,
    _btnTexts: readonly string[],
    _callbacks: readonly PromptCallback[],
  ): void {}
  showReferenceRect(
    _name: string,
    _x: number,
    _y: number,
    _width: number,
    _height: number,
    _anchorX = 0.5,
    _anchorY = 0.5,
  ): void {}
  showReferenceRectFromViewPoint(
    _name: string,
    _x: number,
    _y: number,
    _width: number,
    _height: number,
    _anchorX = 0.5,
    _anchorY = 0.5,
  ): void {}
  hideReferenceRect(_name: string): void {}
  hideAllReferenceRects(): void {}
}
