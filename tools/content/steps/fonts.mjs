// Cuts the fonts down to the characters in use and writes fonts.json (src/engine/text/fonts.ts), by which texts are laid out.
import fs from 'node:fs';
import { createRequire } from 'node:module';
import path from 'node:path';
import { createFont, woff2 } from 'fonteditor-core';
import { filesBelow } from '../lib/files.mjs';
import { earlySources, earlyTexts } from '../lib/first.mjs';

/**
 * An ES module has no `require` of its own; this one is here for `require.resolve`, which finds
 * the font files inside the installed packages.
 */
const require = createRequire(import.meta.url);

/** In each list a character comes from the first font that has it. */
const LISTS = {
  title: {
    500: [
      'fredoka/files/fredoka-latin-500-normal',
      'zcool-kuaile/files/zcool-kuaile-chinese-simplified-400-normal',
    ],
  },
  text: {
    500: ['noto-sans-sc/files/noto-sans-sc-chinese-simplified-500-normal'],
    700: ['noto-sans-sc/files/noto-sans-sc-chinese-simplified-700-normal'],
  },
};
/**
 * The 95 codes from 32 to 126, space to "~", then the common Chinese punctuation. As ASCII is
 * covered here, signsInUse need only collect what sorts after "~".
 */
const ALWAYS = `${String.fromCharCode(...Array.from({ length: 95 }, (_, i) => i + 32))}“”‘’…—·•、。，！？：；（）《》【】「」『』～￥％＋－×÷＝＜＞／°`;
/**
 * The character that is measured for a face: its height gives the middle of a line, its advance
 * the width of a wide character. It has to be among the characters cut, or makeFace finds no
 * measures.
 */
const MIDDLE = '国';
/** Arrows: our fonts lack most of them, and every device has its own. */
const OF_THE_SYSTEM = '←↑→↓↖↗↘↙✥';
/** As in src/engine/text/fonts.ts. */
const FIRST_WIDE = 0x2190;
/**
 * Width, as a share of the em, that goes without saying for characters below FIRST_WIDE.
 */
const NARROW = 0.6;

/** Everything that the game may show: what is written in tables, prefabs and code. */
function signsInUse(content) {
  const signs = new Set(ALWAYS + MIDDLE);
  for (const folder of [content, path.join(content, '../src')]) {
    for (const name of filesBelow(folder)) {
      if (!/\.(tsv|json|ts)$/.test(name) || name.endsWith('.test.ts')) continue;
      // Going through a string by `of` yields whole code points, so a character of two UTF-16
      // units is not torn apart.
      for (const sign of fs.readFileSync(path.join(folder, name), 'utf8')) if (sign > '~') signs.add(sign);
    }
  }
  // Taken out last, since the texts may have brought them in; otherwise they would be looked for
  // in the fonts and told as missing.
  for (const sign of OF_THE_SYSTEM) signs.delete(sign);
  // Sorted, so that the order in which files are read changes neither the groups nor what is
  // cached by them.
  return [...signs].sort().join('');
}

/**
 * Reads a font with the given characters alone and returns its glyphs by character. Measures
 * become shares of the em: an advance of 500 in a font of 1000 units is 0.5.
 */
function cut(source, signs) {
  const subset = [...signs].map((sign) => sign.codePointAt(0));
  const font = createFont(source, { type: 'ttf', subset, compound2simple: true });
  const { head, hhea, glyf, 'OS/2': os2 } = font.get();
  const share = (n) => n / head.unitsPerEm;
  const glyphs = new Map(
    glyf.flatMap((glyph) => (glyph.unicode ?? []).map((code) => [String.fromCodePoint(code), glyph])),
  );
  return {
    font,
    glyphs,
    share,
    ascent: share(hhea.ascent),
    descent: share(-hhea.descent),
    capHeight: share(os2.sCapHeight),
  };
}

