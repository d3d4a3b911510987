import { expect, test } from 'vitest';
import { cutLines } from './vPvpPlayerCommentNode';

const FAMILY = '👨‍👩‍👧';

test.each([
  ['a short name', '字'.repeat(30), 4, [7, 11, 11, 1]],
  ['a name that fills the line', '字'.repeat(12), 11, [0, 11, 1]],
  ['a long name', '字', 14, [0, 1]],
  ['more than ten lines', '字'.repeat(200), 4, [7, ...Array(9).fill(11)]],
  ['a comma after a full line', `${'字'.repeat(7)}，好`, 4, [8, 1]],
  ['a sign of eight units at the end of a line', `${'字'.repeat(5)}${FAMILY}好`, 4, [5, 9]],
])('a comment is cut into lines: %s', (_name, text, head, lengths) => {
  const lines = cutLines(text, head);
  expect(lines.map(({ length }) => length)).toEqual(lengths);
  expect(text.startsWith(lines.join(''))).toBe(true);
});
