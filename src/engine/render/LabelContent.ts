/*
 * Shows a label's text as quads whose pictures come from the atlas. Changes to text, box, colour
 * or visibility are only stored and put the label on a shared waiting list; `drawTexts` draws what
 * waits there, once for each label. Drawing turns the runs into pieces, groups these by texture
 * and fills one `Quads` per texture. Pictures are given back to the atlas when the label is drawn
 * again or freed.
 */
import type { DrawLabel, DrawMaterial, TextRun, TextStyle } from '../draw';
import { Color, type Rect } from '../math';
import { fontFace, signWidth } from '../text/fonts';
import type { Atlas, Picture } from './atlas';
import type { NodeView } from './NodeView';
import { packColor, Quads } from './Quads';
import { screen } from './screen';
import { drawText, type Layer, styleKey } from './text';

/** Amounts, times and scores change often, so they are put together from characters that have been drawn once. */
const AMOUNT = /^[\d\s万亿/:+\-%.,x×Lv秒]+$/;

const waiting = new Set<LabelContent>();
const all = new Set<LabelContent>();
let atlas: Atlas | null = null;

/** Draws the texts that have changed; to be called before each frame. */
export const drawTexts = (on: Atlas): void => {
  atlas = on;
  for (const label of waiting) label.draw(on);
  waiting.clear();
};

/** After new fonts, another resolution or a lost context all texts are drawn again. */
export const refreshTexts = (): void => {
  // The pictures are dropped without `leave`, since the atlas is cleared as a whole right after;
  // the labels ask for new ones when they are next drawn.
  for (const label of all) label.forget();
  atlas?.clear();
};

interface Piece {
  picture: Picture;
  x: number;
  y: number;
  color: Color;
}

export class LabelContent implements DrawLabel {
  /** One for each texture that holds a part of the text. */
  readonly #parts: Quads[] = [];
  /**
   * One entry for each `get`, the same picture perhaps several times, so that `leave` is called as
   * often.
   */
  #pictures: Picture[] = [];
  #runs: TextRun[] = [];
  #style: TextStyle | null = null;
  #color = Color.WHITE;
  #box: Rect = { x: 0, y: 0, width: 0, height: 0 };
  #material: DrawMaterial | null = null;
  #shown = true;

  constructor(readonly view: NodeView) {
    all.add(this);
  }

  runs(runs: TextRun[], style: TextStyle): void {
    this.#runs = runs;
    this.#style = style;
    this.#wait();
  }

  box(rect: Rect): void {
    this.#box = rect;
    this.#wait();
  }

  tint(color: Color): void {
    this.#color = color;
    this.#wait();
  }

  visible(on: boolean): void {
    this.#shown = on;
    this.#wait();
  }

  /**
   * The text need not be drawn again: parts that exist get it now, later ones in `#addPart`.
   */
  material(material: DrawMaterial | null): void {
    this.#material = material;
    for (const quads of this.#parts) quads.setMaterial(material);
  }

  free(): void {
    this.#leave();
    all.delete(this);
    waiting.delete(this);
    for (const quads of this.#parts) this.view.drop(quads);
  }

  forget(): void {
    this.#pictures = [];
    this.#wait();
  }

  draw(on: Atlas): void {
    const before = this.#pictures;
    this.#pictures = [];
    const pieces = this.#shown && this.#style ? this.#pieces(on, this.#style) : [];
    // only now, so that the atlas keeps those that the new text has, too
    for (const picture of before) on.leave(picture);
    const textures = [...new Set(pieces.map((piece) => piece.picture.texture))];
    while (this.#parts.length < textures.length) this.#addPart();
    // Parts beyond the present textures stay for later use: `textures[i]` is undefined there, so
    // they get no pieces and are hidden.
    this.#parts.forEach((quads, i) => {
      const own = pieces.filter((piece) => piece.picture.texture === textures[i]);
      fill(quads, own);
      quads.shown = own.length > 0;
      quads.box = this.#box;
      if (own.length) quads.texture = own[0]!.picture.texture;
      quads.change();
    });
  }

  #pieces(on: Atlas, style: TextStyle): Piece[] {
    const isAmount = this.#runs.every((run) => AMOUNT.test(run.text));
    const runs = isAmount ? this.#runs.flatMap((run) => split(run, style)) : this.#runs;
    // with several runs all outlines lie below all letters: none covers its neighbour's
    const single = runs.length < 2;
    const layers: Layer[] = [];
    if (single && (style.drop || style.outline)) layers.push('under');
    if (!single && style.drop) layers.push('drop');
    if (!single && style.outline) layers.push('outline');
    layers.push('fill');

    const pieces: Piece[] = [];
    const scale = screen.resolution;
    for (const layer of layers) {
      const key = styleKey(style, layer, scale);
      for (const run of runs) {
        // A blank needs no picture; the signs after it keep their gap, as `split` has moved `x` on
        // already.
        if (!run.text.trim()) continue;
        const picture = on.get(key + run.text, () => drawText(run.text, style, layer, scale));
        this.#pictures.push(picture);
        // Only the letters take the colour of the run or the label; white leaves the other layers
        // as they were drawn.
        pieces.push({
          picture,
          x: run.x,
          y: run.y,
          color: layer === 'fill' ? (run.color ?? this.#color) : Color.WHITE,
        });
      }
    }
    return pieces;
  }

  #addPart(): void {
    const quads = new Quads(this.view, 0);
    quads.colors = new Uint32Array(0);
    quads.crisp = true;
    quads.setMaterial(this.#material);
    this.#parts.push(quads);
    this.view.add(quads);
  }

  #leave(): void {
    for (const picture of this.#pictures) atlas?.leave(picture);
    this.#pictures = [];
  }

  #wait(): void {
    waiting.add(this);
    screen.changed = true;
  }
}

/** A run for each character. */
const split = (run: TextRun, style: TextStyle): TextRun[] => {
  // `signWidth` counts for size 1: with size 20 and widths of 0.5, "123" at x 5 gives signs at 5,
  // 15 and 25.
  const face = fontFace(style.font, style.weight);
  let { x } = run;
  return Array.from(run.text, (text) => {
    const sign = { ...run, text, x };
    x += signWidth(face, text) * style.size;
    return sign;
  });
};

const fill = (quads: Quads, pieces: Piece[]): void => {
  // Must come before `put`: it may replace the arrays, and it empties quads left over from a
  // longer text.
  quads.reserve(pieces.length);
  pieces.forEach(({ picture, x, y, color }, i) => {
    // The picture is measured in its own pixels, `scale` of them to a unit, and y turns downwards:
    // y 30, top -8 and scale 2 give y0 = -30 - 4 = -34.
    const { left, top, width, height, scale, u0, v0, u1, v1 } = picture;
    const x0 = x + left / scale;
    const y0 = -y + top / scale;
    quads.put(i, x0, y0, x0 + width / scale, y0 + height / scale, u0, v0, u1, v1);
    quads.colors![i] = packColor(color);
  });
};
