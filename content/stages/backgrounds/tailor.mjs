// Stage 29, the tailor's room: one button is missing
import {
  at,
  GROUND,
  glow,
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

// The scene is one SVG string that grows from back to front: wall, racks, floor, mirror and lamps,
// button, furniture, small things, pigeon. The wall fills the whole page and the floor is laid
// over its lower part, so the floor has to come after it. The colour pairs in cs are shared by the
// cloth rolls and the spools.
page('tailor', () => {
  let drawing =
    rect(0, 0, WIDTH, HEIGHT, 0, linear(['#CDB4EC', ['#E9CDEF', 1, 0.4], '#F9DDE4'])) +
    many(60, (i) => {
      // Ten columns 82 apart in six rows, with odd rows shifted by half a step, 41. For i = 13 the
      // column is 3 and the row 1, which gives x = 246 + 41 = 287 and y = 148. The last row, at
      // 620, still clears the floor.
      const x = (i % 10) * 82 + (Math.floor(i / 10) % 2 ? 41 : 0);
      const y = 30 + Math.floor(i / 10) * 118;
      return path(`M${x} ${y + 9}q-14 -9 -8 -15q5 -3 8 3q3 -6 8 -3q6 6 -8 15Z`, '#fff', 'fill-opacity=".4"');
    });
  // rolls of cloth in all colours
  const cs = [
    ['#FF8FA4', '#E9607E'],
    ['#FFB074', '#EE8648'],
    ['#FFDC78', '#F2B53C'],
    ['#9ADE9E', '#5BBA7C'],
    ['#7ED8D0', '#43AEB0'],
    ['#8FC4FF', '#5A8FE4'],
    ['#B7A6FF', '#8C74E4'],
    ['#F4A0DC', '#DA68B8'],
  ];
  // One number sets both looks: i % 8 picks the colours, i % 3 the pattern, with 0 plain, 1 dotted
  // and 2 striped. Marks sit 26 apart, so a width of 182 holds 7. The sign of f puts the round end
  // and the loose flap at the right or the left. The end is added after the pattern and covers any
  // mark that reaches under it.
  const roll = (x, y, w, i, f) => {
    const [a, b] = cs[i % 8];
    return (
      rect(x, y, w, 33, 9, linear([a, [a, 1, 0.4], b])) +
      (i % 3
        ? many(Math.floor(w / 26), (j) =>
            i % 3 === 1
              ? oval(x + 16 + j * 26, y + 16, 5, 5, '#fff', 'fill-opacity=".6"')
              : rect(x + 10 + j * 26, y + 1, 9, 31, 0, '#fff', 'fill-opacity=".4"'),
          )
        : '') +
      oval(f > 0 ? x + w - 2 : x + 2, y + 16.5, 9, 16, a) +
      oval(f > 0 ? x + w - 2 : x + 2, y + 16.5, 4, 7, '#FFF6E8') +
      path(
        f > 0 ? `M${x + w - 60} ${y + 30}h34v14q-17 10 -34 0Z` : `M${x + 26} ${y + 30}h34v14q-17 10 -34 0Z`,
        b,
      )
    );
  };
  // f is 1 for the left rack and -1 for the right one, and it turns the open ends of the rolls and
  // the upright post towards the middle of the room. The shelves come before the rolls, so the
  // flap of the lowest roll on a shelf hangs in front of the board.
  const rack = (f) => {
    const x0 = f > 0 ? -20 : 588;
    return (
      rect(x0, 96, 200, 620, 8, '#B98AC0', 'fill-opacity=".35"') +
      many(4, (r) => rect(x0 - 4, 232 + r * 152, 208, 14, 5, linear(['#FFF1DC', '#E0B48A']))).toString() +
      many(12, (i) => {
        const r = Math.floor(i / 3);
        const q = i % 3;
        // Three rolls to a shelf, 36 apart, with shelves 152 apart. Each roll is 6 shorter than
        // the one above; the right rack also moves its start by 6, so there the shortening shows
        // at the inner end and the outer ends all stay at 782. The added 4 gives the right rack
        // other colours: its first roll is cs[4] and dotted, while the left one starts with cs[0]
        // and plain.
        return roll(
          x0 + (f > 0 ? 0 : 12 + q * 6),
          122 + r * 152 + q * 36,
          182 - q * 6,
          i + (f > 0 ? 0 : 4),
          f,
        );
      }) +
      rect(f > 0 ? 176 : 580, 84, 13, 640, 5, linear(['#FFF1DC', '#D9A678']))
    );
  };
  drawing += rack(1) + rack(-1);
  // floor
  drawing +=
    rect(0, 724, WIDTH, 100, 0, linear(['#F9EAE2', '#EFCDC4'])) +
    rect(0, 716, WIDTH, 12, 5, '#FFFFFF') +
    many(9, (i) =>
      rect(10 + i * 86, 742, 70, 64, 8, 'none', 'stroke="#E0AFA6" stroke-width="3" stroke-opacity=".7"'),
    ) +
    rect(0, 816, WIDTH, HEIGHT, 0, linear(['#F0C79E', ['#E4AE8C', 1, 0.4], '#C4867E'])) +
    rays(816, MIDDLE, 570, 116, '#fff', 2, 'stroke-opacity=".4"') +
    rect(
      0,
      816,
      WIDTH,
      16,
      0,
      linear([
        ['#9A5A5E', 0.28],
        ['#9A5A5E', 0],
      ]),
    );
  // the mirror, full of light; lamps like thimbles
  drawing +=
    oval(MIDDLE, 822, 190, 16, '#9A5A5E', 'fill-opacity=".28"') +
    line('M236 560L222 820M532 560L546 820', '#D9A04A', 13) +
    line('M234 560L220 820M530 560L544 820', '#FFE9A8', 4) +
    oval(MIDDLE, 478, 172, 292, linear(['#FFE9A8', '#D9A04A'])) +
    oval(MIDDLE, 478, 159, 278, '#FFF9E9') +
    oval(MIDDLE, 478, 152, 270, linear(['#FFFFFF', ['#F6F1FF', 1, 0.5], '#FFEFF4'])) +
    path('M292 330Q330 250 400 232L300 470ZM330 620L480 300L500 340L360 680Z', '#fff', 'fill-opacity=".75"') +
    glow(MIDDLE, 500, 170, '#FFFFFF', 1, 260) +
    path('M336 184Q384 128 432 184Q410 176 384 206Q358 176 336 184Z', '#F4718E') +
    oval(MIDDLE, 188, 14, 14, '#FFD66B');
  // Both lamps hang from the same recipe, with x and y as anchor: the shade runs from y - 34 to y
  // + 14. The glow comes before the shade, so it shines around the shade and does not wash it out.
  // The nine dents form a 3 by 3 grid from i % 3 and the whole part of i / 3.
  drawing += [
    [236, 92],
    [532, 92],
  ]
    .map(
      ([x, y]) =>
        line(`M${x} -10V${y - 34}`, '#B98AC0', 4) +
        glow(x, y + 16, 92, '#FFF3B8', 0.9) +
        path(
          `M${x - 30} ${y + 14}L${x - 18} ${y - 34}H${x + 18}L${x + 30} ${y + 14}Z`,
          linear(['#FFFFFF', '#C9C4E0']),
        ) +
        many(9, (i) => oval(x - 16 + (i % 3) * 16, y - 22 + Math.floor(i / 3) * 12, 2.4, 2.4, '#A9A0CC')) +
        oval(x, y + 14, 30, 7, '#FFF6C8'),
    )
    .join('');
  // a button as ground: four holes, thread through two of them
  drawing +=
    oval(MIDDLE, GROUND + 34, 234, 56, '#8A4A5E', 'fill-opacity=".28"') +
    path(
      `M${MIDDLE - 222} ${GROUND + 4}V${GROUND + 22}A222 56 0 0 0 ${MIDDLE + 222} ${GROUND + 22}V${GROUND + 4}Z`,
      linear(['#E9607E', ['#FFB4C4', 1, 0.4], '#DA5276'], 'right'),
    ) +
    oval(MIDDLE, GROUND + 4, 222, 56, linear(['#FFD0DA', '#FF9EB4'])) +
    oval(MIDDLE, GROUND + 6, 192, 46, '#E9607E', 'fill-opacity=".35"') +
    oval(MIDDLE, GROUND + 9, 190, 44, linear(['#FFE3E9', '#FFF6F8'])) +
    [
      [-150, 0],
      [150, 0],
      [0, -30],
      [0, 34],
    ]
      .map(([x, y], i) => oval(MIDDLE + x, GROUND + 9 + y, 17, 6, '#C94A6C', 'fill-opacity=".75"'))
      .join('') +
    glow(MIDDLE, GROUND + 8, 120, '#fff', 1, 28);
  // sewing machine on its table, left; her dress on the stand, right, one button short
  drawing +=
    oval(100, 946, 128, 13, '#8A4A5E', 'fill-opacity=".28"') +
    line('M26 940L44 826M186 940L168 826M34 890H178', '#5A4A7E', 9) +
    oval(106, 892, 27, 27, 'none', 'stroke="#5A4A7E" stroke-width="6"') +
    line('M106 865v54M79 892h54', '#5A4A7E', 4) +
    rect(-14, 806, 234, 22, 8, linear(['#FFE3C0', '#D99A6A'])) +
    rect(4, 786, 190, 22, 7, linear(['#7ED8D0', '#3F9FA4'])) +
    path(
      'M138 790V726Q138 698 108 698H48Q20 698 20 724V760H56V738H100V790Z',
      linear(['#A4F0E6', '#4FB4B4']),
    ) +
    oval(158, 742, 24, 24, linear(['#FFFFFF', '#C9C4E0'])) +
    oval(158, 742, 9, 9, '#8C74E4') +
    line('M38 760V786', '#8A90B0', 5) +
    rect(74, 676, 24, 24, 4, '#FF8FA4') +
    rect(70, 672, 32, 6, 3, '#fff') +
    rect(70, 698, 32, 6, 3, '#fff') +
    path(`M78 724q-12 -8 -7 -13q5 -3 7 3q3 -6 8 -3q5 5 -8 13Z`, '#fff') +
    path('M20 786Q40 770 62 786Q120 800 196 790L214 850Q170 838 130 850T40 846Z', '#FF9EC4') +
    many(5, (i) => star(54 + i * 32, 822 + (i % 2) * 9, 7, '#fff'));
  // The bodice ends at 762 and the skirt begins at 758; the yellow band from 756 is added after
  // both to hide the seam. The stars look scattered but are fixed by remainders: i = 4 gives x =
  // 616 + 148 % 124 = 640 and y = 790 + 92 % 88 = 794. Buttons sit 18 apart at 712 and 730, and
  // the next place, 748, gets only a dashed ring.
  drawing +=
    oval(676, 950, 76, 11, '#8A4A5E', 'fill-opacity=".28"') +
    line('M676 940V860M676 930L632 948M676 930L720 948', '#B9814E', 8) +
    path('M642 692Q676 712 710 692L706 762H646Z', linear(['#E9F3FF', '#A9CDF6'])) +
    path(
      'M646 758H706Q760 820 758 884Q718 898 676 890Q634 898 594 884Q592 820 646 758Z',
      linear(['#FFC9E4', ['#CFE2FF', 1, 0.3], ['#8FBDF4', 1, 0.75], '#FFFFFF']),
    ) +
    many(16, (i) =>
      star(616 + ((i * 37) % 124), 790 + ((i * 23) % 88), 4 + (i % 4) * 1.6, i % 3 ? '#FFFFFF' : '#FFE08A'),
    ) +
    path('M646 756Q676 768 706 756V766Q676 778 646 766Z', '#FFD66B') +
    [712, 730].map((y) => oval(676, y, 5.5, 5.5, '#FFE08A')).join('') +
    oval(676, 748, 6.5, 6.5, 'none', 'stroke="#E0709C" stroke-width="2.600" stroke-dasharray="4 4"') +
    oval(676, 672, 20, 11, linear(['#FFE3C0', '#D99A6A'])) +
    rect(671, 676, 10, 20, 3, '#D99A6A');
  // spools, shears, tape on the floor
  const spool = (x, y, k, [a, b]) =>
    at(
      oval(0, 22, 26, 7, '#8A4A5E', 'fill-opacity=".25"') +
        rect(-16, -16, 32, 34, 5, linear([a, b])) +
        line('M-15 -8H15M-15 0H15M-15 8H15', '#fff', 2, 'stroke-opacity=".6"') +
        rect(-22, -23, 44, 10, 5, '#FFE3C0') +
        rect(-22, 14, 44, 10, 5, '#E0B48A'),
      x,
      y,
      k,
    );
  // The loose thread repeats the darker colour of cs[7] as a literal, so recolouring that pair
  // means changing it here too. The tape's ticks wave 4 units around 998 by the sine of i; they
  // follow the bent tape roughly and are not computed from its path.
  drawing +=
    spool(124, 1050, 1.15, cs[5]) +
    spool(186, 1078, 0.95, cs[2]) +
    spool(646, 1060, 1.1, cs[7]) +
    line('M668 1064Q720 1110 640 1124T500 1106', '#DA68B8', 4) +
    line('M590 1000Q640 1010 690 1000T766 1012', '#FFDC78', 15) +
    many(9, (i) => line(`M${598 + i * 18} ${round(998 + 4 * Math.sin(i))}v8`, '#C98A3A', 2.6));
  // This is the button the dress lacks: the same yellow, at twice the radius of those on the
  // bodice. It has its own coordinates beside the pigeon and must be moved with it.
  return (
    drawing +
    pigeon(598, 924, 1.12, 1) +
    oval(554, 884, 11, 11, '#FFE08A') +
    oval(554, 884, 11, 11, 'none', 'stroke="#E0A93F" stroke-width="3"') +
    oval(551, 884, 1.8, 1.8, '#B9742E') +
    oval(557, 884, 1.8, 1.8, '#B9742E')
  );
});
