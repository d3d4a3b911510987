// Clothes of the people in the stories, and what they hold: the right hand at 412,445, the left at 180,448.
import {
  arm,
  bow,
  closed,
  fill,
  gusset,
  heart,
  INK,
  leg,
  open,
  place,
  shape,
  side,
  skirt,
  star,
  stroke,
  taper,
} from '../../../doll/draw.mjs';
import { ball, both } from './faces.mjs';

/**
 * `ease` sets how loose the cloth is: with 6, `arm` gets 7.4 below the elbow, 6 where the cuff
 * begins and 5.4 at its end, so the sleeve narrows to the hand. Each path runs down the outer edge
 * and back up the inner one.
 */
const sleeve = (c, cuff, ease = 5) => {
  const a = (t) => arm(t, ease);
  const w = arm(1.74, ease);
  const end = arm(1.9, ease - 0.6);
  return {
    lower: (m) => [
      shape(
        closed(
          side(
            m,
            `${a(1).outer} ${arm(1.3, ease + 1.4).outer} ${w.outer}! ${w.inner}! ${arm(1.3, ease + 1.4).inner} ${a(1).inner} 364,336 374,334`,
          ),
        ),
        { color: c.b, shade: c.s, dx: m ? -3 : -4, dy: -1 },
      ),
      shape(closed(side(m, `${w.outer}! ${end.outer}! ${end.inner}! ${w.inner}!`)), {
        color: cuff.b,
        shade: cuff.s,
        dx: -2,
        dy: 0,
        width: 2,
      }),
    ],
    // Reaches down to 359 while `lower` begins at about 334, so the two overlap at the elbow when
    // the arm bends. `outline` inks only the outer and inner edges, as two open lines; one around
    // the whole path would cross the elbow.
    upper: (m) =>
      shape(
        closed(
          side(
            m,
            `336,238! 347,239.6 361,246 ${arm(0.4, ease + 1).outer} ${a(1).outer}! 382,353 373,359 365,355 ${a(1).inner}! ${arm(0.5, ease).inner} 341,292! 335,274 334,254`,
          ),
        ),
        {
          color: c.b,
          shade: c.s,
          dx: m ? -3 : -5,
          dy: 0,
          outline:
            open(side(m, `336,238 347,239.6 361,246 ${arm(0.4, ease + 1).outer} ${a(1).outer}`)) +
            open(side(m, `${a(1).inner} ${arm(0.5, ease).inner} 341,292`)),
          inside: [fill(taper(side(m, '360,340 369,335 379,337'), [0, 2.2, 0]), c.l)],
        },
      ),
  };
};
/**
 * Sorts the pieces by layer, then by bone, with the forearms before the upper arms that cover the
 * joint. Without `ease`, undefined is handed on and the 5 of `sleeve` holds.
 */
const sleeved = (c, cuff, ease) => {
  const s = sleeve(c, cuff, ease);
  return {
    'dress/front': both((m) => [[m ? 'armL' : 'armR', gusset(m, c.b)]]),
    'dress/sleeve': [
      ['foreL', s.lower(true)],
      ['foreR', s.lower(false)],
      ['armL', s.upper(true)],
      ['armR', s.upper(false)],
    ],
  };
};
/**
 * Each leg hangs on its leg bone down to the hem at 842, so a turn of the shin alone doesn't bend
 * it. The second number for `leg` grows from 0 at the waist to 10 near the hem, which flares the
 * cloth.
 */
const trousers = (c) =>
  both((m) => [
    [
      m ? 'legL' : 'legR',
      shape(
        closed(
          side(
            m,
            `${leg(428, 0).outer} ${leg(500, 3).outer} ${leg(600, 7).outer} ${leg(720, 8).outer} ${leg(826, 10).outer}! 300,842! 300,700 299,560 298,452! 300,428!`,
          ),
        ),
        {
          color: c.b,
          shade: c.s,
          dx: m ? -5 : -8,
          dy: 0,
          inside: [fill(taper(side(m, '326,470 322,640 318,830'), [0, 2, 1.6, 0]), c.l)],
        },
      ),
    ],
  ]);

