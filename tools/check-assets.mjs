// Compares the assets and nodes that code, tables and prefabs ask for with what the content build has made.
import { readdirSync, readFileSync } from 'node:fs';
import path from 'node:path';
import { pathToFileURL } from 'node:url';
import { parseSync } from 'vite';
import { readAsset } from './content/lib/bundle.mjs';
import buildWhatChanged from './content/lib/current.mjs';
import { readTables } from './content/lib/tables.mjs';

/**
 * A whole path. It can't end in a slash or dot, so the '2d/icon/' of a concatenation is not taken
 * for an asset.
 */
const PATH = /^(?:2d|3d|em|view|cfg|part|skeleton|clip|particle|sound|music|model)\/[\w\-./]*[\w-]$/;
const PREFIX = /^(?:2d|3d|em|view|cfg|part|skeleton|clip|particle|sound|music|model)\//;
/**
 * The first match wins, so em/material/ and em/particle/ must stand before em/, and 2d/animation/
 * before 2d/. A folder added to PATH and PREFIX needs an entry here too, or `kindOf` throws on it.
 */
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

/**
 * Drops an extension: 'sound/a.mp3' becomes 'sound/a'.
 */
const bare = (name) => name.replace(/\.\w+$/, '');
const kindOf = (name) => KINDS.find(([start]) => start.test(name))[1];

// ---- what code asks for ----

const lineOf = (text, at) => text.slice(0, at).split('\n').length;

/**
 * Walks the syntax tree depth first, parents before children. 'parent' is skipped because
 * following it would lead back up without end; null and objects without a type end the walk.
 */
function* nodes(tree) {
  if (Array.isArray(tree)) for (const item of tree) yield* nodes(item);
  if (!tree?.type) return;
  yield tree;
  for (const [part, value] of Object.entries(tree))
    if (part !== 'parent' && typeof value === 'object') yield* nodes(value);
}

/** What a module asks for. `shared` are nodes that several views bind, by the name of their constant. */
function readCode(file, text) {
  const { program, errors } = parseSync(file, text);
  if (errors.length) throw Error(`${file}: ${errors[0].message}`);
  const all = [...nodes(program.body)];
  const placeOf = ({ start }) => `${file}:${lineOf(text, start)}`;
  // `expression` unwraps `{...} as const`, so that the object or string inside is seen.
  const constants = all
    .filter(({ type }) => type === 'VariableDeclarator')
    .map(({ id, init }) => [id.name, init?.expression ?? init]);
  const strings = Object.fromEntries(constants.map(([name, value]) => [name, value?.value]));
  // A constant counts as shared when its first key starts with CC_; one that opens with a spread
  // does not.
  return {
    paths: all.flatMap((node) => {
      const found = pathIn(node);
      return found ? [{ ...found, place: placeOf(node) }] : [];
    }),
    shared: constants
      .filter(([, value]) => value?.properties?.[0]?.key?.name?.startsWith('CC_'))
      .map(([name, value]) => [name, boundIn(value, placeOf)]),
    views: all
      .filter(({ type }) => /^Class(Declaration|Expression)$/.test(type))
      .map((node) => viewOf(node, text, strings, placeOf)),
  };
}

/** Of a path that is put together only the start is known. */
function pathIn({ type, value, quasis, expressions }) {
  // `2d/icon/${id}` gives the start '2d/icon/'. A template that opens with an expression has an
  // empty start and gives null.
  if (type === 'Literal') return PATH.test(value) ? { path: value } : null;
  const start = type === 'TemplateLiteral' && expressions.length ? quasis[0].value.cooked : '';
  return PREFIX.test(start) ? { start } : null;
}

/** { CC_nodeA: Widget, CC_nodeB: [Widget, 'onTouchB'], ...SHARED } */
const boundIn = (list, placeOf) =>
  (list?.properties ?? []).map((n) => {
    // Only the constant's name is kept, as it may come from another module; `check` puts the nodes
    // in its place.
    if (n.type === 'SpreadElement') return { shared: n.argument.name };
    // A lone entry serves as both: for Widget only `name` is set, so there is no handler; for
    // 'onTouchB' only `value` is, so there is no component.
    const [first, second = first] = n.value.elements ?? [n.value];
    return {
      node: n.key.name ?? n.key.value,
      component: first.name,
      handler: second.value,
      place: placeOf(n),
    };
  });

