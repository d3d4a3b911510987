import { expect, test } from 'vitest';
import { cutLines } from './vPvpPlayerCommentNode';

test('a comment is cut between words, unless that takes a further line', () => {
  expect(cutLines('袖口的小心思，我看见啦', 7)).toEqual(['袖口的', '小心思，我看见啦']);
  expect(cutLines('刚才你是不是对我笑了？一定是吧', 7)).toEqual(['刚才你是', '不是对我笑了？一定是吧']);
});

const FAMILY = '👨‍👩‍👧';

test.each([
  ['a short name', '★'.repeat(30), 4, [7, 11, 11, 1]],
  ['a name that fills the line', '★'.repeat(12), 11, [0, 11, 1]],
  ['a long name', '★', 14, [0, 1]],
  ['more than ten lines', '★'.repeat(200), 4, [7, ...Array(9).fill(11)]],
  ['a comma after a full line', `${'★'.repeat(7)}，★`, 4, [8, 1]],
  ['a sign of eight units at the end of a line', `${'★'.repeat(5)}${FAMILY}★`, 4, [5, 9]],
])('a comment is cut into lines: %s', (_name, text, head, lengths) => {
  const lines = cutLines(text, head);
  expect(lines.map(({ length }) => length)).toEqual(lengths);
  expect(text.startsWith(lines.join(''))).toBe(true);
});
