// The colour that meets the eye in each hair and each dress, for figures that are not put together from her clothes.
import { compose, partNames } from '../../../content/doll/doll.mjs';
import { draw } from '../lib/picture.mjs';

const [WIDE, HIGH] = [120, 180];
const STEP = 24;

export default async function dyes({ list, write, cached }) {
  const names = ['hair', 'dress'].flatMap(partNames);
  const sources = names.map((name) => `doll/parts/${name}.svg`);
  const { data } = await cached('all', sources, async () => {
    const colors = names.map(async (name) => [name, mainColor(await picture(name))]);
    return Object.fromEntries(await Promise.all(colors));
  });
  list.files['json:cfg/dyes'] = write('cfg/dyes.json', data);
}

function picture(name) {
  // the long hair behind her lies in the shade
  const order = name.startsWith('hair/') ? ['hair/front'] : undefined;
  const { defs, art } = compose([name], { pose: {}, order });
  return draw(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 600 900"><defs>${defs}</defs>${art}</svg>`,
    WIDE,
    HIGH,
  );
}

/** The mean of the tones that are seen most; outlines and shadows don't count, and colour counts more than white. */
export function mainColor({ data }) {
  const groups = new Map();
  for (let i = 0; i < data.length; i += 4) {
    const [r, g, b, a] = data.subarray(i, i + 4);
    const [most, least] = [Math.max(r, g, b), Math.min(r, g, b)];
    if (a < 250 || most < 100) continue;
    const key = [r, g, b].map((value) => Math.round(value / STEP)).join();
    const group = groups.get(key) ?? { weight: 0, sum: [0, 0, 0], count: 0 };
    groups.set(key, group);
    group.weight += 0.1 + (most - least) / most;
    group.count++;
    for (const [n, value] of [r, g, b].entries()) group.sum[n] += value;
  }
  const best = [...groups.values()].sort((a, b) => b.weight - a.weight)[0];
  if (!best) return '#ffffff';
  return `#${best.sum
    .map((sum) =>
      Math.round(sum / best.count)
        .toString(16)
        .padStart(2, '0'),
    )
    .join('')}`;
}
