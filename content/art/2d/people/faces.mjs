// Eyes, mouths, brows, glasses and freckles of the people in the stories.
import { closed, fill, MOUTH, shape, side, stroke, taper } from '../../../doll/draw.mjs';

/**
 * True stands for the left side, at x below 300, and comes first. `flat` takes away one level, so
 * a callback that returns [[bone, art]] gives a list of pairs, and one that returns a string gives
 * two strings to join.
 */
export const both = (f) => [f(true), f(false)].flat();
/**
 * Two half circles, since an SVG arc that ends where it starts draws nothing. The shade moves with
 * the size: a radius of 45 gives -5.4 and -6.3. `more` comes last and so can replace any of these.
 */
export const ball = (x, y, r, color, s, more = {}) =>
  shape(`M${x - r} ${y}A${r} ${r} 0 1 1 ${x + r} ${y}A${r} ${r} 0 1 1 ${x - r} ${y}Z`, {
    color,
    shade: s,
    dx: -r * 0.12,
    dy: -r * 0.14,
    width: 2.2,
    ...more,
  });

const LASH = '#4f2745';
/**
 * Numbers the ids of clips and gradients for eyes and mouths alike. They must differ within a
 * page, or one face would be cut by the clip of another; which number a face gets depends on the
 * order of calls.
 */
let count = 0;
/**
 * Both eyes, like the doll's. `w` and `h` are factors of their size, `tilt` lifts the outer corners, `lid` lowers the upper
 * lids, `iris` holds four tones from top to bottom, and `flick` is the length of the tips of the lashes.
 */
export function eyes({ w = 1, h = 1, tilt = 0, lid = 0, iris, lash = 1, brown = LASH, flick = 1 }) {
  // Negative because y grows downwards: a tilt of 10 lifts the outer corner, 17.4 from the middle,
  // by about 3.
  const turn = (-tilt * Math.PI) / 180;
  /** Points around the middle of the right eye, as 'x,y x,y ...'. */
  const at = (points) =>
    points
      .split(' ')
      .map((point) => {
        const [x, y] = point.split(',').map(Number);
        // A lid moves only points above the middle: at 0.5 their factor is 1 - 0.45 = 0.55, so the
        // top at -16 comes to -8.8 while the lower edge stays.
        const [X, Y] = [x * w, y * h * (y < 0 ? 1 - lid * 0.9 : 1)];
        return `${(332 + X * Math.cos(turn) - Y * Math.sin(turn)).toFixed(1)},${(153 + X * Math.sin(turn) + Y * Math.cos(turn)).toFixed(1)}`;
      })
      .join(' ');
  const id = `e${++count}`;
  const ball = closed(
    at(
      '-17.4,3 -15.4,-5.4 -10,-12.6 -1,-16 8,-15 14.8,-9.6 17.4,-1 16,8 10.6,15 1.4,18 -7.8,16.8 -14.4,11.6',
    ),
  );
  const shade = closed(at('-22,10 -22,-30 24,-30 24,4 17,-2.6 9,-6.6 0,-7.8 -8,-5.8 -14.4,0.6'));
  // The gradient runs straight down in the coordinates of the drawing, so one serves both eyes.
  // With `h` 1, the iris goes from 134.4 to 171.6; its rim starts at 146 and keeps the first tone
  // above that.
  const ramp = (name, tones, from) =>
    `<linearGradient id="${id}${name}" gradientUnits="userSpaceOnUse" x1="0" y1="${153 - from * h}" x2="0" y2="${153 + 18.6 * h}">${tones.map(([stop, color]) => `<stop offset="${stop}" stop-color="${color}"/>`).join('')}</linearGradient>`;
  const defs =
    ramp(
      'i',
      [0, 0.36, 0.72, 1].map((stop, i) => [stop, iris[i]]),
      18.6,
    ) +
    ramp(
      'e',
      [
        [0, iris[0]],
        [1, iris[2]],
      ],
      7,
    );
  // Paths are made for the right eye and mirrored for the left, while ellipses are placed by `cx`.
  // The highlights keep the same offsets in both eyes, so the light comes from one side.
  const art = both((m) => {
    const q = (p) => (m ? mirrorPath(p) : p);
    const cx = m ? 268.6 : 331.4;
    const k = id + (m ? 'l' : 'r');
    const rx = 14.2 * Math.min(1.06, w);
    const light = 153 - 6.6 * h + lid * 9;
    return (
      `<clipPath id="${k}"><path d="${q(ball)}"/></clipPath><path d="${q(ball)}" fill="#fffdfc"/><g clip-path="url(#${k})">` +
      `<ellipse cx="${cx}" cy="153" rx="${rx}" ry="${18.6 * h}" fill="url(#${id}i)" stroke="url(#${id}e)" stroke-width="1.6"/>` +
      `<ellipse cx="${cx}" cy="${153 + 11 * h}" rx="${rx * 0.72}" ry="${6.4 * h}" fill="#fff" opacity=".3"/><ellipse cx="${cx}" cy="152.400" rx="${rx * 0.4}" ry="${7.4 * h}" fill="${iris[0]}"/>` +
      `${fill(q(shade), '#6b4a86', 'opacity=".34"')}</g>` +
      fill(
        q(
          taper(
            at('-18,2.6 -15.6,-5.6 -9.8,-13 -1,-16.8 8.4,-16.2 15,-11.2 18.4,-3.6'),
            [0.5, 1.8, 3, 4.4, 5.4, 4.6, 1].map((width) => width * lash),
          ),
        ),
        brown,
      ) +
      (flick
        ? fill(
            q(
              taper(at(`11.6,-14.6 17,-14.2 ${17 + 4.8 * flick},${-14.2 - 3.2 * flick}`), [4, 2.6, 0]) +
                taper(at(`16.2,-8.4 19.4,-7 ${19.4 + 3 * flick},-7.6`), [2.4, 1.5, 0]),
            ),
            brown,
          )
        : '') +
      fill(q(taper(at('15.2,10.4 11,15.4 3.6,18.2 -3.4,18.4'), [0.2, 1.2, 1.1, 0])), '#cf8c7e') +
      `<ellipse cx="${cx - 5}" cy="${light}" rx="${4.5 * Math.min(1, w)}" ry="${5.6 * h * (1 - lid * 0.5)}" fill="#fff" transform="rotate(-16 ${cx - 5} ${light})"/><circle cx="${cx + 6}" cy="${153 + 9.2 * h}" r="2.300" fill="#fff" opacity=".9"/>`
    );
  }).join('');
  // `art` points to the gradients by id, so it needs the `defs` of the same call in the same
  // drawing.
  return { defs, art };
}
/**
 * Turns each pair x,y into 600 - x,y, as 314,156 into 286,156. The path may hold only absolute
 * pairs: the flags of an arc or a lone H or V would come out wrong.
 */
