// Composes the doll from its parts and writes SVG or PNG pictures.
//   node preview.mjs                                      six complete looks and one dance
//   node preview.mjs suits                                the sixteen suits with their names
//   node preview.mjs sheet [type ...] [--out sheet.png]   every part, worn by the doll
//   node preview.mjs look hair/wave dress/sailor ...      one look; the name of a suit stands for all its parts
//                    [--move mov_2] [--time 0.4] [--width 900] [--out look.png]
//   node preview.mjs dance mov_3 hair/wave ...            one look at eight moments of a movement
//   node preview.mjs joints hair/wave dress/sailor ...    one look at the limits of the joints
//   node preview.mjs check [type/name ...]                tests the part files against the rules; without names the suits, too
// With --out look.svg the picture is written as SVG.
import fs from 'node:fs';
import path from 'node:path';
import { fileURLToPath } from 'node:url';

const here = path.dirname(fileURLToPath(import.meta.url));
export const rig = JSON.parse(fs.readFileSync(path.join(here, 'rig.json'), 'utf8'));
const [W, H] = rig.frame;

/**
 * Turns SVG text into a sharp image of the wanted width. The height follows from the viewBox of
 * the root tag, so 0 0 600 900 at width 900 becomes 900 by 1350. sharp is imported only here, so
 * writing SVG works without loading it.
 */
