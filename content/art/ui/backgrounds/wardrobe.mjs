// The walk-in wardrobe.
import {
  clip,
  cloud,
  glow,
  group,
  HEIGHT,
  line,
  linear,
  many,
  oval,
  path,
  rect,
  WIDTH,
} from '../../brush.mjs';
import { page } from './page.mjs';
import { bag, box, folded, gown, hat, planks, shoe } from './props.mjs';

page('wardrobe', () => {
  let drawing = rect(0, 0, WIDTH, HEIGHT, 0, linear(['#EFE4FB', ['#FBEAF3', 1, 0.45], '#FFF0E6']));
  drawing += many(24, (i) => rect(i * 32, 0, 2, 850, 0, '#D9BDE6', 'fill-opacity=".25"'));
  // arched mirror in the middle
  const ar = (x, w, y, b) => `M${x} ${b}V${y + w / 2}A${w / 2} ${w / 2} 0 0 1 ${x + w} ${y + w / 2}V${b}Z`;
  drawing += glow(384, 430, 380, '#FFFFFF', 0.9, 470);
  // The three arches are concentric: each is centred on 384 (214 + 170, 222 + 162, 232 + 152), and
  // each half circle starts at y 366. When one width changes, x and y must move by half the
  // difference to keep the frame even.
  drawing +=
    path(ar(214, 340, 196, 852), '#B98BC4', 'fill-opacity=".28" transform="translate(0 8)"') +
    path(ar(214, 340, 196, 852), linear(['#FFE9B0', ['#F7C766', 1, 0.5], '#FFE5A6'], 'corner')) +
    path(ar(222, 324, 204, 852), linear(['#FFF7DC', '#FFE2A1'])) +
    path(ar(232, 304, 214, 852), linear(['#DDE6FF', ['#EBDDFF', 1, 0.35], ['#FFE6F0', 1, 0.75], '#FFF2E8']));
  // The streaks and clouds reach beyond the mirror, so they are clipped with the very arguments of
  // the glass. If the glass changes, the clip has to follow.
  drawing += group(
    path('M150 900L420 120H480L210 900ZM246 900L520 120H540L270 900Z', '#fff', 'fill-opacity=".38"') +
      cloud(300, 360, 0.7, '#fff', 0.5) +
      cloud(480, 420, 0.9, '#fff', 0.45) +
      glow(384, 640, 190, '#fff', 0.8),
    clip(ar(232, 304, 214, 852)),
  );
  // cabinets on both sides
  const cab = (x, w, m) => {
    let c =
      rect(x - 6, 92, w + 12, 776, 14, '#A873B4', 'fill-opacity=".22" transform="translate(0 8)"') +
      rect(x - 6, 92, w + 12, 776, 14, linear(['#FFFFFF', '#F9E3EC'])) +
      rect(x + 6, 116, w - 12, 736, 8, linear(['#EBD4EE', ['#F5DDE9', 1, 0.6], '#F3D6E2']));
    // Each shelf is preceded by a strip 7 units taller, whose lower part remains visible as the
    // shadow under the board.
    for (const y of [232, 540, 660])
      c +=
        rect(x + 6, y, w - 12, 18, 0, '#A873B4', 'fill-opacity=".16"') +
        rect(x + 2, y, w - 4, 11, 4, linear(['#FFFFFF', '#F4DAE7']));
    // Two doors share the width. For w = 190 each is 77 wide and the second starts 89 further on,
    // which leaves 12 units at the sides and between them. The inner border and the knob use the
    // same step, so they stay centred.
    c +=
      rect(x + 2, 752, w - 4, 11, 4, '#fff') +
      [0, 1]
        .map(
          (i) =>
            rect(x + 12 + i * (w / 2 - 6), 770, w / 2 - 18, 74, 8, linear(['#FFFDFD', '#FAE4ED'])) +
            rect(
              x + 18 + i * (w / 2 - 6),
              776,
              w / 2 - 30,
              62,
              6,
              'none',
              'stroke="#EFC6DA" stroke-width="2.500"',
            ) +
            oval(x + 3 + w / 4 + i * (w / 2 - 6), 806, 5, 5, '#F3BE55'),
        )
        .join('');
    // Light falls below the top and below the first shelf. It belongs to the cabinet, so the goods
    // are painted over it.
    return (
      c +
      glow(x + w / 2, 126, w * 0.5, '#FFF4CE', 0.9, 40) +
      glow(x + w / 2, 254, w * 0.5, '#FFF4CE', 0.7, 34)
    );
  };
  const soft = 0.86;
  const lx = 4;
  const rx = 574;
  // With this width the right cabinet ends at 764, as far from a page edge at 768 as the left one
  // is from 0. Including their frames, both stay 14 units clear of the mirror.
  const w = 190;
  drawing += cab(lx, w) + cab(rx, w);
  // The goods are collected apart from the cabinets so that they alone are softened later. Their
  // heights depend on the boards in cab: the box here ends at 184 + 48 = 232, the top of the first
  // shelf.
  let p =
    hat(lx + 52, 232, 1, '#FFD3B0', '#F6A98C') +
    box(lx + 100, 184, 58, 48, '#C8B4FF', '#A68DF0') +
    line(`M${lx + 8} 272H${lx + w - 8}`, '#EBB65C', 7) +
    line(`M${lx + 8} 270H${lx + w - 8}`, '#FFE7B0', 2.5);
  // Gowns hang 2 units below the middle of the rail at 272 and 40 units apart. They come after the
  // rail, and in the order written where they overlap.
  p +=
    gown(lx + 34, 274, ['#FFB9D3', '#F487B2'], 220, 8) +
    gown(lx + 74, 274, ['#BFE6FF', '#8CC3F5'], 190, 9) +
    gown(lx + 114, 274, ['#FFE2A4', '#FBC265'], 226, 6) +
    gown(lx + 154, 274, ['#D2C0FF', '#AB92F3'], 200, 9);
  p +=
    bag(lx + 26, 606, 58, 52, '#FFB4CF', '#EE78A6') +
    bag(lx + 108, 612, 54, 46, '#A9EAD8', '#6BCDB8') +
    folded(lx + 22, 750, 62, ['#FFC0D6', '#FFFFFF', '#C3B0FF', '#FFDf9E']) +
    folded(lx + 104, 750, 62, ['#9CDCF5', '#FFD1DF', '#FFFFFF']);
  p +=
    box(rx + 30, 178, 62, 54, '#FFB2CD', '#F17FAC') +
    hat(rx + 138, 232, 1, '#CDBBFF', '#A48CEE') +
    line(`M${rx + 8} 272H${rx + w - 8}`, '#EBB65C', 7) +
    line(`M${rx + 8} 270H${rx + w - 8}`, '#FFE7B0', 2.5);
  p +=
    gown(rx + 36, 274, ['#C6B2FF', '#9E86F0'], 204, 9) +
    gown(rx + 76, 274, ['#FFC3B0', '#F98F8C'], 224, 7) +
    gown(rx + 116, 274, ['#B4EEDD', '#7AD3BF'], 186, 10) +
    gown(rx + 156, 274, ['#FFC2DA', '#F48CB8'], 216, 7);
  // The shoes use the boards at 660 and 752, and the box ends on the lower one, 712 + 40 = 752.
  // Moving a board in cab means moving these rows too.
  p +=
    shoe(rx + 22, 658, 1.25, '#FF9EC3', '#EE6C9E') +
    shoe(rx + 80, 658, 1.25, '#B8A2FF', '#8F74E8') +
    shoe(rx + 134, 658, 1.1, '#FFD27A', '#F2A63C') +
    shoe(rx + 24, 752, 1.2, '#8ED8F2', '#53B2DE') +
    shoe(rx + 82, 752, 1.2, '#FFB197', '#F4806F') +
    box(rx + 140, 712, 36, 40, '#C8B4FF', '#A68DF0');
  // One opacity for the whole group: gowns that overlap don't shine through each other, only the
  // cabinet shows faintly through all of them.
  drawing += group(p, `opacity="${soft}"`);
  // floor, rug
  drawing +=
    rect(0, 862, WIDTH, HEIGHT - 862, 0, linear(['#FBE3D8', ['#F6D0D6', 1, 0.4], '#E3B3DA'])) +
    planks(862, 384, 520, 112, '#B56AA8') +
    rect(
      0,
      862,
      WIDTH,
      22,
      0,
      linear([
        ['#A45C9C', 0.25],
        ['#A45C9C', 0],
      ]),
    );
  // The 56 small ovals go once round the rim. The white oval after them covers their inner halves,
  // so only a scalloped edge remains; drawn later, they would lie on the rug as beads.
  drawing +=
    oval(384, 968, 270, 74, '#8A4A90', 'fill-opacity=".16" transform="translate(0 8)"') +
    many(56, (i) => {
      const a = (i * Math.PI) / 28;
      return oval(384 + 264 * Math.cos(a), 964 + 70 * Math.sin(a), 13, 8, '#FFFFFF');
    }) +
    oval(384, 964, 262, 70, '#fff') +
    oval(384, 964, 240, 62, linear(['#FFC9DC', '#FFB3CF'])) +
    oval(384, 964, 214, 54, linear(['#FFE6EF', '#FFF6FA'])) +
    oval(384, 964, 120, 29, linear(['#FFD3E3', '#FFE4EE']));
  // hanging lamps
  drawing += [250, 384, 518]
    .map(
      (x, i) =>
        line(`M${x} 0V${i === 1 ? 34 : 62}`, '#EBB65C', 3) +
        glow(x, i === 1 ? 56 : 84, 64, '#FFF2C0', 0.9) +
        oval(x, i === 1 ? 52 : 80, 17, 17, linear(['#FFFFFF', '#FFF0C4'])) +
        rect(x - 9, i === 1 ? 30 : 58, 18, 9, 3, '#F3BE55'),
    )
    .join('');
  return drawing;
});
