// From poses to the keys of all bones. Legs keep the soles on the ground. Hair, skirt, wings and all that hangs from an arm
// follow by their own weight.
import { matrices, poseAt, rig } from './doll.mjs';
import { soften } from './face.mjs';

const deg = (a) => (a * 180) / Math.PI;
const near = (a) => ((((a + 180) % 360) + 360) % 360) - 180;
const round = (v, steps = 10) => Math.round(v * steps) / steps + 0;
const SHOULDER = [45, 640];
const ELBOW = [73, 552];
const WRIST = [112, 455];
const angle = ([x, y], [u, v]) => Math.atan2(v - y, u - x);
const long = ([x, y], [u, v]) => Math.hypot(u - x, v - y);

/** Turns of the right arm and forearm that bring the wrist to a point, the elbow outside. */
export function reach(to) {
  const [upper, lower] = [long(SHOULDER, ELBOW), long(ELBOW, WRIST)];
  const far = Math.min(long(SHOULDER, to), (upper + lower) * 0.995);
  const bend = Math.acos((upper ** 2 + far ** 2 - lower ** 2) / (2 * upper * far));
  const ways = [-bend, bend].map((b) => {
    const arm = angle(SHOULDER, to) + b;
    const elbow = [SHOULDER[0] + upper * Math.cos(arm), SHOULDER[1] + upper * Math.sin(arm)];
    const turn = near(deg(arm - angle(SHOULDER, ELBOW)));
    return {
      good: elbow[0] - elbow[1],
      turns: [turn, near(deg(angle(elbow, to) - angle(ELBOW, WRIST)) - turn)],
    };
  });
  return (ways[0].good > ways[1].good ? ways[0] : ways[1]).turns;
}

const HIP = [24, 470];
const KNEE = [19, 250];
const SOLE = [22, 12];
/** Shorter than this, a leg bends its knee outwards, by so much of what is missing. */
const SLACK = { from: 440, out: 0.5 };

/**
 * Turns and stretches of thigh and shin that keep a sole on the ground, or where a step puts it: so far aside and up from
 * where it stands at ease. A step may also say where the knee goes, counted alike.
 */
function leg(side, [hx, hy, hr], [sx, sy, kx, ky]) {
  const a = (hr * Math.PI) / 180;
  const hip = [HIP[0] * side * Math.cos(a) + hx, HIP[1] + HIP[0] * side * Math.sin(a) + hy];
  const sole = [SOLE[0] * side + sx, SOLE[1] + sy];
  const rest = [(SOLE[0] - HIP[0]) * side, SOLE[1] - HIP[1]];
  const to = [sole[0] - hip[0], sole[1] - hip[1]];
  const straight = {
    r: near(deg(Math.atan2(to[1], to[0]) - Math.atan2(rest[1], rest[0])) - hr),
    sy: Math.hypot(...to) / Math.hypot(...rest),
  };
  const share = (HIP[1] - KNEE[1]) / (HIP[1] - SOLE[1]);
  const between = hip.map((v, i) => v + to[i] * share);
  const knee =
    kx === undefined
      ? [between[0] + side * SLACK.out * Math.max(0, SLACK.from - Math.hypot(...to)), between[1]]
      : [KNEE[0] * side + kx, KNEE[1] + ky];
  // by how much thigh and shin differ from those of a straight leg
  const thigh = {
    r: near(deg(angle(hip, knee) - angle(hip, sole))),
    sy: long(hip, knee) / long(hip, between),
  };
  const shin = {
    r: near(deg(angle(knee, sole) - angle(hip, sole))),
    sy: long(knee, sole) / long(between, sole),
  };
  return {
    r: straight.r + thigh.r,
    sy: straight.sy * thigh.sy,
    shin: { r: near(shin.r - thigh.r), sy: shin.sy / thigh.sy },
  };
}

const SIDES = ['L', 'R'];
/** A foot this high is in the air, and need not hurry as the hips do. */
const IN_AIR = 20;

