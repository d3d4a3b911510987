// Draws the title of the game, 澜星绮梦, letters and ornaments as paths: node logo/make.mjs
import fs from 'node:fs';
import { closed, open, place, sparkle } from '../../../doll/draw.mjs';

/**
 * The unary plus turns the text from toFixed back into a number, so 44.0 goes into the path as 44.
 */
const round = (v) => +v.toFixed(1);
/** A line with round corners. */
const line = (points, r = 16) => {
  // Points are split at single spaces, so two spaces in a row would give a broken point. The marks
  // of smooth curves, such as ! or >, are not understood here.
  const p = points.split(' ').map((q) => q.split(',').map(Number));
  return p
    .map((q, i) => {
      if (!i) return 'M' + q.join(' ');
      // The last point has no neighbour after it, so like the first it gets no rounding.
      const z = p[i + 1];
      if (!z) return 'L' + q.join(' ');
      const a = p[i - 1];
      // Finds where the rounding meets the side towards b. It cuts r off that side, but at most
      // half of it, so that the roundings of neighbouring corners can't overlap. With r 20, the
      // corner 190,24 after 92,24 starts to bend at 170,24; at 190,178 the side to 168,190 is 25.1
      // long, so the bend ends halfway, at 179,184. A corner must not coincide with a neighbour,
      // because l is a divisor.
      const k = (b) => {
        const l = Math.hypot(b[0] - q[0], b[1] - q[1]);
        const t = Math.min(r, l / 2) / l;
        return [round(q[0] + (b[0] - q[0]) * t), round(q[1] + (b[1] - q[1]) * t)].join(' ');
      };
      // The corner itself is the control point of the curve, so the line bends inside it without
      // touching it.
      return `L${k(a)}Q${q.join(' ')} ${k(z)}`;
    })
    .join('');
};
/**
 * r may be at most half of w and of h, or the straight sides would run backwards. The path has its
 * own M and Z, so it can be joined to other strokes in one string.
 */
const box = (x, y, w, h, r = 13) =>
  `M${x + r} ${y}H${x + w - r}Q${x + w} ${y} ${x + w} ${y + r}V${y + h - r}Q${x + w} ${y + h} ${x + w - r} ${y + h}H${x + r}Q${x} ${y + h} ${x} ${y + h - r}V${y + r}Q${x} ${y} ${x + r} ${y}Z`;
const star = (x, y, r, turn = 0) =>
  'M' +
  Array.from({ length: 10 }, (_, i) => {
    // Steps of 36 degrees from the top, clockwise because y points down.
    const a = ((i * 36 - 90 + turn) * Math.PI) / 180;
    // Even steps are tips at r, odd ones are notches nearer the middle: star(95, 55, 23) begins at
    // 95 32 and goes on to 102.6 44.6.
    const q = i % 2 ? r * 0.56 : r;
    return round(x + q * Math.cos(a)) + ' ' + round(y + q * Math.sin(a));
  }).join('L') +
  'Z';
/**
 * Drawn around 0,0 so that it scales and turns about its own middle. The scale comes before the
 * turn here, but place takes the turn first.
 */
const drop = (x, y, s, turn) =>
  place(closed('0,-13! 5,-5 9.5,3 7,10.5 0,13.5 -7,10.5 -9.5,3 -5,-5'), x, y, turn, s);

// Each sign has a cell 200 high, strokes by weight, and some strokes that are drawn as pictures: water and stars.
const signs = [
  {
    x: 0,
    y: 10,
    turn: -3,
    ground: 'M20 42L62 26H190V188H30L20 112Z',
    strokes: [
      [16, line('62,60 62,190') + line('92,24 190,24 190,178 168,190', 20) + open('60,18 69,26 75,34')],
      [
        12,
        line('94,56 164,56') +
          line('129,42 129,190') +
          box(98, 78, 62, 50, 9) +
          line('114,95 116,110') +
          line('144,95 142,110') +
          open('121,136 112,156 94,172') +
          open('137,136 146,156 166,172'),
      ],
    ],
    art: [
      ['water', drop(20, 38, 1.5, -34)],
      ['water', drop(8, 90, 1.5, -34)],
      ['water', closed('2,190! 10,176 20,152 26,124! 34,118 41,124 40,142 32,170 20,192 8,198')],
    ],
  },
  {
    x: 212,
    y: -6,
    turn: 2,
    ground: 'M36 16H154V92H36ZM54 110H150V188H40Z',
    strokes: [
      [
        18,
        box(36, 16, 118, 76, 20) +
          open('54,106 44,126 22,143') +
          line('52,125 158,125') +
          line('54,157 148,157') +
          line('97,102 97,188') +
          line('18,190 176,190'),
      ],
    ],
    art: [['gold', star(95, 55, 23)]],
  },
  {
    x: 402,
    y: 4,
    turn: -2,
    ground: 'M30 60L136 20L176 44V180H94L60 150Z',
    strokes: [
      [
        17,
        line('56,18 22,64 60,64 20,118 66,112', 9) +
          open('14,178 40,169 68,153') +
          line('90,42 186,42') +
          open('138,14 134,44 98,82') +
          open('144,52 162,64 178,82') +
          line('82,108 196,108') +
          box(94, 133, 46, 36, 10) +
          line('173,108 173,180 148,191', 16),
      ],
    ],
  },
  {
    x: 608,
    y: -4,
    turn: 3,
    ground: 'M0 42H180V84L146 122L94 190L34 148L70 100Z',
    strokes: [
      [
        16,
        line('12,40 88,40') +
          line('50,12 50,96') +
          open('46,50 34,70 12,88') +
          open('56,52 68,62 80,78') +
          line('102,40 182,40') +
          line('142,12 142,96') +
          open('138,50 126,68 106,84') +
          open('146,50 160,72 184,88'),
      ],
      [18, open('92,100 74,126 34,148') + open('80,123 120,122 148,122! 134,160 94,190 26,206')],
    ],
    art: [['gold', star(92, 158, 17, 12)]],
  },
];
/**
 * SVG applies the right-hand transform first: the sign turns about 95,100 of its own cell and is
 * then moved, so the second sign has its pivot at 307,94. All layers of a sign must go through
 * here with the same s, or they drift apart.
 */
