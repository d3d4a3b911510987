// Stage 24, the island of cats: thirty judges, one of them awake
import {
  at,
  cloud,
  disc,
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
  random,
  rect,
  star,
  WIDTH,
} from './brush.mjs';

// Layers go from far to near: sky, sea, houses, flowers, terrace, disc, cats, pigeon. The houses
// count on this order, since their feet reach y 850 and beyond and the terrace, starting at 838,
// covers them.
page('catisland', () => {
  let drawing =
    rect(0, 0, WIDTH, HEIGHT, 0, linear(['#1F7FE0', ['#5FB4F4', 1, 0.3], ['#BFE6FB', 1, 0.52], '#EAF8FF'])) +
    glow(MIDDLE, 330, 330, '#FFFFFF', 0.85) +
    cloud(300, 96, 0.9, '#fff', 0.9) +
    cloud(520, 150, 0.7, '#fff', 0.85);
  // sea with a sail and a whale's tail
  drawing +=
    rect(0, 470, WIDTH, 300, 0, linear(['#2E8FE4', ['#4FB4EC', 1, 0.5], '#8FDCF0'])) +
    line('M250 500h60M430 520h74M300 560h90M450 590h60M330 640h110', '#fff', 4, 'stroke-opacity=".55"') +
    glow(MIDDLE, 560, 230, '#FFFFFF', 0.9, 210) +
    path('M468 486L470 430L506 486Z', '#FFFFFF') +
    path('M464 486L462 446L436 486Z', '#F4627A') +
    path('M430 490H512L500 504H444Z', '#FFFFFF') +
    path('M282 512q4 -26 -12 -40q20 -4 28 12q8 -16 28 -12q-16 14 -14 40Z', '#2A66B4') +
    line('M268 514q16 -8 30 0t30 0', '#fff', 4);
  // white houses climb up at both sides
  const wall = linear(['#FFFFFF', '#DFEAF8']);
  // The shade is laid at half strength over the right fifth of a wall, which puts the light on the
  // left. A house at x 22 with width 140 is shaded from 134 to 162.
  const shade = '#C4D6EE';
  // Domes, doors and the cap of the bell tower share this gradient.
  const blue = linear(['#3F8FEE', '#1F5FC4']);
  // Whatever is passed as more goes on top of the finished wall. Its windows and doors carry page
  // coordinates, not offsets from the house, so moving a house means moving them too.
  const house = (x, y, w, h, more = '') =>
    rect(x, y, w, h, 8, wall) +
    rect(x + w * 0.8, y + 6, w * 0.2, h - 6, 0, shade, 'fill-opacity=".5"') +
    rect(x - 3, y - 4, w + 6, 10, 5, '#FFFFFF') +
    more;
  // Here y is the flat underside of the half circle. Each dome is drawn before its house, whose
  // ledge then hides that edge: the dome at 306 ends behind the ledge from 300 to 310.
  const dome = (x, y, r) =>
    path(`M${x - r} ${y}A${r} ${r} 0 0 1 ${x + r} ${y}Z`, blue) +
    path(
      `M${x - r * 0.72} ${y - 6}A${r * 0.8} ${r * 0.8} 0 0 1 ${x - r * 0.1} ${y - r * 0.86}`,
      'none',
      'stroke="#BFDDFF" stroke-width="6" stroke-linecap="round" stroke-opacity=".8"',
    ) +
    line(`M${x} ${y - r}v-22`, '#FFFFFF', 5) +
    oval(x, y - r - 24, 5, 5, '#FFD24F');
  // For a door y is the sill, while for a window it is the top edge. With y 850, h 96 and w 54 the
  // arch springs at 781 and peaks at 754, exactly h above the sill.
  const door = (x, y, w, h) =>
    path(`M${x} ${y}V${y - h + w / 2}A${w / 2} ${w / 2} 0 0 1 ${x + w} ${y - h + w / 2}V${y}Z`, blue) +
    oval(x + w - 9, y - h * 0.42, 3, 3, '#FFE08A');
  const win = (x, y) =>
    rect(x, y, 30, 38, 5, '#1F5FC4') +
    rect(x + 4, y + 4, 22, 30, 3, '#BFE6FB') +
    line(`M${x + 15} ${y + 4}v30`, '#1F5FC4', 3);
  // The left side is stacked from the top of the hill down, so each nearer house overlaps the one
  // behind. Negative x values let walls run off the picture's edge.
  drawing +=
    dome(92, 306, 62) +
    house(22, 304, 140, 190, win(50, 350) + win(106, 350)) +
    house(-20, 450, 172, 240, win(20, 496) + win(84, 496)) +
    house(60, 600, 150, 250, door(104, 850, 54, 96) + win(78, 650) + win(152, 650)) +
    house(-20, 690, 92, 180, win(14, 730));
  drawing +=
    dome(650, 372, 56) +
    house(588, 370, 130, 190, win(612, 420) + win(668, 420)) +
    house(640, 500, 148, 220, win(664, 548) + win(716, 548)) +
    house(560, 640, 150, 212, door(610, 852, 54, 96) + win(576, 690) + win(664, 690)) +
    house(704, 700, 84, 160, win(722, 742));
  // The tower comes after the houses because it stands on one of them: 292 + 208 = 500, the top of
  // the house at x 640.
  drawing +=
    rect(696, 292, 60, 208, 6, wall) +
    path('M708 340A18 20 0 0 1 744 340V384H708Z', '#5FB4F4') +
    path('M714 372Q716 350 726 348Q736 350 738 372L742 378H710Z', '#FFD24F') +
    oval(726, 380, 4, 4, '#E9A43A') +
    path('M690 294H762L726 262Z', blue);
  // bougainvillea
  const bloom = (x, y, k) =>
    [
      [0, 0, 34],
      [34, 14, 28],
      [-30, 18, 27],
      [6, 36, 30],
      [44, 44, 22],
      [-24, 50, 22],
    ]
      .map(([a, b, r]) => oval(x + a * k, y + b * k, r * k, r * k * 0.9, '#E0458E'))
      .join('') +
    [
      [-6, -6, 24],
      [30, 8, 18],
      [-32, 12, 17],
      [4, 30, 18],
    ]
      .map(([a, b, r]) => oval(x + a * k, y + b * k, r * k, r * k * 0.85, '#FF7EB8'))
      .join('') +
    many(9, (i) => star(x + (((i * 41) % 80) - 36) * k, y + (((i * 29) % 60) - 14) * k, 6 * k, '#FFE3F0'));
  // Bushes follow the houses so they spill over corners and ledges. Their small blossoms are
  // scattered by remainders, not by random, so every bush has the same pattern: for i = 1 the
  // offset is 5 across and 15 down, times k.
  drawing +=
    bloom(196, 604, 0.9) +
    bloom(24, 452, 0.95) +
    bloom(566, 646, 0.9) +
    bloom(744, 508, 1) +
    bloom(150, 300, 0.5);
  // white stairs and terrace
  drawing +=
    rect(0, 838, WIDTH, HEIGHT, 0, linear(['#FFFFFF', ['#E9F1FB', 1, 0.35], '#B4CCEA'])) +
    many(4, (i) => rect(0, 838 + i * 16, WIDTH, 8, 0, '#C9DAF0', 'fill-opacity=".55"')) +
    many(40, (i) => {
      // The paving has eight stones to a row, and odd rows shift by 50, about half the 104 pitch,
      // like brickwork. Stone 9 is column 1 of row 1, so x is 154 before the jitter.
      const x = (i % 8) * 104 + (Math.floor(i / 8) % 2 ? 50 : 0) + random(-8, 8);
      // Five rows of 52 put the last one near y 1124; the jitter of 6 is small enough to keep the
      // rows apart.
      const y = 916 + Math.floor(i / 8) * 52 + random(-6, 6);
      return oval(x, y, 44, 17, '#FFFFFF', 'fill-opacity=".85"');
    });
  // Placed after the paving so it covers the stones, and before the cats so they stay in front.
  drawing += disc(
    ['#2E7FE0', ['#8FC9FF', 1, 0.4], '#1F66C8'],
    ['#FFFFFF', '#E6F2FF'],
    '#3F8FEE',
    ['#FF7EB8', '#3F8FEE', '#FFD24F'],
    { shade: '#1F4F94' },
  );
  // the jury
  const cat = (x, y, k, color, d, f, mood = 0, board = 0) =>
    at(
      oval(0, 3, 34, 7, '#1F4F94', 'fill-opacity=".2"') +
        line('M24 -8Q52 -6 46 -40', d, 10) +
        path('M-28 0Q-34 -54 0 -56Q34 -54 28 0Q14 6 0 4Q-14 6 -28 0Z', linear([color, d])) +
        path('M-29 -62L-27 -96L-6 -82ZM29 -62L27 -96L6 -82Z', color) +
        path('M-24 -70L-23 -86L-12 -78ZM24 -70L23 -86L12 -78Z', '#FFB4C8') +
        oval(0, -62, 33, 27, color) +
        oval(0, -52, 14, 9, '#fff', 'fill-opacity=".8"') +
        (mood
          ? oval(-13, -66, 5, 6.6, '#2F3A5E') +
            oval(13, -66, 5, 6.6, '#2F3A5E') +
            oval(-11, -69, 1.8, 2, '#fff') +
            oval(15, -69, 1.8, 2, '#fff')
          : line('M-19 -64q6 6 12 0M7 -64q6 6 12 0', '#2F3A5E', 3)) +
        path('M-4 -57H4L0 -52Z', '#F4798A') +
        line('M0 -52q-4 6 -8 3M0 -52q4 6 8 3', '#2F3A5E', 2) +
        line('M-22 -54l-16 -3M-22 -50l-15 4M22 -54l16 -3M22 -50l15 4', '#fff', 1.8) +
        (board
          ? group(
              line('M0 16V40', '#B9814E', 6) +
                oval(0, 0, 21, 19, '#FFFFFF', 'stroke="#3F8FEE" stroke-width="4"') +
                path('M-12 0Q-2 -10 8 0L15 -6V6L8 0Q-2 10 -12 0Z', '#FF9E5E'),
              'transform="translate(35 -30) rotate(14)"',
            )
          : ''),
      x,
      y,
      k,
      0,
      f,
    );
  // A cat's origin is at its feet, so y is the height of whatever it sits on: 598 for the roof at
  // 600, 640 for the roof at 640. The sixth argument goes to the last slot of at; it is not the
  // mood, so a lone trailing 1 leaves the eyes closed.
  drawing +=
    cat(40, 602, 0.74, '#FFD9A8', '#F2AE6C') +
    cat(112, 598, 0.7, '#FFFFFF', '#D9DFEE', 1) +
    cat(652, 640, 0.72, '#8E93B8', '#6A6F98') +
    cat(742, 702, 0.7, '#FFFFFF', '#D9DFEE', 1);
  // The last two arguments are mood and board. The cat at x 56 is the single one with mood 1,
  // which swaps the closed lids for open eyes. Three cats get board 1 and hold up a fish sign,
  // which is part of the cat's own drawing and moves with it.
  drawing +=
    cat(56, 966, 1.12, '#FFB45E', '#EE8E3E', 0, 1, 1) +
    cat(148, 986, 1, '#FFFFFF', '#D9DFEE', 0, 0, 1) +
    cat(716, 966, 1.1, '#5A5F8A', '#3F4470', 1, 0, 1) +
    cat(630, 990, 0.98, '#FFD9A8', '#F2AE6C', 1, 0) +
    cat(212, 858, 0.74, '#8E93B8', '#6A6F98') +
    cat(560, 856, 0.74, '#FFFFFF', '#D9DFEE', 1);
  return drawing + pigeon(208, 792, 0.95);
});
