/*
 * Packs bytes and pictures for storage and unpacks them again. A picture's pixels are deflated and
 * then written as Base64; reading undoes the two steps in the opposite order and needs the stored
 * format, width and height to build the frame.
 */
import { frameFromPixels, pixelsOf } from '#engine/assets/pixels';
import type { SpriteFrame, Texture } from '#engine/assets/types';
import { deflate, gunzip, gzip, inflate } from '#engine/zip';
import { Base64 } from '../Base64';

/** A picture as the save keeps it. */
export interface TextureData {
  /** Base64 of the deflated pixels. */
  texData: string;
  pixelFormat: number;
  texWidth: number;
  texHeight: number;
}

const decompressArr = (bytes: Uint8Array): Uint8Array | undefined => {
  // Bytes that cannot be inflated give a warning and undefined instead of an exception, so callers
  // test the result.
  try {
    return inflate(bytes);
  } catch (error) {
    console.warn('Tools.decompressArr', error);
    return undefined;
  }
};

export const dataTools = {
  compress: gzip,
  decompress: gunzip,
  compressArr: deflate,
  decompressArr,

  getTextureDataByTexture(texture: Texture): TextureData {
    const { pixels, format } = pixelsOf(texture);
    return {
      texData: Base64.encodeArrayBuffer(deflate(pixels)),
      pixelFormat: format,
      texWidth: texture.width,
      texHeight: texture.height,
    };
  },

  /** null when the data is no picture. */
  createSpriteFrameByTextureData(
    texData: string,
    format: number,
    width: number,
    height: number,
  ): SpriteFrame | null {
    // decompressArr handles its own errors; this catch covers an exception from decoding the
    // Base64 or from building the frame.
    try {
      const pixels = decompressArr(Base64.decodeArrayBuffer(texData));
      return pixels ? frameFromPixels(pixels, format, width, height) : null;
    } catch {
      return null;
    }
  },
};
