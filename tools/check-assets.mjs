// Compares the assets and nodes that code, tables and prefabs ask for with what the content build has made.
import { readdirSync, readFileSync } from 'node:fs';
import path from 'node:path';
import { pathToFileURL } from 'node:url';
import { parseSync } from 'vite';
import { readAsset } from './content/lib/bundle.mjs';
import buildWhatChanged from './content/lib/current.mjs';
import { readTables } from './content/lib/tables.mjs';

const PATH = /^(?:2d|3d|em|view|cfg|part|skeleton|clip|particle|sound|music|model)\/[\w\-./]*[\w-]$/;
const PREFIX = /^(?:2d|3d|em|view|cfg|part|skeleton|clip|particle|sound|music|model)\//;
const KINDS = [
  [/^2d\/animation\//, 'clip'],
  [/^2d\//, 'frame'],
  [/^(view|3d)\//, 'prefab'],
  [/^em\/material\//, 'material'],
  [/^(em\/)?particle\//, 'particle'],
  [/^em\//, 'prefab'],
  [/^cfg\//, 'json'],
  [/^(sound|music)\//, 'audio'],
  [/^(part|skeleton)\//, 'skeleton'],
  [/^clip\//, 'clip'],
  [/^model\//, 'model'],
];
/** Columns whose path says nothing about its kind. */
const COLUMNS = {
  'spine_db.jsonFileName': 'skeleton',
  'anim_node_db.prefabFileName': 'prefab',
  'animation3d_db.prefabFolderName': 'prefab',
  'particle_db.filename': 'particle',
};
/** Binding adds what a node lacks, but these are nothing without their settings. CC_labelTitle is bound as a Label. */
const MADE_BY_PREFAB = {
  label: 'Label',
  editbox: 'EditBox',
  progress: 'ProgressBar',
  slider: 'Slider',
  scroll: 'ScrollView',
  toggle: 'ToggleButton',
};

const NAMED = new RegExp(`^CC_(${Object.keys(MADE_BY_PREFAB).join('|')})\\w*$`);

const bare = (name) => name.replace(/\.\w+$/, '');
const kindOf = (name) => KINDS.find(([start]) => start.test(name))[1];

// ---- what code asks for ----

const lineOf = (text, at) => text.slice(0, at).split('\n').length;

function* nodes(tree) {
  if (Array.isArray(tree)) for (const item of tree) yield* nodes(item);
  if (!tree?.type) return;
  yield tree;
  for (const [part, value] of Object.entries(tree))
    if (part !== 'parent' && typeof value === 'object') yield* nodes(value);
}

/**
 * The views of a module with their methods, and what `withPrefab(Base, prefab, own)` says of them. `shared` are nodes that
 * several views bind, by the name of their constant.
 */
function readCode(file, text) {
  const { program, errors } = parseSync(file, text);
  if (errors.length) throw Error(`${file}: ${errors[0].message}`);
  const paths = [];
  const views = [];
  const shared = [];
  const placeOf = ({ start }) => `${file}:${lineOf(text, start)}`;
  const constants = {};
  /** 'dialog/vA', or `dialog/${NAME}` */
  const readText = ({ value, quasis, expressions }) =>
    value ?? quasis?.map((part, i) => part.value.cooked + (constants[expressions[i]?.name] ?? '')).join('');
  const boundIn = (list) =>
    (list?.properties ?? []).map((n) => {
      if (n.type === 'SpreadElement') return { shared: n.argument.name };
      const [first, second = first] = n.value.elements ?? [n.value];
      return {
        node: n.key.name ?? n.key.value,
        component: first.name,
        handler: second.value,
        place: placeOf(n),
      };
    });
  for (const node of nodes(program.body)) {
    if (node.type === 'VariableDeclarator' && node.init?.type === 'Literal')
      constants[node.id.name] = node.init.value;
    const constant = node.type === 'VariableDeclarator' && (node.init?.expression ?? node.init);
    if (constant?.type === 'ObjectExpression' && constant.properties[0]?.key?.name?.startsWith('CC_'))
      shared.push([node.id.name, boundIn(constant)]);
    if (node.type === 'Literal' && PATH.test(node.value))
      paths.push({ path: node.value, place: placeOf(node) });
    if (
      node.type === 'TemplateLiteral' &&
      node.expressions.length &&
      PREFIX.test(node.quasis[0].value.cooked)
    ) {
      paths.push({ start: node.quasis[0].value.cooked, place: placeOf(node) });
    }
    if (!/^Class(Declaration|Expression)$/.test(node.type)) continue;
    const { superClass } = node;
    const view = { name: node.id?.name, base: superClass?.name, place: placeOf(node), own: [] };
    view.methods = node.body.body.map((m) => ({ name: m.key?.name, place: placeOf(m) }));
    view.calls = [...text.slice(node.start, node.end).matchAll(/\bthis\.(onTouch\w+)/g)].map(
      ([, name]) => name,
    );
    view.bAbstract = node.abstract;
    if (superClass?.callee?.name === 'withPrefab') {
      const [base, prefab, own] = superClass.arguments;
      view.base = base.name;
      view.resource = readText(prefab);
      view.own = boundIn(own);
    }
    views.push(view);
  }
  return { paths, views, shared };
}

// ---- what data asks for ----

function* texts(value) {
  if (typeof value === 'string') yield value;
  else if (value && typeof value === 'object') for (const item of Object.values(value)) yield* texts(item);
}

function tablePaths(tables) {
  return Object.entries(tables).flatMap(([table, { types, fields, values }]) =>
    values.flatMap((row, r) =>
      row.flatMap((cell, i) => {
        const place = `content/cfg/${table}.tsv:${r + 3}`;
        const kind = COLUMNS[`${table}.${fields[i]}`];
        if (kind) return cell ? [{ path: cell, kind, place }] : [];
        const found = /[AO]/.test(types[i]) && cell ? [...texts(JSON.parse(cell))] : [cell];
        return found.filter((text) => PATH.test(text)).map((text) => ({ path: text, place }));
      }),
    ),
  );
}

const prefabPaths = (prefabs) =>
  Object.entries(prefabs).flatMap(([name, prefab]) =>
    [...texts(prefab)].flatMap((text) => {
      const [, kind, asset] =
        /^(frame|prefab|clip|material|audio|skeleton|particle|model|json):(.+)$/.exec(text) ?? [];
      return kind ? [{ path: asset, kind, place: `content/prefabs/${name.slice(5)}.ts` }] : [];
    }),
  );

function nodesOf(prefab, found = new Map()) {
  if (prefab.name && !found.has(prefab.name))
    found.set(
      prefab.name,
      (prefab.components ?? []).map((c) => c.type),
    );
  for (const child of prefab.children ?? []) nodesOf(child, found);
  return found;
}

// ---- the comparison ----

/** onTouchButtonA hears CC_buttonA. */
const buttonOf = (handler) => `CC_${handler[7].toLowerCase()}${handler.slice(8)}`;

/** What doesn't fit between a view, given with its bases, and its prefab. */
function* misfits(line, prefab) {
  const tree = nodesOf(prefab);
  const own = new Map(line.flatMap((one) => one.own.map((bound) => [bound.node, bound])).reverse());
  for (const [node, components] of tree) {
    const { component = MADE_BY_PREFAB[NAMED.exec(node)?.[1]], place } = own.get(node) ?? {};
    if (Object.values(MADE_BY_PREFAB).includes(component) && !components.includes(component))
      yield { node, place };
  }
  const methods = line.flatMap((one) => one.methods);
  for (const { node, handler, place } of own.values()) {
    if (!tree.has(node)) yield { node, place };
    if (handler && !methods.some((method) => method.name === handler)) yield { handler, place };
  }
  const called = new Set([...own.values()].map(({ handler }) => handler));
  for (const { calls } of line) for (const name of calls) called.add(name);
  for (const { name, place } of methods) {
    // a dialog need not have the buttons that the framework would hear
    const bButton = /^onTouch(Button|Toggle)/.test(name) && !place.startsWith('src/zuframework/');
    if (bButton && !called.has(name) && !tree.has(buttonOf(name))) yield { node: buttonOf(name), place };
  }
}

/** `sources`: text by file name; `list`: assets.json; `prefabs`: data by path. */
export function check({ sources = {}, list, prefabs = {}, tables = {} }) {
  const existing = new Set([
    ...Object.keys(list.frames).map((name) => `frame:${name}`),
    ...Object.keys(list.files),
  ]);
  const byPath = new Set([...existing].map((key) => key.slice(key.indexOf(':') + 1)));
  const has = (kind, name) =>
    [name, bare(name)].some((one) => (kind ? existing.has(`${kind}:${one}`) : byPath.has(one)));

  const code = Object.entries(sources).map(([file, text]) => readCode(file, text));
  const missing = new Map();
  const miss = (key, place) => missing.set(key, [...(missing.get(key) ?? []), place]);
  for (const { path: name, start, kind, place } of [
    ...code.flatMap((c) => c.paths),
    ...tablePaths(tables),
    ...prefabPaths(prefabs),
  ]) {
    if (start !== undefined) {
      if (![...byPath].some((one) => one.startsWith(start))) miss(`${kindOf(start)}:${start}*`, place);
    } else if (!has(kind, name)) miss(`${kind ?? kindOf(name)}:${bare(name)}`, place);
  }
  const shared = new Map(code.flatMap((c) => c.shared));
  const views = code.flatMap((c) => c.views);
  for (const view of views)
    view.own = view.own.flatMap((bound) => (bound.shared ? shared.get(bound.shared) : bound));
  for (const { resource, place } of views)
    if (resource && !has('prefab', `view/${resource}`)) miss(`prefab:view/${resource}`, place);
  const byName = new Map(views.filter((view) => view.name).map((view) => [view.name, view]));
  for (const view of views) {
    const line = [];
    for (let one = view; one && !line.includes(one); one = byName.get(one.base)) line.push(one);
    const name = `view/${line.find((one) => one.resource)?.resource}`;
    // what an abstract one lacks its heirs may have
    if (view.bAbstract || !prefabs[name]) continue;
    for (const { node, handler, place = view.place } of misfits(line, prefabs[name]))
      miss(node ? `node:${name}#${node}` : `method:${view.name}#${handler}`, place);
  }

  return [...missing].map(([key, places]) => {
    const others = new Set(places).size - 1;
    return `${places[0]}: there is no ${key}${others ? `, which ${others} other places want too` : ''}`;
  });
}

function read(root) {
  const built = path.join(root, 'build/content');
  const list = JSON.parse(readFileSync(path.join(built, 'assets.json'), 'utf8'));
  const names = readdirSync(path.join(root, 'src'), { recursive: true }).map(
    (name) => `src/${name.replaceAll('\\', '/')}`,
  );
  const wanted = names.filter((name) => /(?<!\.d|\.test)\.ts$/.test(name));
  const prefabs = Object.keys(list.files).filter((key) => key.startsWith('prefab:view/'));
  return {
    list,
    sources: Object.fromEntries(wanted.map((name) => [name, readFileSync(path.join(root, name), 'utf8')])),
    prefabs: Object.fromEntries(
      prefabs.map((key) => [key.slice(7), JSON.parse(readAsset(built, list.files[key]))]),
    ),
  };
}

if (import.meta.url === pathToFileURL(process.argv[1]).href) {
  const root = path.resolve(import.meta.dirname, '..');
  buildWhatChanged();
  const faults = check({ ...read(root), tables: readTables(path.join(root, 'content')) });
  for (const fault of faults) console.error(fault);
  process.exitCode = faults.length ? 1 : 0;
}
