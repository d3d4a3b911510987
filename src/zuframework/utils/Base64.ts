import { base64 } from '#engine/tools/base64';

export const Base64 = {
  encode: (text: string): string => base64.encode(text),
  /** Throws on what is not Base64 or not a text. */
  decode: (text: string): string => base64.decode(text),
  encodeArrayBuffer: (bytes: Uint8Array): string => base64.fromBytes(bytes),
  decodeArrayBuffer: (text: string): Uint8Array => base64.toBytes(text),
  /** A form that can stand in a query text. */
  encodeForUrl: (text: string): string =>
    base64.encode(text).replace(/\+/g, '-').replace(/\//g, '_').replace(/=+$/, ''),
  decodeForUrl: (text: string): string => {
    const plain = text.replace(/-/g, '+').replace(/_/g, '/');
    return base64.decode(plain + '='.repeat((4 - (plain.length % 4)) % 4));
  },
};
