// The tables of the wardrobe, made from the catalogues of the doll, so that art and table can't drift apart.
import fs from 'node:fs';
import path from 'node:path';
import { loadPart } from '../../../content/doll/doll.mjs';
import { readJson } from './files.mjs';

const SKELETON = 2;

/** A list shows three tags and no scores, so what it shows has to be what counts. */
const MOST_TAGS = 3;
const tagFault = (tags = {}) => {
  const scores = Object.values(tags);
  if (scores.length > MOST_TAGS) return `has more than ${MOST_TAGS} tags`;
  return Math.max(...scores) - Math.min(...scores) > 1 ? 'has tags more than 1 below the first' : '';
};

/** All parts of the catalogues by "type/file", in the order of their ids; all faults are reported together. */
export function readParts(content) {
  const folder = path.join(content, 'doll/parts');
  const faults = [];
  const owners = new Map();
  const parts = fs.readdirSync(folder).flatMap((type) => {
    const drawn = new Set(fs.readdirSync(path.join(folder, type)).filter((name) => name.endsWith('.svg')));
    const listed = readJson(folder, type, 'catalogue.json').map((part) => ({
      ...part,
      type,
      path: `${type}/${part.file}`,
    }));
    for (const { id, file, tags, path: name } of listed) {
      const fault = tagFault(tags);
      if (fault) faults.push(`${name} ${fault}`);
      if (!Number.isInteger(id) || id <= 0) faults.push(`${name} has no id`);
      else if (owners.has(id)) faults.push(`${name} has the id ${id} of ${owners.get(id)}`);
      else owners.set(id, name);
      if (!drawn.delete(`${file}.svg`)) faults.push(`${name} is listed twice or not drawn`);
    }
    for (const file of drawn) faults.push(`${type}/${path.parse(file).name} is not in the catalogue`);
    return listed;
  });
  if (faults.length) throw Error(`content/doll/parts\n  ${faults.join('\n  ')}`);
  return new Map(parts.sort((a, b) => a.id - b.id).map((part) => [part.path, part]));
}

const text = (value) =>
  value === undefined || value === null ? '' : typeof value === 'object' ? JSON.stringify(value) : `${value}`;

function addColumn(table, name, type) {
  table.fields.push(name);
  table.types.push(type);
  for (const row of table.values) row.push('');
}

/** Adds rows, given as objects. */
export function addRows(tables, name, rows) {
  const { fields, values } = tables[name];
  for (const row of rows) {
    const other = Object.keys(row).find((field) => !fields.includes(field));
    if (other) throw Error(`content/cfg/${name}.tsv has no column "${other}"`);
    values.push(fields.map((field) => text(row[field])));
  }
}

const rowsOf = ({ fields, values }) =>
  values.map((row) => Object.fromEntries(fields.map((name, i) => [name, row[i]])));

const found = (list, test, what) => {
  const one = list.find(test);
  if (!one) throw Error(`content/doll/${what}`);
  return one;
};

/** How a part is won: as it says itself, or by where it is found. */
function ways(content, { got, shopTypes }) {
  const stages = readJson(content, 'stages/stages.json').flatMap((chapter) => chapter.stages);
  return ({ path: name, type, merge, own, way }) => {
    const stage = stages.find(({ reward }) => reward === name);
    const key =
      way ??
      ((own && 'own') ||
        (merge && 'merge') ||
        (stage && 'stage') ||
        (shopTypes.includes(type) ? 'shop' : 'gift'));
    const { desc, view } = found(
      [got[key]],
      Boolean,
      `trade.json: there is no way "${key}", which ${name} names`,
    );
    return { gotDesc: desc.replace('%s', stage?.name), gotJumpViewName: view, bSold: key === 'shop' };
  };
}

/** Fills the tables of parts, suits and skeletons. `isDrawn(path)`: there is such a skeleton. */
export function addWardrobe(tables, content, isDrawn) {
  const parts = readParts(content);
  const rig = readJson(content, 'doll/rig.json');
  const trade = readJson(content, 'doll/trade.json');
  const skeletons = new Map();
  const lookOf = looks(rig, isDrawn, skeletons);
  const wayTo = ways(content, trade);

  addOrders(tables.cosmetic_part_type_db, rig);
  const rowOf = partRows(tables, trade);
  const rows = [...parts.values()].map((part) => ({ ...rowOf(part), ...lookOf(part), ...wayTo(part) }));
  addParts(tables, rows);
  addSkeletons(tables, skeletons, Object.keys(rig.moves));
  addGoods(tables, rows, trade);
  addSuits(tables, content, parts, trade.suitRewardItemId);
}

/** The layers of a type of clothes, and where each lies among all that she consists of. */
const placesOf = (art, rig) =>
  rig.order.flatMap((name, order) => {
    const [type, layer] = name.split('/');
    return type === art ? [{ layer, order }] : [];
  });

