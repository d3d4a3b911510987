// Stage 16, the museum by night: the dinosaur lacks one bone
import {
  at,
  disc,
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
  star,
  WIDTH,
} from './brush.mjs';

// Paints the hall back to front into one string: skylight, shaft of light, pillars, floor,
// skeleton, nest, disc, rope and the lost bone. The skeleton is put together from small helpers:
// curve yields points, vert turns them into vertebrae and rib draws a bowed stroke. They share two
// colours, bone and sh. Positions are fixed numbers, so parts that touch, such as hip and leg,
// have to be moved together.
page('museum', () => {
  let drawing = rect(
    0,
    0,
    WIDTH,
    HEIGHT,
    0,
    linear(['#1E3A5E', ['#2F5F7E', 1, 0.35], ['#5A9AA4', 1, 0.7], '#79B4AE']),
  );
  // skylight with the moon
  drawing +=
    path('M150 0H618L560 176H208Z', '#16304E') +
    path('M172 0H596L546 162H222Z', linear(['#0F2452', '#3A5FA4'])) +
    oval(386, 66, 40, 40, '#FFF6CF') +
    oval(374, 58, 7, 6, '#EBDDA6') +
    oval(398, 80, 9, 7, '#EBDDA6') +
    glow(386, 66, 120, '#FFF6CF', 0.6) +
    [
      [250, 40],
      [290, 96],
      [470, 110],
      [530, 46],
      [320, 24],
      [500, 84],
    ]
      .map(([x, y]) => star(x, y, 7, '#fff', 0.9))
      .join('') +
    line('M278 0L298 162M386 0V162M492 0L470 162M192 58H576M208 112H560', '#16304E', 7);
  // The shaft widens from 296 under the skylight to 512 at y 840 and fades to nothing on the way.
  // The floor, laid later from 800, covers its last 40.
  drawing +=
    path(
      'M236 162H532L640 840H128Z',
      linear([
        ['#CFF3FF', 0.3],
        ['#E9FBFF', 0.2, 0.5],
        ['#FFFFFF', 0],
      ]),
    ) + glow(MIDDLE, 520, 290, '#F2FFF4', 0.7, 340);
  // pillars and doors
  const pillar = (x) =>
    rect(x - 40, 196, 80, 22, 5, linear(['#D6EAE4', '#8FBAB8'])) +
    rect(x - 33, 218, 66, 560, 0, linear(['#6FA2AA', ['#CDE6DF', 1, 0.35], '#5A8A98'], 'right')) +
    line(`M${x - 18} 226V770M${x} 226V770M${x + 18} 226V770`, '#4A7C8C', 4, 'stroke-opacity=".45"') +
    rect(x - 44, 770, 88, 34, 5, linear(['#D6EAE4', '#7FAEB0']));
  // The pairs mirror about 384: 40 with 728, 152 with 616. Their feet reach 804, so the floor from
  // 800 trims them and no gap shows.
  drawing +=
    rect(0, 178, WIDTH, 20, 0, linear(['#A9CFCB', '#5A8A98'])) +
    pillar(40) +
    pillar(728) +
    pillar(152) +
    pillar(616);
  drawing +=
    rect(0, 800, WIDTH, HEIGHT, 0, linear(['#4E8490', ['#33606E', 1, 0.4], '#1E3A54'])) +
    rays(800, MIDDLE, 560, 150, '#CDE6DF', 2, 'stroke-opacity=".5"') +
    line('M0 846H768M0 906H768M0 988H768M0 1092H768', '#CDE6DF', 2, 'stroke-opacity=".25"') +
    path('M292 800H476L640 1152H128Z', linear(['#E9605E', '#A42E4E'])) +
    line('M300 802L146 1152M468 802L622 1152', '#F9C95E', 6);
  // the skeleton bows over her from the right, its tail goes round to the left
  const bone = '#FFF9E6';
  // Tone of the shadow copy. It goes down first and slightly lower right; after the light copy it
  // would cover it.
  const sh = '#C9CBB4';
  const vert = (pts, r0, r1) =>
    pts
      .map(([x, y], i) => {
        // The radius grows evenly along the list: from 14 to 24 over 14 points, index 6 gets about
        // 18.6. It takes at least two points, as a single one would divide 0 by 0.
        const r = r0 + ((r1 - r0) * i) / (pts.length - 1);
        // Shadow and bone are laid vertebra by vertebra, so a shadow also falls on the one before
        // and keeps the two apart.
        return oval(x + 2, y + 3, r, r * 0.82, sh) + oval(x, y, r, r * 0.82, bone);
      })
      .join('');
  // Points on a cubic Bezier curve: a and d are its ends, b and c pull it without being touched. k
  // must be at least 2, or t divides by zero. The steps are even in t, not in distance.
  const curve = (a, b, c, d, k) =>
    Array.from({ length: k }, (_, i) => {
      const t = i / (k - 1);
      const u = 1 - t;
      // One pass for x and one for y. At t 0 just a is left, at t 1 just d; halfway the spine
      // below would be at 628.75, 337.5.
      return [0, 1].map((j) => u ** 3 * a[j] + 3 * u * u * t * b[j] + 3 * u * t * t * c[j] + t ** 3 * d[j]);
    });
  // A negative w bows the rib to the left. For 604, 420, -60, 130 the curve is pulled towards 544,
  // 459 and ends at 583, 550.
  const rib = (x, y, w, h) =>
    line(`M${x} ${y}Q${x + w} ${y + h * 0.3} ${x + w * 0.35} ${y + h}`, sh, 13) +
    line(`M${x - 2} ${y - 2}Q${x + w - 2} ${y + h * 0.3} ${x + w * 0.35 - 2} ${y + h}`, bone, 9);
  drawing +=
    [
      [604, 420, -60, 130],
      [634, 442, -62, 150],
      [664, 468, -60, 160],
      [692, 496, -50, 150],
    ]
      .map((a) => rib(...a))
      .join('') +
    vert(curve([540, 196], [616, 226], [640, 420], [722, 566], 14), 14, 24) +
    oval(706, 584, 40, 30, sh) +
    oval(703, 580, 38, 28, bone) +
    oval(700, 582, 12, 10, '#5A8A98');
  // Leg and arm carry their shadow as a second path with the numbers shifted by 3 and 2; edit both
  // or the shadow drifts off.
  drawing +=
    line('M700 580Q640 640 676 714Q700 770 664 800', sh, 34) +
    line('M697 577Q637 637 673 711Q697 767 661 797', bone, 26) +
    path('M606 806Q640 778 690 786L708 806Z', bone) +
    line('M604 476Q560 500 552 530L536 522M552 530L546 546', sh, 13) +
    line('M602 474Q558 498 550 528L534 520M550 528L544 544', bone, 9);
  // head
  drawing += at(
    path(
      'M-104 34C-118 8 -92 -18 -54 -24C-30 -54 28 -56 54 -30C70 -10 62 22 40 32L-16 26L-50 44Z',
      sh,
      'transform="translate(4 6)"',
    ) +
      path('M-104 34C-118 8 -92 -18 -54 -24C-30 -54 28 -56 54 -30C70 -10 62 22 40 32L-16 26L-50 44Z', bone) +
      path('M-84 58Q-40 78 6 60L44 36L34 74Q-10 100 -72 78Z', bone) +
      many(
        6,
        (i) =>
          path(`M${-98 + i * 15} ${34 + (i > 3 ? -3 : 1)}l6 18l7 -18Z`, '#FFFFFF') +
          (i < 5 ? path(`M${-74 + i * 15} ${66 + i * 0.5}l6 -14l7 14Z`, '#FFFFFF') : ''),
      ) +
      oval(8, -16, 17, 18, '#2F5F7E') +
      oval(4, -14, 6, 7, '#FFE08A') +
      oval(-74, 0, 9, 6, '#2F5F7E') +
      oval(-32, -2, 11, 8, '#2F5F7E', 'fill-opacity=".55"') +
      line('M30 -40Q40 -52 52 -44', bone, 8),
    516,
    158,
    0.98,
    8,
  );
  // its bow tie; a nest, left, from which somebody looks
  drawing += path('M598 270L564 252V298ZM598 270L632 252V298Z', '#F4627A') + oval(598, 272, 9, 10, '#D43F62');
  // The green hatchling is drawn after its shell, yet seems to sit in it, because its lower edge
  // repeats the shell's zigzag from 84 to 124. Change both together. The straw comes last and
  // hides the feet of the eggs.
  drawing +=
    oval(104, 806, 96, 12, '#0F2038', 'fill-opacity=".35"') +
    rect(24, 712, 160, 92, 6, linear(['#D6EAE4', '#7FAEB0'])) +
    rect(14, 698, 180, 20, 6, linear(['#FFFFFF', '#A9CFCB'])) +
    oval(104, 692, 78, 17, '#B98A5A') +
    [
      [64, 664, -14],
      [146, 666, 12],
    ]
      .map(
        ([x, y, r]) =>
          oval(x, y, 27, 35, linear(['#FFF9E6', '#E0D3B4']), `transform="rotate(${r} ${x} ${y})"`) +
          oval(x - 8, y - 8, 4, 5, '#C9B48A') +
          oval(x + 8, y + 6, 5, 4, '#C9B48A'),
      )
      .join('') +
    path(
      'M74 664L84 652L94 664L104 652L114 664L124 652L134 664Q138 700 104 704Q70 700 74 664Z',
      linear(['#FFF9E6', '#E0D3B4']),
    ) +
    path('M80 660Q78 618 104 614Q130 618 128 660L124 652L114 664L104 652L94 664L84 652Z', '#8FD98A') +
    oval(94, 640, 7, 8, '#fff') +
    oval(115, 640, 7, 8, '#fff') +
    oval(96, 641, 3.4, 4.2, '#2F4A3E') +
    oval(114, 641, 3.4, 4.2, '#2F4A3E') +
    line('M99 654Q104 658 109 654', '#2F4A3E', 2.4) +
    path('M76 622Q78 592 104 588Q130 592 134 622L124 612L114 622L104 612L94 622L84 612Z', '#FFF9E6') +
    line('M30 700q20 -14 40 -2t40 0t40 0t32 -2', '#D9AE7C', 7);
  drawing += disc(
    ['#C9A24A', ['#FFE9A8', 1, 0.4], '#B4863A'],
    ['#FFFFFF', '#E9F6EE'],
    '#F9C95E',
    ['#5A9AA4', '#F9C95E'],
    { shade: '#0F2038' },
  );
  // rope on brass posts; the missing bone
  const post = (x, y) =>
    oval(x, y + 4, 24, 6, '#0F2038', 'fill-opacity=".4"') +
    oval(x, y, 20, 6, '#C9923A') +
    rect(x - 5, y - 108, 10, 108, 4, linear(['#FFE9A8', '#D99A3A'], 'right')) +
    oval(x, y - 112, 11, 11, '#FFE08A');
  // The ropes come first, so the knobs of the posts cover their ends. The short piece towards 200,
  // 862 has no post and hangs loose.
  drawing +=
    line('M36 848Q92 916 146 852M146 852Q186 890 200 862M732 848Q676 916 622 852', '#E9605E', 13) +
    line('M36 845Q92 912 146 849M732 845Q676 912 622 849', '#FF9A94', 4) +
    post(36, 954) +
    post(146, 958) +
    post(732, 954) +
    post(622, 958);
  // The light shaft is laid over the four knobs to join them into one bone.
  drawing += at(
    oval(0, 12, 60, 8, '#0F2038', 'fill-opacity=".3"') +
      line('M-36 0L36 0', sh, 19) +
      [
        [-42, -8],
        [-42, 8],
        [42, -8],
        [42, 8],
      ]
        .map(([x, y]) => oval(x, y, 14, 13, bone))
        .join('') +
      line('M-36 -1L36 -1', bone, 15),
    226,
    1010,
    0.95,
    -10,
  );
  return drawing + pigeon(226, 998, 1.15);
});
