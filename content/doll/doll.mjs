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
    defs: prefixIds([...text.matchAll(defs)].map((m) => m[1]).join(''), prefix),
  };
  cache.set(name, part);
  return part;
}

const halfOf = (group, bone, x) => ({
  ...group,
  bone,
  art: `<svg x="${x}" width="${W / 2}" height="${H}" viewBox="${x} 0 ${W / 2} ${H}">${group.art}</svg>`,
});
/** A part in the pieces that move. Each eye is one, so that she can wink. */
export function loadPart(name) {
  const part = drawnPart(name);
  const groups = part.groups.flatMap((group) =>
    group.bone === 'eyes' ? [halfOf(group, 'eyeL', 0), halfOf(group, 'eyeR', W / 2)] : [group],
  );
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
  for (const { name, parent, pivot } of rig.bones) {
    const p = { ...restOf(name), ...pose[name] };
    const x = W / 2 + pivot[0];
    const y = H - pivot[1];
    const cos = Math.cos((p.r * Math.PI) / 180);
    const sin = Math.sin((p.r * Math.PI) / 180);
    // as in the game: what is pressed flatter is not seen
    const sy = Math.abs(p.sy) < 0.2 ? 0 : p.sy;
    const [a, b, c, d] = [cos * p.sx, -sin * p.sx, sin * sy, cos * sy];
    const own = [a, b, c, d, x + p.x - a * x - c * y, y - p.y - b * x - d * y];
    out[name] = parent ? multiply(out[parent], own) : own;
  }
  return out;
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
        art.push(
          `<g transform="matrix(${m.map((v) => +v.toFixed(4)).join(' ')})"${g.attributes}>${g.art}</g>`,
        );
      }
  }
  return { defs: parts.map((p) => p.defs).join(''), art: art.join('\n') };
}
