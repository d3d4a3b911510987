import { Texture, TextureSource, type WebGLRenderer } from 'pixi.js';

const PAGE = 2048;
/** Empty pixels around each picture, so that neighbours don't shine through. */
const MARGIN = 1;
const SHELF_STEP = 8;

/** Places on a line of fixed length. */
class Row {
  readonly #parts: { at: number; size: number; free: boolean }[];

  constructor(length: number) {
    this.#parts = [{ at: 0, size: length, free: true }];
  }

  get empty(): boolean {
    return this.#parts.length === 1 && this.#parts[0]!.free;
  }

  take(size: number): number {
    const i = this.#parts.findIndex((p) => p.free && p.size >= size);
    if (i < 0) return -1;
    const part = this.#parts[i]!;
    if (part.size > size)
      this.#parts.splice(i + 1, 0, { at: part.at + size, size: part.size - size, free: true });
    part.size = size;
    part.free = false;
    return part.at;
  }

  give(at: number): void {
    const i = this.#parts.findIndex((p) => p.at === at);
    const part = this.#parts[i]!;
    part.free = true;
    const after = this.#parts[i + 1];
    if (after?.free) {
      part.size += after.size;
      this.#parts.splice(i + 1, 1);
    }
    const before = this.#parts[i - 1];
    if (before?.free) {
      before.size += part.size;
      this.#parts.splice(i, 1);
    }
  }
}

interface Shelf {
  y: number;
  height: number;
  row: Row;
}

class Page {
  readonly texture = new Texture({
    source: new TextureSource({
      width: PAGE,
      height: PAGE,
      format: 'rgba8unorm',
      alphaMode: 'premultiplied-alpha',
    }),
  });
  readonly #column = new Row(PAGE);
  readonly #shelves: Shelf[] = [];

  take(width: number, height: number): { shelf: Shelf; x: number } | null {
    const high = Math.ceil(height / SHELF_STEP) * SHELF_STEP;
    for (const shelf of this.#shelves) {
      if (shelf.height < high || shelf.height > high * 1.3) continue;
      const x = shelf.row.take(width);
      if (x >= 0) return { shelf, x };
    }
    const y = this.#column.take(high);
    if (y < 0) return null;
    const shelf = { y, height: high, row: new Row(PAGE) };
    this.#shelves.push(shelf);
    return { shelf, x: shelf.row.take(width) };
  }

  give(shelf: Shelf, x: number): void {
    shelf.row.give(x);
    if (!shelf.row.empty) return;
    this.#shelves.splice(this.#shelves.indexOf(shelf), 1);
    this.#column.give(shelf.y);
  }
}

/** A picture drawn by code; lengths in its pixels. */
interface Drawn {
  readonly width: number;
  readonly height: number;
  /** Where the left and top edges lie, seen from the origin. */
  readonly left: number;
  readonly top: number;
  /** Pixels for each design pixel. */
  readonly scale: number;
}

export interface Picture extends Drawn {
  readonly texture: Texture;
  readonly u0: number;
  readonly v0: number;
  readonly u1: number;
  readonly v1: number;
  readonly give: () => void;
  users: number;
}

/** Drawn on a canvas that holds it at its upper left corner. */
export interface Drawing extends Drawn {
  readonly canvas: HTMLCanvasElement;
}

/** Small pictures drawn by code, on few large textures. Those without users stay until their room is needed. */
export class Atlas {
  static readonly LARGEST = PAGE - 2 * MARGIN;

  #pages: Page[] = [];
  /** Least recently used ones first. */
  #pictures = new Map<string, Picture>();

  constructor(readonly renderer: WebGLRenderer) {}

  /** Every picture taken must be given back. */
  get(key: string, draw: () => Drawing): Picture {
    let picture = this.#pictures.get(key);
    if (picture) this.#pictures.delete(key);
    else picture = this.#add(draw());
    this.#pictures.set(key, picture);
    picture.users++;
    return picture;
  }

  leave(picture: Picture): void {
    picture.users--;
  }

  /** Discards all pictures; every user must fetch its own again. */
  clear(): void {
    for (const page of this.#pages) page.texture.destroy(true);
    this.#pages = [];
    this.#pictures.clear();
  }

  #add({ canvas, width, height, left, top, scale }: Drawing): Picture {
    const outerWidth = width + 2 * MARGIN;
    const outerHeight = height + 2 * MARGIN;
    const { page, shelf, x } = this.#place(outerWidth, outerHeight);
    const { source } = page.texture;
    const { gl } = this.renderer;
    // a texture that is bound already would leave another unit active, and the picture would go there
    this.renderer.texture.unbind(page.texture);
    this.renderer.texture.bind(source, 0);
    const premultiplied = gl.getParameter(gl.UNPACK_PREMULTIPLY_ALPHA_WEBGL) as boolean;
    gl.pixelStorei(gl.UNPACK_PREMULTIPLY_ALPHA_WEBGL, true);
    gl.texSubImage2D(
      gl.TEXTURE_2D,
      0,
      x,
      shelf.y,
      outerWidth,
      outerHeight,
      gl.RGBA,
      gl.UNSIGNED_BYTE,
      canvas,
    );
    gl.pixelStorei(gl.UNPACK_PREMULTIPLY_ALPHA_WEBGL, premultiplied);
    return {
      texture: page.texture,
      u0: (x + MARGIN) / PAGE,
      v0: (shelf.y + MARGIN) / PAGE,
      u1: (x + MARGIN + width) / PAGE,
      v1: (shelf.y + MARGIN + height) / PAGE,
      width,
      height,
      left,
      top,
      scale,
      users: 0,
      give: () => page.give(shelf, x),
    };
  }

  #place(width: number, height: number): { page: Page; shelf: Shelf; x: number } {
    for (let tries = 0; tries < 2; tries++) {
      for (const page of this.#pages) {
        const place = page.take(width, height);
        if (place) return { page, ...place };
      }
      this.#tidy();
    }
    const page = new Page();
    this.#pages.push(page);
    return { page, ...page.take(width, height)! };
  }

  /** Removes the older half of the unused pictures. */
  #tidy(): void {
    const idle = [...this.#pictures].filter(([, picture]) => !picture.users);
    for (const [key, picture] of idle.slice(0, Math.ceil(idle.length / 2))) {
      this.#pictures.delete(key);
      picture.give();
    }
  }
}

export const PICTURE_MARGIN = MARGIN;
