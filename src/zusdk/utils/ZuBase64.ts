const DEFAULT_KEY = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/=';

/** Base64 of UTF-8 texts, with an alphabet of one's own if wanted: 64 digits and the pad character. */
export class ZuBase64 {
  static readonly _defaultKeyStr = DEFAULT_KEY;

  static encode(text: string, key = DEFAULT_KEY): string {
    const bytes = new TextEncoder().encode(text);
    const parts: string[] = [];
    for (let i = 0; i < bytes.length; i += 3) {
      const bits = (bytes[i]! << 16) | ((bytes[i + 1] ?? 0) << 8) | (bytes[i + 2] ?? 0);
      const left = bytes.length - i;
      parts.push(
        key[bits >> 18]! +
          key[(bits >> 12) & 63]! +
          key[left > 1 ? (bits >> 6) & 63 : 64]! +
          key[left > 2 ? bits & 63 : 64]!,
      );
    }
    return parts.join('');
  }

  /** Throws when the text is none that `encode` gives. */
  static decode(text: string, key = DEFAULT_KEY): string {
    const bytes: number[] = [];
    let bits = 0;
    let count = 0;
    for (const sign of text) {
      const digit = key.indexOf(sign);
      if (digit === 64) break;
      if (digit < 0) throw new Error(`not Base64: "${sign}"`);
      bits = ((bits << 6) | digit) & 0xffff;
      count += 6;
      if (count < 8) continue;
      count -= 8;
      bytes.push((bits >> count) & 255);
    }
    return new TextDecoder('utf-8', { fatal: true, ignoreBOM: true }).decode(new Uint8Array(bytes));
  }
}
