// Draws the round heads of the players (head_1 to head_8) and of everybody else (npc_1 to npc_6) from the doll's parts: node heads/make.mjs [name ...]
import fs from 'node:fs';
import { loadPart, matrices, rig } from '../../../doll/preview.mjs';
import { INK, closed, fill, heart, open, place, shape, shine, sparkle, star, strands, stroke, taper } from '../../../doll/draw.mjs';

// ---- colours: hair and skin are turned to another colour, tone by tone; the outline stays
const hsl = c => { const [r, g, b] = [1, 3, 5].map(i => parseInt(c.slice(i, i + 2), 16) / 255), M = Math.max(r, g, b), m = Math.min(r, g, b), d = M - m, l = (M + m) / 2; return [d ? (M === r ? ((g - b) / d + 6) % 6 : M === g ? (b - r) / d + 2 : (r - g) / d + 4) * 60 : 0, d ? d / (1 - Math.abs(2 * l - 1)) : 0, l]; };
/**
 * The offsets 0, 8 and 4 stand for red, green and blue: h 0, s 1, l 0.5 gives 255, 0, 0 and so
 * #ff0000. padStart puts back a leading zero, without which the colour would be too short.
 */
const hex = (h, s, l) => '#' + [0, 8, 4].map(n => { const k = (n + h / 30) % 12; return Math.round(255 * Math.min(1, Math.max(0, l - s * Math.min(l, 1 - l) * Math.max(-1, Math.min(k - 3, 9 - k, 1))))).toString(16).padStart(2, '0'); }).join('');
const tone = ([h, s, from, to]) => c => { if (c === INK) return c; const l = hsl(c)[2]; return hex(h, s, from + (to - from) * l); };          // black comes out as light as `from`, white as `to`
/**
 * Matches only six lower-case digits, so '#fff' and upper-case colours keep their value. Without
 * f, as for a head with no skin or dye, the text comes back unchanged.
 */
