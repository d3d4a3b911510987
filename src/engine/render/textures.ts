/*
 * Keeps one PixiJS texture for each of the game's textures and follows its pixels as they change,
 * go and come back. `textureOf` creates it on first use; after that `refreshTexture` and the two
 * listeners exchange the content inside the same object, so sprites that hold it need not be told.
 * These exchanges also ask for a new frame through `screen.changed`.
 */
import { BufferImageSource, ImageSource, Texture as PixiTexture, type TextureSource } from 'pixi.js';
import { assets } from '../assets/assets';
import type { SpriteFrame, Texture } from '../assets/types';
import { screen } from './screen';

interface Upload {
  texture: PixiTexture;
  version: number;
}

/**
 * Weak keys: an entry here doesn't keep a texture of the game alive.
 */
const uploads = new WeakMap<Texture, Upload>();

const upload = ({ source, width, height }: Texture): TextureSource => {
  const options = { width, height, alphaMode: 'premultiplied-alpha', autoGarbageCollect: true } as const;
  if (source instanceof Uint8Array)
    return new BufferImageSource({ ...options, resource: source, format: 'rgba8unorm' });
  // pictures are often shown smaller than they are
  const made = new ImageSource({
    ...options,
    resource: source as ImageBitmap,
    autoGenerateMipmaps: true,
    mipmapFilter: 'linear',
  });
  // The pixels may be gone already when a texture is first shown; it then starts empty and
  // `onHere` fills it.
  if (!source) empty(made);
  return made;
};

/** Shows nothing until its pixels come back. */
const empty = (source: TextureSource): void => {
  // The upload method goes first, so that nothing tries to upload the missing resource. One pixel
  // remains as the size.
  source.uploadMethodId = 'none';
  source.resource = null;
  source.unload();
  source.resize(1, 1);
};

const onGone = (texture: Texture): void => {
  const there = uploads.get(texture);
  if (!there) return;
  empty(there.texture.source);
  screen.changed = true;
};

const onHere = (texture: Texture): void => {
  const there = uploads.get(texture);
  if (!there) return;
  const { source } = there.texture;
  source.uploadMethodId = 'image';
  source.resource = texture.source;
  // Dropping the GPU's 1 × 1 copy makes the next use upload the picture anew at its full size.
  source.unload();
  source.resize(texture.width, texture.height);
  screen.changed = true;
};

/** For textures already in use whose content has changed. */
export const refreshTexture = (texture: Texture): void => {
  const there = uploads.get(texture);
  // A texture not shown yet needs nothing: its first upload takes the current pixels.
  if (!there || there.version === texture.version) return;
  there.version = texture.version;
  there.texture.source.resource = texture.source;
  there.texture.source.update();
  screen.changed = true;
};

/** The GPU's copy of a texture, created when it is first shown. */
export const textureOf = (frame: SpriteFrame | null): PixiTexture => {
  const texture = frame?.texture;
  if (!texture) return PixiTexture.EMPTY;
  refreshTexture(texture);
  let there = uploads.get(texture);
  if (!there) {
    // a game that starts again begins without listeners
    if (!assets.events.has('gone')) {
      assets.events.on('gone', onGone);
      assets.events.on('here', onHere);
    }
    // Remembering the version keeps the next call from uploading the same pixels again.
    there = { texture: new PixiTexture({ source: upload(texture) }), version: texture.version };
    uploads.set(texture, there);
  }
  return there.texture;
};
