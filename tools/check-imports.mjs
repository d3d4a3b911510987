// Checks the order of the layers, and finds import cycles that break while modules load.
import { readdirSync, readFileSync } from 'node:fs';
import path from 'node:path';
import { pathToFileURL } from 'node:url';
import { parseSync } from 'vite';

/**
 * What each folder of src may import from src; itself always. The scene and the start-up list belong to the game. A folder
 * inside of another has a row of its own: no import may lead from it through the outer one back to it.
 */
const below = {
  engine: [],
  zuframework: ['engine'],
  zusdk: ['engine'],
  game: ['main.ts', 'init.ts', 'zuframework', 'zusdk', 'engine'],
  'game/manager/core': [
    'game/Const.ts',
    'game/laterViews.ts',
    'game/registry.ts',
    'game/view/node/core',
    'zuframework',
    'zusdk',
    'engine',
  ],
};
const drawing = 'engine/render';
const mayDraw = [drawing, 'boot.ts'];
const libraries = ['pixi.js', 'three'];

const inside = (file, folder) => file === folder || file.startsWith(`${folder}/`);
/** The innermost row that holds for a file. Tests may use everything that their game has. */
const layerOf = (file) =>
  Object.keys(below)
    .filter((folder) => inside(file, folder) && !(folder.includes('/') && file.endsWith('.test.ts')))
    .at(-1);

/** `static buy = boards.buy` hands a function on, which is there before its module runs: ["boards", "buy"], or ["buy"]. */
function handedOn({ type, static: bStatic, value }) {
  if (type !== 'PropertyDefinition' || !bStatic) return;
  if (value?.type === 'Identifier') return [value.name];
  const bMember = value?.type === 'MemberExpression' && !value.computed && value.object.type === 'Identifier';
  if (bMember) return [value.object.name, value.property.name];
}

/** Names that are read while the module itself runs: not those in functions and in fields of instances. */
function readAtLoad(node, found = new Set(), handed = []) {
  if (Array.isArray(node)) for (const item of node) readAtLoad(item, found, handed);
  if (!node?.type) return found;
  const { type } = node;
  const names = handedOn(node);
  if (names) {
    handed.push(names);
    return found;
  }
  if (type === 'Identifier') found.add(node.name);
  if (/Function|^(Import|ExportAll)Declaration$|^ExportSpecifier$/.test(type)) return found;
  if (type === 'PropertyDefinition' && !node.static)
    return readAtLoad(node.computed && node.key, found, handed);
  for (const [part, value] of Object.entries(node)) {
    const isName = (part === 'key' || part === 'property') && !node.computed;
    const isType = /^(typeAnnotation|typeArguments|typeParameters|superTypeArguments|implements)$/.test(part);
    if (!isName && !isType && typeof value === 'object') readAtLoad(value, found, handed);
  }
  return found;
}

const globPattern = (glob) =>
  new RegExp(
    `^${glob.replace(/[.+]/g, '\\$&').replace(/\*\*\/|\*/g, (star) => (star === '*' ? '[^/]*' : '(.*/)?'))}$`,
  );

/** `import.meta.glob(…, { eager: true })` is an import of every file that it finds, wherever it stands. */
function eagerGlobs(node, file, files, found = new Set()) {
  if (Array.isArray(node)) for (const item of node) eagerGlobs(item, file, files, found);
  if (!node?.type) return found;
  const { callee, arguments: given = [] } = node;
  const isGlob = callee?.property?.name === 'glob' && callee.object?.type === 'MetaProperty';
  if (isGlob && given[1]?.properties?.some(({ key, value }) => key.name === 'eager' && value.value)) {
    const patterns = (given[0].elements ?? [given[0]]).map(({ value }) => value);
    const matches = (pattern, name) =>
      globPattern(path.posix.join(path.posix.dirname(file), pattern)).test(name);
    const [wanted, unwanted] = [patterns.filter((p) => p[0] !== '!'), patterns.filter((p) => p[0] === '!')];
    for (const name of files)
      if (wanted.some((p) => matches(p, name)) && !unwanted.some((p) => matches(p.slice(1), name)))
        found.add(name);
  }
  for (const value of Object.values(node))
    if (typeof value === 'object') eagerGlobs(value, file, files, found);
  return found;
}