/** A class with its methods, and what `withPrefab(Base, prefab, own)` says of it. */
function viewOf(node, text, strings, placeOf) {
  const { id, superClass, abstract, body, start, end } = node;
  // A class that extends another directly has a base but no prefab of its own; `missingNodes` then
  // looks for one among its bases.
  const [base, prefab, own] = superClass?.callee?.name === 'withPrefab' ? superClass.arguments : [superClass];
  // Searches the source text, so a handler that is merely mentioned as this.onTouchA counts as
  // used.
  const calls = text.slice(start, end).matchAll(/\bthis\.(onTouch\w+)/g);
  return {
    name: id?.name,
    base: base?.name,
    resource: prefab && textOf(prefab, strings),
    own: boundIn(own, placeOf),
    methods: body.body.map((m) => ({ name: m.key?.name, place: placeOf(m) })),
    calls: [...calls].map(([, name]) => name),
    bAbstract: abstract,
    place: placeOf(node),
  };
}

/** 'dialog/vA', or `dialog/${NAME}` */
const textOf = ({ value, quasis, expressions }, strings) =>
  value ?? quasis?.map((part, i) => part.value.cooked + (strings[expressions[i]?.name] ?? '')).join('');

// ---- what data asks for ----

function* texts(value) {
  // Yields the strings at any depth of parsed JSON; keys are not looked at.
  if (typeof value === 'string') yield value;
  else if (value && typeof value === 'object') for (const item of Object.values(value)) yield* texts(item);
}

function tablePaths(tables) {
  return Object.entries(tables).flatMap(([table, { types, fields, values }]) =>
    values.flatMap((row, r) =>
      row.flatMap((cell, i) => {
        const place = `content/cfg/${table}.tsv:${r + 3}`;
        // A column listed in COLUMNS is taken as it stands, even if its text doesn't look like a
        // path; other cells must match PATH.
        const kind = COLUMNS[`${table}.${fields[i]}`];
        if (kind) return cell ? [{ path: cell, kind, place }] : [];
        // Cells of types with A or O hold JSON; an empty one is not parsed, as JSON.parse would
        // throw.
        const found = /[AO]/.test(types[i]) && cell ? [...texts(JSON.parse(cell))] : [cell];
        return found.filter((text) => PATH.test(text)).map((text) => ({ path: text, place }));
      }),
    ),
  );
}

const prefabPaths = (prefabs) =>
  Object.entries(prefabs).flatMap(([name, prefab]) =>
    [...texts(prefab)].flatMap((text) => {
      // 'frame:2d/a' gives the kind 'frame' and the asset '2d/a'; other strings leave `kind`
      // undefined and are skipped.
      const [, kind, asset] =
        /^(frame|prefab|clip|material|audio|skeleton|particle|model|json):(.+)$/.exec(text) ?? [];
      return kind ? [{ path: asset, kind, place: `content/prefabs/${name.slice(5)}.ts` }] : [];
    }),
  );

/**
 * Maps node names to component types. Where a name occurs twice, the first in depth-first order
 * stands.
 */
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
  // `line` runs from the view to its furthest base. Reversed, the view's own entries are set last
  // and so override those its bases have for the same node.
  const own = new Map(line.flatMap((one) => one.own.map((bound) => [bound.node, bound])).reverse());
  for (const [node, components] of tree) {
    // A node that is bound without a component, or not at all, is judged by its name:
    // CC_labelTitle must have a Label.
    const { component = MADE_BY_PREFAB[NAMED.exec(node)?.[1]], place } = own.get(node) ?? {};
    if (Object.values(MADE_BY_PREFAB).includes(component) && !components.includes(component))
      yield { node, place };
  }
  // A handler may be inherited, so methods of the whole line count.
  const methods = line.flatMap((one) => one.methods);
  for (const { node, handler, place } of own.values()) {
    if (!tree.has(node)) yield { node, place };
    if (handler && !methods.some((method) => method.name === handler)) yield { handler, place };
  }
  // A touch method is in use if a binding names it, the code calls it or its button exists:
  // onTouchButtonClose needs CC_buttonClose only when the first two fail.
  const called = new Set([...own.values()].map(({ handler }) => handler));
  for (const { calls } of line) for (const name of calls) called.add(name);
  for (const { name, place } of methods) {
    // a dialog need not have the buttons that the framework would hear
    const bButton = /^onTouch(Button|Toggle)/.test(name) && !place.startsWith('src/zuframework/');
    if (bButton && !called.has(name) && !tree.has(buttonOf(name))) yield { node: buttonOf(name), place };
  }
}

