import { rig } from '../../../doll/doll.mjs';
import { shut } from '../../../doll/motion.mjs';
import { FACE_BONES, FEELINGS } from './feelings.mjs';

const TIME = 4;
const SIDES = ['L', 'R'];
/** What the poses of each person turn. All else is taken from the doll. */
const POSED = ['chest', 'head', 'armL', 'foreL', 'armR', 'foreR'];
/** Their hips move as hers do. Above them they stand straighter. */
const STRAIGHTER = { chest: 5 };
/** The bones that people have. The doll has more. */
export const BONES = [
  ...['root', 'hip', 'chest', 'head', 'eyes', 'mouth', 'hairL', 'hairR', 'armL', 'foreL', 'armR', 'foreR'],
  ...['heldL', 'heldR', 'legL', 'legR', 'shinL', 'shinR', 'skirt'],
];
const hidingAllBut = (shown) =>
  Object.fromEntries(
    Object.keys(FACE_BONES)
      .filter((name) => !shown.includes(name))
      .map((name) => [name, { sy: [[0, 0]] }]),
  );

/** They have no lids that come down: their eyes are scaled to nothing, at the same times as hers. */
const closing = (...times) => shut(...times).map(([time, ...key]) => [Math.round(time * 100) / 100, ...key]);

/** How far each bone is turned at a moment. */
const turnsAt = (keys, time) =>
  Object.fromEntries(
    Object.entries(keys).map(([bone, { r }]) => {
      if (!r) return [bone, 0];
      const next = r.findIndex((key) => key[0] > time);
      if (next <= 0) return [bone, r.at(next)[1]];
      const [[t0, v0], [t1, v1]] = [r[next - 1], r[next]];
      return [bone, v0 + ((v1 - v0) * (1 - Math.cos((Math.PI * (time - t0)) / (t1 - t0)))) / 2];
    }),
  );

/** Keeps what the hands hold nearly upright, however body and arms turn. */
const keepUpright = (keys, times) => {
  const moments = times.map((time) => [time, turnsAt(keys, time)]);
  for (const side of SIDES) {
    const above = ['hip', 'chest', `arm${side}`, `fore${side}`];
    const turnOf = (turns) => above.reduce((sum, bone) => sum + (turns[bone] ?? 0), 0);
    keys[`held${side}`] = {
      r: moments.map(([time, turns]) => [time, -Math.round(turnOf(turns) * 0.94 * 10) / 10]),
    };
  }
};

/** The lips while they speak: two sentences with a pause between them. */
const speaking = () => {
  const open = [[0, 0.5]];
  for (const [begin, end] of [
    [0.08, 1.55],
    [2.35, 3.6],
  ]) {
    for (let time = begin, i = 0; time < end; time += 0.13, i++)
      open.push([+time.toFixed(2), [1, 0.35, 0.8, 0.3, 1.05, 0.45][i % 6]]);
    open.push([+(end + 0.1).toFixed(2), 0.5]);
  }
  return {
    sy: [...open, [TIME, 0.5]],
    sx: open.map(([time, value]) => [time, +(1.08 - value * 0.1).toFixed(2)]).concat([[TIME, 1.03]]),
  };
};

/** They speak, pause, and speak again, going through their four poses. */
const talking = ({ talk, blow }) => {
  const keys = structuredClone(rig.moves.mov_1.keys);
  keys.eyes = { sy: closing([1.42], [3.22]), ...keys.eyes };
  const times = [0, talk.beat, talk.beat * 2, 1.7, 2.3, 2.3 + talk.beat * 0.8, 3.5, TIME];
  const poses = [0, 1, 2, 0, 0, 3, 1, 0];
  // on the way back to the first pose
  const isHalf = (i) => i === 6;
  for (const bone of POSED) {
    const turns = talk[bone];
    const posed = (i) => turns[poses[i]] * (isHalf(i) ? 0.6 : 1) + (isHalf(i) ? turns[0] * 0.4 : 0);
    const turn = (i) => posed(i) + (STRAIGHTER[bone] ?? 0);
    keys[bone] = { ...keys[bone], r: times.map((time, i) => [time, turn(i)]) };
  }
  keepUpright(keys, times);
  for (const hair of ['hairL', 'hairR']) {
    const blown = (i) => (hair === 'hairL' ? -5 : 7) + [0, -5, 4, -4, 3, -5, 4, 0][i];
    const swung = (i) => -Math.round((talk.head[poses[i]] - talk.head[0]) * 6) / 10;
    keys[hair] = {
      r: times.map((time, i) => [
        Math.min(TIME, i && i < 7 ? time + 0.12 : time),
        blow ? blown(i) : swung(i),
      ]),
    };
  }
  keys.mouth = speaking();
  return keys;
};

