// What comes before the player can tap: a short asset list, and the files that the page asks for beside the program.
import fs from 'node:fs';
import path from 'node:path';
import { readAsset } from './bundle.mjs';
import { firstClothes } from './first.mjs';

/** What the program works on while all else is on its way. */
const DATA = ['json:cfg/mergeJsonExceptEditor', 'json:cfg/cpart/cpart_pos', 'json:fonts'];
const LOADING = [
  'prefab:view/dialog/vLoadingDialog',
  'frame:2d/loadingbig/bg_face_new',
  'frame:2d/loadingafter/game_logo',
];
/** What is seen behind it, and then she. */
const MAIN = ['prefab:view/dialog/vHudDialog', 'prefab:view/scene/main', 'json:rig/girl'];
/** Its doors name their icons themselves. */
const DOOR_ICONS = /^icon\/.*-first\b/;

const fileOf = (address) => address.replace(/#.*/, '');

/** All files in the order in which they are wanted, and apart from them what a new player wears. */
export function startFiles(content, out) {
  const { files, frames, atlases } = JSON.parse(fs.readFileSync(path.join(out, 'assets.json'), 'utf8'));
  const filesOf = (key) => {
    const name = key.slice(key.indexOf(':') + 1);
    if (key.startsWith('frame:')) return [atlases[frames[name]?.atlas ?? name].url];
    const file = fileOf(files[key]);
    if (key === 'json:fonts') return [file, ...JSON.parse(readAsset(out, files[key])).first];
    if (key.startsWith('json:')) return [file];
    const text = String(readAsset(out, files[key]));
    // she shows the small pictures of her clothes
    if (key.startsWith('skeleton:')) return [file, JSON.parse(text).atlases[0].url];
    return [file, ...(text.match(/frame:[^"]+/g) ?? []).flatMap(filesOf)];
  };
  const doorIcons = Object.keys(atlases)
    .filter((name) => DOOR_ICONS.test(name))
    .map((name) => atlases[name].url);
  const asked = new Set();
  const once = (files) => files.filter((file) => !asked.has(file) && asked.add(file));
  return {
    data: once(DATA.flatMap((key) => fileOf(files[key]))),
    loading: once([...LOADING, 'json:fonts'].flatMap(filesOf)),
    main: once([...MAIN.flatMap(filesOf), ...doorIcons]),
    clothes: once(firstClothes(content).flatMap(filesOf)),
    // what the first door needs, once the main screen stands
    next: once(['assets.json', fileOf(files['prefab:view/dialog/vDailyQuestDialog'])]),
  };
}

/** Sounds are few and may be asked for at any time. */
const AT_ONCE = /^(audio|clip|json):/;
/** Named by code. */
const PICTURES = ['2d/loadingbig/bg_face_new', '2d/loadingafter/game_logo', '_zusdk_ui/white_dot'];

/** The part of the list that the first screens need, when there are any; the rest comes when somebody asks for it. */
export function startList({ files, frames, atlases }, out) {
  const hud = files['prefab:view/dialog/vHudDialog'];
  if (!hud) return null;
  const first = fileOf(hud);
  const text = fs.readFileSync(path.join(out, first), 'utf8');
  const words = new Set([...PICTURES, ...text.match(/[\w\u4e00-\u9fff./-]+/g)]);
  const sheets = new Set(
    Object.keys(atlases).filter((name) => words.has(name) || words.has(atlases[name].url)),
  );
  for (const [name, { atlas }] of Object.entries(frames)) if (words.has(name)) sheets.add(atlas);
  const some = (record, isWanted) => Object.fromEntries(Object.entries(record).filter(isWanted));
  return {
    frames: some(frames, ([, { atlas }]) => sheets.has(atlas)),
    atlases: some(atlases, ([name]) => sheets.has(name)),
    files: some(files, ([key, address]) => AT_ONCE.test(key) || fileOf(address) === first),
    more: 'assets.json',
  };
}