/** `groups`: the characters by the time at which they are wanted. Each group has its own files. */
function makeFace(folder, weight, files, groups) {
  // unpacking takes ten times as long as cutting
  const sources = files.map((file) => Buffer.from(woff2.decode(fs.readFileSync(file))));
  const widths = {};
  const written = [];
  let missing = '';
  let face = {};
  for (const [group, signs] of Object.entries(groups)) {
    // asked for none it would give all
    if (!signs) continue;
    let left = signs;
    sources.forEach((source, i) => {
      const { font, glyphs, share, ...measures } = cut(source, left);
      if (!glyphs.size) return;
      const middle = glyphs.get(MIDDLE);
      // The measures come from the font that has MIDDLE. In a list of two fonts the Latin one so
      // adds glyphs and widths, but doesn't set the line.
      if (middle)
        face = {
          ...measures,
          middle: share(middle.yMin + middle.yMax) / 2,
          wide: share(middle.advanceWidth),
        };
      for (const [sign, glyph] of glyphs) widths[sign] ??= share(glyph.advanceWidth);
      // What this font had is struck off, so that the next one is asked for the rest; what is left
      // after the last font is missing.
      left = [...left].filter((sign) => !glyphs.has(sign)).join('');
      const name = `${group}-${i}.woff2`;
      fs.writeFileSync(path.join(folder, name), font.write({ type: 'woff2' }));
      written.push(name);
    });
    missing += left;
  }
  // Widths that can be told from the code point are dropped. This waits for the end of all groups,
  // because `face.wide` may come from any of them.
  for (const [sign, width] of Object.entries(widths)) {
    if (width === (sign.codePointAt(0) >= FIRST_WIDE ? face.wide : NARROW)) delete widths[sign];
  }
  return { face: { weight, files: written, ...face, widths }, missing };
}

export default async function fonts(ctx) {
  const { data: early } = await ctx.cached('early', earlySources(ctx.content), () => earlyTexts(ctx.content));
  const signs = signsInUse(ctx.content);
  const groupsOf = (name) => {
    let left = [...signs];
    const take = (texts) => {
      // Without texts the set is empty and the group takes nothing. With texts it also wants
      // ALWAYS and MIDDLE, which the earliest such group gets.
      const wanted = new Set(texts && [ALWAYS, MIDDLE, texts].join(''));
      const taken = left.filter((sign) => wanted.has(sign));
      left = left.filter((sign) => !wanted.has(sign));
      return taken.join('');
    };
    // The order matters: each `take` removes its characters from `left`, so none lands in two
    // groups and `more` holds the remainder.
    return { first: take(early.first[name]), next: take(early.next[name]), more: left.join('') };
  };
  const faces = Object.entries(LISTS).flatMap(([list, weights]) =>
    Object.entries(weights).map(async ([weight, names]) => {
      const sources = names.map((name) => require.resolve(`@fontsource/${name}.woff2`));
      const name = `${list}-${weight}`;
      const key = `font/${name}`;
      const groups = groupsOf(name);
      const { data, files } = await ctx.cached(key, [groups, ...sources], async (folder) => {
        // The WebAssembly behind woff2 must be loaded before makeFace can decode or write a font.
        await woff2.init();
        const { face, missing } = makeFace(folder, Number(weight), sources, groups);
        if (missing) ctx.log(`${list} ${weight} leaves these to the system's font: ${missing}`);
        return face;
      });
      // The group is read back from the file name, "first-0.woff2" being of the group "first";
      // `files` then gives the name under which it is delivered.
      const filesOf = (group) =>
        data.files.filter((name) => name.startsWith(`${group}-`)).map((name) => files[name]);
      const face = { ...data, files: data.files.map((name) => files[name]) };
      return { list, first: filesOf('first'), next: filesOf('next'), face };
    }),
  );
  const lists = {};
  const made = await Promise.all(faces);
  for (const { list, face } of made) (lists[list] ??= []).push(face);
  const [first, next] = ['first', 'next'].map((group) => made.flatMap((face) => face[group]));
  ctx.list.files['json:fonts'] = ctx.write('fonts.json', { lists, first, next });
}