function* missingAssets(asked, list) {
  const existing = new Set([
    ...Object.keys(list.frames).map((name) => `frame:${name}`),
    ...Object.keys(list.files),
  ]);
  // Paths without their kind, for askers that don't know it: any asset at that path will do for
  // them.
  const byPath = new Set([...existing].map((key) => key.slice(key.indexOf(':') + 1)));
  const has = (kind, name) =>
    [name, bare(name)].some((one) => (kind ? existing.has(`${kind}:${one}`) : byPath.has(one)));
  for (const { path: name, start, kind, place } of asked)
    if (start !== undefined) {
      // Of a path known only by its start, one asset that begins with it is enough.
      if (![...byPath].some((one) => one.startsWith(start))) yield [`${kindOf(start)}:${start}*`, place];
    } else if (!has(kind, name)) yield [`${kind ?? kindOf(name)}:${bare(name)}`, place];
}

function* missingNodes(views, prefabs) {
  const byName = new Map(views.filter((view) => view.name).map((view) => [view.name, view]));
  for (const view of views) {
    const line = [];
    // Bases are found by class name across all files; the `includes` test stops a circle of names.
    for (let one = view; one && !line.includes(one); one = byName.get(one.base)) line.push(one);
    // The nearest class with a prefab decides. If that prefab wasn't built, the view is skipped
    // here, and `screens` in `check` reports it as a missing asset.
    const name = `view/${line.find((one) => one.resource)?.resource}`;
    // what an abstract one lacks its heirs may have
    if (view.bAbstract || !prefabs[name]) continue;
    for (const { node, handler, place = view.place } of misfits(line, prefabs[name]))
      yield [node ? `node:${name}#${node}` : `method:${view.name}#${handler}`, place];
  }
}

/** `sources`: text by file name; `list`: assets.json; `prefabs`: data by path. */
export function check({ sources = {}, list, prefabs = {}, tables = {} }) {
  const code = Object.entries(sources).map(([file, text]) => readCode(file, text));
  // Gathered from all files before any view is completed, since lists are matched by name alone.
  const shared = new Map(code.flatMap((c) => c.shared));
  const views = code
    .flatMap((c) => c.views)
    .map((view) => ({
      ...view,
      own: view.own.flatMap((one) => (one.shared ? shared.get(one.shared) : one)),
    }));
  const screens = views
    .filter(({ resource }) => resource)
    .map(({ resource, place }) => ({ path: `view/${resource}`, kind: 'prefab', place }));
  const asked = [...code.flatMap((c) => c.paths), ...tablePaths(tables), ...prefabPaths(prefabs), ...screens];

  // Groups places by what is missing, so each thing is reported once. For places a, a and b the
  // message names a and counts 1 other.
  const missing = new Map();
  for (const [key, place] of [...missingAssets(asked, list), ...missingNodes(views, prefabs)])
    missing.set(key, [...(missing.get(key) ?? []), place]);
  return [...missing].map(([key, places]) => {
    const others = new Set(places).size - 1;
    return `${places[0]}: there is no ${key}${others ? `, which ${others} other places want too` : ''}`;
  });
}

function read(root) {
  const built = path.join(root, 'build/content');
  const list = JSON.parse(readFileSync(path.join(built, 'assets.json'), 'utf8'));
  // Forward slashes on Windows too, because `misfits` compares places with 'src/zuframework/'.
  const names = readdirSync(path.join(root, 'src'), { recursive: true }).map(
    (name) => `src/${name.replaceAll('\\', '/')}`,
  );
  // Leaves out .d.ts and .test.ts files.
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

// Runs only when started as a program, so importing `check` builds and reads nothing.
if (import.meta.url === pathToFileURL(process.argv[1]).href) {
  const root = path.resolve(import.meta.dirname, '..');
  // Must come before `read`, which takes the asset list and prefabs from build/content.
  buildWhatChanged();
  const faults = check({ ...read(root), tables: readTables(path.join(root, 'content')) });
  for (const fault of faults) console.error(fault);
  process.exitCode = faults.length ? 1 : 0;
}
