import { clock } from '../time/clock';
import type { Download } from './download';
import { canDecode, decodePicture } from './textures';
import type { AssetList, Texture } from './types';

/** Bytes of pictures that stay in memory while nobody shows them: the next screen often wants them again. */
const SPARE = 24e6;
/** Milliseconds. What has just come or was just seen is wanted soon: the start loads a room and its doors before it shows them. */
const FRESH = 10_000;

/** With the smaller copies that the GPU makes of it. */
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
  /** In memory without being shown, the oldest first, and since when. */
  readonly #spare = new Map<Texture, number>();
  #spareBytes = 0;

  constructor(
    readonly list: AssetList,
    readonly download: Download,
    /** Pixels have left memory, or come back. */
    readonly onChange: (texture: Texture, here: boolean) => void,
  ) {}

  get(name: string): Texture | undefined {
    return this.#known.get(name);
  }

  /** The texture as it will be. Its pixels come when somebody shows it. */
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
    if (this.#here.has(texture)) this.#rest(texture);
  }

  /** Its pixels leave memory at once, unless somebody shows them. */
  release(texture: Texture): void {
    if (this.#spare.has(texture)) this.#free(texture);
  }

  /** The oldest spare pixels leave memory. To be called when all that has been loaded is on show. */
  tidy(): void {
    if (this.#spareBytes <= SPARE) return;
    for (const [texture, since] of this.#spare) {
      if (clock.elapsed() - since < FRESH) return;
      this.#free(texture);
      if (this.#spareBytes <= SPARE) return;
    }
  }

  #rest(texture: Texture): void {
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
    if (!this.#users.has(texture)) this.#rest(texture);
    this.onChange(texture, true);
    return texture;
  }
}
