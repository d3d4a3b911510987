// The prefabs: content/prefabs/dialog/vX.ts becomes the asset "view/dialog/vX", those in 3d/ keep their path. Modules without a
// default export only help others; one whose name makes no sensible file name exports it as `prefabName`.
import fs from 'node:fs';
import path from 'node:path';
import { pathToFileURL } from 'node:url';
import { filesBelow } from '../lib/files.mjs';

export const after = ['art'];

/** Below content/: all that decides what the prefabs become. */
export const sources = [
  'prefabs',
  'kit',
  'art/ui/tokens.json',
  'art/ui/frames/frames.json',
  'art/ui/icons/icons.json',
];

export default async function prefabs({ content, list, cached, write }) {
  const folder = path.join(content, 'prefabs');
  if (!fs.existsSync(folder)) return;
  const { data } = await cached('prefabs', sources, (to) => evaluate(content, path.join(to, '.js')));
  const faults = Object.entries(data).flatMap(([name, prefab]) =>
    check(prefab, list).map((fault) => `  content/prefabs/${name}.ts: ${fault}`),
  );
  if (faults.length) throw Error(`prefabs\n${faults.join('\n')}`);
  for (const [name, prefab] of Object.entries(data))
    list.files[`prefab:${assetOf(name)}`] = write(`${assetOf(name)}.json`, prefab);
}

/** What stands on the 3D stage is no view. */
export const assetOf = (name) => (name.startsWith('3d/') ? name : `view/${name}`);

/** Each prefab's data by name; `to` is a folder for the modules that it runs. */
export async function evaluate(content, to) {
  const { build } = await import('vite');
  const names = filesBelow(path.join(content, 'prefabs'))
    .filter((name) => /(?<!\.test|\.d)\.ts$/.test(name))
    .map((name) => name.slice(0, -3));
  const input = { '.kit': path.join(content, 'kit/index.ts') };
  for (const name of names) input[name] = path.join(content, 'prefabs', `${name}.ts`);
  await build({
    configFile: false,
    root: content,
    logLevel: 'error',
    build: {
      ssr: true,
      outDir: to,
      emptyOutDir: false,
      minify: false,
      rollupOptions: {
        input,
        output: { entryFileNames: '[name].mjs', chunkFileNames: '.shared/[name]-[hash].mjs' },
      },
    },
  });
  const load = (name) => import(`${pathToFileURL(path.join(to, `${name}.mjs`)).href}?${Date.now()}`);
  const { prefabOf } = await load('.kit');
  const made = {};
  for (const name of names) {
    try {
      const { default: root, prefabName = path.basename(name) } = await load(name);
      if (root)
        made[path.posix.join(path.dirname(name), prefabName)] = prefabOf({ ...root, name: prefabName });
    } catch (error) {
      throw Error(`content/prefabs/${name}.ts: ${error.message}`);
    }
  }
  return made;
}

/** Checks that bound names are unique, references resolve and the kit's pictures exist. */
export function check(prefab, list) {
  const names = new Map();
  const references = new Set();
  const look = (value) => {
    if (typeof value === 'string' && /^(node|frame):/.test(value)) references.add(value);
    else if (value && typeof value === 'object') Object.values(value).forEach(look);
  };
  const walk = (node) => {
    if (node.name) names.set(node.name, (names.get(node.name) ?? 0) + 1);
    node.components?.forEach(look);
    node.children?.forEach(walk);
  };
  walk(prefab);
  const twice = [...names].filter(
    ([name, count]) => count > 1 && (name.startsWith('CC_') || references.has(`node:${name}`)),
  );
  return [
    ...twice.map(([name, count]) => `"${name}" stands ${count} times`),
    ...[...references].flatMap((reference) => {
      const [, kind, name] = /^(\w+):(.*)$/.exec(reference);
      if (kind === 'node') return names.has(name) ? [] : [`no node is named "${name}"`];
      // the asset check knows about all other pictures
      return /^2d\/(ui|icon|sticker)\//.test(name) && !list.frames[name]
        ? [`there is no picture "${name}"`]
        : [];
    }),
  ];
}
