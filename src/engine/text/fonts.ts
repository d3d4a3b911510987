/**
 * `fonts.json`, written by the content build. Lengths are shares of the font size. Node and browser lay out text by this
 * table alone, so a font that arrives late moves nothing. There is no kerning.
 */
export interface FontTable {
  /** The font lists by name: "title", "text". */
  lists: Record<string, FontFace[]>;
  /** The font files with all characters of the first screens. */
  first?: string[];
  /** The font files with what the player is likely to read next. */
  next?: string[];
}

export interface FontFace {
  weight: number;
  /** Font files, with addresses relative to the table; each character is in at most one of them. */
  files: string[];
  ascent: number;
  descent: number;
  capHeight: number;
  /** From the base line up to the middle of "国", which is the middle of a line. */
  middle: number;
  /** Width of a Chinese character. */
  wide: number;
  /** Widths of all characters that have neither the `wide` nor the fallback width. */
  widths: Record<string, number>;
}

/** Used until the table has loaded, and for unknown names. */
const PLAIN: FontFace = {
  weight: 500,
  files: [],
  ascent: 0.88,
  descent: 0.12,
  capHeight: 0.73,
  middle: 0.36,
  wide: 1,
  widths: {},
};

let table: FontTable = { lists: {} };

/** Texts that are already laid out stay as they are: call it before the first screen. */
export const setFontTable = (next: FontTable): void => {
  table = next;
};

/** The nearest weight of a font list. */
export const fontFace = (list: string, weight: number): FontFace => {
  const faces = table.lists[list];
  if (!faces?.length) return PLAIN;
  let best = faces[0]!;
  for (const face of faces) if (Math.abs(face.weight - weight) < Math.abs(best.weight - weight)) best = face;
  return best;
};

/** The browser's name for a font file. */
export const familyOf = (file: string): string => file.replace(/^.*\//, '').replace(/\W/g, '-');

/** Used for characters that our fonts lack, and for all text until the fonts have loaded. */
const SYSTEM = '"PingFang SC", "Noto Sans SC", "Microsoft YaHei", system-ui, sans-serif';

/** The value of `font-family` for a font list in the nearest weight. */
export const families = (list: string, weight: number): string =>
  [...fontFace(list, weight).files.map((file) => `"${familyOf(file)}"`), SYSTEM].join(', ');

/** Characters from here on are wide: arrows, symbols, Chinese, Japanese, Korean, emoji. */
const FIRST_WIDE = 0x2190;
/** The width of any other character that the table doesn't have. */
const NARROW = 0.6;

/** Width of one character; the system font draws those that ours lack. */
export const signWidth = (face: FontFace, sign: string): number =>
  face.widths[sign] ?? (sign.codePointAt(0)! >= FIRST_WIDE ? face.wide : NARROW);

const COMBINED = /[\ud800-\udfff]|[\u0300-\u036f]|\u200d|\ufe0f/;
/** The two letters of a flag, or a character with its accents, skin colour and whatever is joined to it. */
const SIGNS = /\p{RI}{2}|.(?:[\p{M}\p{Emoji_Modifier}\u{e0020}-\u{e007f}]|\u200d.)*/gsu;

/** Splits into what a reader sees as one character: a family emoji is five code points long. */
export const splitSigns = (text: string): string[] =>
  COMBINED.test(text) ? text.match(SIGNS)! : text.split('');

let segmenter: Intl.Segmenter | undefined;

/** Splits into words, or into characters in browsers that don't know words. */
export const splitWords = (text: string): string[] => {
  if (!Intl.Segmenter) return splitSigns(text);
  segmenter ??= new Intl.Segmenter('zh', { granularity: 'word' });
  return Array.from(segmenter.segment(text), ({ segment }) => segment);
};