function read(file, text, files) {
  const { program, module, errors } = parseSync(file, text);
  if (errors.length) throw Error(`${file}: ${errors[0].message}`);
  const resolve = (request) => {
    if (!/^[.#]/.test(request)) return request;
    const bShort = request[0] === '#';
    const target = bShort ? request.slice(1) : path.posix.join(path.posix.dirname(file), request);
    return [target, `${target}.ts`, `${target}/index.ts`].find((name) => files.has(name)) ?? target;
  };
  const lineOf = (start) => text.slice(0, start).split('\n').length;
  const asked = ({ value, start }) => ({ target: resolve(value), line: lineOf(start) });
  const handed = [];
  const names = readAtLoad(program.body, new Set(), handed);
  const imports = module.staticImports.map(({ moduleRequest, entries }) => ({
    ...asked(moduleRequest),
    climbs: moduleRequest.value.startsWith('../../'),
    value: !entries.length || entries.some((entry) => !entry.isType),
    atLoad: entries.some((entry) => !entry.isType && names.has(entry.localName.value)),
    functions: entries.flatMap(({ localName, importName }) =>
      handed.flatMap(([name, member]) =>
        name === localName.value ? [member ?? importName.name ?? 'default'] : [],
      ),
    ),
  }));
  for (const { entries } of module.staticExports) {
    for (const { moduleRequest, isType } of entries) {
      if (moduleRequest) imports.push({ ...asked(moduleRequest), value: !isType, atLoad: false });
    }
  }
  for (const { moduleRequest } of module.dynamicImports) {
    const { start, end } = moduleRequest;
    const value = /^(['"`])([^'"`$]+)\1$/.exec(text.slice(start, end))?.[2];
    if (value) imports.push({ ...asked({ value, start }), value: false, atLoad: false });
  }
  for (const target of eagerGlobs(program.body, file, files))
    imports.push({ target, line: lineOf(text.indexOf('import.meta.glob')), value: true, atLoad: false });
  return imports;
}

/** The shortest way from one module to another along imports of values. */
function way(graph, from, to) {
  const before = new Map([[from, null]]);
  for (const file of before.keys()) {
    if (file === to) {
      const steps = [];
      for (let step = to; step; step = before.get(step)) steps.unshift(step);
      return steps;
    }
    for (const { target, value } of graph.get(file) ?? []) {
      if (value && !before.has(target)) before.set(target, file);
    }
  }
}

const isOwn = (layer, target) => !layer || inside(target, layer);

/** What only other files may import, or only in another way. */
function* forbidden(file, { target, climbs }, files) {
  const layer = layerOf(file);
  const bOurs = files.has(target);
  if (climbs && bOurs) yield `imports #${target.replace('.ts', '')} by climbing`;
  if (libraries.some((name) => inside(target, name))) {
    if (!inside(file, drawing)) yield `only ${drawing} may import ${target}`;
  } else if (inside(target, drawing) && !mayDraw.some((place) => inside(file, place))) {
    yield `may not import ${target}; only ${mayDraw.join(', ')} may`;
  } else if (bOurs && !isOwn(layer, target) && !below[layer].some((place) => inside(target, place))) {
    yield `${layer} may not import ${target}`;
  }
}

/** Imports that lead back to their file, where that does harm. */
function* circles(file, { target, value, atLoad, functions = [] }, graph, sources) {
  const layer = layerOf(file);
  const isFunction = (name) => new RegExp(`\\bexport (async )?function ${name}\\b`).test(sources[target]);
  const bUsed = atLoad || functions.some((name) => !isFunction(name));
  const bOuter = value && !isOwn(layer, target) && layer.startsWith(`${layerOf(target)}/`);
  const back = (bUsed || bOuter) && way(graph, target, file);
  if (back && bOuter) yield `${layer} may not stand in a circle: ${back.join(' > ')}`;
  if (back && bUsed) yield `uses ${target} while loading, which imports it in turn: ${back.join(' > ')}`;
}

/** `sources` maps file names below src to their text; the answer lists what is wrong, with its line. */
export function check(sources) {
  const files = new Set(Object.keys(sources));
  const graph = new Map(Object.entries(sources).map(([file, text]) => [file, read(file, text, files)]));
  const faults = new Set();
  for (const [file, imports] of graph)
    for (const one of imports)
      for (const fault of [...forbidden(file, one, files), ...circles(file, one, graph, sources)])
        faults.add(`src/${file}:${one.line}: ${fault}`);
  return [...faults];
}

if (import.meta.url === pathToFileURL(process.argv[1]).href) {
  const root = path.resolve(import.meta.dirname, '../src');
  const names = readdirSync(root, { recursive: true }).filter((name) => /(?<!\.d)\.ts$/.test(name));
  const sources = names.map((name) => [
    name.replaceAll('\\', '/'),
    readFileSync(path.join(root, name), 'utf8'),
  ]);
  const faults = check(Object.fromEntries(sources));
  for (const fault of faults) console.error(fault);
  process.exitCode = faults.length ? 1 : 0;
}
