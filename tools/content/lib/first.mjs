// What the player sees first. Its icons and characters have their own files, so that the start waits for nothing else.
import fs from 'node:fs';
import path from 'node:path';
import { readJson } from './files.mjs';

/** Names the prefabs that are made ready before or beside the main screen, and others that come when all is quiet. */
const START_UP = '../src/game/view/dialog/core/startUpTasks.ts';
const LOADING_PREFAB = 'dialog/vLoadingDialog';
/** What they and the loading screen show at once. */
const OTHERS = [
  LOADING_PREFAB,
  'node/vCommonTitleBar',
  'node/vCommonTitleBarRmbGold',
  // it says so when a later screen does not come
  'node/vMsgTip',
];
/** Also the way of a new player: the age notice, the quests, her first stage, what it brings, the merge board. */
const NEXT = [
  'dialog/vAgeTipDialog',
  'dialog/vSettingDialog',
  'dialog/vDailyQuestDialog',
  'node/vDailyQuestListItem',
  'dialog/vPreviewDialog',
  'dialog/vStoryDialog',
  'dialog/vRoomDialog',
  'dialog/vResultDialog',
  'dialog/vGotItemDialog',
  'dialog/vGotCoinDialog',
  'dialog/vPromptBuyMergeLevelDialog',
  'dialog/vPromptDialog',
];

/** The start-up makes these ready, too. */
const OTHER_ASSETS = [
  'prefab:view/scene/main',
  'clip:2d/animation/defaultDialogOpen',
  'clip:2d/animation/defaultDialogClose',
  'skeleton:skeleton/guide-hand',
  'skeleton:skeleton/hud-balloons',
  'skeleton:skeleton/hud-lamps',
  // the first helper, and what glows on the doors
  'skeleton:skeleton/gugu',
  'particle:particle/twinkle',
  'prefab:view/effect/card-glow',
];
const OTHER_PICTURES = ['2d/sticker/hand', '2d/icon/icon_rmb_hd'];
/** What tables and code put on the next ones. */
const NEXT_PICTURES = [
  '2d/icon/auto-merge',
  '2d/icon/icon_item_level',
  '2d/icon/music-box',
  '2d/sticker/love-letter',
  '2d/sticker/甜美',
];
/** With the icons of the dressing room's lists. */
const KINDS = 'cfg/cosmetic_part_type_db.tsv';

/** Doors of the main screen say their icons and names themselves. */
const DOORS = '../src/game/view/dialog/main/hud/doors';

/** By chapters; the first one is played soon. */
const STAGES = 'stages/stages.json';

/** What the loading screen says by itself, above all that the network fails. */
const LOADING = '../src/game/view/dialog/core/vLoadingDialog.ts';

/** All that decides which pictures and texts are early. */
export const earlySources = (content) =>
  fs.existsSync(path.join(content, 'prefabs'))
    ? ['prefabs', 'kit', 'art/ui', 'cfg', START_UP, DOORS, STAGES, LOADING]
    : [];

function startUp(content, pattern) {
  if (!fs.existsSync(path.join(content, 'prefabs'))) return [];
  const text = fs.readFileSync(path.join(content, START_UP), 'utf8');
  const names = [...text.matchAll(pattern)].map(([, name]) => name);
  if (!names.length) throw Error(`${START_UP} names no prefabs like ${pattern}`);
  return names;
}

/** Their prefabs: "dialog/vHudDialog" ... */
function firstPrefabs(content) {
  const names = startUp(content, /\{ url: 'view\/([\w/]+)'(?:, when: 'beside')? \}/g);
  return names.length ? [...OTHERS, ...names] : [];
}

/** What the player is likely to open next. */
function nextPrefabs(content) {
  const names = startUp(content, /\{ url: 'view\/([\w/]+)', when: 'quiet' \}/g);
  return names.length ? [...NEXT, ...names] : [];
}

const rowsOf = (file) => {
  const [, fields, ...rows] = fs
    .readFileSync(file, 'utf8')
    .trimEnd()
    .split('\n')
    .map((line) => line.split('\t'));
  return rows.map((row) => Object.fromEntries(fields.map((field, i) => [field, row[i]])));
};

/** What the girl wears before the player has chosen anything: nobody waits for all the other clothes. */
export function firstClothes(content) {
  const kinds = path.join(content, KINDS);
  if (!fs.existsSync(kinds)) return [];
  return rowsOf(kinds).flatMap(({ art, defaultId }) => {
    const folder = path.join(content, 'doll/parts', art);
    const parts = readJson(folder, 'catalogue.json');
    const part = parts.find(({ id }) => id === Number(defaultId));
    if (!part) return [];
    const drawn = fs.readFileSync(path.join(folder, `${part.file}.svg`), 'utf8');
    const layers = new Set([...drawn.matchAll(/<g id="(\w+):\w+"/g)].map(([, layer]) => layer));
    return [...layers].map((layer) => `skeleton:part/${art}/${part.file}/${layer}`);
  });
}

