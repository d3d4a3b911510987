import { readClip } from '../audio/clip';
import type { Bytes } from './download';
import type { AssetKind, AssetTypes, PrefabNode } from './types';

/** What a loader gets to read one asset. */
export interface Source {
  path: string;
  /** The asset's own file; however bad the network is, it comes in the end. `parse` throws on a file that is damaged. */
  read<T>(parse: (bytes: Bytes) => T | Promise<T>): Promise<T>;
  json<T = any>(): Promise<T>;
  /** Another asset that this one can't do without; null when it can't be had, which has been reported. */
  need<K extends AssetKind>(path: string, kind: K): Promise<AssetTypes[K] | null>;
  /** A picture that may still be missing when this asset is shown. */
  expect(path: string): void;
}

export type Loader<K extends AssetKind> = (source: Source) => Promise<AssetTypes[K]>;

const json = (source: Source) => source.json();

const loaders: { [K in AssetKind]?: Loader<K> } = {
  json,
  prefab: async (source) => {
    const prefab = await source.json<PrefabNode>();
    const needs = references(prefab).map(([kind, path, late]) =>
      late && kind === 'frame' ? source.expect(path) : source.need(path, kind),
    );
    await Promise.all(needs);
    return prefab;
  },
  audio: (source) => source.read((bytes) => readClip(source.path, bytes)),
};

export const loaderOf = <K extends AssetKind>(kind: K): Loader<K> | undefined =>
  loaders[kind] as Loader<K> | undefined;

/** The owner of a format says how its assets are read. A frame needs no loader: it is a place in an atlas. */
export const registerLoader = <K extends Exclude<AssetKind, 'frame'>>(kind: K, loader: Loader<K>): void => {
  (loaders as Record<string, unknown>)[kind] = loader;
};

const REFERENCE = /^(node|frame|clip|material|audio|skeleton|particle|model|json):(.+)$/;

/** What a text of a prefab refers to: "frame:2d/ui/card" an asset, "node:head" a node of the same prefab. */
export const readReference = (text: string): [kind: AssetKind | 'node', path: string] | null => {
  const [, kind, path] = REFERENCE.exec(text) ?? [];
  return kind && path ? [kind as AssetKind | 'node', path] : null;
};

/** The assets that a prefab refers to. `late`: only nodes that don't wait for their pictures do so. */
const references = (prefab: PrefabNode): [kind: AssetKind, path: string, late: boolean][] => {
  const found = new Map<string, [AssetKind, string, boolean]>();
  const look = (value: unknown, late: boolean): void => {
    if (typeof value === 'string') {
      const [kind, path] = readReference(value) ?? ['node', ''];
      if (kind !== 'node') found.set(value, [kind, path, late && (found.get(value)?.[2] ?? true)]);
    } else if (value && typeof value === 'object')
      for (const inner of Object.values(value)) look(inner, late);
  };
  const walk = (node: PrefabNode, above: boolean): void => {
    const late = above || !!node.late;
    look(node.components, late);
    for (const child of node.children ?? []) walk(child, late);
  };
  walk(prefab, false);
  return [...found.values()];
};
