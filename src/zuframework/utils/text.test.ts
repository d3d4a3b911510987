/*
 * Compares text formatting, local dates and Base64 with fixed results; Node's Buffer is the
 * reference for encoding.
 */
import { expect, test } from 'vitest';
import { Base64 } from './Base64';
import { zu } from './zu';

// %d cuts towards zero, so -2.9 gives -2. The sign counts towards the width, so %03d turns -5 into
// -05. A placeholder without a value stays in the text.
test.each([
  ['%s的%s', ['小汐', 3], '小汐的3'],
  ['%d/%d', [2.9, -2.9], '2/-2'],
  ['%02d:%03d:%06d', [5, 12, 1234567], '05:012:1234567'],
  ['%03d', [-5], '-05'],
  ['%x %x', [255, 4096], 'ff 1000'],
  ['100%% %s%%', [50], '100% 50%'],
  ['%s', ['$& %s'], '$& %s'],
  ['%s and %s', ['one'], 'one and %s'],
  ['50% off', [], '50% off'],
])('zu.format puts values into a text: %j with %j', (pattern, values, text) => {
  expect(zu.format(pattern, ...values)).toBe(text);
});

test('dates are local, with and without leading zeros', () => {
  // Months count from 0 in the Date constructor, so 2 is March.
  const date = new Date(2024, 2, 5, 7, 8, 9);
  expect(zu.formatDate(date, 'yyyyMMddhhmmss')).toBe('20240305070809');
  expect(zu.formatDate(date, 'M.d')).toBe('3.5');
});

test('Base64 brings back every text and every byte, and refuses what is not Base64', () => {
  for (const text of ['', 'a', 'ab', 'abc', '苏小汐 🎀', '\ufeffmark', 'x'.repeat(20_000)]) {
    expect(Base64.encode(text)).toBe(Buffer.from(text).toString('base64'));
    expect(Base64.decode(Base64.encode(text))).toBe(text);
    expect(Base64.decodeForUrl(Base64.encodeForUrl(text))).toBe(text);
  }
  // Text that encodeURIComponent leaves unchanged needs no escaping in a URL.
  expect(encodeURIComponent(Base64.encodeForUrl('~~??>>苏'))).toBe(Base64.encodeForUrl('~~??>>苏'));
  const bytes = Uint8Array.from({ length: 256 }, (_, i) => i);
  expect(Base64.decodeArrayBuffer(Base64.encodeArrayBuffer(bytes))).toEqual(bytes);
  for (const wrong of ['{"a":1}', 'YQ', 'YQ=', 'Y===', '====', 'YQ==YQ==', '苏苏苏苏', '/w=='])
    expect(() => Base64.decode(wrong), wrong).toThrow();
});
