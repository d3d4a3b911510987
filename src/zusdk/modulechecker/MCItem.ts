/*
 * Holds the state of one panel item, filled by initByData, which puts defaults in place of missing
 * fields. setText and triggerOnClick pass what happens on to the item's optional listeners.
 */
import type { Node } from '#engine/scene/Node';
import type { PanelItem } from './types';

/** One item of the shown panel. */
export class MCItem {
  type: NonNullable<PanelItem['type']> = 'newLine';
  name = '';
  text = '';
  /** The size of its node, once there is one. */
  width = 0;
  height = 0;
  fOnClick?: () => void;
  fOnTextChanged?: (text: string) => void;
  renderNode: Node | null = null;

  initByData({ type, name, text, width, height, onClick, onTextChanged }: PanelItem): this {
    this.type = type ?? 'newLine';
    this.name = name ?? '';
    this.text = text ?? '';
    this.width = width ?? 0;
    this.height = height ?? 0;
    this.fOnClick = onClick;
    this.fOnTextChanged = onTextChanged;
    return this;
  }

  setText(text: string): void {
    // The text is stored first, so a listener that reads the item already finds the new one.
    this.text = text;
    this.fOnTextChanged?.(text);
  }

  triggerOnClick(): void {
    this.fOnClick?.();
  }
}