const cell = (s, t) => `<g transform="translate(${s.x} ${s.y}) rotate(${s.turn} 95 100)">${t}</g>`;
/**
 * The same paths serve for rims and faces: grow is added to each weight and the colour comes from
 * the group around them. With grow 46 a stroke of 16 becomes 62 wide, 23 more on either side. dy
 * is applied inside the cell, so it follows the turn of the sign.
 */
const strokes = (grow, dy = 0) =>
  signs
    .map((s) =>
      cell(
        s,
        s.strokes
          .map(
            ([w, d]) =>
              `<path d="${d}" stroke-width="${w + grow}"${dy ? ` transform="translate(0 ${dy})"` : ''}/>`,
          )
          .join(''),
      ),
    )
    .join('\n');
/**
 * Art consists of filled shapes without a weight, so its rim is a stroke of grow alone, half of
 * which lies outside the shape.
 */
const under = (grow) =>
  strokes(grow) +
  signs
    .map((s) =>
      s.art ? cell(s, `<path d="${s.art.map((a) => a[1]).join('')}" stroke-width="${grow}"/>`) : '',
    )
    .join('');
/**
 * Fills the gaps inside a sign that the widened strokes leave open. The paths name no colour and
 * take the fill of their group.
 */
const ground = signs.map((s) => cell(s, `<path d="${s.ground}"/>`)).join('');
/**
 * The first entry of an art pair is the id of a gradient in the defs of the svg below; a new name
 * needs a gradient there.
 */
const art = signs
  .map((s) =>
    s.art
      ? cell(
          s,
          s.art
            .map(
              ([color, d]) =>
                `<path d="${d}" fill="url(#${color})" stroke="url(#${color})" stroke-width="4"/>`,
            )
            .join(''),
        )
      : '',
  )
  .join('');
/**
 * These highlights are written in the cells of the signs they lie on and picked by index, so they
 * move with a sign, but not when its art is redrawn or the signs are reordered.
 */
const shine =
  cell(
    signs[0],
    `<path d="M13 40Q12 33 16 29M1 92Q0 85 4 81M12 176Q21 160 27 138" stroke="#fff" stroke-width="4" opacity=".9"/>`,
  ) +
  cell(signs[1], `<path d="M82 50L92 48" stroke="#fff" stroke-width="4.500"/>`) +
  cell(signs[3], `<path d="M82 155L89 153" stroke="#fff" stroke-width="3.500"/>`);
// a bow on the third sign and a moon over the last
const loops =
  'M0 2C-10 -20 -38 -32 -48 -18C-56 -6 -50 16 -40 20C-26 24 -10 14 0 4C10 14 26 24 40 20C50 16 56 -6 48 -18C38 -32 10 -20 0 2Z';
const tails = 'M-2 4Q-10 24 -30 38L-17 40L-12 52Q2 34 4 8ZM2 4Q10 26 28 36L17 41L15 52Q0 34 -4 8Z';
/**
 * The order makes the bow: first a white rim from both outlines together, then the tails, the
 * loops over them, the folds, and the knot last to cover the place where all meet. It stands in
 * coordinates of the whole picture and doesn't follow the third sign.
 */