const render = async (svg, width) => {
  const { default: sharp } = await import('sharp'), tag = svg.match(/<svg[^>]*>/)[0], [w, h] = tag.match(/viewBox="([^"]+)"/)[1].split(' ').slice(2), wide = width || w;
  return sharp(Buffer.from(svg.replace(tag, tag.replace(/ (width|height)="[^"]*"/g, '').replace('<svg', `<svg width="${wide}" height="${Math.round(wide * h / w)}"`))), { unlimited: true });
};

// ---- parts ----
export function partNames(type) {
  const dir = path.join(here, 'parts', type);
  return fs.existsSync(dir) ? fs.readdirSync(dir).filter(n => n.endsWith('.svg')).sort().map(n => `${type}/${n.slice(0, -4)}`) : [];
}
// ids are only unique within one file, so each file gets its own prefix when several are joined
const prefixIds = (svg, p) => svg.replace(/\bid="/g, `id="${p}`).replace(/url\(#/g, `url(#${p}`).replace(/href="#/g, `href="#${p}`);

// ---- suits ----
export const suits = JSON.parse(fs.readFileSync(path.join(here, 'suits.json'), 'utf8'));
/**
 * The name of a suit becomes its body, hair and parts; any other word comes back as a list of one,
 * so that flatMap can take both.
 */
const worn = name => { const s = suits.find(s => s.name === name); return s ? [s.body, s.hair, ...s.parts] : [name]; };

const cache = new Map();
/**
 * Reads a part once and cuts it into its outermost groups, each with its layer, bone and art. The
 * cached object is shared by all callers, so it must not be changed.
 */
export function loadPart(name) {
  if (cache.has(name)) return cache.get(name);
  const source = fs.readFileSync(path.join(here, 'parts', name + '.svg'), 'utf8'), head = source.match(/<!-- ([\s\S]*?) -->/)?.[1] ?? '', text = source.replace(/<!--[\s\S]*?-->/g, '');
  // The count of parts loaded so far makes the prefix: p0_ for the first, p1_ for the second. It
  // stays unique because nothing is ever taken out of the cache.
  const prefix = `p${cache.size}_`, defs = /<defs>([\s\S]*?)<\/defs>/g, groups = [];
  let depth = 0, group;
  // The defs are blanked with as many spaces as they had characters: their own g tags are not
  // counted, while m.index still points to the right place in text.
  for (const m of text.replace(defs, s => ' '.repeat(s.length)).matchAll(/<g\b([^>]*)>|<\/g>/g)) {
    if (m[0] === '</g>') {
      if (--depth === 0) groups.push({ ...group, art: prefixIds(text.slice(group.start, m.index), prefix) });
    } else if (depth++ === 0) {
      const id = m[1].match(/\bid="([^"]*)"/)?.[1] ?? '', [layer, bone] = id.split(':');
      group = { id, layer, bone, attributes: m[1].replace(/\s*\bid="[^"]*"/, ''), start: m.index + m[0].length };
    }
  }
  const part = { name, type: name.split('/')[0], head, text, groups, defs: prefixIds([...text.matchAll(defs)].map(m => m[1]).join(''), prefix) };
  cache.set(name, part);
  return part;
}

// ---- movement ----
const easings = {
  sine: t => (1 - Math.cos(Math.PI * t)) / 2,
  lin: t => t,
  in: t => t * t,
  out: t => t * (2 - t),
  // Overshoots before it settles: 0 at t = 0, about 1.09 at t = 0.5 and 1 at the end.
  back: t => 1 + 2.7 * (t - 1) ** 3 + 1.7 * (t - 1) ** 2,
};
const rest = { r: 0, x: 0, y: 0, sx: 1, sy: 1 };

/**
 * Gives the properties of the bones that the movement has keys for; matrices() puts the others at
 * rest. A looping movement starts over at its length, any other holds its last values.
 */
export function poseAt(move, time) {
  const { time: length, loop, keys } = rig.moves[move], t = loop ? time % length : Math.min(time, length), pose = {};
  for (const [bone, tracks] of Object.entries(keys)) {
    pose[bone] = { ...rest };
    for (const [property, track] of Object.entries(tracks)) {
      const next = track.findIndex(k => k[0] > t);
      // No later key gives -1 and a first key still to come gives 0; at() turns these into the
      // last and the first key, so the value is held outside the track.
      if (next <= 0) { pose[bone][property] = track.at(next)[1]; continue; }
      // The easing stands in the later key. From [0, 0] to [1, 10] the sine gives about 1.46 at t
      // = 0.25. As t0 <= t < t1, the division is never by zero.
      const [[t0, v0], [t1, v1, easing = 'sine']] = [track[next - 1], track[next]];
      pose[bone][property] = v0 + (v1 - v0) * easings[easing]((t - t0) / (t1 - t0));
    }
  }
  return pose;
}
/**
 * The result applies the second matrix first and then the first, so a child's own matrix stands on
 * the right of its parent's.
 */
const multiply = ([a, b, c, d, e, f], [g, h, i, j, k, l]) => [a * g + c * h, b * g + d * h, a * i + c * j, b * i + d * j, a * k + c * l + e, b * k + d * l + f];

// bone -> SVG matrix (pictures count y downwards, the rig upwards)
export function matrices(pose) {
  const out = {};
  // Parents must stand before their children in rig.bones, since out[parent] is read here.
  for (const { name, parent, pivot } of rig.bones) {
    // A pivot counts from the bottom middle of the frame: in one of 600 by 900, [10, 200] is the
    // point 310, 700 of the picture.
    const p = { ...rest, ...pose[name] }, x = W / 2 + pivot[0], y = H - pivot[1], cos = Math.cos(p.r * Math.PI / 180), sin = Math.sin(p.r * Math.PI / 180);
    // The sign of sin makes a positive r turn counterclockwise on the picture, after the scaling.
    const [a, b, c, d] = [cos * p.sx, -sin * p.sx, sin * p.sy, cos * p.sy];
    // The last two numbers keep the pivot in place while the bone turns and scales, then add the
    // shift; p.y is subtracted, so a positive one lifts.
    const own = [a, b, c, d, x + p.x - a * x - c * y, y - p.y - b * x - d * y];
    out[name] = parent ? multiply(out[parent], own) : own;
  }
  return out;
}

// ---- composing ----
export function compose(names, { move = 'mov_1', time = 0, pose = poseAt(move, time), order = rig.order } = {}) {
  const parts = names.map(loadPart), bones = matrices(pose), art = [];
  for (const slot of order) {
    for (const part of parts) for (const g of part.groups) {
      if (`${part.type}/${g.layer}` !== slot) continue;
      const m = bones[g.bone];
      if (!m) throw Error(`${part.name}: there is no bone "${g.bone}"`);
      // The determinant is the factor by which areas grow, so sy = 0 on the bone or on a parent
      // gives 0.
      if (Math.abs(m[0] * m[3] - m[1] * m[2]) < 1e-3) continue;        // scaled to nothing, as the open eyes in a blink
      art.push(`<g transform="matrix(${m.map(v => +v.toFixed(4)).join(' ')})"${g.attributes}>${g.art}</g>`);
    }
  }
  return { defs: parts.map(p => p.defs).join(''), art: art.join('\n') };
}
const page = (w, h, scenes, color = '#f6f1f8') => `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${w} ${h}" width="${w}" height="${h}">
<defs><radialGradient id="floor"><stop offset="0" stop-color="#b9a3c9" stop-opacity=".45"/><stop offset="1" stop-color="#b9a3c9" stop-opacity="0"/></radialGradient></defs>
<rect width="${w}" height="${h}" fill="${color}"/>
${scenes.join('\n')}
</svg>`;

// one doll on a page; view cuts out a part of the frame
let dolls = 0;
function doll(names, x, y, scale, { view, ...moment } = {}) {
  const dressed = names.some(n => n.startsWith('body/')) ? names : [partNames('body')[0], ...names];
  // Two dolls in the same dress share the prefix from loadPart(), so each doll adds its own:
  // d1_p0_ and d2_p0_. Defs and art need the same one or the references break.
  const { defs, art } = compose(dressed, moment), id = `d${++dolls}_`;
  const all = `<defs>${prefixIds(defs, id)}</defs><ellipse cx="${W / 2}" cy="${H - 12}" rx="120" ry="13" fill="url(#floor)"/>${prefixIds(art, id)}`;
  if (!view) return `<g transform="translate(${x} ${y}) scale(${scale})">${all}</g>`;
  const [vx, vy, vw, vh] = view;
  // The view is moved back by its own corner, so the point vx, vy lands at x, y; the clip is given
  // in the units of the frame.
  return `<g transform="translate(${x} ${y}) scale(${scale}) translate(${-vx} ${-vy})"><clipPath id="${id}view"><rect x="${vx}" y="${vy}" width="${vw}" height="${vh}"/></clipPath><g clip-path="url(#${id}view)">${all}</g></g>`;
}
const label = (x, y, words, size = 18, color = '#8a6a86') => `<text x="${x}" y="${y}" font-size="${size}" font-family="Noto Sans CJK SC, Noto Sans SC, PingFang SC, Microsoft YaHei, sans-serif" fill="${color}" text-anchor="middle">${words}</text>`;

async function save(file, svg, width) {
  if (file.endsWith('.png')) await (await render(svg, width)).png().toFile(file);
  else fs.writeFileSync(file, svg);
}

// ---- the pictures ----
const looks = ['纸鹤放学路', '草莓红茶会', '星光加冕夜', '梅影藤花', '荷露听风', '天鹅雪国'].map(worn);       // the third one dances
function preview() {
  const scale = 0.62, w = 372, h = H * scale, at = i => i * w + (w - W * scale) / 2, { time } = rig.moves.mov_3;
  return page(w * 6, h * 2 + 48, [
    ...looks.map((look, i) => doll(look, at(i), 14, scale)),
    ...looks.map((_, i) => doll(looks[2], at(i), h + 34, scale, { move: 'mov_3', time: time * i / 6 })),
  ]);
}
// looks.png: two categories a row, four suits each
function suitSheet() {
  // A panel is 4 * 296 wide; two of them and three gaps of 10 make the page 2398 wide. A row is 58
  // + 444 + 46 = 548 high.
  const w = 296, h = 444, top = 58, high = top + h + 46, categories = [...new Set(suits.map(s => s.category))], tints = ['#eaf3ff', '#ffeef5', '#e9f7f1', '#f1ecff'], inks = ['#4f6fb4', '#cf5a8c', '#3f8c7c', '#7a5fc4'];
  return page(w * 8 + 30, high * Math.ceil(categories.length / 2) + 10, categories.flatMap((category, c) => {
    const x = 10 + c % 2 * (w * 4 + 10), y = 10 + Math.floor(c / 2) * high;
    return [`<rect x="${x}" y="${y}" width="${w * 4}" height="${high - 10}" rx="22" fill="${tints[c % 4]}"/>`, label(x + w * 2, y + 38, category, 27, inks[c % 4]),
      ...suits.filter(s => s.category === category).flatMap((s, i) => [doll(worn(s.name), x + i * w, y + top - 4, w / W), label(x + (i + 0.5) * w, y + top + h + 22, s.name, 22, inks[c % 4])])];
  }), '#ffffff');
}
/**
 * The keys are also the list of types that sheet and check go through when none are named.
 */
const views = {       // what the sheet shows of each type, large enough for its largest part: x, y, width, height
  body: [0, 0, 600, 900], hair: [70, 10, 460, 850], dress: [0, 180, 600, 720], wing: [0, 0, 600, 870], hairdeco: [125, 0, 350, 370], necklace: [230, 170, 140, 160],
  belt: [150, 300, 300, 300], shoes: [205, 620, 190, 280], socks: [230, 540, 140, 360], gloves: [145, 270, 310, 300], handdeco: [80, 140, 520, 500],
};
function sheet(types) {
  const w = 300, columns = Math.min(8, Math.max(...types.map(t => partNames(t).length)));
  let y = 0;
  const art = types.flatMap(type => {
    // The scale fits the view into 284 by 480. Hair, 460 by 850, takes 480 / 850 = 0.565, and its
    // rows are 480 + 40 high.
    const names = partNames(type), view = views[type], scale = Math.min((w - 16) / view[2], 480 / view[3]), h = view[3] * scale + 40, top = y;
    y += Math.ceil(names.length / columns) * h;
    return names.flatMap((name, i) => {
      const x = i % columns * w, at = top + Math.floor(i / columns) * h, dressed = type === 'hair' || type === 'body' ? [name] : [name, 'hair/bob'];
      return [doll(dressed, x + (w - view[2] * scale) / 2, at + 8, scale, { view, pose: {} }), label(x + w / 2, at + h - 12, name)];
    });
  });
  return page(columns * w, Math.round(y), art, '#efe6f1');
}
/**
 * At half scale a doll of 600 by 900 reaches from 30 to 480, which leaves room for the note. The
 * note travels in the moment, where compose() ignores it.
 */
const row = (names, moments) => page(300 * moments.length, 510, moments.flatMap((m, i) => [doll(names, i * 300, 30, 0.5, m), label(i * 300 + 150, 500, m.note)]));
const dance = (move, names) => row(names, Array.from({ length: 8 }, (_, i) => { const time = rig.moves[move].time * i / 8; return { move, time, note: `${time.toFixed(2)} s` }; }));
const joints = names => row(names, [
  { note: 'rest', pose: {} }, { note: 'arms out', pose: { armL: { r: -35 }, armR: { r: 35 } } }, { note: 'arms in', pose: { armL: { r: 15 }, armR: { r: -15 } } },
  { note: 'elbows out', pose: { foreL: { r: -35 }, foreR: { r: 35 } } }, { note: 'elbows in', pose: { foreL: { r: 35 }, foreR: { r: -35 } } }, { note: 'chest, head', pose: { chest: { r: 8 }, head: { r: -8 } } },
  { note: 'hip, skirt', pose: { hip: { r: 8 }, chest: { r: -8 }, skirt: { r: 5 } } }, { note: 'legs, hair', pose: { legL: { r: -8 }, legR: { r: 8 }, hairL: { r: -8 }, hairR: { r: 8 } } },
]);

// ---- the rules ----
export async function check(name) {
  const { type, head, text, groups } = loadPart(name), faults = [], bones = new Set(rig.bones.map(b => b.name)), ids = [...text.matchAll(/\bid="([^"]+)"/g)].map(m => m[1]);
  const need = (ok, fault) => ok || faults.push(fault);
  need(text.includes('viewBox="0 0 600 900"'), 'viewBox must be 0 0 600 900');
  for (const tag of ['filter', 'image', 'text', 'style', 'script', 'foreignObject', 'mask', 'pattern']) need(!text.includes(`<${tag}`), `<${tag}> is not allowed`);
  need(!/href="(?!#)|url\((?!#)|data:/.test(text), 'refers to something outside the file');
  need(!/NaN|Infinity|undefined/.test(text), 'broken number');
  need(groups.length, 'no groups');
  for (const g of groups) {
    need(rig.order.includes(`${type}/${g.layer}`), `"${g.id}": ${type} has no layer "${g.layer}"`);
    need(bones.has(g.bone), `"${g.id}": there is no such bone`);
  }
  for (const id of new Set(ids.filter((v, i) => ids.indexOf(v) < i))) need(false, `id "${id}" appears twice`);
  for (const m of text.matchAll(/(?:url\(|href=")#([^)"]+)/g)) need(ids.includes(m[1]), `#${m[1]} is missing`);
  need(text.length < 95000, `too heavy: ${Math.round(text.length / 1000)} kB`);
  if (!faults.length) {      // anything painted outside the frame?
    // A margin of 100 is added on every side and 800 units become 200 pixels, 4 units each. The
    // frame then covers pixels 25 to 174 across and 25 to 249 down.
    const { data: pixels, info: { width, height } } = await (await render(text.replace('viewBox="0 0 600 900"', 'viewBox="-100 -100 800 1100"'), 200)).raw().toBuffer({ resolveWithObject: true });
    let out = false;
    // One pixel beyond the frame may be painted, and so may anything with an alpha of 40 or less
    // out of 255. The alpha is the fourth byte of each pixel.
    for (let i = 0; i < width * height; i++) { const x = i % width, y = Math.floor(i / width); out ||= pixels[i * 4 + 3] > 40 && (x < 24 || x > 175 || y < 24 || y > 250); }
    need(!out, 'leaves the frame');
  }
  const level = JSON.parse(fs.readFileSync(path.join(here, 'parts', type, 'catalogue.json'), 'utf8')).find(p => `${type}/${p.file}` === name)?.level;
  need(level, 'is not in the catalogue');
  need(!level || head.startsWith(`${type}, level ${level}: `), `its head must begin with "${type}, level ${level}: "`);
  return faults;
}
// suits: 5 to 9 parts that exist, one of a type, dress, shoes and hair decoration among them; no part in more than two suits
export function checkSuits() {
  // Bodies and hair are not counted here and may return in more suits.
  const all = suits.flatMap(s => s.parts), many = [...new Set(all)].filter(p => all.filter(q => q === p).length > 2).map(p => `${p}: stands in more than two suits`);
  return many.concat(suits.flatMap(({ name, desc, parts, body, hair }) => {
    const types = parts.map(p => p.split('/')[0]), faults = [body, hair, ...parts].filter(p => !partNames(p.split('/')[0]).includes(p)).map(p => `there is no ${p}`);
    if (parts.length < 5 || parts.length > 9) faults.push(`has ${parts.length} parts`);
    if (new Set(types).size < types.length || !['dress', 'shoes', 'hairdeco'].every(t => types.includes(t))) faults.push('wrong types of parts');
    if ([...desc].length > 24) faults.push('description too long');
    return faults.map(f => `${name}: ${f}`);
  }));
}

// True only when node runs this file itself; on import the functions are defined and nothing is
// drawn.
if (process.argv[1] && path.resolve(process.argv[1]) === fileURLToPath(import.meta.url)) {
  const options = {}, words = [];
  for (const args = process.argv.slice(2); args.length;) { const a = args.shift(); if (a.startsWith('--')) options[a.slice(2)] = args.shift(); else words.push(a); }
  const [command = 'preview', ...rest] = words, names = rest.flatMap(worn), file = options.out || `${command}.png`;
  const types = Object.keys(views);
  if (command === 'preview') await save(file, preview());
  else if (command === 'suits') await save(file, suitSheet());
  else if (command === 'sheet') await save(file, sheet(names.length ? names : types));
  else if (command === 'look') await save(file, page(W, H, [doll(names, 0, 0, 1, { move: options.move, time: Number(options.time || 0) })]), Number(options.width || 900));
  else if (command === 'dance') await save(file, dance(names[0], names.slice(1)));
  else if (command === 'joints') await save(file, joints(names));
  else if (command === 'check') {
    const faults = names.length ? [] : checkSuits();
    for (const n of names.length ? names : types.flatMap(partNames)) faults.push(...(await check(n)).map(f => `${n}: ${f}`));
    console.log(faults.join('\n') || 'all parts pass');
    process.exitCode = faults.length ? 1 : 0;
  } else { console.log(`unknown command "${command}"`); process.exitCode = 1; }
}
