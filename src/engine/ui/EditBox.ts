/*
 * Draws one line of text on the node and, while it is edited, lays a browser input over it. A tap
 * or `focus` opens the field; what is typed goes through `type` into the `string` setter, which
 * cleans the text, corrects the field and redraws with `#show`. `#editing` and `#field` are
 * separate because editing also runs without a field where there is no `document`. Enter, Escape,
 * lost focus and disabling all end in `blur`, which removes the field.
 */
import type { Drawer, DrawLabel, DrawNode } from '../draw';
import { keys } from '../input/keys';
import type { Touch } from '../input/touch';
import { families } from '../text/fonts';
import { layoutText } from '../text/layout';
import { type Paint, toColor } from './color';
import { Overlay } from './Overlay';
import { Painted } from './Painted';

/**
 * One line of text that the player edits: a tap puts a real input field over the node, so that every keyboard and
 * input method works. Its node sends "text-changed" for what the player has typed, "editing-began", "editing-return" and
 * "editing-ended".
 */
export class EditBox extends Painted<DrawLabel> {
  font = 'text';
  weight = 500;
  /** Empty space at both ends. */
  padding = 0;

  #string = '';
  #placeholder = '';
  #maxLength = 1024;
  #fontSize = 24;
  #fontColor: Paint = '#5B2A56';
  #placeholderColor: Paint = '#B894B4';
  #placeholderFontSize = 0;
  #editing = false;
  #field: Overlay | null = null;