const colours = (t, f) => f ? t.replace(/#[0-9a-f]{6}\b/g, f) : t;
const skins = { tan: c => ({ '#ffe9dd': '#f6cfae', '#f8cbb9': '#e6ab88', '#eeb09e': '#d99a78', '#8a4c4e': '#7b4338' })[c] || c, deep: c => ({ '#ffe9dd': '#c98a63', '#f8cbb9': '#a96b4b', '#eeb09e': '#9a5d40', '#8a4c4e': '#5b2f2a', '#c97a6c': '#84482f', '#d68673': '#84482f', '#c08074': '#6e3b2c', '#84484c': '#4a2626', '#ff8f92': '#e8604f' })[c] || c };
const irises = { blue: null, green: ['#1f4d4a', '#2f9a72', '#6fd58a', '#d3f7a4'], violet: ['#3a2270', '#7a4fd0', '#b183f2', '#f0c4ff'], amber: ['#5a2a20', '#b8642a', '#f0a53c', '#ffe08a'], brown: ['#3a1f22', '#7d4434', '#b9744c', '#f0bd84'], rose: ['#5a1f46', '#c2417c', '#f47da4', '#ffc9c4'] };

// ---- moods: mouths in the doll's own manner, eyes open, closed or winking
const LIP = '#8a3f47', IN = '#d9606c', TONGUE = '#f7aaa4';
/**
 * Here w is half the width and h the depth: small (7, 8) spans 293 to 307 and reaches down to 191.
 * The clip path's id is made from w, so the three grins get different ones.
 */
const grin = (w, h, teeth) => { const d = closed(`${300 - w},183! 300,${185 + h * .12} ${300 + w},183! ${300 + w * .72},${183 + h * .72} 300,${183 + h} ${300 - w * .72},${183 + h * .72}`), k = 'm' + w;
  return `<clipPath id="${k}"><path d="${d}"/></clipPath><path d="${d}" fill="${IN}"/><g clip-path="url(#${k})"><ellipse cx="300" cy="${183 + h}" rx="${w * .62}" ry="${h * .42}" fill="${TONGUE}"/>${teeth ? fill(`M${300 - w} 180H${300 + w}V${184 + h * .24}Q300 ${187 + h * .34} ${300 - w} ${184 + h * .24}Z`, '#fff') : ''}</g>` + stroke(d, LIP, 1.9); };
const mouths = {
  laugh: grin(14, 15, 1), happy: grin(11, 11), small: grin(7, 8),
  soft: fill(taper('288,185.500 294,189.400 300,190.400 306,189.400 312,185.500', [1, 2.3, 2.5, 2.3, 1]), LIP),
  smirk: fill(taper('290,188.500 298,190.500 306,188.500 313,183.500', [1, 2.3, 2.5, 1.2]), LIP),
  cat: `<path d="M294 188.500Q300 190 306 188.500Q306 196.500 300 196.500T294 188.500Z" fill="${IN}" stroke="${LIP}" stroke-width="1.600"/>` + fill(taper('288.500,184 291,188.200 296,188.600 300,185', [1, 2.2, 2.3, 1.8]) + taper('300,185 304,188.600 309,188.200 311.500,184', [1.8, 2.3, 2.2, 1]), LIP),
  oh: `<ellipse cx="300" cy="189" rx="5" ry="6" fill="${IN}" stroke="${LIP}" stroke-width="1.9"/><ellipse cx="300" cy="192" rx="3" ry="2.400" fill="${TONGUE}"/>`,
  tongue: fill(closed('297,188! 311,186.500! 310.500,195 304.500,198.500 298.500,195'), TONGUE, `stroke="${LIP}" stroke-width="1.700"`) + fill(taper('304,188.500 304.300,192 304,195', [0, 1.4, 0]), '#d9747a') + fill(taper('287,184.500 293,188.600 300,189.400 308,188 313,183.500', [1, 2.3, 2.5, 2.3, 1]), LIP),
};
/**
 * Gives t back so that search can follow directly. Without the check a missing match would be -1,
 * and slice would then cut off just the last character.
 */
const must = (t, re) => { if (!re.test(t)) throw Error('the face has changed: ' + re); return t; };
/**
 * The face is changed as text: fill colours and ids are the handles on its pieces, so this depends
 * on how the doll's groups are written.
 */
function face(group, { mouth, eyes = 'open', boy }) {
  let t = group.art;
  // Everything from the first mouth fill to the group's end gives way to the new mouth, so the
  // doll's mouth has to be the last thing in head:head.
  if (group.id === 'head:head' && mouth) { const at = must(t, /<path d="[^"]*" fill="#d9606c"\/>/).search(/<path d="[^"]*" fill="#d9606c"\/>/); t = t.slice(0, at) + mouths[mouth]; }
  if (group.id === 'head:head' && eyes === 'open') t = t.replace(/<path d="[^"]*" fill="#4a2836"\/>/g, '');             // lids that nobody sees
  if (group.id === 'head:eyes') {
    if (eyes === 'closed') return '';
    // A wink keeps the text before the right eye's clip path, so the left eye must come first. The
    // lid below is still there, since the step above removes lids for open eyes only.
    if (eyes === 'wink') t = t.slice(0, must(t, /<clipPath id="\w*eyeR">/).search(/<clipPath id="\w*eyeR">/));
    // Keeps the 1st, 4th, 7th match of the first colour and every second one of the other. n must
    // go back to 0 in between, or the second count could begin out of step.
    if (boy) { let n = 0; t = t.replace(/\s*<path d="[^"]*" fill="#452432"\/>/g, s => n++ % 3 ? '' : s); n = 0; t = t.replace(/\s*<path d="[^"]*" fill="#84484c"\/>/g, s => n++ % 2 ? '' : s); }
  }
  return t;
}

// ---- things that only heads wear
const glasses = c => [268, 332].map(x => `<rect x="${x - 23}" y="131" width="46" height="41" rx="19" fill="#fff" fill-opacity=".22" stroke="${c}" stroke-width="3.400"/>` + stroke(`M${x - 12} 160L${x + 2} 139`, '#fff', 3, 'stroke-opacity=".7"')).join('') + stroke('M291 149Q300 143 309 149M245 147L233 143M355 147L367 143', c, 3.4);
// short hair of our own, in one colour set { b, s, l, h }: what hangs behind the head and what lies over it
const cut = (d, c, lines, light, shade) => shape(closed(d), { color: c.b, shade: c.s, dx: -5, dy: -2, width: 2.4, inside: [shade && fill(closed(shade), c.s, 'opacity=".6"'), light && fill(shine(light, 9, 8), c.h, 'opacity=".85"'), strands(lines, c.l)] });
const cuts = {
  tousled: c => ({ back: cut('250,120! 240,160 247,186! 270,178 300,182 330,178 353,186! 360,160 350,120!', { ...c, b: c.s }, []),
    front: cut('238,168! 229,142 230,112 238,92 229,87 224,78! 235,79 245,74 253,60 254,50 259,41! 266,49 278,47 294,40 308,28 323,27! 319,35 325,44 342,52 357,67 369,70 377,67! 375,79 367,89 371,112 371,142 362,168! 361,152 356,136! 351,148 343,155! 341,138 335,122! 329,134 315,143! 316,128 309,112! 300,130 281,142! 285,127 281,114! 272,134 254,148! 255,138 252,130! 246,148 243,158!',
      c, ['281,114 278,86 296,56', '309,112 306,82 318,52', '335,122 340,92 336,66', '252,130 250,104 266,74', '356,136 360,108 356,84', '296,112 292,86 306,60', '238,92 248,80 256,60', '366,88 350,84 336,60'], '246,110 260,80 294,66 324,70') }),
  parted: c => ({ back: cut('248,120! 240,156 249,180! 272,172 300,176 328,172 351,180! 360,156 352,120!', { ...c, b: c.s }, []),
    front: cut('238,168! 228,130 234,84 261,50 300,37 339,47 366,80 372,128 362,168! 358,148 357,126! 350,108 338,92 326,78! 322,100 296,122 254,128! 249,142 244,158!',
      c, ['326,78 300,64 268,72 246,104', '324,88 298,86 268,96 250,120', '326,78 344,82 356,100 362,128', '318,104 296,112 276,116 258,122', '328,72 314,52 290,46'], '246,106 262,76 290,62 312,62') }),
  // a cloud of curls: bumps around an ellipse
  curls: c => { const ring = (cx, cy, rx, ry, k, a0, a1, r) => Array.from({ length: k * 2 + 1 }, (_, i) => { const a = (a0 + (a1 - a0) * i / (k * 2)) * Math.PI / 180, q = i % 2 ? r : 0; return `${(cx + (rx + q) * Math.cos(a)).toFixed(1)},${(cy + (ry + q) * Math.sin(a)).toFixed(1)}${i % 2 ? '' : '!'}`; }).join(' ');
    const curl = [[236, 92], [254, 62], [286, 40], [322, 42], [352, 66], [366, 98], [226, 132], [374, 136], [270, 84], [304, 70], [336, 88]].map(([x, y], i) => open(`${x - 9},${y + 2} ${x - 3},${y - 8} ${x + 8},${y - 4} ${x + 6},${y + 6} ${x - 1},${y + 4}`)).join('');
    // The back ring makes a full turn, from 90 to 450 degrees in steps of 13.8, so its last point
    // falls on its first.
    return { back: shape(closed(ring(300, 120, 88, 84, 13, 90, 450, 12)), { color: c.s, width: 2.4 }),
      front: shape(closed(ring(300, 112, 76, 74, 9, 158, 382, 12) + ' ' + ring(300, 126, 60, 26, 6, 372, 168, -9)), { color: c.b, shade: c.s, dx: -5, dy: -3, width: 2.4, inside: [stroke(curl, c.l, 2.2), stroke(curl, c.h, 2, 'transform="translate(-3 -4)" opacity=".55"')] }) }; },
};
const brown = { b: '#a8705a', s: '#84503f', l: '#623629', h: '#f0c9a8' }, black = { b: '#4c4668', s: '#38324f', l: '#2a253f', h: '#a7a3d6' }, cocoa = { b: '#5d3a35', s: '#472a29', l: '#331d1f', h: '#b98370' };
// a hood with bear ears around the face
const hood = (b, s, d) => [236, 364].map(x => round(x, 50, 24, b, s) + round(x, 51, 12, d)).join('')
  + shape(closed('214,262! 212,190 214,112 242,56 300,34 358,56 386,112 388,190 386,262!'), { color: b, shade: s, dx: -8, dy: -3, width: 2.4, inside: [fill(taper('236,104 254,68 288,50', [0, 7, 0]), '#fff', 'opacity=".8"')] });
/**
 * Has to stand before heads, whose npc_6 calls hood while the module loads; a const further down
 * wouldn't be ready yet.
 */
const round = (x, y, r, c, s) => shape(`M${x - r} ${y}A${r} ${r} 0 1 1 ${x + r} ${y}A${r} ${r} 0 1 1 ${x - r} ${y}Z`, { color: c, shade: s, dx: -3, dy: -3, width: 2.4 });
const freckles = [[255, 172], [263, 176], [271, 172], [329, 172], [337, 176], [345, 172]].map(([x, y]) => `<circle cx="${x}" cy="${y}" r="1.500" fill="#d98a6c"/>`).join('');

/**
 * What an entry leaves out falls back to draw's defaults or to the doll's own look. own is a
 * finished drawing in place of a hair part; npc_6 drops the bob's back locks and has a hood drawn
 * in the back slot by under.
 */
export const heads = {
  head_1: { hair: 'wave', wear: ['hairdeco/ribbon', 'dress/strawberry'], tilt: 3, back: ['#FFE3EE', '#FF9FC6'], motif: 'heart' },
  head_2: { hair: 'twintail', wear: ['dress/starlight'], mood: { mouth: 'laugh', eyes: 'wink' }, iris: 'violet', tilt: -5, back: ['#E6DCFF', '#A98CF6'], motif: 'star' },
  head_3: { hair: 'bob', dye: [250, .22, .12, .62], wear: ['hairdeco/catears', 'dress/sailor'], mood: { mouth: 'cat' }, iris: 'amber', tilt: 4, back: ['#FFF3C4', '#FFC65C'], motif: 'dot' },
  head_4: { hair: 'braid', wear: ['dress/daisy'], mood: { mouth: 'happy', eyes: 'closed' }, tilt: -4, back: ['#D9FBEE', '#73DDBB'], motif: 'flower' },
  head_5: { hair: 'bun', wear: ['hairdeco/hairpin', 'dress/plumhanfu'], mood: { mouth: 'soft' }, iris: 'brown', tilt: 3, back: ['#FFE2D6', '#FF9C8B'], motif: 'flower' },
  head_6: { hair: 'ponytail', wear: ['hairdeco/wreath', 'dress/daisy'], mood: { mouth: 'laugh' }, iris: 'green', tilt: -4, back: ['#DDF3FF', '#7CC9FA'], motif: 'dot' },
  head_7: { hair: 'sidebraid', wear: ['dress/pinafore'], mood: { mouth: 'tongue', eyes: 'wink' }, iris: 'green', over: freckles, tilt: 6, back: ['#E2FBD8', '#8FDB84'], motif: 'star' },
  head_8: { hair: 'silver', wear: ['hairdeco/tiara', 'dress/nightsky'], mood: { mouth: 'soft' }, iris: 'violet', tilt: -3, back: ['#8FA4F8', '#4B3FA8'], motif: 'spark' },

  npc_1: { own: cuts.tousled(brown), wear: ['dress/pinafore'], mood: { mouth: 'laugh', boy: 1 }, iris: 'brown', tilt: -4, back: ['#FFF0CF', '#FFB765'], motif: 'star' },
  npc_2: { hair: 'bob', dye: [334, .34, .12, .82], wear: ['dress/sailor', 'necklace/pearls'], mood: { mouth: 'soft' }, iris: 'brown', over: glasses('#8A3F68'), tilt: 2, back: ['#F3E4FF', '#C39BEB'], motif: 'dot' },
  npc_3: { own: cuts.curls(cocoa), wear: ['dress/daisy'], skin: 'deep', mood: { mouth: 'laugh' }, iris: 'amber', tilt: 4, back: ['#FFF6C9', '#FFD25E'], motif: 'flower' },
  npc_4: { own: cuts.parted(black), wear: ['dress/sailor'], mood: { mouth: 'small', boy: 1 }, iris: 'blue', over: glasses('#3E5FA8'), tilt: 3, back: ['#DFF6FF', '#86CDEB'], motif: 'spark' },
  npc_5: { hair: 'curly', wear: ['hairdeco/beret', 'dress/plumhanfu'], mood: { mouth: 'smirk' }, iris: 'green', tilt: -5, back: ['#FFE0E0', '#F58CA0'], motif: 'dot' },
  npc_6: { hair: 'bob', dye: [22, .4, .14, .9], drop: ['back:hairL', 'back:hairR'], under: hood('#ffd3e0', '#f3a3c0', '#fff3f6'), wear: ['dress/pinafore'], view: [300, 124, 232], mood: { mouth: 'happy', eyes: 'closed' }, tilt: 3, back: ['#DDFBF1', '#7FD9C4'], motif: 'heart' },
};

/**
 * These give path data and not elements, so that the spots fit into one path. The dot is two half
 * circles of radius 0.7 r; the flower is five petals 72 degrees apart, scaled by r / 10, so size
 * 15 makes them 1.5 times as large.
 */
const motifs = { heart: (x, y, r, a) => heart(x, y, r * .9, a), star: (x, y, r, a) => star(x, y, r, a), dot: (x, y, r) => `M${x - r * .7} ${y}a${r * .7} ${r * .7} 0 1 0 ${r * 1.4} 0a${r * .7} ${r * .7} 0 1 0 ${-r * 1.4} 0Z`, flower: (x, y, r, a) => [0, 72, 144, 216, 288].map(t => place(closed('0,0! -4,-4 -4,-9 0,-10.500! 4,-9 4,-4'), x, y, t + a, r / 10)).join(''), spark: (x, y, r) => sparkle(x, y, r * 1.2) };
const spots = [[30, 74, 13, -14], [206, 58, 15, 12], [58, 30, 9, 10], [186, 22, 9, -10], [16, 128, 9, 8], [226, 118, 10, -12], [120, 12, 7, 0], [34, 182, 11, 14], [210, 176, 11, -8]];

/**
 * Loads the parts, collects their groups slot by slot into art, then recolours the definitions,
 * prunes them and writes the picture. The pruning must wait until art is complete, as it looks
 * there for the ids in use.
 */
function draw(name, { hair, own, under, dye, wear = [], mood = {}, iris, skin, over = '', tilt = 0, back, motif, view = [300, 128, 222], drop = [] }) {
  // The body is in every list and comes first. The side locks get half the tilt the other way: 6
  // for head_7 gives them -3.
  const names = ['body/xiaoxi', ...(hair ? ['hair/' + hair] : []), ...wear], parts = names.map(loadPart), bones = matrices({ head: { r: tilt }, hairL: { r: -tilt / 2 }, hairR: { r: -tilt / 2 } });
  // view is the middle and width of the square that fills the 240 disc; the default 222 gives k
  // 1.081. The bounds for leaving things out are wider by 20, and by 14 below (y from -3 to 253),
  // as shapes are tested before their bone turns them.
  const [cx, cy, w] = view, k = 240 / w, x0 = cx - w / 2 - 20, x1 = cx + w / 2 + 20, y0 = cy - w / 2 - 20, y1 = cy + w / 2 + 14;
  // what lies outside the disc is left out: single paths, and shapes with all that is clipped to them
  const out = d => { const v = d.match(/-?[\d.]+/g).map(Number), X = v.filter((_, i) => i % 2 === 0), Y = v.filter((_, i) => i % 2); return Math.min(...Y) > y1 || Math.min(...X) > x1 || Math.max(...X) < x0 || Math.max(...Y) < y0; };
  const seen = t => {
    for (const [, c, s, d] of [...t.matchAll(/<clipPath id="([^"]+)"><path id="([^"]+)" d="([^"]+)"\/><\/clipPath>/g)]) {
      // Relative commands hold offsets, not places, so out can't judge them and the shape stays.
      if (/[a-z]/.test(d) || !out(d)) continue;
      const at = t.indexOf(`<g clip-path="url(#${c})">`); let i = at, depth = 0;
      // Groups may nest, so the end needn't be the first closing tag. The opening tag itself
      // raises depth to 1, and the loop stops just after the tag that brings it back to 0, which
      // needs every group to be closed.
      if (at >= 0) do { const m = /<g\b|<\/g>/g; m.lastIndex = i; const q = m.exec(t); depth += q[0] === '</g>' ? -1 : 1; i = m.lastIndex; } while (depth);
      if (at >= 0) t = t.slice(0, at) + t.slice(i);
      // The clip path and the uses of its outline go too, so that they don't outlive the group.
      // The ids enter the pattern as they are and must be free of its special characters.
      t = t.replace(new RegExp(`<clipPath id="${c}">.*?</clipPath>|<use href="#${s}"[^>]*/>`, 'g'), '');
    }
    // A path is split at every M and loses the pieces outside; with none left the whole element
    // goes. Circles and ellipses are judged by their centre and uses by their shift, just against
    // the lower bound with 6 and 12 to spare: 259 and 265 in the default view.
    return t.replace(/<path d="(M[^"]*)"([^>]*)\/>/g, (s, d, more) => { if (/[a-z]/.test(d)) return s; const left = d.split(/(?=M)/).filter(p => !out(p)).join(''); return left && `<path d="${left}"${more}/>`; }).replace(/<(circle|ellipse) cx="([\d.-]+)" cy="([\d.-]+)"[^>]*\/>/g, (s, _, x, y) => +y > y1 + 6 ? '' : s).replace(/<use [^>]*translate\([\d.-]+ ([\d.-]+)\)[^>]*\/>/g, (s, y) => +y > y1 + 12 ? '' : s);
  };
  let art = '', defs = '';
  // Opens a group that turns with the head, for drawings that belong to no part: own, under and
  // over.
  const turn = `<g transform="matrix(${bones.head.map(v => +v.toFixed(3)).join(' ')})" stroke-linecap="round" stroke-linejoin="round">`;
  // Slots are painted in the rig's order, later ones on top. Own hair and the hood enter at the
  // start of their slot, so the parts' groups in that slot lie over them.
  for (const slot of rig.order) { if (own && slot === 'hair/back') art += `${turn}${own.back}</g>\n`; if (under && slot === 'hair/back') art += `${turn}${under}</g>\n`; if (own && slot === 'hair/front') art += `${turn}${own.front}</g>\n`; for (const p of parts) for (const g of p.groups) {
    if (`${p.type}/${g.layer}` !== slot || /^(leg|fore|skirt|hip|wing)/.test(g.bone) || drop.includes(g.id)) continue;
    // face must come before the recolouring, as it searches for the doll's original colours: the
    // deep skin turns #84484c into #4a2626, and a boy's lashes in that colour would no longer be
    // found.
    let t = p.type === 'body' ? face(g, mood) : g.art;
    if (p.type === 'body') t = colours(t, skins[skin]);
    if (p.type === 'hair') t = colours(t, dye && tone(dye));
    t = seen(t); if (!t.trim()) continue;
    art += `<g transform="matrix(${bones[g.bone].map(v => +v.toFixed(3)).join(' ')})"${g.attributes}>${t}</g>\n`;
    // Glasses and freckles go right above the eyes. Closed eyes give an empty group that never
    // gets this far, so for them head:head is the place.
    if (g.id === 'head:eyes' || (g.id === 'head:head' && mood.eyes === 'closed')) art += over ? `${turn}${over}</g>\n` : '';
  } }
  // Definitions are kept apart from the groups and need the same recolouring. The six iris colours
  // are matched by position to the four new tones, the lightest again and a cream: for amber
  // #3b2f80 becomes #5a2a20 and #9deaf8 becomes #ffe08a.
  for (const p of parts) { let d = p.defs; if (p.type === 'hair') d = colours(d, dye && tone(dye)); if (p.type === 'body') { d = colours(d, skins[skin]); if (irises[iris]) { const c = ['#3b2f80', '#4a66d2', '#55b4ee', '#86ecf0', '#9deaf8', '#d6fff6'], to = irises[iris]; d = colours(d, q => [...to, to[3], '#fffbe8'][c.indexOf(q)] || q); } } defs += d; }
  // A definition stays only if art names its id; being named by another definition doesn't count.
  defs = defs.replace(/\s*<(\w+) id="([^"]+)"[\s\S]*?<\/\1>/g, (s, _, id) => art.includes('#' + id) ? s : '');
  const bg = `<circle cx="120" cy="120" r="120" fill="url(#back)"/><circle cx="120" cy="112" r="98" fill="url(#light)"/><path d="${spots.map(s => motifs[motif](...s)).join('')}" fill="#fff" fill-opacity=".55"/>`;
  // The transforms apply from right to left: the view's middle moves to 0, is scaled by k and then
  // set on 120, 120. The replacements at the end take out blank lines and indents.
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 240 240" width="240" height="240">
<defs><linearGradient id="back" x2="0" y2="1"><stop offset="0" stop-color="${back[0]}"/><stop offset="1" stop-color="${back[1]}"/></linearGradient><radialGradient id="light"><stop offset="0" stop-color="#fff" stop-opacity=".7"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient><clipPath id="disc"><circle cx="120" cy="120" r="120"/></clipPath>${defs}</defs>
<g clip-path="url(#disc)">
${bg}
<g transform="translate(120 120) scale(${+k.toFixed(3)}) translate(${-cx} ${-cy})">
${art}</g>
</g>
</svg>
`.replace(/\n\s*\n/g, '\n').replace(/\n\s+/g, '\n');
  fs.writeFileSync(new URL(name + '.svg', import.meta.url), svg);
  return svg.length;
}
/**
 * Without names all heads are drawn; a name that isn't in heads matches nothing and gives no
 * message.
 */
const only = process.argv.slice(2);
for (const [n, h] of Object.entries(heads)) if (!only.length || only.includes(n)) console.log(n, draw(n, h));