/** The doll's jump for joy, from and to the first pose in which they talk. */
const cheering = ({ talk }, first) => {
  const keys = structuredClone(rig.moves.mov_8.keys);
  keys.eyes = { sy: [[0, 1], [0.1, 1.1], ...closing([0.24, 0.6]).slice(1)] };
  for (const bone of [...POSED, 'hairL', 'hairR']) {
    const { r } = keys[bone];
    r[0][1] = r.at(-1)[1] = first[bone];
  }
  // the right hand keeps up what it holds; who hugs it goes on hugging
  const [arm, fore] =
    first.foreR > 0
      ? [
          [0, -4, 34, 38, 16, 22, 10, 0],
          [0, 4, -22, -12, -8, -16, -6, 0],
        ]
      : [
          [0, 0, 4, 4, 2, 3, 1, 0],
          [0, 2, -6, -8, -3, -5, 0, 0],
        ];
  for (const [bone, turns] of [
    ['armR', arm],
    ['foreR', fore],
  ])
    for (const [i, key] of keys[bone].r.entries()) key[1] = first[bone] + turns[i];
  // some are less lively than the doll
  if (talk.joy) {
    for (const key of keys.root.y) key[1] *= talk.joy;
    for (const bone of ['armL', 'foreL'])
      for (const key of keys[bone].r) key[1] = first[bone] + (key[1] - first[bone]) * talk.joy;
  }
  keepUpright(
    keys,
    keys.armL.r.map(([time]) => time),
  );
  for (const held of ['heldL', 'heldR'])
    keys[held].r = keys[held].r.map((key, i) => [...key, ...keys.armL.r[i].slice(2)]);
  keys.mouth = {
    sy: [
      [0, 0.5],
      [0.2, 0.9],
      [0.45, 1.25],
      [1, 1.2],
      [1.4, 0.5],
    ],
    sx: [
      [0, 1.03],
      [0.45, 1.1],
      [1, 1.08],
      [1.4, 1.03],
    ],
  };
  return keys;
};

/** They stand in a pose and move around it: `sway` is how far at each time, `share` what each bone has of it. */
const standing = ({ blow }, pose, times, sway, share) => {
  const keys = structuredClone(rig.moves.mov_1.keys);
  keys.eyes = { sy: closing([1.42], [3.22]), ...keys.eyes };
  for (const bone of POSED) {
    const turn = (i) =>
      Math.round((pose[bone] + sway[i] * (share[bone] ?? 0) + (STRAIGHTER[bone] ?? 0)) * 10) / 10;
    keys[bone] = { ...keys[bone], r: times.map((time, i) => [time, turn(i)]) };
  }
  keepUpright(keys, times);
  for (const hair of ['hairL', 'hairR']) {
    const blown = (i) => (hair === 'hairL' ? -5 : 7) + 3 * (i % 2) * (i < times.length - 1);
    const swung = (i) => Math.round(-sway[i] * 20) / 10;
    keys[hair] = { r: times.map((time, i) => [time, blow ? blown(i) : swung(i)]) };
  }
  return keys;
};

/** While another speaks they stand in a pose of their own, the mouth closed, and nod now and then. */
const listening = (person) => {
  const times = [0, 0.9, 1.15, 1.4, 1.7, 3, TIME];
  const nod = [0, 0.3, 1, 0.1, 0.8, -0.4, 0];
  const keys = standing(person, person.listen, times, nod, { head: 4, chest: 1, foreL: 3, foreR: 3 });
  keys.mouth = {
    sy: [
      [0, 0.34],
      [2, 0.4],
      [TIME, 0.34],
    ],
    sx: [
      [0, 1.04],
      [2, 1.08],
      [TIME, 1.04],
    ],
  };
  return keys;
};

/** They speak with a feeling, which holds as long as they do. */
const feeling = (person, name) => {
  const { lips, eyes, brows, hop } = FEELINGS[name];
  const times = [0, 0.35, 0.8, 1.25, 1.8, 2.6, 3.2, TIME];
  const sway = [0, 1, -0.3, 0.8, 0, -0.6, 0.7, 0];
  const keys = standing(person, person.feel[name], times, sway, { head: 3, chest: 1, foreL: 4, foreR: 3 });
  if (hop)
    keys.root = {
      y: [
        [0, 0],
        [0.14, hop, 'out'],
        [0.32, 0, 'in'],
      ],
    };

  const [mouth, least, most, wide = 1] = lips;
  const { sy } = speaking();
  const open = ([time, value]) => [
    time,
    Math.round((least + ((value - 0.3) / 0.75) * (most - least)) * 100) / 100,
  ];
  keys.mouth = { sy: [[0, 0]] };
  keys[mouth] = { sx: [[0, wide]], sy: sy.map(open) };

  const [width, height, up = 0] = eyes;
  keys.eyes = {
    x: keys.eyes.x,
    y: [[0, up]],
    sx: [[0, width]],
    sy: height ? keys.eyes.sy.map(([time, value, ...way]) => [time, value * height, ...way]) : [[0, 0]],
  };
  const [turn, y, turnL = turn, yL = y] = brows;
  keys.browL = { r: [[0, -turnL]], y: [[0, yL]] };
  keys.browR = { r: [[0, turn]], y: [[0, y]] };
  return keys;
};

/** The movements of a person in people.mjs. `blow`: holds an electric fan, which turns all the time. */
export function moves(person) {
  const talk = talking(person);
  const movement = (time, loop, keys, shown = ['brows']) => {
    const all = { ...keys, ...hidingAllBut(shown) };
    const own = Object.fromEntries(
      Object.entries(all).filter(([bone]) => BONES.includes(bone) || FACE_BONES[bone]),
    );
    // eyes that always smile don't close
    if (person.face.merry) delete own.eyes.sy;
    const fan = {
      r: [
        [0, 0],
        [time, -360 * Math.round(time * 2.5), 'lin'],
      ],
    };
    return { time, loop, keys: person.blow ? { ...own, fan } : own };
  };
  return {
    talk: movement(TIME, true, talk),
    listen: movement(TIME, true, listening(person)),
    cheer: movement(1.4, false, cheering(person, turnsAt(talk, 0))),
    ...Object.fromEntries(
      Object.entries(FEELINGS).map(([name, { lips, signs }]) => [
        name,
        movement(TIME, true, feeling(person, name), ['browL', 'browR', lips[0], ...signs]),
      ]),
    ),
  };
}