  get string(): string {
    return this.#string;
  }
  set string(text: string) {
    this.#string = this.#allowed(String(text ?? ''));
    const input = this.#field?.element as HTMLInputElement | undefined;
    // Written only when cleaning changed the text, since assigning a value can move the caret.
    if (input && input.value !== this.#string) input.value = this.#string;
    this.#show();
  }

  /** Shown while the box is empty. */
  get placeholder(): string {
    return this.#placeholder;
  }
  set placeholder(text: string) {
    this.#placeholder = text;
    this.#show();
  }

  get maxLength(): number {
    return this.#maxLength;
  }
  set maxLength(length: number) {
    this.#maxLength = length;
    // Runs the old text through the setter again: a limit of 3 turns "abcde" into "abc", and
    // raising it later brings nothing back.
    this.string = this.#string;
  }

  get fontSize(): number {
    return this.#fontSize;
  }
  set fontSize(size: number) {
    this.#fontSize = size;
    this.#show();
  }

  get fontColor(): Paint {
    return this.#fontColor;
  }
  set fontColor(color: Paint) {
    this.#fontColor = color;
    this.#show();
  }

  get placeholderColor(): Paint {
    return this.#placeholderColor;
  }
  set placeholderColor(color: Paint) {
    this.#placeholderColor = color;
    this.#show();
  }

  /** 0: same as the text. */
  get placeholderFontSize(): number {
    return this.#placeholderFontSize;
  }
  set placeholderFontSize(size: number) {
    this.#placeholderFontSize = size;
    this.#show();
  }

  /** As if the player had typed it in place of the old text. */
  type(text: string): void {
    const before = this.#string;
    this.string = text;
    // Compared after cleaning, so typing past the limit sends nothing. Setting `string` directly
    // never sends the event.
    if (this.#string !== before) this.node.emit('text-changed', this);
  }

  focus(): void {
    if (this.#editing || !this.enabledInScene) return;
    this.#editing = true;
    keys.silent = true;
    if (typeof document !== 'undefined') this.#openField();
    // Must follow `#openField`: the drawn text is blanked only once `#field` is set.
    this.#show();
    this.node.emit('editing-began', this);
  }

  blur(): void {
    if (!this.#editing) return;
    // Cleared first, because removing a focused input may fire its blur event and call this again;
    // the second call then returns at once.
    this.#editing = false;
    keys.silent = false;
    const field = this.#field;
    this.#field = null;
    field?.remove();
    this.#show();
    this.node.emit('editing-ended', this);
  }

  /** The return key: done. */
  submit(): void {
    if (!this.#editing) return;
    // Sent while editing still runs, so "editing-return" comes before "editing-ended".
    this.node.emit('editing-return', this);
    this.blur();
  }

  override onLoad(): void {
    this.node.on('touch-end', this.#touchEnd, this);
  }

  override onDisable(): void {
    // The field belongs to the page, not the scene, so it has to be removed here.
    this.blur();
    super.onDisable();
  }

  protected override make(drawer: Drawer, on: DrawNode): DrawLabel {
    return drawer.label(on);
  }

  protected override paint(): void {
    this.#show();
  }

  protected override placed(): void {
    super.placed();
    // The runs are placed relative to the node's box, so a new size or anchor needs a new drawing.
    this.#show();
  }

  /** The node's colour belongs to its background. */
  protected override tinted(): void {}

  #allowed(text: string): string {
    // Breaks are joined before the cut, so "\r\n" counts as one character towards the limit.
    return text.replace(/[\r\n]+/g, ' ').slice(0, this.#maxLength);
  }

  #touchEnd(event: Touch): void {
    if (event.isClick()) this.focus();
  }

  #show(): void {
    const { drawing, node } = this;
    if (!drawing) return;
    const empty = !this.#string;
    // Blank while the field is open, or the text would show twice. An empty box takes the
    // placeholder's size unless that is 0. The width stays at least 1: a node 15 wide with padding
    // 10 would otherwise give -5.
    const { runs, size } = layoutText(
      [{ text: this.#editing && this.#field ? '' : this.#string || this.#placeholder }],
      {
        font: this.font,
        weight: this.weight,
        size: (empty && this.#placeholderFontSize) || this.#fontSize,
        lineHeight: 0,
        horizontal: 'left',
        vertical: 'center',
        width: Math.max(1, node.width - 2 * this.padding),
        height: node.height,
        wrap: false,
        minScale: 1,
      },
    );
    // Moves the runs from the layout's origin to the box: with box.x -100 and padding 10, a run at
    // 0 lands at -90.
    const { x, y } = node.box;
    const color = toColor(empty ? this.#placeholderColor : this.#fontColor);
    drawing.runs(
      runs.map((run) => ({ text: run.text, x: run.x + x + this.padding, y: run.y + y, color })),
      { font: this.font, weight: this.weight, size },
    );
  }

  #openField(): void {
    const input = document.createElement('input');
    input.type = 'text';
    input.value = this.#string;
    input.maxLength = this.#maxLength;
    input.autocomplete = 'off';
    input.spellcheck = false;
    // phones would capitalise and correct a redeem code
    input.autocapitalize = 'off';
    input.setAttribute('autocorrect', 'off');
    const { style } = input;
    style.cssText = 'margin:0;border:0;outline:0;background:none';
    style.fontFamily = families(this.font, this.weight);
    style.fontWeight = String(this.weight);
    const { r, g, b } = toColor(this.#fontColor);
    style.color = `rgb(${r} ${g} ${b})`;

    const typed = () => this.type(input.value);
    input.addEventListener('input', (event) => {
      // text that an input method is still composing doesn't count
      if (!(event as InputEvent).isComposing) typed();
    });
    // Takes the finished composition, whose input events were skipped above.
    input.addEventListener('compositionend', typed);
    input.addEventListener('keydown', (event) => {
      // During composition these keys belong to the input method, for instance to accept a
      // candidate.
      if (event.key === 'Enter' && !event.isComposing) this.submit();
      else if (event.key === 'Escape' && !event.isComposing) this.blur();
    });
    input.addEventListener('blur', () => this.blur());
    // The callback runs at once in the constructor and again in each draw phase: font size 24 at
    // scale 0.5 gives 12px.
    this.#field = new Overlay(input, this.node, (scale) => {
      style.fontSize = `${this.#fontSize * scale}px`;
      style.padding = `0 ${this.padding * scale}px`;
    });
    // Only after the overlay has put the input into the page, as a detached element can't take
    // focus.
    input.focus({ preventScroll: true });
  }
}
