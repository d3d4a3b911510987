// Pictures in memory, { width, height, data } with four bytes a pixel, colour not multiplied by alpha.
import sharp from 'sharp';

sharp.concurrency(1); // the pictures are drawn side by side instead
sharp.cache(false);

const attribute = (tag, name) => tag.match(new RegExp(`\\s${name}="([^"]*)"`))?.[1];

/** The size an SVG text gives itself. */
export function svgSize(svg) {
  const tag = svg.match(/<svg[^>]*>/)[0];
  const box = attribute(tag, 'viewBox')
    ?.split(/[\s,]+/)
    .map(Number);
  return [
    Number.parseFloat(attribute(tag, 'width') ?? box[2]),
    Number.parseFloat(attribute(tag, 'height') ?? box[3]),
  ];
}

/** The same SVG text with a size of its own. */
export function resized(svg, width, height) {
  const [w, h] = svgSize(svg);
  return svg.replace(/<svg[^>]*>/, (tag) => {
    const box = attribute(tag, 'viewBox') ?? `0 0 ${w} ${h}`;
    const rest = tag.replace(/\s(width|height|viewBox|preserveAspectRatio)="[^"]*"/g, '');
    return rest.replace(
      '<svg',
      `<svg width="${width}" height="${height}" viewBox="${box}" preserveAspectRatio="none"`,
    );
  });
}

/** Draws SVG text at a size in pixels; `over` times as large first where filters would leave rough edges. The text stays beside the pixels. */
export async function draw(svg, width, height, over = 1) {
  const sized = resized(svg, width * over, height * over);
  let image = sharp(Buffer.from(sized), { unlimited: true });
  if (over > 1) image = image.resize(width, height, { kernel: 'mitchell' });
  return { ...(await raw(image)), svg: over > 1 ? resized(svg, width, height) : sized };
}

export async function raw(image) {
  const { data, info } = await image.ensureAlpha().raw().toBuffer({ resolveWithObject: true });
  return { width: info.width, height: info.height, data };
}

/** What is painted, with one clear pixel around it so that edges stay soft when the picture turns; null when nothing is. */
export function paintedBox({ width, height, data }, least = 2) {
  const isPainted = (x, y) => data[(y * width + x) * 4 + 3] >= least;
  const isRowPainted = (y) => {
    for (let x = 0; x < width; x++) if (isPainted(x, y)) return true;
    return false;
  };
  let [y0, y1] = [0, height - 1];
  while (y0 < height && !isRowPainted(y0)) y0++;
  if (y0 === height) return null;
  while (!isRowPainted(y1)) y1--;
  let [x0, x1] = [width, -1];
  for (let y = y0; y <= y1; y++) {
    let [left, right] = [0, width - 1];
    while (left < x0 && !isPainted(left, y)) left++;
    while (right > x1 && !isPainted(right, y)) right--;
    [x0, x1] = [left, right];
  }
  const [x, y] = [Math.max(0, x0 - 1), Math.max(0, y0 - 1)];
  return { x, y, width: Math.min(width, x1 + 2) - x, height: Math.min(height, y1 + 2) - y };
}

export function cut(picture, { x, y, width, height }) {
  const data = Buffer.alloc(width * height * 4);
  for (let row = 0; row < height; row++) {
    const from = ((y + row) * picture.width + x) * 4;
    picture.data.copy(data, row * width * 4, from, from + width * 4);
  }
  return { width, height, data };
}

/** Half the size, exactly: each pixel is the mean of four. */
export function halve({ width, height, data }) {
  const half = { width: width / 2, height: height / 2, data: Buffer.alloc((width * height) / 1) };
  for (let y = 0, o = 0; y < half.height; y++) {
    for (let x = 0; x < half.width; x++, o += 4) {
      const i = (y * 2 * width + x * 2) * 4;
      const four = [i, i + 4, i + width * 4, i + width * 4 + 4];
      const alpha = data[four[0] + 3] + data[four[1] + 3] + data[four[2] + 3] + data[four[3] + 3];
      if (!alpha) continue;
      for (let c = 0; c < 3; c++) {
        let sum = 0;
        for (const p of four) sum += data[p + c] * data[p + 3];
        half.data[o + c] = Math.round(sum / alpha);
      }
      half.data[o + 3] = Math.round(alpha / 4);
    }
  }
  return half;
}

/** How far the shape covers each pixel once it has grown by so many pixels on all sides, 0 to 1. */
function grown({ width, height, data }, by) {
  const cover = new Float32Array(width * height);
  const reach = Math.ceil(by);
  const alpha = (x, y) => (x < 0 || y < 0 || x >= width || y >= height ? 0 : data[(y * width + x) * 4 + 3]);
  for (let y = 0; y < height; y++) {
    for (let x = 0; x < width; x++) {
      const a = alpha(x, y);
      if (a < 40) continue; // a faint glow has no edge
      if (Math.min(a, alpha(x - 1, y), alpha(x + 1, y), alpha(x, y - 1), alpha(x, y + 1)) === 255) {
        cover[y * width + x] = 1;
        continue;
      }
      for (let v = Math.max(0, y - reach); v <= Math.min(height - 1, y + reach); v++) {
        for (let u = Math.max(0, x - reach); u <= Math.min(width - 1, x + reach); u++) {
          const c = Math.min(1, by + a / 255 - Math.hypot(u - x, v - y));
          if (c > cover[v * width + u]) cover[v * width + u] = c;
        }
      }
    }
  }
  return cover;
}

/** The picture on a white edge of so many pixels, above its shadow. */
export function sticker(picture, { edge = 0, drop = 0, shade = [58, 23, 64], strength = 0.24 }) {
  const { width, height, data } = picture;
  const rim = edge
    ? grown(picture, edge)
    : Float32Array.from({ length: width * height }, (_, i) => data[i * 4 + 3] / 255);
  const out = { width, height, data: Buffer.alloc(data.length) };
  for (let i = 0, o = 0; i < rim.length; i++, o += 4) {
    const above = i - Math.round(drop) * width;
    const art = data[o + 3] / 255;
    const white = edge ? rim[i] * (1 - art) : 0;
    const dark = drop && above >= 0 ? rim[above] * strength * (1 - art - white) : 0;
    const alpha = art + white + dark;
    if (alpha < 1 / 512) continue;
    for (let c = 0; c < 3; c++)
      out.data[o + c] = Math.round((data[o + c] * art + 255 * white + shade[c] * dark) / alpha);
    out.data[o + 3] = Math.round(alpha * 255);
  }
  return out;
}