const bow = `<g transform="translate(446 5) rotate(-16) scale(1.040)"><path d="${tails}${loops}" fill="#fff" stroke="#fff" stroke-width="11"/><path d="${tails}" fill="#E23A74" stroke="#A8235C" stroke-width="2.500"/><path d="${loops}" fill="url(#silk)" stroke="#A8235C" stroke-width="2.500"/>
<path d="M-7 4Q-24 14 -46 12Q-44 19 -38 19Q-20 20 -5 8ZM7 4Q24 14 46 12Q44 19 38 19Q20 20 5 8Z" fill="#D62F6C" opacity=".7"/><path d="M-8 0Q-20 -3 -31 -3M8 0Q20 -3 31 -3M-8 4Q-18 6 -25 11M8 4Q18 6 25 11" stroke="#B8255F" stroke-width="2.500"/><path d="M-44 -12Q-41 -21 -30 -19M18 -15Q28 -21 38 -19" stroke="#fff" stroke-width="4.500" opacity=".85"/><rect x="-10.500" y="-9" width="21" height="22" rx="8.500" fill="url(#silk)" stroke="#A8235C" stroke-width="2.500"/><path d="M-4 -3.500H1" stroke="#fff" stroke-width="3.500" opacity=".85"/></g>`;
/**
 * Two arcs between the same ends, run in opposite directions, leave a crescent. The ends are 63.2
 * apart, more than twice 30, so SVG enlarges the inner arc to a half circle of radius 31.6.
 */
const moon = `<g transform="translate(806 -8) rotate(14)"><path d="M-6 -34A36 36 0 1 0 30 18A30 30 0 1 1 -6 -34Z" fill="#fff" stroke="#fff" stroke-width="13"/><path d="M-6 -34A36 36 0 1 0 30 18A30 30 0 1 1 -6 -34Z" fill="url(#gold)" stroke="#E58A17" stroke-width="2.500"/><path d="M-28 -8Q-27 12 -12 22" stroke="#fff" stroke-width="5" fill="none" opacity=".85"/></g>`;
// closes the holes between the signs
const between = 'M100 44H690V181H100Z';
/**
 * The results are joined into a single d, so sparkle has to return path data that starts its own
 * subpath.
 */
const sparks = [
  [-28, 26, 17],
  [196, -30, 13],
  [404, -22, 10],
  [598, -26, 15],
  [846, 92, 15],
  [822, 206, 11],
  [-34, 150, 10],
  [566, 234, 12],
  [200, 232, 10],
]
  .map((s) => sparkle(...s))
  .join('');
/**
 * Later layers cover earlier ones, so the widest come first: 23, 21 and 13.5 beyond the strokes.
 * The dark one is moved down by 10 and so shows mostly below the white. The gradients face and
 * edge use userSpaceOnUse and are measured in the cell of each sign, which shades all signs alike;
 * the others span the box of the shape they fill.
 */
const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="-60 -60 920 320" width="920" height="320">
<defs>
<linearGradient id="face" gradientUnits="userSpaceOnUse" x1="0" y1="10" x2="0" y2="200"><stop offset="0" stop-color="#fff"/><stop offset=".5" stop-color="#FFF6FB"/><stop offset="1" stop-color="#FFBEDD"/></linearGradient>
<linearGradient id="edge" gradientUnits="userSpaceOnUse" x1="0" y1="0" x2="60" y2="215"><stop offset="0" stop-color="#FF74AC"/><stop offset=".55" stop-color="#E94C9E"/><stop offset="1" stop-color="#A544C4"/></linearGradient>
<linearGradient id="water" x2="0" y2="1"><stop offset="0" stop-color="#C9F6FF"/><stop offset=".5" stop-color="#6FD3FF"/><stop offset="1" stop-color="#3F9DF5"/></linearGradient>
<linearGradient id="gold" x2="0" y2="1"><stop offset="0" stop-color="#FFF3A6"/><stop offset=".55" stop-color="#FFD24A"/><stop offset="1" stop-color="#FFA526"/></linearGradient>
<linearGradient id="silk" x2="0" y2="1"><stop offset="0" stop-color="#FF9CC0"/><stop offset="1" stop-color="#F0457F"/></linearGradient>
</defs>
<g fill="none" stroke-linecap="round" stroke-linejoin="round">
<g stroke="#5B2A86" transform="translate(0 10)">${under(46)}<path d="${between}" fill="#5B2A86" stroke="none"/></g>
<g stroke="#fff">${under(42)}<path d="${between}" fill="#fff" stroke="none"/></g>
<g stroke="url(#edge)">${under(27)}<g fill="url(#edge)" stroke="none">${ground}</g></g>
<g stroke="#9C2F86" opacity=".55">${strokes(2, 5)}</g>
<g stroke="url(#face)">${strokes(0)}</g>
${art}${shine}
${moon}${bow}
</g>
<path d="${sparks}" fill="#fff"/>
</svg>
`;
// The path is relative to this module, not to the folder the command is run in, and an existing
// title.svg is overwritten.
fs.writeFileSync(new URL('title.svg', import.meta.url), svg);
