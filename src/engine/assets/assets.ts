import { Emitter } from '../events';
import { guard } from '../report';
import { pause } from '../time/clock';
import { Atlases } from './Atlases';
import { withBundles } from './bundles';
import {
  type Bytes,
  type Download,
  Downloads,
  fetchInTime,
  isDownloading,
  isFailing,
  readInTime,
} from './download';
import { loaderOf, type Source } from './loaders';
import { canDecode, decodePicture, textureFromImage } from './textures';
import type { AssetKind, AssetList, AssetTypes, SpriteFrame, Texture } from './types';

/** Called from `deliver`, never inside the load itself. Without an asset there is an error. */
export type Done<T> = (error: Error | null, asset: T | null) => void;
export type Progress = (finished: number, total: number) => void;

const events = new Emitter();
const nothing: AssetList = { frames: {}, atlases: {}, files: {} };

const parseJson = (bytes: Bytes): any => JSON.parse(new TextDecoder().decode(bytes));

/** Gives the promise that the download of a file waits for, if any. */
export type Postpone = (address: string) => Promise<unknown> | undefined;
const atOnce: Postpone = () => undefined;
let postponed = atOnce;

/** An atlas of which the list names no frames is a single picture: it gets a frame of its own name. */
const withWholeSheets = (list: AssetList): AssetList => {
  const frames = { ...list.frames };
  const cut = new Set(Object.values(frames).map(({ atlas }) => atlas));
  for (const [atlas, { width, height, scale }] of Object.entries(list.atlases))
    if (!cut.has(atlas))
      frames[atlas] = { atlas, rect: [0, 0, width, height], size: [width / scale, height / scale] };
  return { ...list, frames };
};

/**
 * All that one run of the game has loaded. `init` begins another run; what still arrives for the old one stays there, and
 * nobody hears of it.
 */
const begin = (list: AssetList, base: string) => {
  const downloads = new Downloads(events);
  const download: Download = async (address, parse) => {
    await postponed(address);
    return downloads.read(base + address, parse);
  };
  let completing: Promise<void> | null = null;
  return {
    list,
    /** The first list is short. The whole one comes when something is asked for that is not on it; null: it is here. */
    complete: (): Promise<void> | null => {
      if (!list.more) return null;
      completing ??= downloads.read(base + list.more, parseJson).then((all) => {
        Object.assign(list, withWholeSheets(all), { more: undefined });
      });
      // the next one who asks tries again
      completing.catch(() => (completing = null));
      return completing;
    },
    downloads,
    readFile: withBundles(download),
    atlases: new Atlases(list, download, (texture, here) => events.emit(here ? 'here' : 'gone', texture)),
    /** Loaded assets; like `needs` and `loading` by "kind:path". */
    cache: new Map<string, unknown>(),
    /** The other assets that each one names and can't be shown without. */
    needs: new Map<string, [path: string, kind: AssetKind][]>(),
    loading: new Map<string, Promise<unknown>>(),
    /** Callbacks that `deliver` will run. */
    answers: [] as (() => void)[],
    reported: new Set<string>(),
  };
};
let run = begin(nothing, '');

const listed = (path: string, kind: AssetKind): boolean =>
  kind === 'frame' ? Object.hasOwn(run.list.frames, path) : Object.hasOwn(run.list.files, `${kind}:${path}`);

/** The path as the list has it: callers may add an extension. */
const find = (path: string, kind: AssetKind): string | undefined => {
  if (listed(path, kind)) return path;
  const bare = path.replace(/\.\w+$/, '');
  return listed(bare, kind) ? bare : undefined;
};

const report = (key: string, error: Error): void => {
  if (run.reported.has(key)) return;
  run.reported.add(key);
  console.error(`asset ${key}:`, error.message);
};

const makeFrame = (path: string, texture: Texture): SpriteFrame => {
  const key = `frame:${path}`;
  const made = run.cache.get(key) as SpriteFrame | undefined;
  if (made) return made;
  const { rect, size, trim = [0, 0], slice } = run.list.frames[path]!;
  const frame = {
    path,
    texture,
    rect,
    slice,
    size: { width: size[0], height: size[1] },
    trim: { x: trim[0], y: trim[1] },
  };
  run.cache.set(key, frame);
  return frame;
};

const cached = (path: string, kind: AssetKind): unknown => {
  const asset = run.cache.get(`${kind}:${path}`);
  if (asset !== undefined || kind !== 'frame') return asset;
  const texture = run.atlases.get(run.list.frames[path]!.atlas);
  return texture && makeFrame(path, texture);
};

