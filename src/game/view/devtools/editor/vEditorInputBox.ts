import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';

export interface InputBoxContext extends Context {
  title?: string;
  value?: number;
  /** How much a drag along the arrow changes for each pixel. */
  interval?: number;
  onValueChanged?: (value: number) => void;
}

const numberIn = (text: string): number => (text.trim() ? Number(text) : Number.NaN);

/** A number to type, or to change by dragging its arrow to the left or right. */
export class vEditorInputBox extends withPrefab(ViewBase, '_editor/vEditorInputBox') {
  static override waits = ['setValue'];

  declare context: InputBoxContext;
  value = 0;
  interval = 1;
  #from = 0;

  override onResourceLoaded(): void {
    const { title, value, interval } = this.context;
    if (title !== undefined) this.labelTitle.string = title;
    this.interval = interval ?? 1;
    this.setValue(value ?? 0, true);
    const { node } = this.editboxValue;
    node.on('text-changed', () => this.#onTyped());
    // what is no number gives way to the last one
    node.on('editing-ended', () => {
      this.editboxValue.string = `${this.value}`;
    });
    Tools.registerTouchHandler(this.nodeArrow, (event) => this.#onTouchArrow(event), true);
  }

  /** `bSilent`: nobody is told. */
  setValue(value: number, bSilent = false): void {
    this.value = value;
    // "0." is on its way to 0.5
    if (numberIn(this.editboxValue.string) !== value) this.editboxValue.string = `${value}`;
    if (!bSilent) this.context.onValueChanged?.(value);
  }

  #onTyped(): void {
    const value = numberIn(this.editboxValue.string);
    if (Number.isFinite(value)) this.setValue(value);
  }

  #onTouchArrow({ name, location, startLocation }: TouchLike): void {
    if (name === 'began') this.#from = this.value;
    if (name !== 'moved') return;
    const steps = Math.round(location.x - startLocation.x);
    // without the digits that fractions leave behind
    this.setValue(Number((this.#from + steps * this.interval).toFixed(4)));
  }
}
