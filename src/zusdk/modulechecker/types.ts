/** One item of the checker panel, as a module describes it. */
export interface PanelItem {
  /** "newLine" when left out. */
  type?: 'newLine' | 'label' | 'labelArea' | 'button' | 'inputBox';
  /** `getItemText` and `setItemText` find the item by this name. */
  name?: string;
  text?: string;
  width?: number;
  height?: number;
  onClick?: () => void;
  onTextChanged?: (text: string) => void;
}

export interface PickerEntry<T = unknown> {
  text: string;
  value: T;
}

/** Keeps its prompt open when it returns true. */
export type PromptCallback = (() => unknown) | null | undefined;

/** Draws the checker panel and its dialogs. */
export interface IMCPanel {
  show(items: readonly PanelItem[]): void;
  close(): void;
  getItemText(name: string): string;
  setItemText(name: string, text: string): void;
  showMsgTip(text: string): void;
  showPickerDialog<T>(
    title: string,
    entries: readonly PickerEntry<T>[],
    onPick: (value: T) => void,
    bKeepOpen?: boolean,
  ): void;
  showPromptDialog(
    title: string,
    content: string,
    btnTexts: readonly string[],
    callbacks: readonly PromptCallback[],
  ): void;
  showPrivacyDialog(
    title: string,
    content: string,
    btnTexts: readonly string[],
    callbacks: readonly PromptCallback[],
  ): void;
  /** x and y are fractions of the screen, from its lower left. */
  showReferenceRect(
    name: string,
    x: number,
    y: number,
    width: number,
    height: number,
    anchorX?: number,
    anchorY?: number,
  ): void;
  /** x and y are pixels of the screen, from its upper left. */
  showReferenceRectFromViewPoint(
    name: string,
    x: number,
    y: number,
    width: number,
    height: number,
    anchorX?: number,
    anchorY?: number,
  ): void;
  hideReferenceRect(name: string): void;
  hideAllReferenceRects(): void;
}