/** Whether the asset has been loaded and all its pictures are in memory. One that does not exist keeps nobody waiting. */
const isWhole = (asked: string, kind: AssetKind): boolean => {
  const path = find(asked, kind);
  if (path === undefined) return true;
  if (kind === 'frame') return run.atlases.isHere(run.list.frames[path]!.atlas);
  const key = `${kind}:${path}`;
  return run.cache.has(key) && (run.needs.get(key) ?? []).every((need) => isWhole(...need));
};

const read = async (path: string, kind: AssetKind): Promise<unknown> => {
  const mine = run;
  const key = `${kind}:${path}`;
  if (kind === 'frame') return mine.atlases.load(mine.list.frames[path]!.atlas);
  const loader = loaderOf(kind);
  if (!loader) throw new Error(`nothing can read the kind "${kind}"`);
  const address = mine.list.files[key]!;
  const needs: [string, AssetKind][] = [];
  mine.needs.set(key, needs);
  const source: Source = {
    path,
    read: (parse) => mine.readFile(address, parse),
    json: () => mine.readFile(address, parseJson),
    need: (other, otherKind) => {
      needs.push([other, otherKind]);
      return obtain(other, otherKind).catch(() => null) as Promise<any>;
    },
    expect: (other) => {
      const frame = find(other, 'frame');
      if (frame === undefined) void source.need(other, 'frame');
      else {
        needs.push([frame, 'frame']);
        mine.atlases.expect(mine.list.frames[frame]!.atlas);
      }
    },
  };
  const asset = await loader(source);
  mine.cache.set(key, asset);
  return asset;
};

/** The textures that an asset is shown with, as far as they are in memory. */
const picturesOf = (asked: string, kind: AssetKind): Texture[] => {
  const path = find(asked, kind);
  if (path === undefined) return [];
  if (kind !== 'frame')
    return (run.needs.get(`${kind}:${path}`) ?? []).flatMap((need) => picturesOf(...need));
  const { atlas } = run.list.frames[path]!;
  return run.atlases.isHere(atlas) ? [run.atlases.get(atlas)!] : [];
};

/** Milliseconds. If the pictures of a known screen take longer to come back, it opens without them, and they follow. */
const LONGEST_RETURN = 5000;

/** Loads again what has left memory of an asset's pictures. */
const bringBack = async (path: string, kind: AssetKind): Promise<void> => {
  // asked for even when it is there, so that it doesn't leave before it is shown
  if (kind === 'frame') await run.atlases.load(run.list.frames[path]!.atlas);
  if (isWhole(path, kind)) return;
  const needs = run.needs.get(`${kind}:${path}`) ?? [];
  await Promise.all(needs.map((need) => obtain(...need).catch(() => null)));
};

/** The asset, from memory or from the network. Those who ask at the same time share one load. */
const obtain = async (asked: string, kind: AssetKind): Promise<unknown> => {
  const mine = run;
  if (find(asked, kind) === undefined) await mine.complete();
  const path = find(asked, kind);
  const key = `${kind}:${path ?? asked}`;
  try {
    if (path === undefined) throw new Error('not on the list');
    const known = cached(path, kind);
    if (known !== undefined) {
      const back = bringBack(path, kind);
      await (kind === 'prefab' ? Promise.race([back, pause(LONGEST_RETURN)]) : back);
      return known;
    }
    let loading = mine.loading.get(key);
    if (!loading) {
      loading = read(path, kind).finally(() => mine.loading.delete(key));
      mine.loading.set(key, loading);
    }
    const asset = await loading;
    return kind === 'frame' && mine === run ? makeFrame(path, asset as Texture) : asset;
  } catch (error) {
    if (mine === run) report(key, error as Error);
    throw error;
  }
};

const answer = (fn: () => void): void => void run.answers.push(fn);

const request = <K extends AssetKind>(path: string, kind: K, done: Done<AssetTypes[K]>): void => {
  const mine = run;
  const hand = () => {
    // it may have been released since
    const asset = assets.get(path, kind);
    if (asset === undefined) request(path, kind, done);
    else done(null, asset);
  };
  if (assets.isReady(path, kind)) {
    answer(hand);
    return;
  }
  obtain(path, kind).then(
    () => mine.answers.push(hand),
    (error: Error) => mine.answers.push(() => done(error, null)),
  );
};

type Load = <K extends AssetKind>(
  path: string,
  kind: K,
  done: Done<AssetTypes[K]>,
  progress?: Progress,
) => void;
type LoadDir = <K extends AssetKind>(
  folder: string,
  kind: K,
  done: Done<AssetTypes[K][]>,
  progress?: Progress,
) => void;
type LoadList = <K extends AssetKind>(
  paths: string[],
  kind: K,
  done: Done<(AssetTypes[K] | null)[]>,
  progress?: Progress,
) => void;