const mirrorPath = (d) =>
  d.replace(/(-?[\d.]+)([ ,])(-?[\d.]+)/g, (_, x, s, y) => `${+(600 - x).toFixed(1)}${s}${y}`);
/** Eyes closed in a smile. */
export const merry = (color) =>
  both(
    (m) =>
      fill(taper(side(m, '314,156 321,146 332,142 343,146 351,156'), [1.4, 4, 4.6, 4, 1.4]), color) +
      fill(taper(side(m, '349,151 354,149 359,144'), [2.6, 2, 0]), color),
  ).join('');
/**
 * With `h` 10 the middle of the upper lip is at 186.6 and that of the lower at 193. Tongue, teeth
 * and `more` are cut to this shape, and the line comes last to cover the cut.
 */
export const grin = (w, h, teeth, more = '') => {
  const d = closed(
    `${300 - w},180.5! ${300 - w * 0.5},${184.6 + h * 0.1} 300,${185.4 + h * 0.12} ${300 + w * 0.5},${184.6 + h * 0.1} ${300 + w},180.5! ${300 + w * 0.72},${183 + h * 0.72} 300,${183 + h} ${300 - w * 0.72},${183 + h * 0.72}`,
  );
  const k = `m${++count}`;
  return (
    `<clipPath id="${k}"><path d="${d}"/></clipPath><path d="${d}" fill="${MOUTH.inside}"/><g clip-path="url(#${k})"><ellipse cx="300" cy="${183 + h}" rx="${w * 0.62}" ry="${h * 0.42}" fill="${MOUTH.tongue}"/>${teeth ? fill(`M${300 - w} 178H${300 + w}V${184 + h * 0.26}Q300 ${187 + h * 0.36} ${300 - w} ${184 + h * 0.26}Z`, '#fff') : ''}${more}</g>` +
    stroke(d, MOUTH.line, 1.9)
  );
};
export const brows = (points, width, color) =>
  both((m) => fill(taper(side(m, points), width), color)).join('');