/** What both legs do in a pose: a list of bone, track, value and easing. */
export const legKeys = (hips, feet, ease) =>
  SIDES.flatMap((side, i) => {
    const { shin, ...thigh } = leg(i ? 1 : -1, hips, feet[i]);
    const own = ease === 'back' && feet[i][1] > IN_AIR ? 'out' : ease;
    return Object.entries({ leg: thigh, shin }).flatMap(([bone, turns]) =>
      Object.entries(turns).map(([track, value]) => [bone + side, track, value, own]),
    );
  });

// ---- places for the right wrist; the left one mirrors them ----
const HANDS = {
  hip: [60, 528],
  clasp: [6, 566],
  heart: [20, 590],
  cheek: [72, 672],
  up: [116, 800],
  high: [88, 826],
  wave: [150, 764],
  greet: [120, 777],
  bye: [206, 742],
  wide: [192, 640],
  out: [176, 566],
  side: [122, 470],
  face: [136, 702],
  love: [152, 702],
  show: [168, 690],
  hem: [142, 474],
  rest: [106, 462],
  fold: [26, 478],
};
/** Places at which a raised hand is clear of her head, so that it shows its palm. */
const RAISED = new Set(['up', 'high', 'wave', 'greet', 'bye', 'face']);
export const HOME = {
  at: [-13, -3, -6],
  chest: 10,
  head: -8,
  nod: 0,
  breath: 1,
  l: 'hip',
  r: [-8, 26],
  up: 0,
  squash: 1,
  whirl: 0,
  feet: [
    [0, 0],
    [8, 4],
  ],
  flap: 0,
};
/** Seconds by which a bone is late. The further from the hip, the later. */
const LATE = { chest: 0.03, head: 0.07, arm: 0.02, fore: 0.06 };
const turns = (hand, side) =>
  typeof hand === 'string' ? reach(HANDS[hand]).map((v) => (side ? v : -v)) : hand;

// ---- what hangs ----
//   turns   the share of its parents' turns that it takes back     rate   swings a second
//   damp    how fast it comes to rest, at once with 1               drag   how much it stays behind
//   most    the largest turn, in degrees                            falls  hangs at rest as its weight wants
//   flare   to which side it flies in a fall                        legs   the share of their lean by which they push it aside
//   lean    how many degrees it leans at most                       away   the same when she raises it: from her head
const HANGING = {
  skirt: { turns: 0.44, rate: 1.7, damp: 0.26, drag: 0.26, most: 9, falls: true, legs: 0.8 },
  hairL: { turns: 0.3, rate: 1.35, damp: 0.24, drag: 0.2, most: 9, flare: -1 },
  hairR: { turns: 0.3, rate: 1.35, damp: 0.24, drag: 0.2, most: 9, flare: 1 },
  heldL: { turns: 0.9, rate: 4.2, damp: 0.5, drag: 0.12, most: 200, falls: true },
  heldR: { turns: 0.8, rate: 5, damp: 0.7, drag: 0, most: 200, away: 60 },
  floatR: { turns: 1, rate: 1.6, damp: 0.5, drag: -0.05, most: 200, lean: 12 },
  cuffL: { turns: 0.83, rate: 3.4, damp: 0.5, drag: 0.12, most: 200, falls: true },
  cuffR: { turns: 0.83, rate: 3.4, damp: 0.5, drag: 0.12, most: 200, falls: true },
  bandL: { turns: 0.86, rate: 3, damp: 0.42, drag: 0.16, most: 200, falls: true },
  bandR: { turns: 0.86, rate: 3, damp: 0.42, drag: 0.16, most: 200, falls: true },
};
const STEP = 1 / 240;
/** Degrees that legs may lean before they touch the skirt, and the share by which each degree between them widens it. */
const LOOSE = 1.5;
const WIDER = 0.006;

/** Where the pivot of a bone is at a moment, and how far its parents have turned. */
function carrier(pose, name) {
  const { parent, pivot } = rig.bones.find((b) => b.name === name);
  const [a, b, c, d, e, f] = matrices({ ...pose, root: { ...pose.root, sx: 1 } })[parent];
  const [x, y] = [300 + pivot[0], 900 - pivot[1]];
  return { x: a * x + c * y + e, y: -(b * x + d * y + f), turn: -deg(Math.atan2(b, a)) };
}

