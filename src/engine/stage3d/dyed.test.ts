/*
 * Checks that dyeing a model gives new colours to the right parts of a copy.
 */
import { expect, test } from 'vitest';
import { Color } from '../math';
import { dyed, readModel } from './model';

test('a dye colours the parts that name it, each in its own tone, and leaves the original model as it is', () => {
  const solid = { kind: 'ball', radius: 1 } as const;
  const model = readModel(
    {
      bones: [{ name: 'root' }],
      parts: [
        { bone: 'root', solid, color: '#102030', dye: 'hair' },
        { bone: 'root', solid, color: '#102030', dye: 'hair', tone: 0.5 },
        { bone: 'root', solid, color: '#102030', dye: 'dress' },
        { bone: 'root', solid, color: '#102030' },
      ],
    },
    new Map(),
  );
  const colors = ({ shape }: typeof model) => shape.parts.map(({ color }) => color.rgb.toString(16));
  // Tone 0.5 leads half way to white: 0x60 is 96, and 96 + (255 - 96) * 0.5 = 175.5 is rounded to
  // 176, which is 0xb0.
  expect(colors(dyed(model, { hair: Color.hex('#6080a0') }))).toEqual([
    '6080a0',
    'b0c0d0',
    '102030',
    '102030',
  ]);
  // Still the file's colour everywhere, so `dyed` wrote to copies.
  expect(new Set(colors(model))).toEqual(new Set(['102030']));
});