/** By kind and path, as the asset list has them. */
export const firstAssets = (content) => [
  ...OTHER_ASSETS,
  ...firstPrefabs(content).map((name) => `prefab:view/${name}`),
  ...firstClothes(content),
];

/** The prefabs as they are written, in one go: they share the kit. */
async function evaluate(prefabs, content) {
  // only here: every process that draws loads this module
  const { runnerImport } = await import('vite');
  const root = path.resolve(content);
  const files = prefabs.map((name) => JSON.stringify(path.join(root, 'prefabs', `${name}.ts`)));
  const all = {
    name: 'all',
    resolveId: (id) => (id === 'all' ? '\0all' : null),
    load: (id) =>
      id === '\0all' ? files.map((file, i) => `export { default as p${i} } from ${file};`).join('') : null,
  };
  const { module } = await runnerImport('all', {
    root,
    configFile: false,
    logLevel: 'error',
    plugins: [all],
  });
  return prefabs.map((_, i) => module[`p${i}`]);
}

function doorTexts(content) {
  const folder = path.join(content, DOORS);
  if (!fs.existsSync(folder)) return [];
  return fs.readdirSync(folder).map((name) => fs.readFileSync(path.join(folder, name), 'utf8'));
}

const picturesIn = (text) => [...text.matchAll(/2d\/(icon|sticker|ui)\/[\w-]+/g)].map(([name]) => name);

/** The icons and frames on them: "2d/icon/gold", "2d/sticker/shop", "2d/ui/card" ... */
async function picturesOn(prefabs, content) {
  const text = JSON.stringify(await evaluate(prefabs, content));
  return [...new Set(picturesIn(text))].sort();
}

/** Pictures that have files of their own, by the time at which they are wanted: each stands in the first list that wants it. */
export async function earlyPictures(content) {
  const prefabs = firstPrefabs(content);
  const loading = await picturesOn(
    prefabs.filter((name) => name === LOADING_PREFAB),
    content,
  );
  const first = [
    ...OTHER_PICTURES,
    ...doorTexts(content).flatMap(picturesIn),
    ...(await picturesOn(prefabs, content)),
  ];
  const kinds = prefabs.length ? fs.readFileSync(path.join(content, KINDS), 'utf8') : '';
  const next = [
    ...NEXT_PICTURES,
    ...(kinds.match(/2d\/sticker\/[\w-]+/g) ?? []),
    ...(await picturesOn(nextPrefabs(content), content)),
  ];
  return {
    loading,
    first: first.filter((name) => !loading.includes(name)),
    next: next.filter((name) => !first.includes(name)),
  };
}

/** What is written on the prefabs, by the face in which it is: "title-500" ... */
async function textsOn(prefabs, content) {
  const texts = {};
  const look = (value) => {
    if (!value || typeof value !== 'object') return;
    const { type, font, weight, string } = value;
    if (type === 'Label') texts[`${font}-${weight}`] = `${texts[`${font}-${weight}`] ?? ''}${string}`;
    Object.values(value).forEach(look);
  };
  look(await evaluate(prefabs, content));
  return texts;
}

/** What the first screens say, and what the player is likely to read next, each by its face. */
export async function earlyTexts(content) {
  const prefabs = firstPrefabs(content);
  if (!prefabs.length) return { first: {}, next: {} };
  const first = await textsOn(prefabs, content);
  const next = await textsOn(nextPrefabs(content), content);
  const column = (table, name) =>
    rowsOf(path.join(content, `cfg/${table}.tsv`))
      .map((row) => row[name])
      .join('');
  const [{ stages }] = readJson(content, STAGES);
  const others = [fs.readFileSync(path.join(content, LOADING), 'utf8'), ...doorTexts(content)].join('');
  for (const face in first) first[face] += others;
  first['title-500'] += column('daily_quest_main_task_db', 'hudDesc');
  // 咕咕 greets a new player at once
  first['text-500'] += rowsOf(path.join(content, 'cfg/guide_db.tsv')).find(({ id }) => id === '1').tipContent;
  next['title-500'] += column('achievement_db', 'desc') + stages.map(({ name }) => name).join('');
  next['text-500'] += column('guide_db', 'tipContent') + stages.map(({ theme }) => theme).join('');
  return { first, next };
}