function addOrders({ fields, types, values }, rig) {
  const art = fields.indexOf('art');
  fields.push('orders');
  types.push('A');
  for (const row of values) row.push(text(placesOf(row[art], rig).map(({ order }) => order)));
}

/** What a part shows in each layer. The skeletons of all parts are noted in `skeletons`, their files by id. */
function looks(rig, isDrawn, skeletons) {
  const resource = ({ id, path: art }, layer) => {
    const file = `part/${art}/${layer}`;
    if (!isDrawn(file)) return [0, ''];
    skeletons.set(`${id}_${layer}`, file);
    return [SKELETON, `${id}_${layer}`];
  };
  /** A further look for each hand that may hold something. */
  const holding = (part, layers) => {
    const hands = layers.filter((layer) => rig.hands.includes(`${part.type}/${layer}`));
    if (!hands.length) return undefined;
    return Object.values(rig.grips).map((grip) =>
      layers.map((layer) =>
        resource(part, hands.includes(layer) && isDrawn(`part/${part.path}/${grip}`) ? grip : layer),
      ),
    );
  };
  /** Which of these looks the hands have while they hold this part. */
  const gripFor = ({ type, path: art }) => {
    const held = type === 'handdeco' ? loadPart(art).groups.map(({ bone }) => bone) : [];
    return held.length ? 1 + Object.keys(rig.grips).findIndex((bone) => held.includes(bone)) : undefined;
  };
  return (part) => {
    const layers = placesOf(part.type, rig).map(({ layer }) => layer);
    return {
      resources: layers.map((layer) => resource(part, layer)),
      extraResources: holding(part, layers),
      grip: gripFor(part),
    };
  };
}

/** What a part is, scores and is worth. */
function partRows(tables, { sell }) {
  const types = rowsOf(tables.cosmetic_part_type_db);
  const tags = rowsOf(tables.cosmetic_subject_tag_db);
  return ({ id, name, desc, level, merge, own, type, path: art, tags: scores }) => ({
    id,
    name,
    desc,
    icon: `2d/part/${art}`,
    type: found(types, (t) => t.art === type, `parts/${type} belongs to no row of cosmetic_part_type_db`).id,
    level,
    // a board begins with its first item, so nobody merges that
    bDefaultOwn: !!own || merge === 1,
    sellItemId: sell.itemId,
    sellItemAmount: sell.byLevel[level],
    ...Object.fromEntries(
      Object.entries(scores).map(([tag, score]) => [
        found(tags, (t) => t.name === tag, `parts/${art}: there is no tag ${tag}`).id,
        score,
      ]),
    ),
  });
}

function addParts(tables, rows) {
  for (const { id } of rowsOf(tables.cosmetic_subject_tag_db)) addColumn(tables.cosmetic_part_db, id, 'I');
  addRows(
    tables,
    'cosmetic_part_db',
    rows.map(({ bSold, ...row }) => row),
  );
}

function addSkeletons(tables, skeletons, movements) {
  for (const name of movements)
    if (!tables.spine_db.fields.includes(name)) addColumn(tables.spine_db, name, 'S');
  const named = Object.fromEntries(movements.map((name) => [name, name]));
  const rows = [...skeletons].map(([id, jsonFileName]) => ({ ...named, id, jsonFileName, bMix: true }));
  addRows(tables, 'spine_db', rows);
}

/** The clothes that the shop sells; a part is its own good. */
function addGoods(tables, rows, { buy }) {
  const goods = rows
    .filter(({ bSold }) => bSold)
    .map(({ id, name, type, level }) => ({
      id,
      name,
      category: type,
      order: level,
      priceUnit: buy.itemId,
      price: buy.byLevel[level],
      items: [[id, 1]],
      rebuyCheckIds: [id],
      rebuyCheckMode: 1,
    }));
  addRows(tables, 'shop_template_db', goods);
}

function addSuits(tables, content, parts, rewardItemId) {
  const categories = rowsOf(tables.suit_category_db);
  const idOf = (name) => found([parts.get(name)], Boolean, `suits.json: there is no ${name}`).id;
  const suits = readJson(content, 'doll/suits.json').map(
    ({ id, name, desc, category, parts: list, diamonds }) => ({
      id,
      name,
      desc,
      category: found(categories, (c) => c.name === category, `suits.json: there is no category ${category}`)
        .id,
      displayIds: list.map(idOf),
      rewardItemId,
      rewardItemAmount: diamonds,
    }),
  );
  if (new Set(suits.map(({ id }) => id)).size < suits.length || suits.some(({ id }) => !Number.isInteger(id)))
    throw Error('content/doll/suits.json: each suit needs an id of its own');
  const inTown = new Set(tables.game_suit_adddition_db.values.map(([id]) => id));
  for (const { id, name } of suits)
    if (!inTown.has(`${id}`))
      throw Error(`content/cfg/game_suit_adddition_db.tsv: ${name} needs a row ${id}`);
  addRows(tables, 'suit_db', suits);
}
