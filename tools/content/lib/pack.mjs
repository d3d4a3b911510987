// Places rectangles on a sheet: always where the shorter of the two remaining sides is least.

/** Places on one sheet, null for those that found no room. */
function fill(sizes, order, width, height) {
  // These rectangles may overlap: each is a free area in its full extent, so a piece can use any
  // of it.
  let free = [{ x: 0, y: 0, width, height }];
  const places = sizes.map(() => null);
  for (const i of order) {
    const [w, h] = sizes[i];
    let best;
    let least = Infinity;
    for (const f of free) {
      if (f.width < w || f.height < h) continue;
      // The small share of y decides ties in favour of the upper place; even at y 2048 it adds
      // only about 0.2.
      const rest = Math.min(f.width - w, f.height - h) + f.y / 1e4;
      if (rest < least) [best, least] = [f, rest];
    }
    if (!best) continue;
    const { x, y } = best;
    places[i] = [x, y];
    const next = [];
    for (const f of free) {
      const right = f.x + f.width;
      const bottom = f.y + f.height;
      if (x >= right || x + w <= f.x || y >= bottom || y + h <= f.y) {
        next.push(f);
        continue;
      }
      // What is left of a free area is up to four strips that overlap at the corners. A 30 x 20
      // piece at the origin of 100 x 100 leaves 70 x 100 on the right and 100 x 80 below.
      if (x > f.x) next.push({ ...f, width: x - f.x });
      if (x + w < right) next.push({ ...f, x: x + w, width: right - x - w });
      if (y > f.y) next.push({ ...f, height: y - f.y });
      if (y + h < bottom) next.push({ ...f, y: y + h, height: bottom - y - h });
    }
    // Drops areas that lie within another. Of two equal ones the first stays; without the test of
    // m and n both would go.
    free = next.filter((a, n) => !next.some((b, m) => m !== n && inside(a, b) && (m < n || !inside(b, a))));
  }
  return places;
}
const inside = (a, b) =>
  a.x >= b.x && a.y >= b.y && a.x + a.width <= b.x + b.width && a.y + a.height <= b.y + b.height;

/** Packs [width, height] sizes into as few sheets as possible, each as small as it can be. Gives sheets { width, height, places: Map(index, [x, y]) }. */
export function pack(sizes, { max = 2048, step = 32 } = {}) {
  // Such a piece would never be placed, and the loop below would never end.
  for (const [w, h] of sizes)
    if (w > max || h > max) throw Error(`${w} x ${h} does not fit into a sheet of ${max}`);
  // Longest side first, then area; the index settles the rest.
  let order = sizes
    .map((_, i) => i)
    .sort(
      (a, b) =>
        Math.max(...sizes[b]) - Math.max(...sizes[a]) ||
        sizes[b][0] * sizes[b][1] - sizes[a][0] * sizes[a][1] ||
        a - b,
    );
  const sheets = [];
  while (order.length) {
    const area = order.reduce((sum, i) => sum + sizes[i][0] * sizes[i][1], 0);
    const widest = Math.max(...order.map((i) => sizes[i][0]));
    let best;
    for (let width = Math.min(max, Math.ceil(widest / step) * step); width <= max; width += step) {
      // Skips widths too small for the area even at full height and, once one has worked, those
      // beyond twice the side of a square of that area: over 200 for 10000.
      if (width * max < area || (best && width > 2 * Math.sqrt(area))) continue;
      const places = fill(sizes, order, width, max);
      if (order.some((i) => !places[i])) continue;
      // Filled at full height, then cut to the lowest edge, rounded up to a multiple of 4: 130
      // gives 132.
      const height = Math.ceil(Math.max(...order.map((i) => places[i][1] + sizes[i][1])) / 4) * 4;
      if (!best || width * height < best.width * best.height) best = { width, height, places };
    }
    // No width took everything, so a full sheet takes what it can and the rest goes round again.
    best ??= { width: max, height: max, places: fill(sizes, order, max, max) };
    const placed = order.filter((i) => best.places[i]);
    sheets.push({
      width: best.width,
      height: best.height,
      places: new Map(placed.map((i) => [i, best.places[i]])),
    });
    order = order.filter((i) => !best.places[i]);
  }
  return sheets;
}