const mouth = (d, tongue) => {
  const k = `m${++count}`;
  return `<clipPath id="${k}"><path d="${d}"/></clipPath>${fill(d, MOUTH.inside)}<g clip-path="url(#${k})"><ellipse cx="300" ${tongue} fill="${MOUTH.tongue}"/></g>${stroke(d, MOUTH.line, 2)}`;
};
/**
 * Size 1 opens from 178.6 to 197.4. The tongue is centred on the lower edge, so the clip leaves
 * just its upper half.
 */
const round = (size) => {
  const [w, h] = [7.2 * size, 9.4 * size];
  const d = `M300 ${188 - h}A${w} ${h} 0 1 1 300 ${188 + h}A${w} ${h} 0 1 1 300 ${188 - h}Z`;
  return mouth(d, `cy="${188 + h}" rx="${w * 0.8}" ry="${h * 0.62}"`);
};
/**
 * The corners at 192 lie below the middle at 182.4, which turns the mouth down. `size` changes
 * only the width; the heights are fixed.
 */
const down = (size) => {
  const w = 9.6 * size;
  const d = closed(
    `${300 - w},192! ${300 - w * 0.62},185.6 300,182.4 ${300 + w * 0.62},185.6 ${300 + w},192! ${300 + w * 0.5},190.6 300,189.6 ${300 - w * 0.5},190.6`,
  );
  return mouth(d, `cy="191" rx="${w * 0.5}" ry="3"`);
};
const blush = both((m) => {
  const x = m ? 259 : 341;
  const strokes = [-6, 0, 6].map((dx) => `M${x + dx + 1.6} 172.6L${x + dx - 1.6} 179.4`).join('');
  return `<ellipse cx="${x}" cy="176" rx="13" ry="7" fill="#ff7f98" opacity=".5"/>${stroke(strokes, '#e8506f', 1.8)}`;
}).join('');
const drop = () =>
  shape(closed('374,112! 380,122 382,129 379,135 374,137 369,135 366,129 368,122'), {
    color: '#c8ecff',
    shade: '#7cc6f2',
    dx: -3,
    dy: -2,
    width: 2,
    inside: ['<ellipse cx="371.500" cy="127" rx="1.800" ry="3.600" fill="#fff"/>'],
  });

/**
 * What a face shows with a feeling, by bone. The brows lie over the hair, or most people's would not be seen. `size`: how
 * far the person opens the mouth.
 */
export const signs = ({ size = 1, brows: [, [, thick], color], dark = color }) => {
  // `thick` is the second width in the person's `brows`; their own points are left out, so these
  // brows have one form for everyone. A `thick` of 4 gives widths of 4, 5 and 1.4.
  const brow = (m) => fill(taper(side(m, '315,115 329,109 347,113'), [thick, thick + 1, 1.4]), dark);
  return {
    face: { blush },
    mouth: { oh: round(size), down: down(size) },
    over: { browL: brow(true), browR: brow(false), drop: drop() },
  };
};
export const freckles = [
  [254, 173],
  [262, 177.5],
  [270, 173],
  [330, 173],
  [338, 177.5],
  [346, 173],
]
  .map(([x, y]) => `<circle cx="${x}" cy="${y}" r="1.6" fill="#d98a6c"/>`)
  .join('');
/**
 * The default `rx` is nearly half the height, 20.2 of 41.3 at `r` 24, so the lenses look round; a
 * smaller one makes them squarer. The bridge is fixed from 292 to 308, the inner rims at `r` 24,
 * while the side pieces start from the rims at any `r`.
 */
export const glasses = (color, r = 24, y = 153, rx = r * 0.84) =>
  both((m) => {
    const x = m ? 268 : 332;
    return (
      `<rect x="${x - r}" y="${y - r * 0.86}" width="${2 * r}" height="${r * 1.72}" rx="${rx}" fill="#eaf6ff" fill-opacity=".2" stroke="${color}" stroke-width="3.2"/>` +
      stroke(`M${x - r * 0.56} ${y + 7}L${x + 1} ${y - r * 0.6}`, '#fff', 3, 'stroke-opacity=".75"')
    );
  }).join('') +
  stroke(
    `M${292} ${y - 3}Q300 ${y - 9} 308 ${y - 3}M${268 - r} ${y - 5}L234 ${y - 9}M${332 + r} ${y - 5}L366 ${y - 9}`,
    color,
    3,
  );
