// Tells the code which nodes each prefab has: build/types/prefabs.d.ts.
import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { filesBelow } from './lib/files.mjs';
import { hash } from './lib/makeFolder.mjs';
import { assetOf, evaluate, sources } from './steps/prefabs.mjs';

const VIEWS = 'view/';

/** The names that views bind: "CC_labelTitle". */
function boundNames(node, found = []) {
  // One list is handed down through all levels, so a parent's name comes before those of its
  // children.
  if (/^CC_\w+$/.test(node.name)) found.push(node.name);
  for (const child of node.children ?? []) boundNames(child, found);
  return found;
}

/**
 * Prefabs outside the view folder are left out. A view without bound names still gets its line,
 * with "never", so that its name is known.
 */
export function typesOf(prefabs) {
  const lines = Object.entries(prefabs)
    .filter(([name]) => assetOf(name).startsWith(VIEWS))
    .map(([name, prefab]) => {
      const nodes = boundNames(prefab).map((node) => `'${node}'`);
      return `    '${name}': ${nodes.join(' | ') || 'never'};\n`;
    });
  // The empty import makes the text a module; only then does "declare module" add to the interface
  // instead of declaring a new module.
  return `import type {} from '#zuframework/view/withPrefab';

declare module '../../src/zuframework/view/withPrefab' {
  interface Prefabs {
${lines.join('')}  }
}
`;
}

/** Takes a second after a change of the prefabs, else next to nothing. */
export async function writePrefabTypes(root) {
  const content = path.join(root, 'content');
  const inputs = sources.flatMap((source) => {
    const place = path.join(content, source);
    return fs.statSync(place).isFile() ? [place] : filesBelow(place).map((name) => path.join(place, name));
  });
  // The code that makes the types counts as an input, too, so a change of its rules writes them
  // anew.
  const makers = ['prefabTypes.mjs', 'steps/prefabs.mjs'].map((name) => path.join(import.meta.dirname, name));
  // Paths are part of the state, so a renamed prefab counts as a change. They are relative, so the
  // place of the project doesn't matter.
  const state = hash(
    ...[...makers, ...inputs].flatMap((file) => [path.relative(root, file), fs.readFileSync(file)]),
  );
  const mark = `// made of the prefabs, state ${state}\n`;
  const target = path.join(root, 'build/types/prefabs.d.ts');
  if (fs.existsSync(target) && fs.readFileSync(target, 'utf8').startsWith(mark)) return;

  const folder = fs.mkdtempSync(path.join(os.tmpdir(), 'prefabs-'));
  try {
    const text = mark + typesOf(await evaluate(content, folder));
    fs.mkdirSync(path.dirname(target), { recursive: true });
    // an editor or a check may be reading it
    fs.writeFileSync(`${target}.${process.pid}`, text);
    // Renaming swaps the whole text in at once, and the process id keeps two writers from sharing
    // one unfinished file.
    fs.renameSync(`${target}.${process.pid}`, target);
  } finally {
    fs.rmSync(folder, { recursive: true });
  }
}
