import { expect, test } from 'vitest';
import { firstScreens } from './lib/first.mjs';

test('the first fonts can say that the network fails, as no others come then', () => {
  const signs = firstScreens('content').join('');
  expect([...'网络不稳定'].filter((sign) => !signs.includes(sign))).toEqual([]);
});
