import { rig } from '../../../doll/doll.mjs';

const TIME = 4;
const sum = (p, ...bones) => bones.reduce((s, b) => s + (p[b]?.r ?? 0), 0);
export function moves({ talk, listen, blow }) {
  const arms = ['chest', 'head', 'armL', 'foreL', 'armR', 'foreR'];
  const keys = structuredClone(rig.moves.mov_1.keys);
  const used = [
    'root',
    'hip',
    'chest',
    'head',
    'eyes',
    'mouth',
    'hairL',
    'hairR',
    'armL',
    'foreL',
    'armR',
    'foreR',
    'heldL',
    'heldR',
    'legL',
    'legR',
    'skirt',
  ];
  // they speak, listen, and speak again
  const times = [0, talk.beat, talk.beat * 2, 1.7, 2.3, 2.3 + talk.beat * 0.8, 3.5, TIME];
  const order = [0, 1, 2, 0, 0, 3, 1, 0];
  for (const b of arms)
    keys[b] = {
      ...keys[b],
      r: times.map((t, i) => [t, talk[b][order[i]] * (i === 6 ? 0.6 : 1) + (i === 6 ? talk[b][0] * 0.4 : 0)]),
    };
  const hold = (k, of) => {
    for (const s of ['L', 'R'])
      k[`held${s}`] = {
        r: of.map(([t, p]) => [
          t,
          -Math.round(sum(p, 'hip', 'chest', `arm${s}`, `fore${s}`) * 0.94 * 10) / 10,
        ]),
      };
  };
  const at = (k, t) =>
    Object.fromEntries(
      Object.entries(k).map(([b, { r }]) => {
        if (!r) return [b, { r: 0 }];
        const n = r.findIndex((q) => q[0] > t);
        if (n <= 0) return [b, { r: r.at(n)[1] }];
        const [a, c] = [r[n - 1], r[n]];
        return [
          b,
          { r: a[1] + ((c[1] - a[1]) * (1 - Math.cos((Math.PI * (t - a[0])) / (c[0] - a[0])))) / 2 },
        ];
      }),
    );
  hold(
    keys,
    times.map((t) => [t, at(keys, t)]),
  );
  for (const s of ['hairL', 'hairR'])
    keys[s] = {
      r: times.map((t, i) => [
        Math.min(TIME, i && i < 7 ? t + 0.12 : t),
        blow
          ? (s === 'hairL' ? -5 : 7) + [0, -5, 4, -4, 3, -5, 4, 0][i]
          : -Math.round((talk.head[order[i]] - talk.head[0]) * 6) / 10,
      ]),
    };
  const say = [[0, 0.5]];
  for (const [a, b] of [
    [0.08, 1.55],
    [2.35, 3.6],
  ]) {
    for (let t = a, i = 0; t < b; t += 0.13, i++)
      say.push([+t.toFixed(2), [1, 0.35, 0.8, 0.3, 1.05, 0.45][i % 6]]);
    say.push([+(b + 0.1).toFixed(2), 0.5]);
  }
  keys.mouth = {
    sy: [...say, [TIME, 0.5]],
    sx: say.map(([t, v]) => [t, +(1.08 - v * 0.1).toFixed(2)]).concat([[TIME, 1.03]]),
  };
  const cheer = structuredClone(rig.moves.mov_8.keys);
  const first = at(keys, 0);
  for (const b of [...arms, 'hairL', 'hairR']) {
    const r = cheer[b].r;
    r[0][1] = r.at(-1)[1] = first[b].r;
  }
  // what they hold stays up; whoever hugs it goes on hugging
  const [up, bend] =
    first.foreR.r > 0
      ? [
          [0, -4, 34, 38, 16, 22, 10, 0],
          [0, 4, -22, -12, -8, -16, -6, 0],
        ]
      : [
          [0, 0, 4, 4, 2, 3, 1, 0],
          [0, 2, -6, -8, -3, -5, 0, 0],
        ];
  for (const [b, more] of [
    ['armR', up],
    ['foreR', bend],
  ])
    cheer[b].r.forEach((k, i) => {
      k[1] = first[b].r + more[i];
    });
  if (talk.joy) {
    for (const k of cheer.root.y) k[1] *= talk.joy;
    for (const b of ['armL', 'foreL'])
      for (const k of cheer[b].r) k[1] = first[b].r + (k[1] - first[b].r) * talk.joy;
  }
  hold(
    cheer,
    cheer.armL.r.map(([t]) => [t, at(cheer, t)]),
  );
  for (const s of ['heldL', 'heldR'])
    cheer[s].r = cheer[s].r.map((k, i) => [...k, ...cheer.armL.r[i].slice(2)]);
  cheer.mouth = {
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
  const only = (k) => Object.fromEntries(Object.entries(k).filter(([b]) => used.includes(b)));
  const turn = (t) =>
    blow
      ? {
          fan: {
            r: [
              [0, 0],
              [t, -360 * Math.round(t * 2.5), 'lin'],
            ],
          },
        }
      : {};
  // whoever listens keeps the other pose, the mouth closed, and nods now and then
  const hear = structuredClone(rig.moves.mov_1.keys);
  const nods = [0, 0.9, 1.15, 1.4, 1.7, 3, TIME];
  const nod = [0, 0.3, 1, 0.1, 0.8, -0.4, 0];
  for (const b of arms)
    hear[b] = {
      ...hear[b],
      r: nods.map((t, i) => [
        t,
        Math.round(
          (listen[b] + nod[i] * (b === 'head' ? 4 : b === 'chest' ? 1 : b.startsWith('fore') ? 3 : 0)) * 10,
        ) / 10,
      ]),
    };
  hold(
    hear,
    nods.map((t) => [t, at(hear, t)]),
  );
  for (const s of ['hairL', 'hairR'])
    hear[s] = {
      r: nods.map((t, i) => [
        t,
        blow ? (s === 'hairL' ? -5 : 7) + 3 * (i % 2) * (i < 6) : Math.round(-nod[i] * 20) / 10,
      ]),
    };
  hear.mouth = {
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
  return {
    talk: { time: TIME, loop: true, keys: { ...only(keys), ...turn(TIME) } },
    listen: { time: TIME, loop: true, keys: { ...only(hear), ...turn(TIME) } },
    cheer: { time: 1.4, loop: false, keys: { ...only(cheer), ...turn(1.4) } },
  };
}
