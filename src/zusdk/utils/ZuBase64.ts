import { base64 } from '#engine/tools/base64';

/** Base64 of UTF-8 texts, with an alphabet of one's own if wanted: 64 digits and the pad character. */
export class ZuBase64 {
  static readonly _defaultKeyStr = base64.STANDARD;
  static encode = base64.encode;
  static decode = base64.decode;
}
