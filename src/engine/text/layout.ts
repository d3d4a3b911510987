import type { TextRun } from '../draw';
import type { Color } from '../math';
import { type FontFace, fontFace, signWidth, splitSigns, splitWords } from './fonts';

export interface Span {
  text: string;
  color?: Color;
}

export interface TextBox {
  font: string;
  weight: number;
  size: number;
  /** 0: 1.45 x size. */
  lineHeight: number;
  horizontal: 'left' | 'center' | 'right';
  vertical: 'top' | 'center' | 'bottom';
  /** 0: as wide or high as the text. */
  width: number;
  height: number;
  wrap: boolean;
  /** Text that doesn't fit shrinks down to this share; null: it may overflow. */
  minScale: number | null;
}

export interface TextLayout {
  /** Measured from the lower left corner of the box. */
  runs: TextRun[];
  width: number;
  height: number;
  /** Font size after shrinking. */
  size: number;
}

interface Line {
  from: number;
  to: number;
  width: number;
  /** The line ends inside a word that is longer than the line. */
  torn?: boolean;
  /** "…" stands at its end. */
  cut?: boolean;
}

const LINE_HEIGHT = 1.45;
const ROUNDING = 1e-6;
const SHRINK_STEP = 0.04;

const NEVER_FIRST = new Set('，。！？、；：”’）》〉」』】〕…·～％,.!?;:)]}%');
const NEVER_LAST = new Set('“‘（《〈「『【〔([{');
/** Punctuation that may hang over the end of a full line. */
const HANGING = new Set('，。！？、；：”');

const isWide = (sign: string): boolean => sign.codePointAt(0)! >= 0x2e80;

/** Whether a line may end with `a` and the next one begin with `b`. */
const mayBreak = (a: string, b: string): boolean => {
  if (b === ' ' || NEVER_FIRST.has(b) || NEVER_LAST.has(a)) return false;
  return a === ' ' || isWide(a) || isWide(b);
};

/** Which signs begin a word. */
const wordStarts = (signs: readonly string[]): boolean[] =>
  splitWords(signs.join('')).flatMap((word) => splitSigns(word).map((_, i) => !i));

/** A text that is cut into lines. All widths are shares of the font size. */
class Measured {
  readonly signs: string[] = [];
  readonly colors: (Color | undefined)[] = [];
  readonly widths: number[];
  #starts: boolean[] | null = null;

  constructor(
    spans: readonly Span[],
    readonly face: FontFace,
  ) {
    for (const span of spans) {
      for (const sign of splitSigns(span.text)) {
        this.signs.push(sign);
        this.colors.push(span.color);
      }
    }
    this.widths = this.signs.map((sign) => (sign === '\n' ? 0 : signWidth(face, sign)));
  }

  width(from: number, to: number): number {
    let sum = 0;
    for (let i = from; i < to; i++) sum += this.widths[i]!;
    return sum;
  }

  /** Words stay whole where that takes no further line. */
  lines(limit: number): Line[] {
    const lines = this.#fill(limit);
    const written = 1 + this.signs.filter((sign) => sign === '\n').length;
    if (lines.length === written) return lines;
    this.#starts ??= wordStarts(this.signs);
    const whole = this.#fill(limit, this.#starts);
    return whole.length > lines.length || whole.some(({ torn }) => torn) ? lines : whole;
  }

