const STANDARD = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/=';
const WELL_FORMED = /^[A-Za-z0-9+/]*={0,2}$/;
/** As many arguments as every browser takes in one call. */
const PIECE = 8192;

const translate = (text: string, from: string, to: string): string =>
  from === to ? text : Array.from(text, (sign) => to[from.indexOf(sign)] ?? '?').join('');

/** Base64 with the standard alphabet, or with one of its own: 64 digits and the sign that fills up the end. */
export const base64 = {
  STANDARD,

  fromBytes(bytes: Uint8Array, alphabet = STANDARD): string {
    let binary = '';
    for (let i = 0; i < bytes.length; i += PIECE)
      binary += String.fromCharCode(...bytes.subarray(i, i + PIECE));
    return translate(btoa(binary), STANDARD, alphabet);
  },

  /** Throws on what is not Base64. */
  toBytes(text: string, alphabet = STANDARD): Uint8Array {
    const standard = translate(text, alphabet, STANDARD);
    // browsers forgive blanks and a missing end
    if (standard.length % 4 || !WELL_FORMED.test(standard)) throw new Error('not Base64');
    return Uint8Array.from(atob(standard), (sign) => sign.charCodeAt(0));
  },

  encode: (text: string, alphabet = STANDARD): string =>
    base64.fromBytes(new TextEncoder().encode(text), alphabet),

  /** Throws on what is not Base64 or not a text. */
  decode: (text: string, alphabet = STANDARD): string =>
    new TextDecoder('utf-8', { fatal: true, ignoreBOM: true }).decode(base64.toBytes(text, alphabet)),
};
