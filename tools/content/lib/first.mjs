// What the player sees first. Its icons and characters have their own files, so that the start waits for nothing else.
import fs from 'node:fs';
import path from 'node:path';

/** Names the prefabs that are made ready before the main screen. */
const START_UP = '../src/game/view/dialog/core/startUpTasks.ts';
/** What they and the loading screen show at once. */
const OTHERS = ['dialog/vLoadingDialog', 'node/vCommonTitleBar', 'node/vCommonTitleBarRmbGold'];

/** What the loading screen says by itself, above all that the network fails. */
const LOADING = '../src/game/view/dialog/core/vLoadingDialog.ts';

/** The texts of the first screens' prefabs, with the modules of ours that they import. */
export function firstScreens(content) {
  if (!fs.existsSync(path.join(content, 'prefabs'))) return [];
  const names = [...fs.readFileSync(path.join(content, START_UP), 'utf8').matchAll(/'view\/([\w/]+)'/g)].map(
    ([, name]) => name,
  );
  const texts = new Map();
  const read = (file) => {
    if (texts.has(file) || !fs.existsSync(file)) return;
    const text = fs.readFileSync(file, 'utf8');
    texts.set(file, text);
    // the kit serves all screens
    for (const [, name] of text.matchAll(/from '(\.\.?\/[^']+)'/g))
      if (!/\/kit(\/|$)/.test(name)) read(`${path.resolve(path.dirname(file), name)}.ts`);
  };
  for (const name of [...OTHERS, ...names]) read(path.join(content, 'prefabs', `${name}.ts`));
  return [...texts.values(), fs.readFileSync(path.join(content, LOADING), 'utf8')];
}
