// Stage 4, the music room: bed, moon and sheep are drawn on the board
import {
  at,
  clip,
  GROUND,
  glow,
  group,
  HEIGHT,
  line,
  linear,
  MIDDLE,
  many,
  oval,
  page,
  path,
  pigeon,
  rays,
  rect,
  round,
  star,
  WIDTH,
} from './brush.mjs';

// Paints the classroom into one string: wall with staff and notes, board, wainscot, floor, piano,
// drum, platform. The chalk picture grows apart in b, through ch, and enters the drawing in a
// single step, clipped to the board; chalk added to b after that step would be lost. Board and
// ledge hang on bx, bw, by and bb, while the chalk figures have fixed coordinates and do not
// follow them. The platform is placed from MIDDLE and GROUND.
page('musicroom', () => {
  let drawing =
    rect(0, 0, WIDTH, HEIGHT, 0, linear(['#FFF6DA', ['#FFEFCB', 1, 0.5], '#FFE3C0'])) +
    many(16, (i) => rect(i * 48, 0, 24, 800, 0, '#fff', 'fill-opacity=".3"')) +
    glow(140, 60, 380, '#fff', 0.8);
  // staff of notes along the wall
  const wave = (k) =>
    'M' +
    Array.from(
      { length: 33 },
      (_, i) => `${i * 25 - 16} ${round(112 + k * 13 + 15 * Math.sin(i * 0.42))}`,
    ).join('L');
  drawing += many(5, (i) => line(wave(i), '#F3B98C', 2.6, 'stroke-opacity=".75"'));
  const note = (x, k, color, two) => {
    const y = 112 + k * 13 + 15 * Math.sin(((x + 16) / 25) * 0.42);
    // With two set, a beam leads to a second head at a fixed 34 right and 8 up, whatever the staff
    // does there; without it the stem gets a flag.
    return (
      oval(x, y, 10, 7.5, color, `transform="rotate(-18 ${x} ${round(y)})"`) +
      line(
        `M${x + 9} ${round(y - 3)}V${round(y - 44)}` +
          (two ? `L${x + 43} ${round(y - 52)}V${round(y - 10)}` : `q4 10 14 14`),
        color,
        4.4,
      ) +
      (two ? oval(x + 34, y - 8, 10, 7.5, color, `transform="rotate(-18 ${x + 34} ${round(y - 8)})"`) : '')
    );
  };
  drawing +=
    note(52, 3, '#F4627A', 1) +
    note(166, 2, '#5EAEE8') +
    note(238, 4, '#F2A63C', 1) +
    note(348, 1, '#55BFA4') +
    note(420, 3, '#F4627A') +
    note(488, 2, '#9A7CEB', 1) +
    note(600, 4, '#5EAEE8') +
    note(668, 2, '#F2A63C', 1);
  // board
  const bx = 92;
  const bw = 584;
  const by = 232;
  // bb is the y of the lower edge, not a height; the board is bb - by, or 436, high.
  const bb = 668;
  drawing +=
    rect(
      bx - 14,
      by - 4,
      bw + 28,
      bb - by + 22,
      14,
      '#A4694A',
      'fill-opacity=".22" transform="translate(0 9)"',
    ) +
    rect(bx - 14, by - 14, bw + 28, bb - by + 28, 14, linear(['#F7CC94', '#DD9E66'])) +
    rect(bx - 14, by - 14, bw + 28, 8, 4, '#FFE9C2') +
    rect(bx, by, bw, bb - by, 6, linear(['#48609C', ['#5674AC', 1, 0.5], '#6A8ABC']));
  // Cuts the chalk at the edge of the board. Bed and blanket run down to 690 and 700 and end at
  // 668 through this clip.
  const c = clip(`M${bx} ${by}H${bx + bw}V${bb}H${bx}Z`);
  const w = '#FFFFFF';
  // Takes the width before the colour, while line wants the colour first.
  const ch = (d, k = 4, col = w, a = 0.9) => line(d, col, k, `stroke-opacity="${a}"`);
  // The smears are scattered without random: the remainder jumps about, so index 3 lands at 553
  // and index 4 back at 320, and it stays below 330, which keeps them on the board.
  let b =
    glow(MIDDLE, 450, 300, '#BBD3F6', 0.6, 260) +
    path('M90 640L420 232H520L150 668ZM470 668L676 420V500L560 668Z', '#fff', 'fill-opacity=".06"') +
    many(9, (i) =>
      path(
        `M${120 + i * 64} ${262 + ((i * 97) % 330)}q60 -16 130 4q-50 20 -130 -4Z`,
        '#fff',
        'fill-opacity=".07"',
      ),
    );
  b += at(
    ch('M186 276A50 50 0 1 0 222 360A62 62 0 0 1 186 276Z', 4.5, '#FFE98A') +
      ch('M172 308q-6 6 -12 2M186 336q-8 6 -14 0', 3, '#FFE98A'),
    4,
    -6,
  );
  // The slanting strokes reach 0.6 of r each way, about 0.85 of r in length, so they look shorter
  // than the upright cross.
  b += [
    [122, 290, 9],
    [146, 372, 6],
    [556, 270, 8],
    [640, 268, 7],
    [636, 350, 9],
    [130, 440, 7],
    [200, 430, 6],
  ]
    .map(([x, y, r]) =>
      ch(
        `M${x} ${y - r}V${y + r}M${x - r} ${y}H${x + r}M${x - r * 0.6} ${y - r * 0.6}L${x + r * 0.6} ${y + r * 0.6}M${x + r * 0.6} ${y - r * 0.6}L${x - r * 0.6} ${y + r * 0.6}`,
        2.4,
        '#FFF3B0',
      ),
    )
    .join('');
  const sheep = (x, y, k, r, f) =>
    at(
      ch(
        'M-26 8C-40 4 -36 -14 -24 -12C-24 -26 -4 -28 0 -18C8 -28 26 -22 22 -10C34 -8 32 8 20 8C12 18 -18 18 -26 8Z',
        4,
      ) +
        ch('M22 -12C34 -20 44 -10 40 0C36 8 26 6 22 0M30 -18l-6 -8M34 -8v1', 4) +
        ch('M-16 14l-8 12M-6 16l-4 13M10 15l8 12M18 11l12 9', 4),
      x,
      y,
      k,
      r,
      f,
    );
  b +=
    sheep(630, 446, 0.82, -12, 1) +
    ch('M566 560V500M606 560V500M648 560V500M552 516H672M552 542H672', 3.6, '#FFC9A8') +
    sheep(158, 560, 0.8, 8, 1) +
    ch('M104 634q26 -12 52 0t60 0', 3.4, '#C9F2DC');
  // a bed seen from above: who stands before it lies in it
  const pink = '#FFC6DA';
  // The same outline twice: closed for the faint fill, open for the chalk, so no stroke runs
  // across the foot of the bed.
  b +=
    path('M236 690V292Q236 254 274 254H494Q532 254 532 292V690Z', '#fff', 'fill-opacity=".1"') +
    ch('M236 690V292Q236 254 274 254H494Q532 254 532 292V690', 5) +
    ch(
      'M262 292Q250 276 272 280Q384 264 496 280Q518 276 506 292Q516 340 506 392Q518 408 496 404Q384 418 272 404Q250 408 262 392Q252 340 262 292Z',
      4.5,
      '#BDE8FF',
    ) +
    ch('M276 300q10 8 22 8M492 300q-10 8 -22 8M276 386q10 -8 22 -6M492 386q-10 -8 -22 -6', 3, '#BDE8FF');
  // Odd places in the list become crosses, even ones hearts, so inserting a point swaps the shapes
  // after it.
  b +=
    path('M224 486Q304 470 384 484T544 486V700H224Z', pink, 'fill-opacity=".3"') +
    ch('M224 700V486Q304 470 384 484T544 486V700', 5, pink) +
    ch('M224 524q16 14 32 0t32 0t32 0t32 0t32 0t32 0t32 0t32 0t32 0t32 0', 4, pink) +
    [
      [246, 566],
      [282, 606],
      [246, 640],
      [524, 566],
      [488, 606],
      [524, 640],
      [300, 556],
      [470, 556],
    ]
      .map(([x, y], i) =>
        i % 2
          ? ch(`M${x} ${y - 8}V${y + 8}M${x - 8} ${y}H${x + 8}`, 3, '#FFE98A')
          : ch(`M${x} ${y + 8}q-14 -9 -8 -15q5 -3 8 3q3 -6 8 -3q6 6 -8 15Z`, 3, '#fff'),
      )
      .join('');
  b += [
    [546, 384, 12],
    [560, 350, 16],
    [580, 308, 21],
  ]
    .map(([x, y, k]) => ch(`M${x} ${y}h${k}l${-k} ${k}h${k}`, 4, '#FFE98A'))
    .join('');
  // Just b goes through the clip; ledge and chalk sticks reach past the board and would be cut.
  // The sticks form two groups of three: indices 0 to 2 start at 146, and the extra 356 sends
  // index 3 to 580.
  drawing +=
    group(b, c) +
    rect(bx + 6, by + 1, bw - 12, 5, 2, '#2F4276', 'fill-opacity=".28"') +
    rect(bx - 22, bb + 8, bw + 44, 15, 6, linear(['#FFE0B0', '#E0A26A'])) +
    many(6, (i) =>
      rect(
        146 + i * 26 + (i > 2 ? 356 : 0),
        bb + 2,
        19,
        7,
        3,
        ['#FFFFFF', '#FFE98A', '#FFC0D4', '#BDE8FF', '#FFFFFF', '#C9F2DC'][i],
      ),
    );
  // wainscot, floor, platform
  drawing +=
    rect(0, 720, WIDTH, 120, 0, linear(['#FBD9A8', '#EFBF8A'])) +
    rect(0, 712, WIDTH, 13, 5, linear(['#FFF2D6', '#F3C892'])) +
    many(
      9,
      (i) =>
        rect(8 + i * 86, 738, 72, 84, 7, 'none', 'stroke="#DDA26C" stroke-width="3" stroke-opacity=".6"') +
        rect(10 + i * 86, 740, 72, 84, 7, 'none', 'stroke="#fff" stroke-width="2" stroke-opacity=".6"'),
    );
  // Fourteen boards of 130 at the lower edge fan out from MIDDLE, narrowed to 0.44 at the wall:
  // board 7 runs from 0 to 130 below and from 0 to 57.2 above. At the wall they still reach 400 to
  // both sides.
  drawing +=
    rect(0, 832, WIDTH, HEIGHT, 0, linear(['#F3C08E', ['#EBAF86', 1, 0.4], '#D08D86'])) +
    many(14, (i) =>
      path(
        `M${round(MIDDLE + (i * 130 - 910) * 0.44)} 832H${round(MIDDLE + (i * 130 - 780) * 0.44)}L${MIDDLE + i * 130 - 780} ${HEIGHT}H${MIDDLE + i * 130 - 910}Z`,
        i % 2 ? '#fff' : '#A8604E',
        `fill-opacity="${i % 2 ? 0.1 : 0.05}"`,
      ),
    ) +
    rays(832, MIDDLE, 580, 130, '#fff', 1.8, 'stroke-opacity=".3"') +
    rect(
      0,
      832,
      WIDTH,
      18,
      0,
      linear([
        ['#A4603E', 0.3],
        ['#A4603E', 0],
      ]),
    );
  // upright piano, left; music stand and drum, right
  drawing +=
    oval(76, 894, 150, 14, '#8A4A3C', 'fill-opacity=".25"') +
    rect(-20, 560, 216, 330, 10, linear(['#FFFFFF', '#F3DCD2'])) +
    rect(-26, 548, 228, 18, 8, linear(['#FFFFFF', '#F7E2D6'])) +
    rect(-6, 586, 184, 88, 8, 'none', 'stroke="#EBC6B4" stroke-width="3"') +
    rect(-20, 692, 232, 14, 4, '#EFD0C2') +
    rect(-20, 704, 236, 24, 4, '#fff') +
    many(13, (i) => line(`M${-12 + i * 18} 706V727`, '#D9C0C4', 1.6)) +
    many(12, (i) => ([2, 6, 9].includes(i) ? '' : rect(-8 + i * 18, 704, 10, 14, 2, '#5A5276'))) +
    rect(-20, 728, 236, 12, 4, '#E5BFAE') +
    rect(194, 738, 14, 150, 4, '#F0D2C4') +
    rect(10, 766, 166, 100, 8, 'none', 'stroke="#EBC6B4" stroke-width="3"');
  // Metronome and books stand on y 548, the top of the piano lid.
  drawing +=
    path('M52 548L66 496H88L102 548Z', linear(['#F2A07A', '#D9795E'])) +
    line('M77 540L92 500', '#FFF3DC', 4) +
    oval(87, 514, 6, 5, '#FFE08A') +
    rect(126, 520, 56, 28, 4, '#F4627A') +
    rect(130, 512, 50, 10, 4, '#5EAEE8') +
    rect(122, 506, 58, 7, 3, '#FFD24F');
  drawing +=
    oval(668, 898, 104, 13, '#8A4A3C', 'fill-opacity=".25"') +
    path('M602 792H738V882Q670 904 602 882Z', linear(['#F4627A', ['#FF9AAA', 1, 0.3], '#D9486C'], 'right')) +
    line('M606 806L640 880L674 808L706 880L734 806', '#FFF3DC', 4) +
    oval(670, 792, 72, 17, '#FFE08A') +
    oval(670, 789, 66, 14, linear(['#FFFFFF', '#FBEBDC'])) +
    line('M640 780L724 742M694 784L618 738', '#E0A26A', 6) +
    oval(728, 740, 8, 8, '#FFF3DC') +
    oval(614, 736, 8, 8, '#FFF3DC');
  // teacher's platform as the bed of the stage
  drawing +=
    oval(MIDDLE, GROUND + 28, 226, 54, '#8A4A3C', 'fill-opacity=".24"') +
    path(
      `M${MIDDLE - 216} ${GROUND + 4}V${GROUND + 24}A216 54 0 0 0 ${MIDDLE + 216} ${GROUND + 24}V${GROUND + 4}Z`,
      linear(['#C9A3EE', ['#E6D0FB', 1, 0.4], '#B592E2'], 'right'),
    ) +
    oval(MIDDLE, GROUND + 4, 216, 54, linear(['#FFFFFF', '#F4E9FD'])) +
    many(30, (i) => {
      // Thirty steps of 12 degrees close the ring. Radii of 212 and 52 keep the beads on the rim
      // of the platform, and the lilac oval laid next, 190 by 45, leaves them showing.
      const a = (i * Math.PI) / 15;
      return oval(MIDDLE + 212 * Math.cos(a), GROUND + 4 + 52 * Math.sin(a), 12, 7, '#FFFFFF');
    }) +
    oval(MIDDLE, GROUND + 4, 190, 45, linear(['#E3D2FA', '#D5C3F6'])) +
    many(8, (i) => {
      // The added 0.4 turns the ring a little, so index 0 lands about 138 right and 13 below the
      // centre. With eight stars the large and small ones alternate all the way round.
      const a = (i * Math.PI) / 4 + 0.4;
      return star(MIDDLE + 150 * Math.cos(a), GROUND + 4 + 34 * Math.sin(a), i % 2 ? 6 : 9, '#fff', 0.9);
    }) +
    glow(MIDDLE, GROUND + 4, 130, '#FFFFFF', 0.85, 30);
  return drawing + pigeon(222, 704, 1);
});
