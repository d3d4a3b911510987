// What monkey.mjs and doors.mjs share.
import path from 'node:path';
import sharp from 'sharp';

export const root = path.resolve(import.meta.dirname, '../..');

export const sleep = (ms) => new Promise((done) => setTimeout(done, ms));

/** A page that hangs answers nothing at all. */
export async function within(seconds, promise, what) {
  let timer;
  const late = new Promise((_, fail) => {
    timer = setTimeout(() => fail(Error(`${what}: no answer for ${seconds} s`)), seconds * 1000);
  });
  promise.catch(() => {});
  try {
    return await Promise.race([promise, late]);
  } finally {
    // The race ends only the waiting, not the work that was asked for. If this timer stayed after
    // a quick answer, it would keep Node alive until it fires.
    clearTimeout(timer);
  }
}

/** An error without what changes from run to run. */
export const plain = (text) =>
  text
    .replaceAll(root, '')
    .replace(/https?:\/\/(localhost|127\.0\.0\.1)(:\d+)?/g, '')
    .replace(/\?[tv]=\w+/g, '');

/**
 * The labels are put into SVG, which is XML: a bare `&` or `<` in a text would break the whole
 * label.
 */
const encode = (text) => text.replace(/[&<>]/g, (c) => ({ '&': '&amp;', '<': '&lt;', '>': '&gt;' })[c]);

/** All pictures on one sheet, each with a line below it. `cells`: { file, text, bad }. */
export async function sheet(file, cells, columns = 8, width = 216) {
  if (!cells.length) return;
  const { width: w, height: h } = await sharp(cells[0].file).metadata();
  // The first picture sets the shape of all cells: 576 x 1024 at width 216 gives 216 * 1024 / 576
  // = 384 for `high`. Pictures of another shape are fitted into it on white.
  const [high, line, gap] = [Math.round((width * h) / w), 22, 8];
  const count = Math.min(columns, cells.length);
  // Ten cells in eight columns, with `high` 384, need 8 * 224 + 8 = 1800 by 2 * 414 + 8 = 836:
  // each cell brings the gap before it, and the last gap closes the edge.
  const size = {
    width: count * (width + gap) + gap,
    height: Math.ceil(cells.length / count) * (high + line + gap) + gap,
  };
  const parts = [];
  for (const [i, { file: picture, text, bad }] of cells.entries()) {
    const left = gap + (i % count) * (width + gap);
    const top = gap + Math.floor(i / count) * (high + line + gap);
    const label = `<svg width="${width}" height="${line}"><text x="2" y="16" font-family="sans-serif" font-size="13"
      fill="${bad ? '#c00020' : '#202020'}">${encode(text)}</text></svg>`;
    parts.push({
      input: await sharp(picture).resize(width, high, { fit: 'contain', background: '#ffffff' }).toBuffer(),
      left,
      top,
    });
    parts.push({ input: Buffer.from(label), left, top: top + high });
  }
  await sharp({ create: { ...size, channels: 3, background: '#ffffff' } })
    .composite(parts)
    .png({ palette: true })
    .toFile(file);
}