/** A knitted jacket with a shirt and a bow tie. */
export function music() {
  // `b` fills a piece, `s` is its shade, and `l` draws fine lines such as knit and creases.
  const wool = { b: '#8fd0bf', s: '#5faf9e', l: '#3b8577' };
  const cream = { b: '#fff6e8', s: '#ecd8cf', l: '#cfae9f' };
  const linen = { b: '#7d86b8', s: '#5f6799', l: '#454c7a' };
  const parts = sleeved(wool, cream, 6);
  // The insides run past the outline, as the hem band from 240 to 360 on a jacket 244 to 356 wide
  // there, and count on being cut off. Later ones cover earlier ones. The front band is 8 wide
  // around x 300, so the thin line at 296 is its left edge, and the buttons, at 303 - 3, sit in
  // its middle.
  const body = shape(
    closed(
      '286,224! 270,236 252,242! 250,264 254,292! 251,330 247,380 244,446! 300,454 356,446! 353,380 349,330 346,292! 350,264 348,242! 330,236 314,224! 300,232',
    ),
    {
      color: wool.b,
      shade: wool.s,
      dx: -9,
      dy: 0,
      inside: [
        fill(closed('284,222! 300,334! 316,222!'), cream.b),
        fill(closed('304,222! 302,328! 318,240!'), cream.s),
        fill(
          [262, 274, 326, 338].map((x) => taper(`${x},300 ${x},370 ${x},436`, [1.2, 1.4, 1.2])).join(''),
          wool.l,
          'opacity=".5"',
        ),
        fill(closed('240,432! 300,440 360,432! 360,460! 240,460!'), cream.b),
        fill(
          [256, 268, 280, 292, 304, 316, 328, 340]
            .map((x) => taper(`${x},438 ${x},452`, [1.6, 1.6]))
            .join(''),
          cream.l,
        ),
        stroke(open('281,228 300,336! 319,228') + 'M300 336V454', cream.b, 8),
        stroke(open('276,228 296,338! 296,446!'), wool.l, 1.5),
        [
          [303, 356],
          [303, 384],
          [303, 412],
        ].map(
          ([x, y]) =>
            `<circle cx="${x - 3}" cy="${y}" r="4" fill="#f4a259" stroke="${INK}" stroke-width="1.5"/>`,
        ),
      ],
    },
  );
  // Each head lies 4 left of its stem with a radius of 5, so it just covers the stem's foot: 264 +
  // 5 = 269 for the stem at 268.
  const note =
    stroke('M268 390V366L282 362V384', '#fff', 3.4) +
    `<ellipse cx="264" cy="391" rx="5" ry="4" fill="#fff"/><ellipse cx="278" cy="385" rx="5" ry="4" fill="#fff"/>`;
  const collar = both((m) =>
    shape(closed(side(m, '300,236! 308,226 314,219! 324,228 322,244!')), {
      color: '#fff',
      shade: cream.s,
      dx: -2,
      dy: -1,
      width: 2,
    }),
  );
  // This 'dress/front' replaces the one from `parts`, so the gussets are spread in again, over the
  // trousers and under the jacket.
  return {
    ...parts,
    'dress/front': [...trousers(linen), ...parts['dress/front'], ['chest', [body, note]]],
    'dress/over': [
      [
        'chest',
        [
          collar,
          bow(300, 247, 0.82, { b: '#f4627a', s: '#d43f62', l: '#a82a4c', h: '#ffb6c2' }, { tails: false }),
        ],
      ],
    ],
  };
}
/** A blouse, a long skirt, and an apron full of tools. */
export function workshop() {
  const plum = { b: '#b18ad8', s: '#8f68bb', l: '#6b4796' };
  const cream = { b: '#fff6e8', s: '#ecd8cf', l: '#cfae9f' };
  const rose = { b: '#ff9fc0', s: '#e56f99', l: '#bb4674' };
  const parts = sleeved(plum, cream, 6);
  const s = skirt({ hem: 700, radius: 112, drop: 16, folds: 7 });
  const body = shape(
    closed(
      '286,223! 270,236 252,242! 250,264 254,292! 254,330 256,372! 300,380 344,372! 346,330 346,292! 350,264 348,242! 330,236 314,223! 300,236',
    ),
    { color: plum.b, shade: plum.s, dx: -9, dy: 0 },
  );
  const apron = shape(
    closed(
      '270,282! 300,286 330,282! 336,330 342,360! 362,470 366,610! 338,626 300,630 262,626 234,610! 238,470 258,360! 264,330',
    ),
    {
      color: cream.b,
      shade: cream.s,
      dx: -8,
      dy: -2,
      inside: [
        stroke(open('238,600! 264,615 300,619 336,615 362,600'), rose.b, 6),
        stroke(open('272,291! 300,295 328,291'), rose.b, 4),
        fill(
          taper('262,380 252,480 248,590', [0, 2, 0]) + taper('338,380 346,480 350,590', [0, 2, 0]),
          cream.l,
        ),
      ],
    },
  );
  const pocket = shape(closed('262,410! 300,414 338,410! 340,452 332,470! 300,476 268,470! 260,452'), {
    color: rose.b,
    shade: rose.s,
    dx: -4,
    dy: -2,
    inside: [
      stroke(open('264,420! 300,424 336,420'), '#fff', 2, 'stroke-dasharray="5 4"'),
      fill(heart(300, 446, 11), '#fff'),
    ],
  });
  // The upright sticks are drawn twice: 7 wide in ink, then 3.6 wide in colour, which leaves 1.7
  // of outline on each side. `pocket` has to come later to hide their lower ends.
  const tools =
    ball(276, 400, 7, '#8fd8ff', '#4aa3dc') +
    ball(288, 397, 7, '#8fd8ff', '#4aa3dc') +
    stroke('M318 412V386M326 412V390', INK, 7) +
    stroke('M318 412V387', '#ffd25e', 3.6) +
    stroke('M326 412V391', '#7be0c6', 3.6);
  const belt = shape(closed('258,352! 300,360 342,352! 344,366! 300,374 256,366!'), {
    color: rose.b,
    shade: rose.s,
    dx: -3,
    dy: -2,
    width: 2,
  });
  // Ink 13 wide under yellow 9 wide leaves an edge of 2 on both sides. The marks are dashes 1.6
  // long with gaps of 7; they need butt ends, for round ones would add 4 at each end and close the
  // gaps.
  const tape = (d) =>
    stroke(d, INK, 13) +
    stroke(d, '#ffe07a', 9) +
    stroke(d, '#c98b2c', 8, 'stroke-dasharray="1.6 7" stroke-linecap="butt"');
  // Order is depth here, which is why skirt and chest come twice: the belt has to lie over the
  // apron, and the apron over the blouse. Though the apron reaches up to 282, it moves with the
  // skirt bone.
  return {
    ...parts,
    'dress/front': [
      [
        'skirt',
        shape(s.outline, {
          color: plum.b,
          shade: plum.s,
          dx: -8,
          dy: 0,
          inside: [
            fill(s.shades(), plum.s, 'opacity=".6"'),
            stroke(s.line(12), '#fff', 2.4, 'stroke-dasharray="2 7"'),
            fill(s.folds(), plum.l),
          ],
        }),
      ],
      ...parts['dress/front'],
      ['chest', body],
      ['skirt', [apron, tools, pocket]],
      ['chest', belt],
    ],
    'dress/over': [
      [
        'chest',
        [
          shape(closed('281,222! 300,238 319,222! 326,232 318,246! 300,250 282,246! 274,232'), {
            color: '#fff',
            shade: cream.s,
            dx: -2,
            dy: -2,
            width: 2,
          }),
          tape(open('276,226 266,262 268,330')),
          tape(open('324,226 334,262 331,312')),
        ],
      ],
    ],
  };
}

