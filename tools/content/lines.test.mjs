/*
 * Checks inLines with a width of 16: texts of 22 and 19 characters get one break, one of 14 none.
 */
import { expect, test } from 'vitest';
import { inLines } from './lib/lines.mjs';

test.each([
  ['擦不掉，是钢笔。我就是这样当上学生会主席的。', '擦不掉，是钢笔。\n我就是这样当上学生会主席的。'],
  ['可是我们学校的学生会主席现在还没有起床', '可是我们学校的学生会\n主席现在还没有起床'],
  ['签好啦！双蛋，多刷酱，谢谢。', '签好啦！双蛋，多刷酱，谢谢。'],
])('%s breaks at a pause, or else between two words', (text, lines) => {
  expect(inLines(text, 16, ['苏小汐'])).toBe(lines);
});