const load: Load = (path, kind, done, progress) =>
  request(path, kind, (error, asset) => {
    progress?.(1, 1);
    done(error, asset);
  });

/** An asset that can't be had is null in the result, which then comes with the first error. */
const loadList: LoadList = (paths, kind, done, progress) => {
  const result: any[] = paths.map(() => null);
  let fault: Error | null = null;
  let finished = 0;
  if (!paths.length) answer(() => done(null, result));
  paths.forEach((path, i) => {
    request(path, kind, (error, asset) => {
      result[i] = asset;
      fault ??= error;
      finished++;
      progress?.(finished, paths.length);
      if (finished === paths.length) done(fault, result);
    });
  });
};

const loadDir: LoadDir = (folder, kind, done, progress) => {
  const coming = run.complete();
  if (coming) {
    void coming.then(() => loadDir(folder, kind, done, progress));
    return;
  }
  const start = folder && !folder.endsWith('/') ? `${folder}/` : folder;
  const prefix = kind === 'frame' ? start : `${kind}:${start}`;
  const all = Object.keys(kind === 'frame' ? run.list.frames : run.list.files).filter((key) =>
    key.startsWith(prefix),
  );
  loadList(
    all.map((key) => start + key.slice(prefix.length)),
    kind,
    done as Done<any[]>,
    progress,
  );
};

/** Everything that is loaded by its path, with or without extension. */
export const assets = {
  /**
   * 'trouble' and 'outdated' as `Downloads` says; 'gone' and 'here' with a texture whose pixels have left memory, or have
   * come (back).
   */
  events,

  /** `base` stands before every address of the list. */
  init(list: AssetList, base: string): void {
    run.downloads.close();
    run = begin(withWholeSheets(list), base);
    Object.assign(assets, { load, loadDir, loadList });
  },

  /** As if the program had just started. */
  reset(): void {
    assets.init(nothing, '');
    events.clear();
    postponed = atOnce;
  },

  /** Whether a download fails at the moment. */
  isFailing,
  isDownloading,

  /** Some files come later than they are asked for, so that others have the line to themselves. */
  postpone(until: Postpone): void {
    postponed = until;
  },

  // All that the game loads comes by these three, though not what an asset itself needs. They may be replaced to watch the
  // loads; the next `init` puts them back.
  load,
  loadDir,
  loadList,

  /** The asset, if it has been loaded. Its pixels may have left memory; they come back when somebody shows them. */
  get<K extends AssetKind>(path: string, kind: K): AssetTypes[K] | undefined {
    const name = find(path, kind);
    return name === undefined ? undefined : (cached(name, kind) as AssetTypes[K] | undefined);
  },

  /** Whether it can be shown at once, with all its pictures. */
  isReady: (path: string, kind: AssetKind): boolean =>
    assets.get(path, kind) !== undefined && isWhole(path, kind),

  /** Whether the asset exists at all, as far as is known. */
  has: (path: string, kind: AssetKind): boolean => !!run.list.more || find(path, kind) !== undefined,

  /** Forgets an asset. Pictures that nobody shows leave memory by themselves, but later. */
  release(path: string, kind: AssetKind): void {
    const key = `${kind}:${find(path, kind)}`;
    const asset = run.cache.get(key);
    run.cache.delete(key);
    if (asset && kind === 'frame') run.atlases.release((asset as SpriteFrame).texture);
  },

  /** Called by whoever shows a texture: its pixels stay in memory until `letGo`. */
  hold: (texture: Texture): void => run.atlases.hold(texture),
  letGo: (texture: Texture): void => run.atlases.letGo(texture),

  picturesOf,

  /** A picture from anywhere; one that fails is not tried again. */
  loadRemote(url: string, done: Done<Texture>): void {
    const { answers } = run;
    const read = async (): Promise<Texture> => {
      const bytes = await fetchInTime(url);
      return canDecode()
        ? textureFromImage(await readInTime(bytes, () => decodePicture(bytes, url)), url)
        : { url, width: 1, height: 1, scale: 1, version: 0 };
    };
    read().then(
      (texture) => answers.push(() => done(null, texture)),
      (error: Error) => answers.push(() => done(error, null)),
    );
  },

  textureFromImage,

  /** Runs the callbacks of all that has arrived. They may ask for more, so the frame calls this until it returns false. */
  deliver(): boolean {
    const due = run.answers.splice(0);
    for (const fn of due) guard('asset callback', fn);
    if (!due.length) run.atlases.tidy();
    return due.length > 0;
  },
};
