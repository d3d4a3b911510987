const ALPHABET = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/';
const REVERSE = new Int16Array(256).fill(-1);
for (let i = 0; i < ALPHABET.length; i++) REVERSE[ALPHABET.charCodeAt(i)] = i;

const encodeArrayBuffer = (buffer: Uint8Array | ArrayBuffer): string => {
  const bytes = buffer instanceof Uint8Array ? buffer : new Uint8Array(buffer);
  const parts: string[] = [];
  let text = '';
  for (let i = 0; i < bytes.length; i += 3) {
    const left = bytes.length - i;
    const n = (bytes[i]! << 16) | ((bytes[i + 1] ?? 0) << 8) | (bytes[i + 2] ?? 0);
    text += ALPHABET[n >> 18]! + ALPHABET[(n >> 12) & 63]!;
    text += (left > 1 ? ALPHABET[(n >> 6) & 63]! : '=') + (left > 2 ? ALPHABET[n & 63]! : '=');
    if (text.length > 8192) {
      parts.push(text);
      text = '';
    }
  }
  return parts.join('') + text;
};

const decodeArrayBuffer = (text: string): Uint8Array => {
  const body = text.replace(/={1,2}$/, '');
  const rest = body.length % 4;
  if (text.length % 4 || rest === 1) throw new Error('not Base64: a group is cut off');
  const bytes = new Uint8Array(Math.floor((body.length * 3) / 4));
  let n = 0;
  let bits = 0;
  let at = 0;
  for (let i = 0; i < body.length; i++) {
    const value = REVERSE[body.charCodeAt(i)] ?? -1;
    if (value < 0) throw new Error(`not Base64: "${body[i]}"`);
    n = ((n << 6) | value) & 0xffffff;
    bits += 6;
    if (bits >= 8) {
      bits -= 8;
      bytes[at++] = (n >> bits) & 255;
    }
  }
  return bytes;
};

const encode = (text: string): string => encodeArrayBuffer(new TextEncoder().encode(text));

/** Throws on what is not Base64 or not a text. */
const decode = (text: string): string =>
  new TextDecoder('utf-8', { fatal: true, ignoreBOM: true }).decode(decodeArrayBuffer(text));

export const Base64 = {
  encode,
  decode,
  encodeArrayBuffer,
  decodeArrayBuffer,
  /** A form that can stand in a query text. */
  encodeForUrl: (text: string): string =>
    encode(text).replace(/\+/g, '-').replace(/\//g, '_').replace(/=+$/, ''),
  decodeForUrl: (text: string): string => {
    const plain = text.replace(/-/g, '+').replace(/_/g, '/');
    return decode(plain + '='.repeat((4 - (plain.length % 4)) % 4));
  },
};
