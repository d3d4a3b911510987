import { frameOf } from './textures';
import type { SpriteFrame, Texture } from './types';

/** The only format there is: red, green, blue and alpha, a byte each, premultiplied, from the top left. */
export const RGBA8888 = 16;
const BYTES = 4;

/** A texture that cameras may paint into. */
export const blankTexture = (width: number, height: number): Texture => ({
  url: '',
  width,
  height,
  scale: 1,
  source: new Uint8Array(width * height * BYTES),
  version: 0,
});

/** Works only for textures that cameras paint into, or that were made from pixels. */
export const pixelsOf = (texture: Texture): { pixels: Uint8Array; format: number } => {
  if (!(texture.source instanceof Uint8Array))
    throw new Error(`the pixels of ${texture.url || 'a texture'} can't be read`);
  return { pixels: texture.source, format: RGBA8888 };
};

/** Throws when the pixels don't fill the size. */
export const frameFromPixels = (
  pixels: Uint8Array,
  format: number,
  width: number,
  height: number,
): SpriteFrame => {
  if (format !== RGBA8888) throw new Error(`unknown pixel format ${format}`);
  if (!(width > 0 && height > 0) || pixels.length !== width * height * BYTES)
    throw new Error('not a whole picture');
  return frameOf({ url: '', width, height, scale: 1, source: pixels, version: 0 });
};
