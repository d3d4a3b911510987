// The keys of her face: lids that come down over the eyes, and mouths that take the place of her smile.

/** A lid appears at this share of its height, and a new mouth at this one. */
const LID = 0.7;
const LIPS = 0.55;
/** Seconds in which lids go down and up, and in which a mouth gets as high as it is to be. */
const DOWN = 0.07;
const UP = 0.1;
const GROW = 0.07;
/** Eyes that stay closed for longer are laughing. */
const BLINK = 0.2;
const LIDS = { eyes: ['lidL', 'lidR'], eyeL: ['lidL'], eyeR: ['lidR'] };

/** Adds keys to a track of heights that begins with the bone at rest, in the order of time. */
const add = (keys, bone, ...list) => {
  const sy = keys[bone]?.sy ?? [[0, bone === 'mouth' ? 1 : 0]];
  keys[bone] = { ...keys[bone], sy: [...sy, ...list].sort(([a], [b]) => a - b) };
};
const lower = (keys, lids, at) => {
  for (const lid of lids) add(keys, lid, [at, 0], [at, LID], [at + DOWN, 1, 'in']);
};
const raise = (keys, lids, at) => {
  for (const lid of lids) add(keys, lid, [at, 1], [at + UP, LID, 'out'], [at + UP, 0]);
};
const swap = (keys, at, gone, come) => {
  for (const bone of gone) add(keys, bone, [at, 1], [at, 0]);
  for (const bone of come) add(keys, bone, [at, 0], [at, 1]);
};

/** From each time on her eyes are `half` closed, `shut` with the lashes on her cheeks, or `open`. */
export function lids(list, keys = {}) {
  let now = 'open';
  for (const [time, next] of list) {
    let at = time;
    if (now === 'open') {
      lower(keys, LIDS.eyes, at);
      at += DOWN;
    }
    if (next === 'shut') swap(keys, at, LIDS.eyes, ['shut']);
    if (now === 'shut') swap(keys, at, ['shut'], LIDS.eyes);
    if (next === 'open') raise(keys, LIDS.eyes, at);
    now = next;
  }
  return keys;
}

/**
 * Eyes that are scaled to nothing show the laughing lids painted on the face. Their lids come down before, as a drawing that
 * is pressed flat looks cross. A blink is too short for a laugh: the eyes only shut.
 */
export function soften(keys) {
  for (const bone of Object.keys(LIDS)) {
    const track = keys[bone]?.sy ?? [];
    const open = [];
    for (let i = 0; i < track.length; i++) {
      if (track[i][1]) {
        open.push(track[i]);
        continue;
      }
      const [from, high] = track[i - 1];
      while (!track[i + 1][1]) i++;
      const until = track[i][0];
      if (bone === 'eyes' && until - from < BLINK) {
        lids(
          [
            [from, 'shut'],
            [until, 'open'],
          ],
          keys,
        );
        continue;
      }
      lower(keys, LIDS[bone], from);
      open.push([from + DOWN, high], [from + DOWN, 0], [until, 0], [until, high]);
      raise(keys, LIDS[bone], until);
    }
    if (open.length) keys[bone] = { ...keys[bone], sy: open };
  }
}

/** From each time on she makes this mouth, so high: `sing`, `o`, `pout`, or her smile, `mouth`. */
export function mouths(list) {
  const keys = {};
  let [now, high] = ['mouth', 1];
  for (const [at, next, to = 1] of list) {
    add(keys, now, [at, high]);
    if (next !== now) {
      add(keys, now, [at, 0]);
      add(keys, next, [at, 0], [at, LIPS]);
    }
    add(keys, next, [at + GROW, to, 'out']);
    [now, high] = [next, to];
  }
  return keys;
}
