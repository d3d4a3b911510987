import './door';
import { bootScreen } from './bootScreen';
import { assets } from './engine/assets/assets';
import { Downloads } from './engine/assets/download';
import type { AssetList } from './engine/assets/types';
import { startInPage } from './engine/boot/start';
import { whereOnPage } from './engine/input/reach';
import { loadFonts } from './engine/render/fonts';
import { createRenderer } from './engine/render/renderer';
import { type FontTable, setFontTable } from './engine/text/fonts';
import { launch } from './game/launch';
import {
  closeGuideIfAsked,
  openTestPanelIfAsked,
  openView,
  whenEntered,
  whenLoadingIsLeft,
} from './game/testDoor';
import { PREFABS } from './game/view/dialog/core/startUpTasks';

const CONTENT = './content/';
/** The loading screen is worth seeing as soon as this is there. */
const FIRST_PICTURE = '2d/loadingbig/bg_face_new';

const downloads = new Downloads(assets.events);
const json = async <T>(file: string): Promise<T> =>
  JSON.parse(new TextDecoder().decode(await downloads.get(CONTENT + file)));

const fetchFonts = async (list: AssetList): Promise<void> => {
  const table = await json<FontTable>(list.files['json:fonts']!);
  setFontTable(table);
  void loadFonts(table, CONTENT, whenLoadingIsLeft());
};

const boot = async (): Promise<void> => {
  const canvas = document.createElement('canvas');
  canvas.style.visibility = 'hidden';
  document.body.append(canvas);
  assets.events.on('trouble', (bTrouble: boolean) => bootScreen.say(bTrouble ? 'trouble' : ''));
  try {
    const list = json<AssetList>('assets.json');
    await Promise.all([createRenderer(canvas), list.then(fetchFonts)]);
    startInPage(canvas);
    await launch(await list, CONTENT);
  } catch (error) {
    bootScreen.say(canvas.getContext('webgl2') ? 'failed' : 'browser');
    throw error;
  }
  assets.load(FIRST_PICTURE, 'frame', () => {
    requestAnimationFrame(() => bootScreen.giveWayTo(canvas));
    // the start-up asks for them one after the other
    for (const prefab of PREFABS) assets.load(prefab, 'prefab', () => {});
  });
};

const booted = boot();

if (import.meta.env.DEV || import.meta.env.MODE === 'test') {
  closeGuideIfAsked(location.href);
  const ready = booted.then(whenEntered);
  window.__game = { ready, open: openView, where: whereOnPage };
  void openTestPanelIfAsked(location.href, ready);
}
