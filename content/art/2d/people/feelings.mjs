// What the faces of the people in the stories do with a feeling. Their poses are in people.mjs.

/** What feelings change in a face, with the pivots. At ease only `brows` shows: those of a feeling are over the hair. */
export const FACE_BONES = {
  brows: [0, 788],
  browL: [-32, 788],
  browR: [32, 788],
  oh: [0, 712],
  down: [0, 712],
  blush: [0, 724],
  drop: [74, 790],
};

/**
 * `lips`: the bone of the mouth, its least and greatest height while they speak, and its width. `eyes`: their width and height
 * (0 is closed), and how far they look up. `brows`: how far they turn (up at the nose when negative) and rise; two more
 * numbers are for the left one. `signs`: what else shows. `hop`: they start.
 */
export const FEELINGS = {
  worried: { lips: ['down', 0.5, 1.2], eyes: [1, 0.93, -1], brows: [-20, -7], signs: [] },
  surprised: { lips: ['oh', 0.62, 1.15], eyes: [1.05, 1.15], brows: [-13, 4], signs: [], hop: 14 },
  sulky: { lips: ['down', 0.4, 0.95], eyes: [1, 0.74], brows: [20, -12], signs: [] },
  thoughtful: { lips: ['mouth', 0.35, 0.8, 0.62], eyes: [1, 0.96, 3], brows: [8, -8, -12, 5], signs: [] },
  embarrassed: { lips: ['down', 0.5, 1.1], eyes: [1, 0], brows: [-16, -4], signs: ['blush', 'drop'] },
  determined: { lips: ['mouth', 0.5, 1.2, 1.08], eyes: [1.02, 0.96], brows: [7, -7], signs: [] },
};
