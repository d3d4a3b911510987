import { clock } from '../time/clock';
import type { Download } from './download';
import { canDecode, decodePicture } from './textures';
import type { AssetList, Texture } from './types';

/** Bytes of pictures that stay in memory while nobody shows them: the next screen often wants them again. */
const SPARE = 24e6;
/** Milliseconds for which pictures stay in any case after they have come or were last seen: a screen may load them early. */
const FRESH = 10_000;

/** Its mipmaps included. */
const bytesOf = ({ width, height }: Texture): number => (width * height * 4 * 4) / 3;

/**
 * The pictures of the game. A texture is known for good once it has been loaded, but its pixels come and go: they are in
 * memory while somebody shows them, and for a while longer.
 */
export class Atlases {
  readonly #known = new Map<string, Texture>();
  readonly #names = new Map<Texture, string>();
  readonly #loading = new Map<string, Promise<Texture>>();
  readonly #users = new Map<Texture, number>();
  readonly #here = new Set<Texture>();
  /** Textures in memory that nobody shows, with the time since when; the oldest come first. */
  readonly #spare = new Map<Texture, number>();
  #spareBytes = 0;

  constructor(
    readonly list: AssetList,
    readonly download: Download,
    /** The pixels of a texture have come into memory, or left it. */
    readonly onChange: (texture: Texture, here: boolean) => void,
  ) {}

  get(name: string): Texture | undefined {
    return this.#known.get(name);
  }

  /** The texture, though nothing of it may have been loaded. Its pixels come when somebody shows it. */
  expect(name: string): Texture {
    let texture = this.#known.get(name);
    if (!texture) {
      const { url, width, height, scale } = this.list.atlases[name]!;
      texture = { url, width, height, scale, version: 0 };
      this.#known.set(name, texture);
      this.#names.set(texture, name);
    }
    return texture;
  }

  isHere(name: string): boolean {
    return this.#here.has(this.#known.get(name)!);
  }

  load(name: string): Promise<Texture> {
    const known = this.#known.get(name);
    if (known && this.#here.has(known)) {
      if (this.#spare.delete(known)) this.#spare.set(known, clock.elapsed());
      return Promise.resolve(known);
    }
    let loading = this.#loading.get(name);
    if (!loading) {
      loading = this.#read(name).finally(() => this.#loading.delete(name));
      this.#loading.set(name, loading);
    }
    return loading;
  }

  /** Somebody shows it. Pixels that have left memory come back. */
  hold(texture: Texture): void {
    const name = this.#names.get(texture);
    if (name === undefined) return;
    this.#users.set(texture, (this.#users.get(texture) ?? 0) + 1);
    if (this.#spare.delete(texture)) this.#spareBytes -= bytesOf(texture);
    if (!this.#here.has(texture))
      this.load(name).catch((error: Error) => console.error(`picture ${name}:`, error.message));
  }

  letGo(texture: Texture): void {
    const users = this.#users.get(texture);
    if (!users) return;
    if (users > 1) {
      this.#users.set(texture, users - 1);
      return;
    }
    this.#users.delete(texture);
    if (this.#here.has(texture)) this.#keepSpare(texture);
  }

  /** Its pixels leave memory at once, unless somebody shows them. */
  release(texture: Texture): void {
    if (this.#spare.has(texture)) this.#free(texture);
  }

  /** Frees the oldest spare pixels. To be called when whatever was loaded has had the chance to be shown. */
  tidy(): void {
    if (this.#spareBytes <= SPARE) return;
    for (const [texture, since] of this.#spare) {
      if (clock.elapsed() - since < FRESH) return;
      this.#free(texture);
      if (this.#spareBytes <= SPARE) return;
    }
  }

  #keepSpare(texture: Texture): void {
    this.#spare.set(texture, clock.elapsed());
    this.#spareBytes += bytesOf(texture);
  }

  #free(texture: Texture): void {
    this.#spare.delete(texture);
    this.#spareBytes -= bytesOf(texture);
    this.#here.delete(texture);
    this.onChange(texture, false);
    if (typeof ImageBitmap !== 'undefined' && texture.source instanceof ImageBitmap) texture.source.close();
    texture.source = undefined;
  }

  async #read(name: string): Promise<Texture> {
    const { url } = this.list.atlases[name]!;
    const source = canDecode() ? await this.download(url, (bytes) => decodePicture(bytes, url)) : undefined;
    const texture = this.expect(name);
    texture.source = source;
    this.#here.add(texture);
    if (!this.#users.has(texture)) this.#keepSpare(texture);
    this.onChange(texture, true);
    return texture;
  }
}
