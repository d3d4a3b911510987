// The friends in the stories: their looks, and the poses in which they talk and listen.
import { closed, fill, shape, side, star, stroke, taper } from '../../../doll/draw.mjs';
import {
  baton,
  blades,
  blower,
  cage,
  clipboard,
  music,
  needle,
  pancake,
  score,
  workshop,
} from './clothes.mjs';
import { both, eyes, freckles, glasses, grin, merry } from './faces.mjs';
import { ash, bears, blown, cherry, cocoa, fingers, knitted, peach, ruler, snow } from './hair.mjs';

/**
 * Each person is one entry, built once when the module loads, so the art strings in it are shared
 * by whoever imports it. In `talk` the six joint lists have four entries each, one per step, and
 * an entry at the same place in each list belongs to the same pose. `listen` and the six `feel`
 * poses give the same six joints as single numbers. Keep the arm with a held thing nearly still:
 * zhiqiu, with the clipboard as `heldR`, stays within 13 to 16 for `armR` and -68 to -62 for
 * `foreR` throughout, and lin, with the score as `heldL`, keeps `foreL` within 80 to 92.
 */
export const PEOPLE = {
  // counts everything in pancakes
  xiaoman: {
    body: 'xiaoxi',
    hair: bears(peach),
    wear: ['dress/varsity', 'belt/duck', 'socks/slouch', 'shoes/sneaker'],
    face: {
      eyes: eyes({
        w: 1.06,
        h: 1,
        tilt: -2,
        iris: ['#6b2c1c', '#c4622a', '#f3a53f', '#ffe79a'],
        lash: 0.9,
        flick: 0.7,
      }),
      mouth: grin(14, 16, 1, fill(closed('290,186! 294,194! 298,187!'), '#fff')),
      brows: ['316,112 328,104 344,110', [2.6, 4, 1.4], '#a9552f'],
      size: 1.15,
      over:
        freckles +
        `<g transform="rotate(-14 300 170)"><rect x="289" y="165" width="22" height="8.600" rx="4" fill="#ffd9a0" stroke="#b9774a" stroke-width="1.400"/><path d="M297 166V173M303 166V173" stroke="#b9774a" stroke-width="1.200"/></g>`,
    },
    held: { heldR: pancake() },
    talk: {
      beat: 0.5,
      chest: [2, -3, 3, -2],
      head: [-5, 5, -2, 7],
      armL: [2, 0, 3, -2],
      foreL: [104, 132, 98, 128],
      armR: [0, 5, 1, 6],
      foreR: [122, 132, 118, 134],
    },
    listen: { chest: 3, head: 7, armL: 4, foreL: 152, armR: 2, foreR: 112 },
    feel: {
      worried: { chest: -1, head: -6, armL: 6, foreL: 146, armR: -2, foreR: 112 },
      surprised: { chest: -3, head: 3, armL: -34, foreL: -142, armR: 8, foreR: 128 },
      sulky: { chest: 4, head: 9, armL: -34, foreL: 78, armR: 2, foreR: 108 },
      thoughtful: { chest: 2, head: -7, armL: 10, foreL: 152, armR: 2, foreR: 110 },
      embarrassed: { chest: -2, head: -8, armL: -70, foreL: -130, armR: 0, foreR: 112 },
      determined: { chest: 1, head: -3, armL: -30, foreL: -130, armR: 4, foreR: 128 },
    },
  },
  // speaks like a model answer
  zhiqiu: {
    body: 'xiaoxi',
    hair: ruler(ash),
    wear: ['dress/sailor', 'socks/argyle', 'shoes/maryjane'],
    face: {
      eyes: eyes({
        w: 1.02,
        h: 0.94,
        tilt: 3,
        lid: 0.26,
        iris: ['#2b2a63', '#4b62b8', '#7fa4ea', '#d7e8ff'],
        lash: 0.95,
        flick: 0.6,
      }),
      mouth: grin(7, 8),
      brows: ['317,114 330,110 346,113', [1.2, 2.6, 1], '#7d8cc8'],
      dark: '#5d6cb4',
      size: 0.85,
      over: glasses('#3f4f9c', 25),
    },
    held: { heldR: clipboard() },
    flat: true,
    talk: {
      beat: 1,
      joy: 0.35,
      chest: [1, 2, 1, 1],
      head: [-3, -1, 4, -1],
      armL: [3, 2, 3, 2],
      foreL: [96, 128, 92, 120],
      armR: [14, 16, 13, 16],
      foreR: [-66, -62, -68, -62],
    },
    listen: { chest: 1, head: -6, armL: -26, foreL: 74, armR: 15, foreR: -64 },
    feel: {
      worried: { chest: -1, head: 5, armL: 6, foreL: 138, armR: 15, foreR: -64 },
      surprised: { chest: -2, head: -3, armL: -16, foreL: -142, armR: 13, foreR: -66 },
      sulky: { chest: 2, head: -7, armL: -30, foreL: 82, armR: 15, foreR: -64 },
      thoughtful: { chest: 1, head: 6, armL: 12, foreL: 158, armR: 15, foreR: -64 },
      embarrassed: { chest: -1, head: 8, armL: 6, foreL: 148, armR: 14, foreR: -66 },
      determined: { chest: 2, head: -2, armL: -12, foreL: -152, armR: 14, foreR: -64 },
    },
  },
  // no entrance without wind
  luoqi: {
    body: 'xiaoxi',
    hair: blown(cherry),
    wear: ['dress/starlight', 'necklace/heartstar', 'gloves/opera', 'shoes/starstage'],
    deco: [
      [
        'head',
        [
          shape(star(358, 92, 19, 12), { color: '#ffd970', shade: '#e8a840', dx: -3, dy: -2 }),
          shape(star(336, 66, 10, -8), { color: '#fff3c0', shade: '#f3c04f', dx: -2, dy: -1, width: 2 }),
        ],
      ],
    ],
    face: {
      eyes: eyes({
        w: 1.08,
        h: 0.96,
        tilt: 7,
        lid: 0.1,
        iris: ['#4a1f6b', '#8e44c0', '#d678dc', '#ffc4e4'],
        lash: 1.25,
        flick: 1.5,
      }),
      mouth: grin(10, 9, 1),
      brows: ['315,113 330,102 350,106', [1.4, 3.4, 1], '#8f2450'],
      over: '<circle cx="344" cy="181" r="2" fill="#7a3340"/>',
    },
    held: { heldR: blower(), fan: blades(), heldR2: cage() },
    blow: true,
    talk: {
      beat: 0.66,
      chest: [4, 6, 3, 5],
      head: [4, 9, 2, 8],
      armL: [-14, -12, -15, -12],
      foreL: [52, 48, 54, 48],
      armR: [2, 6, 3, 5],
      foreR: [108, 118, 110, 116],
    },
    listen: { chest: 2, head: -5, armL: 3, foreL: 146, armR: 0, foreR: 112 },
    feel: {
      worried: { chest: -1, head: -5, armL: 6, foreL: 140, armR: 0, foreR: 104 },
      surprised: { chest: -3, head: 2, armL: -32, foreL: -124, armR: 6, foreR: 118 },
      sulky: { chest: 6, head: 11, armL: -34, foreL: 84, armR: 4, foreR: 112 },
      thoughtful: { chest: 3, head: -6, armL: 10, foreL: 152, armR: 2, foreR: 108 },
      embarrassed: { chest: 1, head: 11, armL: 8, foreL: 146, armR: -2, foreR: 100 },
      determined: { chest: 7, head: 3, armL: -34, foreL: 84, armR: 8, foreR: 122 },
    },
  },
  // said they could wear anything
  lin: {
    body: 'xiaoxi',
    hair: fingers(cocoa),
    cloth: music(),
    wear: ['shoes/maryjane'],
    face: {
      eyes: eyes({
        w: 0.92,
        h: 0.86,
        tilt: -3,
        iris: ['#2a1a1a', '#5a3526', '#8f5a34', '#d8a25e'],
        lash: 0.85,
        flick: 0,
      }),
      mouth: grin(11, 10, 1),
      brows: ['314,116 329,107 347,114', [4, 5, 2], '#4c2e2b'],
      over: glasses('#a15f3e', 24, 154, 23) + stroke('M254 176L262 172M262 179L270 175', '#e9a08f', 1.8),
    },
    held: { heldL: score(), heldR: baton() },
    talk: {
      beat: 0.5,
      chest: [2, -2, 3, -3],
      head: [-4, 4, -6, 3],
      armL: [4, 3, 5, 3],
      foreL: [84, 80, 88, 82],
      armR: [0, 8, -2, 9],
      foreR: [126, 140, 116, 142],
    },
    listen: { chest: 1, head: 6, armL: 4, foreL: 86, armR: 2, foreR: 148 },
    feel: {
      worried: { chest: -1, head: -6, armL: 6, foreL: 92, armR: 2, foreR: 112 },
      surprised: { chest: -3, head: 3, armL: -6, foreL: 88, armR: 16, foreR: 140 },
      sulky: { chest: 3, head: 7, armL: 4, foreL: 84, armR: 0, foreR: 104 },
      thoughtful: { chest: 1, head: -7, armL: 4, foreL: 84, armR: 14, foreR: 152 },
      embarrassed: { chest: -2, head: -8, armL: 6, foreL: 90, armR: 40, foreR: 142 },
      determined: { chest: 2, head: -3, armL: 4, foreL: 80, armR: 8, foreR: 148 },
    },
  },
  // sews faster than they dress
  bu: {
    body: 'xiaoxi',
    hair: knitted(snow),
    cloth: workshop(),
    wear: ['shoes/slipper'],
    face: {
      eyes: { defs: '', art: merry('#5a3d55') },
      merry: true,
      mouth: grin(10, 10),
      brows: ['318,118 331,111 346,117', [2.4, 4, 1.6], '#a296c4'],
      dark: '#8a7cb4',
      over:
        glasses('#e0709a', 19, 165, 17) +
        both((m) =>
          fill(
            taper(side(m, '355,160 362,163 366,168'), [0, 1.8, 0]) +
              taper(side(m, '320,184 324,191 322,198'), [0, 1.8, 0]),
            '#e0a08f',
          ),
        ).join(''),
    },
    held: { heldR: needle() },
    talk: {
      beat: 0.75,
      chest: [2, 4, 2, 3],
      head: [-5, 2, -6, 3],
      armL: [4, 3, 4, 2],
      foreL: [48, 54, 46, 56],
      armR: [0, 5, 0, 4],
      foreR: [122, 132, 118, 130],
    },
    listen: { chest: 2, head: 6, armL: 4, foreL: 118, armR: 2, foreR: 112 },
    feel: {
      worried: { chest: 0, head: -5, armL: 6, foreL: 118, armR: 0, foreR: 108 },
      surprised: { chest: -2, head: 3, armL: -20, foreL: -130, armR: 4, foreR: 126 },
      sulky: { chest: 3, head: 7, armL: -32, foreL: 80, armR: 0, foreR: 108 },
      thoughtful: { chest: 2, head: -7, armL: 10, foreL: 150, armR: 0, foreR: 112 },
      embarrassed: { chest: -1, head: -7, armL: 6, foreL: 144, armR: -2, foreR: 108 },
      determined: { chest: 2, head: -3, armL: -32, foreL: 80, armR: 4, foreR: 134 },
    },
  },
};