/**
 * The pancake comes second and overlaps the paper from 372 to 380. The right hand's point,
 * 412,445, falls within the paper, so it looks held there.
 */
export const pancake = () => [
  shape(closed('384,462! 392,408 398,372! 436,372 440,412 434,462! 410,474'), {
    color: '#fff3dc',
    shade: '#ecd2ac',
    dx: -6,
    dy: 0,
    inside: [
      fill(closed('380,440! 440,420! 440,432! 380,452!'), '#ff8f7d'),
      fill(star(412, 412, 9), '#ff8f7d'),
    ],
  }),
  shape(closed('392,378! 386,350 398,330 420,324 440,336 444,358 438,380! 416,370'), {
    color: '#f6c060',
    shade: '#dd963a',
    dx: -4,
    dy: -2,
    inside: [
      fill(closed('398,352! 406,336 424,334 434,346 420,352 412,362'), '#ffe08a'),
      [
        [404, 344, '#6cbf5a'],
        [424, 342, '#6cbf5a'],
        [432, 358, '#e2553f'],
        [410, 360, '#6cbf5a'],
        [420, 350, '#e2553f'],
      ].map(([x, y, color]) => `<circle cx="${x}" cy="${y}" r="3.4" fill="${color}"/>`),
    ],
  }),
];
export const clipboard = () => [
  shape(closed('368,372! 452,364! 460,470! 376,478!'), {
    color: '#7089cf',
    shade: '#5268b0',
    dx: -3,
    dy: -3,
    inside: [
      fill(closed('376,384! 446,377! 452,464! 383,470!'), '#fffdf8'),
      stroke('M386 400L438 395M387 414L440 409M389 428L424 424', '#c9c2dc', 3.4),
      stroke('M390 452Q400 436 406 448T420 444T438 438', '#e0407e', 3.4),
    ],
  }),
  shape(closed('396,362! 424,359.6! 425,378! 397.600,380.600!'), {
    color: '#ffd970',
    shade: '#e8a840',
    dx: -2,
    dy: -1,
    width: 2,
  }),
];
/**
 * The ring shares its centre, 412,358, with `blades` and `cage`; whoever moves one must move all
 * three.
 */
