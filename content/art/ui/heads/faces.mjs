// How the heads differ from the doll: colours, moods, and things on the face.
import { closed, fill, INK, MOUTH, stroke, taper } from '../../../doll/draw.mjs';
import { fromHsl, toHsl } from '../../color.mjs';

// ---- colours ----
/** Gives a colour hue h and saturation s. Black becomes as light as `from`, white as `to`; outlines stay. */
export const tone =
  ([h, s, from, to]) =>
  (c) => {
    if (c === INK) return c;
    // Just the lightness of c survives. With from 0.12 and to 0.62, a colour of lightness 0.5
    // comes out at 0.12 + 0.5 * 0.5 = 0.37.
    return fromHsl([h, s, from + (to - from) * toHsl(c)[2]]);
  };
/** Changes all colours in a text. */
export const colours = (t, f) => (f ? t.replace(/#[0-9a-f]{6}\b/g, f) : t);
/**
 * Exact lookups in lower case, as colours hands them over; a colour that isn't listed passes
 * unchanged.
 */
export const skins = {
  tan: (c) =>
    ({ '#ffe9dd': '#f6cfae', '#f8cbb9': '#e6ab88', '#eeb09e': '#d99a78', '#8a4c4e': '#7b4338' })[c] || c,
  deep: (c) =>
    ({
      '#ffe9dd': '#c98a63',
      '#f8cbb9': '#a96b4b',
      '#eeb09e': '#9a5d40',
      '#8a4c4e': '#5b2f2a',
      '#c97a6c': '#84482f',
      '#d68673': '#84482f',
      '#cf8c7e': '#6e3b2c',
      '#ff8f92': '#e8604f',
    })[c] || c,
};
/**
 * Four tones each, from dark to light. The entry for blue is null, so whoever reads the table must
 * allow for a missing list.
 */
export const irises = {
  blue: null,
  green: ['#1f4d4a', '#2f9a72', '#6fd58a', '#d3f7a4'],
  violet: ['#3a2270', '#7a4fd0', '#b183f2', '#f0c4ff'],
  amber: ['#5a2a20', '#b8642a', '#f0a53c', '#ffe08a'],
  brown: ['#3a1f22', '#7d4434', '#b9744c', '#f0bd84'],
  rose: ['#5a1f46', '#c2417c', '#f47da4', '#ffc9c4'],
};

// ---- moods ----
const grin = (w, h, teeth) => {
  // w is half the width and h the depth, around the face's middle at x 300: laugh (14, 15) has its
  // corners at 286 and 314 and its lowest point at 198.
  const d = closed(
    `${300 - w},183! 300,${185 + h * 0.12} ${300 + w},183! ${300 + w * 0.72},${183 + h * 0.72} 300,${183 + h} ${300 - w * 0.72},${183 + h * 0.72}`,
  );
  // The id comes from the width alone, so two grins in one picture would need different widths.
  const k = 'm' + w;
  // The outline comes last because it must cover the edges of the filled shapes.
  return (
    `<clipPath id="${k}"><path d="${d}"/></clipPath><path d="${d}" fill="${MOUTH.inside}"/><g clip-path="url(#${k})"><ellipse cx="300" cy="${183 + h}" rx="${w * 0.62}" ry="${h * 0.42}" fill="${MOUTH.tongue}"/>${teeth ? fill(`M${300 - w} 180H${300 + w}V${184 + h * 0.24}Q300 ${187 + h * 0.34} ${300 - w} ${184 + h * 0.24}Z`, '#fff') : ''}</g>` +
    stroke(d, MOUTH.line, 1.9)
  );
};
const mouths = {
  laugh: grin(14, 15, 1),
  happy: grin(11, 11),
  small: grin(7, 8),
  soft: fill(
    taper('288,185.500 294,189.400 300,190.400 306,189.400 312,185.500', [1, 2.3, 2.5, 2.3, 1]),
    MOUTH.line,
  ),
  smirk: fill(taper('290,188.500 298,190.500 306,188.500 313,183.500', [1, 2.3, 2.5, 1.2]), MOUTH.line),
  cat:
    `<path d="M294 188.500Q300 190 306 188.500Q306 196.500 300 196.500T294 188.500Z" fill="${MOUTH.inside}" stroke="${MOUTH.line}" stroke-width="1.600"/>` +
    fill(
      taper('288.500,184 291,188.200 296,188.600 300,185', [1, 2.2, 2.3, 1.8]) +
        taper('300,185 304,188.600 309,188.200 311.500,184', [1.8, 2.3, 2.2, 1]),
      MOUTH.line,
    ),
  oh: `<ellipse cx="300" cy="189" rx="5" ry="6" fill="${MOUTH.inside}" stroke="${MOUTH.line}" stroke-width="1.9"/><ellipse cx="300" cy="192" rx="3" ry="2.400" fill="${MOUTH.tongue}"/>`,
  tongue:
    fill(
      closed('297,188! 311,186.500! 310.500,195 304.500,198.500 298.500,195'),
      MOUTH.tongue,
      `stroke="${MOUTH.line}" stroke-width="1.700"`,
    ) +
    fill(taper('304,188.500 304.300,192 304,195', [0, 1.4, 0]), '#d9747a') +
    fill(taper('287,184.500 293,188.600 300,189.400 308,188 313,183.500', [1, 2.3, 2.5, 2.3, 1]), MOUTH.line),
};
/** The part of a drawing before the first match. */
const before = (art, what) => {
  const at = art.search(what);
  // search gives -1 without a match, and slice(0, -1) would quietly drop just the last character,
  // so a changed doll has to stop the run here.
  if (at < 0) throw Error(`the doll's face has changed: there is no ${what}`);
  return art.slice(0, at);
};

/** A group of the doll's face in a mood. Boys have fewer lashes. */
export function face({ id, art }, { mouth, eyes = 'open', boy }) {
  // Without a mouth in the mood the group falls through the tests below and comes back as it is.
  if (id === 'head:mouth' && mouth) return mouths[mouth];
  // the closed lids below open eyes
  if (id === 'head:head' && eyes === 'open') return art.replace(/<path d="[^"]*" fill="#4a2836"\/>/g, '');
  if (id !== 'head:eyes') return art;
  // What shows then are the lids in head:head, which are taken out only for open eyes.
  if (eyes === 'closed') return '';
  // For a wink everything from the right eye on is cut, so the left eye must come first in the
  // drawing. The lid under the missing eye shows instead.
  const open = eyes === 'wink' ? before(art, /<clipPath id="\w*eyeR">/) : art;
  // of each eye's lashes, the fine tips are the second path
  return boy
    ? open.replace(/(<path d="[^"]*" fill="#4f2745"\/>)\s*<path d="[^"]*" fill="#4f2745"\/>/g, '$1')
    : open;
}

// ---- on the face ----
export const glasses = (color) =>
  [268, 332]
    .map(
      (x) =>
        `<rect x="${x - 23}" y="131" width="46" height="41" rx="19" fill="#fff" fill-opacity=".22" stroke="${color}" stroke-width="3.400"/>` +
        stroke(`M${x - 12} 160L${x + 2} 139`, '#fff', 3, 'stroke-opacity=".7"'),
    )
    .join('') + stroke('M291 149Q300 143 309 149M245 147L233 143M355 147L367 143', color, 3.4);
/**
 * Mirrored about x 300: 255 and 345, 263 and 337, 271 and 329.
 */
export const freckles = [
  [255, 172],
  [263, 176],
  [271, 172],
  [329, 172],
  [337, 176],
  [345, 172],
]
  .map(([x, y]) => `<circle cx="${x}" cy="${y}" r="1.500" fill="#d98a6c"/>`)
  .join('');
