import type { SpriteFrame } from '../assets/types';
import type { Drawer, DrawNode, DrawSprite, Side } from '../draw';
import { Painted } from './Painted';

type Insets = [top: number, right: number, bottom: number, left: number];

/** A picture that fills its node. */
export class Sprite extends Painted<DrawSprite> {
  #frame: SpriteFrame | null = null;
  #sizeMode: 'custom' | 'raw' | 'trimmed' = 'custom';
  #mode: 'simple' | 'sliced' | 'filled' | null = null;
  #insets: Insets | null = null;
  #fillType: 'horizontal' | 'vertical' | 'radial' = 'horizontal';
  #fillStart = 0;
  #fillRange = 1;
  #fillCenter: [number, number] = [0.5, 0.5];
  #beyond: readonly Side[] = [];
  #additive = false;

  get spriteFrame(): SpriteFrame | null {
    return this.#frame;
  }
  set spriteFrame(frame: SpriteFrame | null) {
    this.#frame = frame;
    this.showing(frame ? [frame.texture] : []);
    this.#fit();
    this.#showFrame();
  }

  /** 'custom': the node keeps its size; 'raw': it takes the picture's; 'trimmed': that size without transparent edges. */
  get sizeMode(): 'custom' | 'raw' | 'trimmed' {
    return this.#sizeMode;
  }
  set sizeMode(mode: 'custom' | 'raw' | 'trimmed') {
    this.#sizeMode = mode;
    this.#fit();
    this.#showFrame();
  }

  /** Unless set, 'sliced' for pictures with slices and 'simple' for all others. */
  get mode(): 'simple' | 'sliced' | 'filled' {
    return this.#mode ?? (this.#insets || this.#frame?.slice ? 'sliced' : 'simple');
  }
  set mode(mode: 'simple' | 'sliced' | 'filled') {
    this.#mode = mode;
    this.#showShape();
  }

  /** Nine-slice insets that replace the picture's own. */
  get insets(): Insets | null {
    return this.#insets;
  }
  set insets(insets: Insets | null) {
    this.#insets = insets;
    this.#showShape();
  }

  get fillType(): 'horizontal' | 'vertical' | 'radial' {
    return this.#fillType;
  }
  set fillType(type: 'horizontal' | 'vertical' | 'radial') {
    this.#fillType = type;
    this.#showShape();
  }

  /** Where the visible share begins, 0 to 1: from the left, from below, or counter-clockwise from the right. */
  get fillStart(): number {
    return this.#fillStart;
  }
  set fillStart(start: number) {
    this.#fillStart = start;
    this.#showShape();
  }

  /** The visible share; negative values run the other way. */
  get fillRange(): number {
    return this.#fillRange;
  }
  set fillRange(range: number) {
    this.#fillRange = Math.min(1, Math.max(-1, range));
    this.#showShape();
  }

  /** Centre of a radial fill: (0, 0) is the lower left corner, (1, 1) the upper right one. */
  get fillCenter(): [number, number] {
    return this.#fillCenter;
  }
  set fillCenter(center: [number, number]) {
    this.#fillCenter = center;
    this.#showShape();
  }

  /**
   * The sides at which the picture goes on beyond its node, to the edge of the glass. Slices are drawn larger; a plain
   * picture is mirrored at its sides, and its last row goes on above and below.
   */
  get beyond(): readonly Side[] {
    return this.#beyond;
  }
  set beyond(sides: readonly Side[]) {
    this.#beyond = sides;
    this.drawing?.beyond(sides);
  }

  get additive(): boolean {
    return this.#additive;
  }
  set additive(on: boolean) {
    this.#additive = on;
    this.drawing?.blend(on);
  }

  protected override make(drawer: Drawer, on: DrawNode): DrawSprite {
    return drawer.sprite(on);
  }

  protected override paint(drawing: DrawSprite): void {
    this.#showFrame();
    if (this.#beyond.length) drawing.beyond(this.#beyond);
    if (this.#additive) drawing.blend(true);
  }

  #fit(): void {
    if (!this.#frame || this.#sizeMode === 'custom') return;
    const { width, height } = this.#shown()!.size;
    this.node.setContentSize(width, height);
  }

  #shown(): SpriteFrame | null {
    const frame = this.#frame;
    if (!frame || this.#sizeMode !== 'trimmed') return frame;
    const { scale } = frame.texture;
    const size = { width: frame.rect[2] / scale, height: frame.rect[3] / scale };
    return { ...frame, size, trim: { x: 0, y: 0 } };
  }

  #showFrame(): void {
    if (!this.drawing) return;
    this.drawing.frame(this.#shown());
    this.#showShape();
  }

  #showShape(): void {
    if (!this.drawing) return;
    const { mode: type } = this;
    this.drawing.slice(type === 'sliced' ? (this.#insets ?? this.#frame?.slice ?? null) : null);
    this.drawing.fill(
      type === 'filled'
        ? { type: this.#fillType, start: this.#fillStart, range: this.#fillRange, center: this.#fillCenter }
        : null,
    );
  }
}
