// iconSvg(role) gives the picture of an icon as SVG text. A role is a name in icons.json (a part of the doll, cut out by its box, or one of the following), a file in this folder,
// or a plain name of @iconify-json/fluent-emoji. Options: hue (turn by degrees), tint (one hue for all), wash (a hue for the greys and blacks only), sat and light (factors), edge (white sticker edge, in 32nds of the size).
import fs from 'node:fs';
import { createRequire } from 'node:module';
const require = createRequire(import.meta.url);
const here = new URL('.', import.meta.url);
const set = require('@iconify-json/fluent-emoji/icons.json').icons;
export const roles = JSON.parse(fs.readFileSync(new URL('icons.json', here)));

const shift = (h, { hue = 0, sat = 1, light = 1, tint, wash }) => {
  if (h.length === 4) h = '#' + [...h.slice(1)].map(c => c + c).join('');
  const [r, g, b] = [1, 3, 5].map(i => parseInt(h.slice(i, i + 2), 16) / 255), M = Math.max(r, g, b), m = Math.min(r, g, b), d = M - m;
  let H = d ? (M === r ? ((g - b) / d + 6) % 6 : M === g ? (b - r) / d + 2 : (r - g) / d + 4) * 60 : 0, L = (M + m) / 2, S = d ? d / (1 - Math.abs(2 * L - 1)) : 0;
  if (tint != null) { H = tint; S = .85; L = .42 + .5 * L; }
  if (wash != null && d < .2) { H = wash; S = .8; L = .5 + .46 * L; }
  H = (H + hue + 360) % 360; S = Math.min(1, S * sat); L = Math.min(1, Math.max(0, light > 1 ? 1 - (1 - L) / light : L * light));
  const f = n => { const k = (n + H / 30) % 12; return Math.round(255 * (L - S * Math.min(L, 1 - L) * Math.max(-1, Math.min(k - 3, 9 - k, 1)))).toString(16).padStart(2, '0'); };
  return '#' + f(0) + f(8) + f(4);
};
// the silhouette: every shape white, its own stroke widened by the edge; what is clipped to a shape of a part lies inside it anyway
const unclipped = s => { for (let at; (at = s.indexOf('<g clip-path=')) >= 0;) { const m = /<g\b|<\/g>/g; m.lastIndex = at; let depth = 0; do depth += m.exec(s)[0] === '</g>' ? -1 : 1; while (depth); s = s.slice(0, at) + s.slice(m.lastIndex); } return s.replace(/<clipPath[\s\S]*?<\/clipPath>/g, ''); };
const silhouette = (s, e) => s.replace(/<defs>[\s\S]*?<\/defs>/g, '').replace(/<(\w+)([^>]*?)(\/?)>/g, (_, tag, at, end) => {
  const w = /\bstroke="(?!none)/.test(at) ? +(at.match(/stroke-width="([\d.]+)"/) || [0, 1])[1] : 0;
  at = at.replace(/ (filter|opacity|fill-opacity|stroke-opacity|stroke|stroke-width|stroke-linecap|stroke-linejoin|style|mask|clip-path)="[^"]*"/g, '').replace(tag === 'g' ? / fill="[^"]*"/g : / fill="(?!none)[^"]*"/g, '');
  return `<${tag}${at}${w ? ` stroke-width="${w + 2 * e}"` : ''}${end}>`;
});

export function iconSvg(role, opt = {}) {
  let r = roles[role] ?? role; if (typeof r === 'string') r = { icon: r };
  const o = { ...r, ...opt }; let body, box = 32;
  const file = new URL(o.icon + '.svg', here);
  if (o.part) { const [x, y, size] = o.box; box = size; body = `<g transform="translate(${-x} ${-y})">${fs.readFileSync(new URL(`../../../doll/parts/${o.part}.svg`, here), 'utf8').replace(/<!--[\s\S]*?-->|<\/?svg[^>]*>/g, '')}</g>`; }
  else if (fs.existsSync(file)) { const s = fs.readFileSync(file, 'utf8'); box = +s.match(/viewBox="0 0 ([\d.]+)/)[1]; body = s.replace(/^[\s\S]*?<svg[^>]*>|<\/svg>\s*$/g, ''); }
  else if (set[o.icon]) body = set[o.icon].body; else throw Error('no icon ' + o.icon);
  if (o.hue || o.tint != null || o.wash != null || o.sat != null || o.light != null) body = body.replace(/#[0-9a-fA-F]{6}\b|#[0-9a-fA-F]{3}\b/g, c => shift(c, o));
  const e = (o.edge || 0) * box / 32;
  const back = e ? `<g fill="#fff" stroke="#fff" stroke-width="${2 * e}" stroke-linejoin="round" stroke-linecap="round">${silhouette(o.part ? unclipped(body) : body, e)}</g>` : '';
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${4 * box}" height="${4 * box}" viewBox="${-e} ${-e} ${box + 2 * e} ${box + 2 * e}">${back}${body}</svg>`;
}
