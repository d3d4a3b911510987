import type { Size } from '../math';
import type { SpriteFrame, Texture } from './types';

const TYPES: Record<string, string> = {
  webp: 'image/webp',
  png: 'image/png',
  jpg: 'image/jpeg',
  svg: 'image/svg+xml',
};

/** Decodes away from the main thread. Headless there are no pictures. */
export const decodePicture = async (bytes: Uint8Array<ArrayBuffer>, url: string): Promise<ImageBitmap> =>
  createImageBitmap(
    new Blob([bytes], {
      type: TYPES[
        url
          .replace(/[?#].*/, '')
          .split('.')
          .pop()!
      ],
    }),
    { premultiplyAlpha: 'premultiply' },
  );

export const canDecode = (): boolean => typeof createImageBitmap !== 'undefined';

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
