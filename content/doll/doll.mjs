// The girl, put together from her parts: for the build, for posters and for whoever looks at new clothes.
import fs from 'node:fs';
import path from 'node:path';
import { fileURLToPath } from 'node:url';
import { readJson } from '../../tools/content/lib/files.mjs';

const here = path.dirname(fileURLToPath(import.meta.url));
export const rig = readJson(here, 'rig.json');
const [W, H] = rig.frame;

/** SVG text as a picture, drawn in another width when one is given. */
export const render = async (svg, width) => {
  const { default: sharp } = await import('sharp');
  const tag = svg.match(/<svg[^>]*>/)[0];
  const [w, h] = tag
    .match(/viewBox="([^"]+)"/)[1]
    .split(' ')
    .slice(2);
  const wide = width || w;
  return sharp(
    Buffer.from(
      svg.replace(
        tag,
        tag
          .replace(/ (width|height)="[^"]*"/g, '')
          .replace('<svg', `<svg width="${wide}" height="${Math.round((wide * h) / w)}"`),
      ),
    ),
    { unlimited: true },
  );
};

// ---- parts ----
export const catalogue = (type) => readJson(here, 'parts', type, 'catalogue.json');
export function partNames(type) {
  const dir = path.join(here, 'parts', type);
  return fs.existsSync(dir)
    ? fs
        .readdirSync(dir)
        .filter((n) => n.endsWith('.svg'))
        .sort()
        .map((n) => `${type}/${n.slice(0, -4)}`)
    : [];
}
// ids are only unique within one file, so each file gets its own prefix when several are joined
export const prefixIds = (svg, p) =>
  svg
    .replace(/\bid="/g, `id="${p}`)
    .replace(/url\(#/g, `url(#${p}`)
    .replace(/href="#/g, `href="#${p}`);

// ---- suits ----
export const suits = readJson(here, 'suits.json');
/** The name of a suit stands for all that its model wears. */
export const worn = (name) => {
  const s = suits.find((s) => s.name === name);
  return s ? [...new Set([s.body, s.hair, ...s.parts])] : [name];
};

const cache = new Map();
/** A part as its file has it. */
export function drawnPart(name) {
  if (cache.has(name)) return cache.get(name);
  const source = fs.readFileSync(path.join(here, 'parts', name + '.svg'), 'utf8');
  const head = source.match(/<!-- ([\s\S]*?) -->/)?.[1] ?? '';
  const text = source.replace(/<!--[\s\S]*?-->/g, '');
  const prefix = `p${cache.size}_`;
  const defs = /<defs>([\s\S]*?)<\/defs>/g;
  const groups = [];
  let depth = 0;
  let group;
  for (const m of text.replace(defs, (s) => ' '.repeat(s.length)).matchAll(/<g\b([^>]*)>|<\/g>/g)) {
    if (m[0] === '</g>') {
      if (--depth === 0) groups.push({ ...group, art: prefixIds(text.slice(group.start, m.index), prefix) });
    } else if (depth++ === 0) {
      const id = m[1].match(/\bid="([^"]*)"/)?.[1] ?? '';
      const [layer, bone] = id.split(':');
      group = {
        id,
        layer,
        bone,
        attributes: m[1].replace(/\s*\bid="[^"]*"/, ''),
        start: m.index + m[0].length,
      };
    }
  }
  const part = {
    name,
    type: name.split('/')[0],
    head,
    text,
    groups,
    /** How the rest of a drawing refers to one of its definitions. */
    use: (id) => (text.includes(`id="${id}"`) ? `<use href="#${prefix}${id}"/>` : ''),
    defs: prefixIds([...text.matchAll(defs)].map((m) => m[1]).join(''), prefix),
  };
  cache.set(name, part);
  return part;
}

const cut = (group, bone, { x = 0, y = 0, width = W - x, height = H - y }) => ({
  ...group,
  bone,
  art: `<svg x="${x}" y="${y}" width="${width}" height="${height}" viewBox="${x} ${y} ${width} ${height}">${group.art}</svg>`,
});
const eyesOf = (group) => [cut(group, 'eyeL', { width: W / 2 }), cut(group, 'eyeR', { x: W / 2 })];

/** Where arms end and hands begin. They overlap, so that no gap shows. */
const WRIST = { arm: 410, hand: 407.5 };
/**
 * An open hand can give way to a finger heart, or to its palm while it is raised. One that holds something keeps its grip, and
 * only shares the arm.
 */
function handOf({ type, groups, use }, group) {
  const side = group.bone.at(-1);
  const others = ['heart', 'love', 'palm']
    .filter(use)
    .map((name) => ({ ...group, bone: name + side, art: use(name) }));
  if (group.bone === `hand${side}`) return [group, ...others];
  const open = groups.find((g) => g.bone === group.bone && rig.hands.includes(`${type}/${g.layer}`));
  if (!open) return [group];
  const arm = cut({ ...group, art: open.art }, group.bone, { height: WRIST.arm });
  return group.layer === rig.grips[`held${side}`]
    ? [arm, cut(group, group.bone, { y: WRIST.hand })]
    : [arm, cut(group, `hand${side}`, { y: WRIST.hand }), ...others];
}
const hasHand = ({ type, use }, { layer, bone }) =>
  use('heart') &&
  /^(fore|hand)[LR]$/.test(bone) &&
  (rig.hands.includes(`${type}/${layer}`) || Object.values(rig.grips).includes(layer));

/** A part in the pieces that move. Each eye is one, so that she can wink, and so is each hand. */
export function loadPart(name) {
  const part = drawnPart(name);
  const groups = part.groups.flatMap((group) => {
    if (group.bone === 'eyes') return eyesOf(group);
    return hasHand(part, group) ? handOf(part, group) : [group];
  });
  return { ...part, groups };
}

/** The elements of a list of definitions, each whole, whatever it holds. */
const elements = (defs) => {
  const list = [];
  let depth = 0;
  let start = 0;
  for (const m of defs.matchAll(/<(\/?)\w[^>]*?(\/?)>/g)) {
    if (!depth && !m[1]) start = m.index;
    depth += m[1] ? -1 : m[2] ? 0 : 1;
    if (!depth) list.push(defs.slice(start, m.index + m[0].length));
  }
  return list;
};
/** Those definitions that the drawing refers to, directly or by way of others. */
export function usedDefs({ defs, art }) {
  const all = elements(defs);
  const ids = all.map((e) => [...e.matchAll(/\bid="([^"]+)"/g)].map((m) => m[1]));
  const taken = new Set();
  for (let text = art, more = true; more; ) {
    more = false;
    all.forEach((e, i) => {
      if (!taken.has(i) && ids[i].some((id) => text.includes(`#${id})`) || text.includes(`#${id}"`))) {
        taken.add(i);
        text += e;
        more = true;
      }
    });
  }
  return all.filter((_, i) => taken.has(i)).join('');
}

// ---- movement ----
const easings = {
  sine: (t) => (1 - Math.cos(Math.PI * t)) / 2,
  lin: (t) => t,
  in: (t) => t * t,
  out: (t) => t * (2 - t),
  back: (t) => 1 + 2.7 * (t - 1) ** 3 + 1.7 * (t - 1) ** 2,
};
/** Bones that are hidden at rest hold the other shapes of mouth and eyes. */
export const hidden = new Set(rig.bones.filter((bone) => bone.hidden).map(({ name }) => name));
const restOf = (bone) => ({ r: 0, x: 0, y: 0, sx: 1, sy: hidden.has(bone) ? 0 : 1 });

export function poseAt(move, time) {
  const { time: length, loop, keys } = rig.moves[move];
  const t = loop ? time % length : Math.min(time, length);
  const pose = {};
  for (const [bone, tracks] of Object.entries(keys)) {
    pose[bone] = restOf(bone);
    for (const [property, track] of Object.entries(tracks)) {
      const next = track.findIndex((k) => k[0] > t);
      if (next <= 0) {
        pose[bone][property] = track.at(next)[1];
        continue;
      }
      const [[t0, v0], [t1, v1, easing = 'sine']] = [track[next - 1], track[next]];
      pose[bone][property] = v0 + (v1 - v0) * easings[easing]((t - t0) / (t1 - t0));
    }
  }
  return pose;
}
const multiply = ([a, b, c, d, e, f], [g, h, i, j, k, l]) => [
  a * g + c * h,
  b * g + d * h,
  a * i + c * j,
  b * i + d * j,
  a * k + c * l + e,
  b * k + d * l + f,
];

// bone -> SVG matrix (pictures count y downwards, the rig upwards)
export function matrices(pose) {
  const out = {};
  for (const { name, parent, pivot, bend } of rig.bones) {
    const p = { ...restOf(name), ...pose[name] };
    const above = { ...restOf(parent), ...pose[parent] };
    // a stretched limb is stretched along its length, round the bend, too
    const along = bend ? above.sy / above.sx || 1 : 1;
    const x = W / 2 + pivot[0];
    const y = H - pivot[1];
    const cos = Math.cos((p.r * Math.PI) / 180);
    const sin = Math.sin((p.r * Math.PI) / 180);
    // as in the game: what is pressed flatter is not seen
    const sy = Math.abs(p.sy) < 0.2 ? 0 : p.sy;
    const [a, b, c, d] = [cos * p.sx, (-sin * p.sx) / along, sin * sy * along, cos * sy];
    const own = [a, b, c, d, x + p.x - a * x - c * y, y - p.y - b * x - d * y];
    out[name] = parent ? multiply(out[parent], own) : own;
  }
  return out;
}

// ---- limbs that bend ----
const mix = (from, to, share) => from.map((v, i) => v * (1 - share) + to[i] * share);
const apply = ([a, b, c, d, e, f], [x, y]) => [a * x + c * y + e, b * x + d * y + f];
/**
 * Where a height of a limb lies, as the game bends it: the point on the middle line of the joint, and the way of its row.
 * Above the joint the limb follows one matrix, below it the other; between them it turns along an arc.
 */
export function bentRow(upper, lower, { pivot, bend }, y) {
  const x = W / 2 + pivot[0];
  const knee = H - pivot[1];
  const share = Math.min(1, Math.max(0, (y - knee + bend) / (2 * bend)));
  const above = share ? knee - (1 - share) * bend : y;
  const below = share < 1 ? knee + share * bend : y;
  const way = mix(upper.slice(0, 2), lower.slice(0, 2), share);
  const wide = Math.hypot(upper[0], upper[1]) * (1 - share) + Math.hypot(lower[0], lower[1]) * share;
  const whole = wide / (Math.hypot(...way) || 1);
  return {
    at: mix(apply(upper, [x, above]), apply(lower, [x, below]), share),
    way: way.map((v) => v * whole),
  };
}

/** How a drawing is cut where it bends: degrees for each band, how far it reaches to the sides and over the last one. */
const BANDS = { turn: 4, side: 100, over: 1.6 };
const cosBetween = ([a, b], [c, d]) => (a * c + b * d) / (Math.hypot(a, b) * Math.hypot(c, d));
const matrix = (m) => `matrix(${m.map((v) => +v.toFixed(4)).join(' ')})`;

/** What hangs on a bone, at its place. A limb that bends is shown in bands, each turned a little further than the last. */
export function placed({ bone, attributes, art }, bones, id) {
  const upper = bones[bone];
  const joint = rig.bones.find((b) => b.parent === bone && b.bend);
  const lower = joint && bones[joint.name];
  if (!joint || upper.every((v, i) => Math.abs(v - lower[i]) < 1e-3))
    return `<g transform="${matrix(upper)}"${attributes}>${art}</g>`;
  const x = W / 2 + joint.pivot[0];
  const band = (from, to, i) => {
    const [top, middle, bottom] = [from, (from + to) / 2, to].map((y) => bentRow(upper, lower, joint, y));
    const [a, b] = middle.way;
    const [c, d] = [0, 1].map((k) => (bottom.at[k] - top.at[k]) / (to - from));
    const m = [a, b, c, d, top.at[0] - a * x - c * from, top.at[1] - b * x - d * from];
    const corners = [
      [from - BANDS.over, -1],
      [from - BANDS.over, 1],
      [to, 1],
      [to, -1],
    ].map(([y, side]) => {
      const { at, way } = bentRow(upper, lower, joint, y);
      return at.map((v, k) => (v + way[k] * side * BANDS.side).toFixed(2)).join(' ');
    });
    return (
      `<clipPath id="${id}-${i}"><path d="M${corners.join('L')}Z"/></clipPath>` +
      `<g clip-path="url(#${id}-${i})"><use href="#${id}" transform="${matrix(m)}"/></g>`
    );
  };
  const first = H - joint.pivot[1] - joint.bend;
  const turn = Math.acos(Math.min(1, cosBetween(upper, lower))) * (180 / Math.PI);
  const count = 1 + Math.ceil(turn / BANDS.turn);
  const heights = Array.from({ length: count + 1 }, (_, i) => first + (2 * joint.bend * i) / count);
  const rows = [0, ...heights, H];
  return [
    `<defs><g id="${id}"${attributes}>${art}</g></defs>`,
    ...rows.slice(1).map((to, i) => band(rows[i], to, i)),
  ].join('');
}

// ---- composing ----
// the hand that holds something closes: its layer takes the place of the one with open hands, in every part that has it
const gripOf = (parts) =>
  Object.entries(rig.grips).find(([bone]) =>
    parts.some((p) => p.type === 'handdeco' && p.groups.some((g) => g.bone === bone)),
  )?.[1];
export function compose(
  names,
  { move = 'mov_1', time = 0, pose = poseAt(move, time), order = rig.order } = {},
) {
  const parts = names.map(loadPart);
  const bones = matrices(pose);
  const art = [];
  const grip = gripOf(parts);
  for (const slot of order) {
    for (const part of parts)
      for (const g of part.groups) {
        const layer =
          rig.hands.includes(slot) && part.groups.some(({ layer }) => layer === grip)
            ? grip
            : slot.split('/')[1];
        if (part.type !== slot.split('/')[0] || g.layer !== layer) continue;
        const m = bones[g.bone];
        if (!m) throw Error(`${part.name}: there is no bone "${g.bone}"`);
        if (Math.abs(m[0] * m[3] - m[1] * m[2]) < 1e-3) continue; // scaled to nothing, as the open eyes in a blink
        art.push(placed(g, bones, `${part.name.replace('/', '-')}-${g.layer}-${art.length}`));
      }
  }
  return { defs: parts.map((p) => p.defs).join(''), art: art.join('\n') };
}
