/*
 * Checks the zip functions against Node's own zlib in both directions, so that an error shared by
 * packing and unpacking cannot hide.
 */
import { deflateSync, gunzipSync, gzipSync, inflateSync } from 'node:zlib';
import { expect, test } from 'vitest';
import { deflate, gunzip, gzip, inflate } from './zip';

const text = new TextEncoder().encode('苏小汐的衣橱 '.repeat(500));

test('deflate and gzip data can be exchanged with other programs', () => {
  expect(new Uint8Array(inflateSync(deflate(text)))).toEqual(text);
  expect(new Uint8Array(gunzipSync(gzip(text)))).toEqual(text);
  expect(inflate(new Uint8Array(deflateSync(text)))).toEqual(text);
  expect(gunzip(new Uint8Array(gzipSync(text)))).toEqual(text);
  expect(inflate(deflate(new Uint8Array()))).toHaveLength(0);
});

// The last case is valid zlib data cut off after 20 bytes: it has to throw instead of yielding
// part of the text.
test.each([new Uint8Array(), new Uint8Array([1, 2, 3, 4]), deflate(text).slice(0, 20)])(
  'broken data throws',
  (bytes) => {
    expect(() => inflate(bytes)).toThrow();
    expect(() => gunzip(bytes)).toThrow();
  },
);
