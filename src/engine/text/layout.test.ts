/*
 * Lays out short texts with a made-up font and checks where lines break, how far text shrinks and
 * where runs stand. The font table is shared module state, so it is set before the tests and
 * emptied after them. At size 10 a Chinese sign is 10 wide and a letter 5.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { Color } from '../math';
import { setFontTable } from './fonts';
import { layoutText, type TextBox } from './layout';

// letters are half as wide as high, Chinese signs as wide as high
beforeAll(() => {
  const widths = Object.fromEntries(Array.from({ length: 95 }, (_, i) => [String.fromCharCode(32 + i), 0.5]));
  const face = { weight: 500, files: [], ascent: 0.9, descent: 0.1, capHeight: 0.7, middle: 0.35, wide: 1 };
  // `…` needs an entry of its own: it lies below the wide range and would otherwise get the
  // fallback width 0.6.
  setFontTable({ lists: { plain: [{ ...face, widths: { ...widths, '…': 1 } }] } });
});
afterAll(() => setFontTable({ lists: {} }));

const box = (more: Partial<TextBox>): TextBox => ({
  font: 'plain',
  weight: 500,
  size: 10,
  lineHeight: 15,
  horizontal: 'left',
  vertical: 'top',
  width: 0,
  height: 0,
  wrap: true,
  minScale: null,
  ...more,
});

const rows = (text: string, more: Partial<TextBox>): string[] => {
  // Runs of one line share their `y`. An empty line yields no run and so is missing here.
  const lines = new Map<number, string>();
  for (const run of layoutText([{ text }], box(more)).runs)
    lines.set(run.y, (lines.get(run.y) ?? '') + run.text);
  return [...lines.values()];
};

// At width 30 `今天开心开心` takes two lines when broken by sign but three with whole words, so there a
// word is split.
test.each<[what: string, text: string, width: number, lines: string[]]>([
  ['breaks between Chinese signs', '今天也要开心', 40, ['今天也要', '开心']],
  ['lets a small sign hang over the end', '今天开心，明天', 40, ['今天开心，', '明天']],
  ['moves the last sign along when two would hang', '今天开心！”他', 40, ['今天开', '心！”他']],
  ['never ends a line with an opening bracket', '今天我《你好》', 40, ['今天我', '《你好》']],
  [
    'takes a family, a heart and a flag for one sign each',
    '好👨‍👩‍👧❤️🇨🇳好好',
    20,
    ['好👨‍👩‍👧', '❤️🇨🇳', '好好'],
  ],
  ['keeps a Latin word whole', '送 Lovely 裙子', 40, ['送', 'Lovely', '裙子']],
  ['keeps a Chinese word whole', '签名签进了演出报名表。', 90, ['签名签进了演出', '报名表。']],
  ['but not for a further line', '今天开心开心', 30, ['今天开', '心开心']],
  ['leaves no sign alone in the last line', '今天也要开心呀', 60, ['今天也要', '开心呀']],
  ['parts at a comma close by', '今天像好学生，笑脸气球', 80, ['今天像好学生，', '笑脸气球']],
  ['tears a word that is longer than the line', 'abcdefgh', 20, ['abcd', 'efgh']],
  ['follows line breaks', '你好\n\n再见', 100, ['你好', '再见']],
])('wrapping a text %s', (_, text, width, lines) => {
  expect(rows(text, { width })).toEqual(lines);
});

// Without wrapping, seven signs in width 40 would need a scale of 4/7, below the least share 0.8;
// at size 8 there is room for four signs and `…`. With wrapping the scale drops in steps of 0.04:
// at 0.96 a height of 24 counts as 25, just enough for 10 + 15.
test.each<[what: string, text: string, more: Partial<TextBox>, lines: string[], size: number]>([
  ['a line that fits stays as it is', '你好', { width: 40, wrap: false }, ['你好'], 10],
  ['a line shrinks until it fits', '今天也要开心', { width: 50, wrap: false }, ['今天也要开心'], 50 / 6],
  ['then it is cut', '今天也要开心呀', { width: 40, wrap: false }, ['今天也要…'], 8],
  [
    'lines shrink until they fit',
    '今天也要开心呀',
    { width: 40, height: 12 * 2 },
    ['今天也要', '开心呀'],
    9.6,
  ],
  [
    'then the last one is cut',
    '今天也要开心呀明天也要开心',
    { width: 40, height: 22 },
    ['今天也要', '开心呀明…'],
    8,
  ],
])('shrink: %s', (_, text, more, lines, size) => {
  expect(rows(text, { minScale: 0.8, ...more })).toEqual(lines);
  expect(layoutText([{ text }], box({ minScale: 0.8, ...more })).size).toBeCloseTo(size);
});

test('coloured spans stand side by side on one base line, Chinese signs in the middle of the box', () => {
  const red = new Color(255, 0, 0);
  const { runs, width, height } = layoutText(
    [{ text: '得' }, { text: '5', color: red }, { text: '个' }],
    box({ width: 65, height: 40, horizontal: 'right', vertical: 'center' }),
  );
  expect({ width, height }).toEqual({ width: 65, height: 40 });
  // The text is 25 wide, so in a box of 65 it starts at 40. The line's middle is at 20, and the
  // base line lies 0.35 x 10 below it, at 16.5.
  expect(runs).toEqual([
    { text: '得', x: 40, y: 16.5 },
    { text: '5', x: 50, y: 16.5, color: red },
    { text: '个', x: 55, y: 16.5 },
  ]);
});
