/*
 * Checks encodeUtf8 against TextEncoder for whole characters and against fixed bytes for broken
 * pairs.
 */
import { expect, test } from 'vitest';
import { encodeUtf8 } from './utf8';

test.each([
  ['aé汐😀', [...new TextEncoder().encode('aé汐😀')]],
  ['\ud83da', [0x61]],
  ['\ude00', [0xed, 0xb8, 0x80]],
])('%j as UTF-8 bytes', (text, bytes) => {
  expect([...encodeUtf8(text)]).toEqual(bytes);
});
