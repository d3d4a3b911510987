import type { Size } from '../math';
import type { AssetList, SpriteFrame, Texture } from './types';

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

/** The atlases in memory. Each stays as long as somebody uses it. */
export class Atlases {
  readonly #loaded = new Map<string, Texture>();
  readonly #loading = new Map<string, Promise<Texture>>();
  readonly #users = new Map<Texture, number>();

  constructor(
    readonly list: AssetList,
    readonly download: (address: string) => Promise<Uint8Array<ArrayBuffer>>,
    readonly onFree: (texture: Texture) => void,
  ) {}

  get(name: string): Texture | undefined {
    return this.#loaded.get(name);
  }

  load(name: string): Promise<Texture> {
    const loaded = this.#loaded.get(name);
    if (loaded) return Promise.resolve(loaded);
    let loading = this.#loading.get(name);
    if (!loading) {
      loading = this.#read(name).finally(() => this.#loading.delete(name));
      this.#loading.set(name, loading);
    }
    return loading;
  }

  hold(texture: Texture): void {
    this.#users.set(texture, (this.#users.get(texture) ?? 0) + 1);
  }

  drop(texture: Texture): void {
    const left = (this.#users.get(texture) ?? 0) - 1;
    if (left > 0) {
      this.#users.set(texture, left);
      return;
    }
    this.#users.delete(texture);
    for (const [name, other] of this.#loaded) if (other === texture) this.#loaded.delete(name);
    this.onFree(texture);
    if (typeof ImageBitmap !== 'undefined' && texture.source instanceof ImageBitmap) texture.source.close();
    texture.source = undefined;
  }

  async #read(name: string): Promise<Texture> {
    const { url, width, height, scale } = this.list.atlases[name]!;
    const source = canDecode() ? await decodePicture(await this.download(url), url) : undefined;
    const texture: Texture = { url, width, height, scale, source, version: 0 };
    this.#loaded.set(name, texture);
    return texture;
  }
}