/** How far the legs lean to the side, and how far apart they are, in degrees. */
function stride(pose) {
  const bones = matrices({ ...pose, root: { ...pose.root, sx: 1 } });
  const [left, right] = ['L', 'R'].map((side, i) => {
    const at = (bone, [x, y]) => {
      const [a, b, c, d, e, f] = bones[bone + side];
      const [u, v] = [300 + (i ? x : -x), 900 - y];
      return [a * u + c * v + e, -(b * u + d * v + f)];
    };
    return 90 + deg(angle(at('leg', HIP), at('shin', SOLE)));
  });
  return { lean: (left + right) / 2, apart: right - left };
}

/** The turns of a hanging bone, step by step. A loop is run several times, until it ends as it has begun. */
function swing(name, samples, loop) {
  const {
    turns: back,
    rate,
    damp,
    drag,
    most,
    flare = 0,
    falls,
    legs = 0,
    lean = 30,
    away = 0,
  } = HANGING[name];
  const way = samples.map((pose) => carrier(pose, name));
  const strides = legs ? samples.map(stride) : [];
  const pushed = (i) => {
    const aside = legs && strides[i].lean - strides[0].lean;
    return legs * Math.sign(aside) * Math.max(0, Math.abs(aside) - LOOSE);
  };
  // a turn may go beyond half a circle, where its angle jumps
  for (let i = 1; i < way.length; i++) way[i].turn = way[i - 1].turn + near(way[i].turn - way[i - 1].turn);
  const home = falls ? -back * way[0].turn : 0;
  const n = samples.length - 1;
  const w = 2 * Math.PI * rate;
  let [turn, speed, lift, rise] = [home, 0, 0, 0];
  const out = [];
  const air = [];
  for (let round = loop ? 4 : 1; round--; ) {
    for (let i = 0; i <= n; i++) {
      out[i] = turn + flare * lift;
      air[i] = lift;
      if (i === n) break;
      const [before, now, next] = [way[i ? i - 1 : loop ? n - 1 : 0], way[i], way[i + 1]];
      const push = (next.x - 2 * now.x + before.x + (i || !loop ? 0 : way[n].x - way[0].x)) / STEP ** 2;
      const spin = (next.turn - 2 * now.turn + before.turn) / STEP ** 2;
      const eq = home - back * (now.turn - way[0].turn) + pushed(i);
      speed +=
        (-(w ** 2) * (turn - eq) - 2 * damp * w * speed - drag * push - (back < 0.5 ? spin * 0.35 : 0)) *
        STEP;
      turn += speed * STEP;
      // hair and skirt fly up while she falls or whirls
      const fall = Math.max(-2, Math.min(9, ((now.y - next.y) / STEP) * 0.03));
      rise += (w ** 2 * (fall + samples[i].whirl.r - lift) - w * rise) * STEP;
      lift += rise * STEP;
    }
  }
  // comes to rest by the end of the movement
  const calm = (i) => {
    const left = loop ? 1 : Math.min(1, ((n - i) * STEP) / 0.4);
    return left ** 2 * (3 - 2 * left);
  };
  const first = out[0] - home;
  // what she holds never turns over, however fast the arm is
  const hang = (turn, i) => {
    const upright = falls ? 0 : way[0].turn;
    const share = Math.tanh((way[i].turn + turn - upright) / lean);
    return back < 0.5 ? turn : upright + (away ? -away * share ** 2 : lean * share) - way[i].turn;
  };
  return {
    turn: out.map((v, i) => Math.max(-most, Math.min(most, hang(home + (v - first - home) * calm(i), i)))),
    wide: air.map(
      (v, i) =>
        1 +
        (v - air[0]) * calm(i) * 0.011 +
        (legs && Math.max(0, strides[i].apart - strides[0].apart) * WIDER),
    ),
  };
}

