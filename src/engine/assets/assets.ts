import { Emitter } from '../events';
import { guard } from '../report';
import { clock } from '../time/clock';
import { Atlases } from './Atlases';
import { type Bytes, type Download, Downloads, fetchInTime, isDownloading, isFailing } from './download';
import { loaderOf, type Source } from './loaders';
import { canDecode, decodePicture, textureFromImage } from './textures';
import type { AssetKind, AssetList, AssetTypes, SpriteFrame, Texture } from './types';

/** Called from `deliver`, never inside the load itself. Without an asset there is an error. */
export type Done<T> = (error: Error | null, asset: T | null) => void;
export type Progress = (finished: number, total: number) => void;

const events = new Emitter();
const nothing: AssetList = { frames: {}, atlases: {}, files: {} };

/** Files that share one download stand in it as the members of one list. */
const wholeBundle = (bytes: Bytes): Bytes => {
  if (bytes[0] !== 0x5b || bytes.at(-1) !== 0x5d) throw new Error('this is no bundle, or only a part of one');
  return bytes;
};

const parseJson = (bytes: Bytes): any => JSON.parse(new TextDecoder().decode(bytes));

/** Says until when a file may wait. */
export type LaterUntil = (address: string) => Promise<unknown> | undefined;
const atOnce: LaterUntil = () => undefined;
let laterUntil = atOnce;

/** An atlas without frames on the list is one picture of the same name. */
const withWholeSheets = (list: AssetList): AssetList => {
  const frames = { ...list.frames };
  const cut = new Set(Object.values(frames).map(({ atlas }) => atlas));
  for (const [atlas, { width, height, scale }] of Object.entries(list.atlases))
    if (!cut.has(atlas))
      frames[atlas] = { atlas, rect: [0, 0, width, height], size: [width / scale, height / scale] };
  return { ...list, frames };
};

/** All that one run of the game has loaded; answers to the run before it go nowhere. */
const begin = (list: AssetList, base: string) => {
  const downloads = new Downloads(events);
  const download: Download = async (address, parse) => {
    await laterUntil(address);
    return downloads.read(base + address, parse);
  };
  /** Those that many assets share. Their bytes stay: they are few beside one picture, and spare the player each wait. */
  const bundles = new Map<string, Promise<Bytes>>();
  const bundleOf = (file: string): Promise<Bytes> => {
    let bundle = bundles.get(file);
    if (!bundle) {
      bundle = download(file, wholeBundle);
      bundles.set(file, bundle);
      // the next one who asks may have more luck
      bundle.catch(() => bundles.delete(file));
    }
    return bundle;
  };
  const readFile: Download = async (address, parse) => {
    const [file, place] = address.split('#') as [string, string?];
    if (!place) return download(file, parse);
    const [start, length] = place.split(',').map(Number) as [number, number];
    const bytes = (await bundleOf(file)).subarray(start, start + length);
    try {
      return await parse(bytes);
    } catch (error) {
      bundles.delete(file);
      throw error;
    }
  };
  let whole: Promise<void> | null = null;
  return {
    list,
    /** A short list grows when something is asked for that is not on it. */
    complete: (): Promise<void> | null => {
      if (!list.more) return null;
      whole ??= downloads.read(base + list.more, parseJson).then((all) => {
        Object.assign(list, withWholeSheets(all), { more: undefined });
      });
      return whole;
    },
    downloads,
    readFile,
    atlases: new Atlases(list, download, (texture, here) => events.emit(here ? 'here' : 'gone', texture)),
    cache: new Map<string, unknown>(),
    /** What each asset is nothing without. */
    needs: new Map<string, [path: string, kind: AssetKind][]>(),
    loading: new Map<string, Promise<unknown>>(),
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

/** It is there, and so are all its pictures; what does not exist is never waited for. */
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

/** As far as they have come. */
const picturesOf = (asked: string, kind: AssetKind): Texture[] => {
  const path = find(asked, kind);
  if (path === undefined) return [];
  if (kind !== 'frame')
    return (run.needs.get(`${kind}:${path}`) ?? []).flatMap((need) => picturesOf(...need));
  const { atlas } = run.list.frames[path]!;
  return run.atlases.isHere(atlas) ? [run.atlases.get(atlas)!] : [];
};

const pause = (ms: number) => new Promise<void>((done) => void clock.setTimeout(done, ms));

/** Milliseconds. A screen that was shown before comes without pictures rather than not at all; they follow. */
const LONGEST_RETURN = 5000;

/** The pictures of an asset that have left memory meanwhile. */
const bringBack = async (path: string, kind: AssetKind): Promise<void> => {
  // also one that is there: wanted now, it must not leave before it is shown
  if (kind === 'frame') await run.atlases.load(run.list.frames[path]!.atlas);
  if (isWhole(path, kind)) return;
  const needs = run.needs.get(`${kind}:${path}`) ?? [];
  await Promise.all(needs.map((need) => obtain(...need).catch(() => null)));
};

/** The asset, from memory or from the network. Two that ask at the same time share one load. */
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

/** An asset that can't be had leaves a gap; the first error is told beside the others. */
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
  /** 'trouble' (true: the network fails, and downloads are tried again; false: all is well again), 'outdated' (likewise: a file has gone from the server), 'gone' and 'here' (the pixels of a texture have left memory, or come). */
  events,

  /** `base` stands before every address of the list. */
  init(list: AssetList, base: string): void {
    run.downloads.close();
    run = begin(withWholeSheets(list), base);
  },

  /** As if the program had just started. */
  reset(): void {
    assets.init(nothing, '');
    events.clear();
    laterUntil = atOnce;
    Object.assign(assets, { load, loadDir, loadList });
  },

  /** Whether a download fails at the moment. */
  isFailing,
  isDownloading,

  /** Whoever asks for such a file gets it later. */
  postpone(until: LaterUntil): void {
    laterUntil = until;
  },

  // Every load of the game goes through these three and may be watched there by replacing them; inner loads do not.
  load,
  loadDir,
  loadList,

  /** The asset if it has been loaded. Pixels that have left memory since come back when they are shown. */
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

  /** For whoever shows a texture: its pixels stay in memory until it is let go. */
  hold: (texture: Texture): void => run.atlases.hold(texture),
  letGo: (texture: Texture): void => run.atlases.letGo(texture),

  /** The pictures that an asset is shown with, also while it still loads; as far as they are in memory. */
  picturesOf,

  /** A picture from anywhere; one that fails is not tried again. */
  loadRemote(url: string, done: Done<Texture>): void {
    const { answers } = run;
    const read = async (): Promise<Texture> => {
      const bytes = await fetchInTime(url);
      return canDecode()
        ? textureFromImage(await decodePicture(bytes, url), url)
        : { url, width: 1, height: 1, scale: 1, version: 0 };
    };
    read().then(
      (texture) => answers.push(() => done(null, texture)),
      (error: Error) => answers.push(() => done(error, null)),
    );
  },

  textureFromImage,

  /** Hands out what has arrived. The frame loop calls it until it says false, since an answer may ask for more. */
  deliver(): boolean {
    const due = run.answers.splice(0);
    for (const fn of due) guard('asset callback', fn);
    if (!due.length) run.atlases.tidy();
    return due.length > 0;
  },
};