  #fill(limit: number, starts?: readonly boolean[]): Line[] {
    const { signs, widths } = this;
    const lines: Line[] = [];
    const isBreak = (i: number) => mayBreak(signs[i - 1]!, signs[i]!) && (!starts || starts[i]!);
    // the line that is being filled: where it begins, where it could be broken last, and its width so far
    let from = 0;
    let breakAt = 0;
    let x = 0;
    let paragraphStart = 0;
    const endLine = (to: number, next: number, torn = false) => {
      lines.push({ from, to, width: this.width(from, to), torn });
      from = breakAt = next;
    };
    const endParagraph = () => {
      if (lines.length - paragraphStart > 1) this.#evenOut(lines, limit, isBreak);
      paragraphStart = lines.length;
    };
    for (let i = 0; i < signs.length; i++) {
      const sign = signs[i]!;
      if (sign === '\n') {
        endLine(i, i + 1);
        endParagraph();
        x = 0;
        continue;
      }
      if (i > from && isBreak(i)) breakAt = i;
      const isOver = x + widths[i]! > limit + ROUNDING && i > from;
      const mayHang = sign === ' ' || (HANGING.has(sign) && x <= limit + ROUNDING);
      if (isOver && !mayHang) {
        const torn = breakAt === from;
        const next = torn ? i : breakAt;
        let to = next;
        while (to > from && signs[to - 1] === ' ') to--;
        endLine(to, next, torn);
        x = this.width(next, i);
      }
      x += widths[i]!;
    }
    endLine(signs.length, signs.length);
    endParagraph();
    return lines;
  }

  /** Breaks the last two lines of a paragraph anew: earlier when a single character would be left over, or after a comma. */
  #evenOut(lines: Line[], limit: number, isBreak: (i: number) => boolean): void {
    const [above, last] = lines.slice(-2) as [Line, Line];
    if (above.torn) return;
    const { signs } = this;
    const letters = signs.slice(last.from, last.to).filter((sign) => !NEVER_FIRST.has(sign)).length;
    let at = last.from;
    if (letters === 1) {
      do at--;
      while (at > above.from && !isBreak(at));
    }
    const isAfterComma = (i: number) => HANGING.has(signs[i - 1]!) && isBreak(i);
    at = [at, at - 1, at - 2].find(isAfterComma) ?? at;
    if (at === last.from || at <= above.from || this.width(at, last.to) > limit + ROUNDING) return;
    let to = at;
    while (signs[to - 1] === ' ') to--;
    Object.assign(above, { to, width: this.width(above.from, to) });
    Object.assign(last, { from: at, width: this.width(at, last.to) });
  }

  /** Gives a line with as much of the text as fits with "…" behind it. */
  cut(from: number, limit: number): Line {
    const room = limit - signWidth(this.face, '…');
    let to = from;
    let width = 0;
    while (to < this.signs.length && this.signs[to] !== '\n' && width + this.widths[to]! <= room + ROUNDING) {
      width += this.widths[to++]!;
    }
    return { from, to, width: width + signWidth(this.face, '…'), cut: true };
  }
}

export const layoutText = (spans: readonly Span[], box: TextBox): TextLayout => {
  const face = fontFace(box.font, box.weight);
  const text = new Measured(spans, face);
  const step = box.lineHeight || box.size * LINE_HEIGHT;
  const limit = box.width && box.wrap ? box.width : Infinity;

  let scale = 1;
  let lines = text.lines(limit / box.size);

  if (box.minScale !== null) {
    const rows = (s: number) =>
      box.height ? Math.max(1, Math.floor((box.height / s - box.size) / step + ROUNDING) + 1) : Infinity;
    const room = (s: number) => (box.width ? box.width / (box.size * s) : Infinity);
    const tooWide = (line: Line) => !box.wrap && line.width > room(scale) + ROUNDING;
    const fits = () => lines.length <= rows(scale) && !lines.some((line) => line.torn || tooWide(line));

    while (!fits() && scale > box.minScale) {
      const widest = Math.max(...lines.map((line) => line.width));
      const next = box.wrap || lines.length > rows(scale) ? scale - SHRINK_STEP : room(1) / widest;
      scale = Math.max(box.minScale, next);
      lines = text.lines(limit / (box.size * scale));
    }
    const last = rows(scale);
    if (lines.length > last) {
      lines.length = last;
      lines[last - 1] = text.cut(lines[last - 1]!.from, room(scale));
    }
    lines = lines.map((line) => (tooWide(line) && !line.cut ? text.cut(line.from, room(scale)) : line));
  }
  return place(text, lines, box, scale, step * scale);
};

const place = (text: Measured, lines: Line[], box: TextBox, scale: number, step: number): TextLayout => {
  const size = box.size * scale;
  const high = lines.length * step;
  const width = box.width || Math.max(...lines.map((line) => line.width)) * size;
  const height = box.height || high;
  const free = height - high;
  const top = height - (box.vertical === 'top' ? 0 : box.vertical === 'center' ? free / 2 : free);
  const runs: TextRun[] = [];

  lines.forEach((line, row) => {
    const rest = width - line.width * size;
    let x = box.horizontal === 'left' ? 0 : box.horizontal === 'center' ? rest / 2 : rest;
    const y = top - (row + 0.5) * step - text.face.middle * size;
    for (let i = line.from; i < line.to; ) {
      const color = text.colors[i];
      const start = i;
      while (i < line.to && text.colors[i] === color) i++;
      const run: TextRun = { text: text.signs.slice(start, i).join(''), x, y };
      if (color) run.color = color;
      runs.push(run);
      x += text.width(start, i) * size;
    }
    if (line.cut) {
      if (line.to > line.from) runs.at(-1)!.text += '…';
      else runs.push({ text: '…', x, y });
    }
  });
  return { runs, width, height, size };
};