const EASE = { sine: (t) => (1 - Math.cos(Math.PI * t)) / 2, in: (t) => t * t, out: (t) => t * (2 - t) };
/** As few keys as possible: one at each turning point, and one between two where a plain curve is too far off. */
function keysOf(values, least) {
  const turning = [0];
  for (let i = 1; i < values.length - 1; i++) {
    const [a, b, c] = [values[i - 1], values[i], values[i + 1]];
    if ((b - a) * (c - b) <= 0 && a !== c && Math.abs(b - values[turning.at(-1)]) > least) turning.push(i);
  }
  while (
    turning.length > 1 &&
    Math.abs(values.at(-1) - values[turning.at(-1)]) <= least &&
    values.length - 1 - turning.at(-1) < 30
  )
    turning.pop();
  turning.push(values.length - 1);
  const fault = (from, to, ease) => {
    let most = 0;
    for (let i = from; i <= to; i += 4)
      most = Math.max(
        most,
        Math.abs(
          values[from] + (values[to] - values[from]) * EASE[ease]((i - from) / (to - from)) - values[i],
        ),
      );
    return most;
  };
  const keys = [[0, values[0]]];
  turning.slice(1).forEach((to, k) => {
    const from = turning[k];
    let best = { fault: fault(from, to, 'sine') };
    if (best.fault > least) {
      for (let at = from + 12; at < to - 12; at += 4) {
        const both = Math.max(fault(from, at, 'in'), fault(at, to, 'out'));
        if (both < best.fault * 0.7) best = { fault: both, at };
      }
    }
    // straight lines, where no curve comes close
    const line = (a, b) => {
      let [at, most] = [0, 0];
      for (let i = a + 4; i < b; i++) {
        const off = Math.abs(values[a] + ((values[b] - values[a]) * (i - a)) / (b - a) - values[i]);
        if (off > most) [at, most] = [i, off];
      }
      if (most > least * 2) {
        line(a, at);
        line(at, b);
      } else keys.push([b * STEP, values[b], 'lin']);
    };
    if (best.fault > least * 4) return line(from, to);
    if (best.at) keys.push([best.at * STEP, values[best.at], 'in']);
    keys.push([to * STEP, values[to], ...(best.at ? ['out'] : [])]);
  });
  return keys;
}

/** An open hand gives way to its palm while it is raised, unless it makes a finger heart. The left one mirrors the right one. */
function showPalm(keys, side, raised) {
  const hearts = keys[`heart${side}`]?.sy ?? [];
  const at = (steps, time) => steps.findLast(([from]) => from <= time)?.[1];
  const shape = (time) => (at(hearts, time) ? 'heart' : at(raised, time) ? 'palm' : 'hand');
  const times = [...new Set([...raised, ...hearts].map(([from]) => from))].sort((a, b) => a - b);
  const steps = (value) =>
    times.flatMap((time, i) => [...(i ? [[time, value(times[i - 1])]] : []), [time, value(time)]]);
  keys[`hand${side}`] = { sy: steps((time) => +(shape(time) === 'hand')) };
  keys[`palm${side}`] = {
    sy: steps((time) => +(shape(time) === 'palm')),
    ...(side === 'L' && { sx: steps((time) => (shape(time) === 'palm' ? -1 : 1)) }),
  };
}

