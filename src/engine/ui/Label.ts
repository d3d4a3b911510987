import type { Drawer, DrawLabel, DrawNode, TextStyle } from '../draw';
import type { Node } from '../scene/Node';
import { layoutText, type TextLayout } from '../text/layout';
import { type Paint, toColor } from './color';
import { LabelOutline } from './LabelOutline';
import { Painted } from './Painted';

export interface LabelSpan {
  text: string;
  /** The node's colour when left out. */
  color?: Paint;
}

export interface LabelDrop {
  x: number;
  y: number;
  color: Paint;
}

type Overflow = 'none' | 'resizeHeight' | 'shrink' | 'clamp';

/** A text. Its size is known as soon as it is set; the node is resized and sends "size-changed". */
export class Label extends Painted<DrawLabel> {
  #string = '';
  #spans: LabelSpan[] | null = null;
  #font = 'text';
  #weight = 500;
  #fontSize = 24;
  #lineHeight = 0;
  #horizontal: 'left' | 'center' | 'right' = 'center';
  #vertical: 'top' | 'center' | 'bottom' = 'center';
  #overflow: Overflow = 'none';
  #wrap = true;
  #minScale = 0.8;
  #drop: LabelDrop | null = null;
  #layout: TextLayout | null = null;
  /** True while the label itself resizes its node. */
  #sizing = false;
  /** The size that others gave the node: the box for every mode except 'none'. */
  #given = { width: 0, height: 0 };

  get string(): string {
    return this.#string;
  }
  set string(text: string) {
    const next = String(text ?? '');
    if (next === this.#string && !this.#spans) return;
    this.#string = next;
    if (this.#spans) this.spans = null;
    else this.#refresh();
  }

  /** The text in several colours. Setting one of `spans` and `string` replaces the other. */
  get spans(): LabelSpan[] | null {
    return this.#spans;
  }
  set spans(spans: LabelSpan[] | null) {
    this.#spans = spans;
    if (spans) this.#string = spans.map((span) => span.text).join('');
    this.#refresh();
  }

  /** A font list: "title" for headings, buttons and numbers, "text" for sentences and names. */
  get font(): string {
    return this.#font;
  }
  set font(font: string) {
    this.#font = font;
    this.#refresh();
  }

  get weight(): number {
    return this.#weight;
  }
  set weight(weight: number) {
    this.#weight = weight;
    this.#refresh();
  }

  get fontSize(): number {
    return this.#fontSize;
  }
  set fontSize(size: number) {
    this.#fontSize = size;
    this.#refresh();
  }

  /** 0: 1.45 x the font size. */
  get lineHeight(): number {
    return this.#lineHeight;
  }
  set lineHeight(height: number) {
    this.#lineHeight = height;
    this.#refresh();
  }

  get horizontalAlign(): 'left' | 'center' | 'right' {
    return this.#horizontal;
  }
  set horizontalAlign(align: 'left' | 'center' | 'right') {
    this.#horizontal = align;
    this.#refresh();
  }

  get verticalAlign(): 'top' | 'center' | 'bottom' {
    return this.#vertical;
  }
  set verticalAlign(align: 'top' | 'center' | 'bottom') {
    this.#vertical = align;
    this.#refresh();
  }

  /**
   * 'none': the node is as large as the text. 'resizeHeight': it keeps its width and gets as high as its lines.
   * 'shrink': it keeps its size, the text gets smaller down to `minScale` and is then cut. 'clamp': it is cut at once.
   */
  get overflow(): Overflow {
    return this.#overflow;
  }
  set overflow(overflow: Overflow) {
    this.#overflow = overflow;
    if (overflow !== 'none') this.#resize(this.#given.width, this.#given.height);
    this.#refresh();
  }

  /** Whether lines break at the node's width; with overflow 'none' they never do. */
  get wrap(): boolean {
    return this.#wrap;
  }
  set wrap(on: boolean) {
    this.#wrap = on;
    this.#refresh();
  }

  get minScale(): number {
    return this.#minScale;
  }
  set minScale(scale: number) {
    this.#minScale = scale;
    this.#refresh();
  }

  /** A copy below the text, x to the right and y upwards. */
  get drop(): LabelDrop | null {
    return this.#drop;
  }
  set drop(drop: LabelDrop | null) {
    this.#drop = drop;
    this.#draw();
  }

  /** The font size after shrinking. */
  get shownSize(): number {
    return this.#layout?.size ?? this.#fontSize;
  }

  override attach(node: Node): void {
    super.attach(node);
    this.#given = node.contentSize;
    node.on('size-changed', this.#sized, this);
  }

  override tearDown(): void {
    this.node.off('size-changed', undefined, this);
    super.tearDown();
  }

  protected override make(drawer: Drawer, on: DrawNode): DrawLabel {
    this.node.on('outline-changed', this.#draw, this);
    return drawer.label(on);
  }

  protected override paint(): void {
    this.#draw();
  }

  protected override placed(): void {
    super.placed();
    this.#draw();
  }

  override onDestroy(): void {
    this.node.off('outline-changed', undefined, this);
    super.onDestroy();
  }

  #sized(): void {
    if (this.#sizing) return;
    this.#given = this.node.contentSize;
    // somebody wants this size, whatever the text needs
    this.#refresh(this.#overflow !== 'none');
  }

  #resize(width: number, height: number): void {
    this.#sizing = true;
    this.node.setContentSize(width, height);
    this.#sizing = false;
  }

  /** Lays the text out again. `fit`: the node takes the size that the text needs, where its mode says so. */
  #refresh(fit = true): void {
    const { width, height } = this.node.contentSize;
    const free = this.#overflow === 'none';
    const fixed = this.#overflow === 'shrink' || this.#overflow === 'clamp';
    const spans = this.#spans?.map(({ text, color }) => ({
      text,
      color: color ? toColor(color) : undefined,
    }));
    this.#layout = layoutText(spans ?? [{ text: this.#string }], {
      font: this.#font,
      weight: this.#weight,
      size: this.#fontSize,
      lineHeight: this.#lineHeight,
      horizontal: this.#horizontal,
      vertical: this.#vertical,
      width: free && fit ? 0 : width,
      height: fixed || !fit ? height : 0,
      wrap: this.#wrap && !free,
      minScale: fixed ? (this.#overflow === 'shrink' ? this.#minScale : 1) : null,
    });
    if (fit && !fixed) this.#resize(this.#layout.width, this.#layout.height);
    this.#draw();
  }

  #draw(): void {
    const { drawing, node } = this;
    if (!drawing || !this.#layout) return;
    const { x, y } = node.box;
    const runs = this.#layout.runs.map((run) => ({ ...run, x: run.x + x, y: run.y + y }));
    drawing.runs(runs, this.#style());
  }

  #style(): TextStyle {
    const style: TextStyle = { font: this.#font, weight: this.#weight, size: this.shownSize };
    const outline = this.node.getComponent(LabelOutline);
    if (outline?.enabled && outline.width)
      style.outline = { color: toColor(outline.color), width: outline.width };
    if (this.#drop) style.drop = { ...this.#drop, color: toColor(this.#drop.color) };
    return style;
  }
}
