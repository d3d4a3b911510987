/*
 * Decodes picture bytes and wraps images as textures and whole-texture frames. The ending of the
 * address picks the type, and SVG takes a detour through an image element before it becomes a
 * bitmap like the others.
 */
import type { Size } from '../math';
import type { SpriteFrame, Texture } from './types';

const TYPES: Record<string, string> = {
  webp: 'image/webp',
  png: 'image/png',
  jpg: 'image/jpeg',
  svg: 'image/svg+xml',
};

/**
 * "a/b.png?v=2" loses its query and gives image/png. An unlisted ending, or one in capitals, gives
 * undefined, and the blob then has no type.
 */
const typeOf = (url: string): string | undefined =>
  TYPES[
    url
      .replace(/[?#].*/, '')
      .split('.')
      .pop()!
  ];

/** Browsers draw these by way of an image only. */
const drawVector = async (picture: Blob): Promise<HTMLImageElement> => {
  const image = new Image();
  image.src = URL.createObjectURL(picture);
  try {
    await image.decode();
    return image;
  } finally {
    // The object URL keeps the blob in memory until it is revoked, so this runs even when decoding
    // fails.
    URL.revokeObjectURL(image.src);
  }
};

/** Decodes away from the main thread. Headless there are no pictures. */
export const decodePicture = async (bytes: Uint8Array<ArrayBuffer>, url: string): Promise<ImageBitmap> => {
  const type = typeOf(url);
  const picture = new Blob([bytes], { type });
  return createImageBitmap(type === TYPES.svg ? await drawVector(picture) : picture, {
    premultiplyAlpha: 'premultiply',
  });
};

export const canDecode = (): boolean => typeof createImageBitmap !== 'undefined';

/**
 * With scale 1 a pixel is a design pixel: an image 200 wide gives a frame 200 wide.
 */
export const textureFromImage = (source: TexImageSource & Size, url = ''): Texture => ({
  url,
  width: source.width,
  height: source.height,
  scale: 1,
  source,
  version: 0,
});

/** A frame that shows a whole texture. */
export const frameOf = (texture: Texture): SpriteFrame => ({
  path: texture.url,
  texture,
  rect: [0, 0, texture.width, texture.height],
  size: { width: texture.width / texture.scale, height: texture.height / texture.scale },
  trim: { x: 0, y: 0 },
});