/** The keys of a movement, made from a list of [seconds, what changes in the pose]. `more` holds further keys. */
export function movement(time, poses, { loop = false, more = {} } = {}) {
  const keys = {};
  const key = (bone, track, at, value, ease, late = 0) => {
    const t = at > 0 && at < time ? Math.min(at + late, time - 0.02) : at;
    ((keys[bone] ??= {})[track] ??= []).push([t, value, ...(ease && at ? [ease] : [])]);
  };
  const raised = { L: [[0, false]], R: [[0, false]] };
  let last = HOME;
  let before = 0;
  for (const [at, change] of [[0, {}], ...poses, [time, HOME]]) {
    const p = { ...last, ...change };
    const e = change.ease;
    const jumps = p.up !== last.up ? (p.up > last.up ? 'out' : 'in') : e;
    key('root', 'y', at, p.up, jumps);
    key('root', 'sy', at, p.squash, jumps);
    key('root', 'sx', at, 2 - p.squash, jumps);
    key('whirl', 'r', at, p.whirl, e);
    ['x', 'y', 'r'].forEach((track, i) => key('hip', track, at, p.at[i], e));
    // a long skirt gets shorter when she bends her knees, as its hem stays on the floor
    key('skirt', 'sy', at, 1 + Math.min(0, p.at[1] + 1) / 530, e);
    key('chest', 'r', at, p.chest, e, LATE.chest);
    key('chest', 'sy', at, p.breath, e);
    key('head', 'r', at, p.head, e, LATE.head);
    key('head', 'y', at, p.nod, e, LATE.head);
    for (const [bone, track, value, own] of legKeys(p.at, p.feet, e)) key(bone, track, at, value, own);
    SIDES.forEach((side, i) => {
      const [arm, fore] = turns(i ? p.r : p.l, i);
      key(`arm${side}`, 'r', at, arm, e, LATE.arm);
      key(`fore${side}`, 'r', at, fore, e, LATE.fore);
      // changed while the arm moves, so that nobody sees how
      const up = RAISED.has(i ? p.r : p.l);
      if (up !== raised[side].at(-1)[1]) raised[side].push([(before + at) / 2 + LATE.fore, up]);
      key(`wing${side}`, 'r', at, i ? p.flap : -p.flap, e, 0.05);
      // spread wings get narrower, to keep their tips within the picture
      key(`wing${side}`, 'sx', at, 1 - Math.max(0, p.flap - 3) * 0.018, e, 0.05);
    });
    last = { ...p, ease: undefined };
    before = at;
  }
  for (const [bone, tracks] of Object.entries(more)) keys[bone] = { ...keys[bone], ...tracks };
  for (const side of SIDES) if (raised[side].length > 1) showPalm(keys, side, raised[side]);
  soften(keys);
  rig.moves.draft = { time, loop: false, keys };
  const samples = Array.from({ length: Math.round(time / STEP) + 1 }, (_, i) => poseAt('draft', i * STEP));
  delete rig.moves.draft;
  for (const [bone, { most }] of Object.entries(HANGING)) {
    const { turn, wide } = swing(bone, samples, loop);
    keys[bone] = {
      ...keys[bone],
      r: keysOf(turn, most < 10 ? 0.45 : 2.6),
      ...(bone === 'skirt' && { sx: keysOf(wide, 0.006) }),
    };
  }
  return { time, loop, keys: tidy(keys) };
}

/** Rounds all keys and leaves out those that change nothing. */
function tidy(keys) {
  const order = rig.bones.map((b) => b.name);
  const out = {};
  for (const bone of order.filter((name) => keys[name])) {
    for (const [track, list] of Object.entries(keys[bone])) {
      const small = track.startsWith('s') ? 1000 : HANGING[bone]?.most > 10 ? 1 : 10;
      const rounded = list.map(([t, v, ...ease]) => [
        round(t, 100),
        round(v, /^(leg|shin)/.test(bone) ? 100 * (track === 'sy' ? 10 : 1) : small),
        ...ease,
      ]);
      const told = rounded.filter(
        ([, v], i) => !i || i === rounded.length - 1 || v !== rounded[i - 1][1] || v !== rounded[i + 1][1],
      );
      if (told.every(([, v]) => v === (track.startsWith('s') ? 1 : 0))) continue;
      (out[bone] ??= {})[track] = told.every(([, v]) => v === told[0][1]) ? told.slice(0, 1) : told;
    }
  }
  return out;
}

export const shut = (...times) => [
  [0, 1],
  ...times.flatMap(([from, hold = 0.05]) => [
    [from, 1],
    [from + 0.07, 0, 'in'],
    [from + 0.07 + hold, 0],
    [from + 0.17 + hold, 1, 'out'],
  ]),
];