export const blower = () => [
  shape(closed('404,400! 420,400! 419,474! 406,474!'), { color: '#fff', shade: '#e3cfe6', dx: -3, dy: 0 }),
  ball(412, 358, 45, '#ffd0e2', '#f49cc0'),
  ball(412, 358, 36, '#fff4fa', '#fff4fa', { width: 1.8 }),
];
/**
 * One blade is drawn around 0,0, then set at the centre and turned by 0, 120 and 240 degrees. It
 * reaches about 32 and so stays within the pale disc of 36. As 0 is falsy, the first blade alone
 * is darker, which makes a turn visible.
 */
export const blades = () =>
  [0, 120, 240].map((a) =>
    fill(
      place(closed('0,0! -12,-10 -11,-27 2,-32 10,-24 5,-10'), 412, 358, a),
      a ? '#ff9fc6' : '#ff79ac',
      `stroke="${INK}" stroke-width="1.6"`,
    ),
  );
/**
 * The bars end on the ring of radius 45: 358 - 45 = 313 for the upright one, and 32 each way for
 * the slanted ones, as 32 times the root of 2 is about 45.
 */
export const cage = () => [
  ball(412, 358, 7, '#ffe07a', '#f0b040', { width: 1.8 }),
  stroke('M412 313V403M367 358H457M380 326L444 390M444 326L380 390', '#fff', 2.2, 'opacity=".85"'),
  bow(412, 408, 0.7, { b: '#a88bf8', s: '#8667e4', l: '#5f43b8' }, { tails: false }),
];
export const baton = () => [
  stroke('M412 452L430 326', INK, 6.4) + stroke('M412 452L430 327', '#fffdf8', 3),
  ball(410, 458, 9, '#c9825a', '#a15f3e'),
];
/** A score, held open before his chest; only he sees the notes. */
export const score = () =>
  `<g transform="translate(180 446) scale(1.24) translate(-180 -436)">${shape('M136 404Q160 398 180 411Q200 398 224 404V458Q200 452 180 465Q160 452 136 458Z', { color: '#fffdf8', shade: '#e9ddf0', dx: -3, dy: -3 })}${stroke('M180 412V464', INK, 1.8)}${stroke('M144 415Q160 412 173 419M144 427Q160 424 173 431M144 439Q160 436 173 443M187 419Q200 412 216 415M187 431Q200 424 216 427M187 443Q200 436 216 439', '#c9c2dc', 2)}${[
    [152, 426],
    [166, 418],
    [194, 437],
    [209, 422],
  ]
    .map(
      ([x, y]) =>
        `<ellipse cx="${x}" cy="${y}" rx="3.800" ry="2.800" fill="#b35c86"/>${stroke(`M${x + 3.2} ${y}V${y - 13}`, '#b35c86', 1.8)}`,
    )
    .join('')}</g>`;
/**
 * The eye is turned by 6 degrees because the needle leans 12 over 110. The thread starts inside it
 * and comes last, to lie on top.
 */
export const needle = () => [
  stroke('M412 462L424 352', INK, 6.4) + stroke('M412 462L424 353', '#dfe6f4', 3.2),
  `<ellipse cx="424" cy="358" rx="2" ry="5" fill="${INK}" transform="rotate(6 424 358)"/>`,
  stroke(open('424,356 446,350 452,374 436,392 446,412 470,404'), '#ff6f9f', 3),
];
