import './door';
import type { AssetList } from './engine/assets/types';
import { startInPage } from './engine/boot/start';
import { whereOnPage } from './engine/input/reach';
import { loadFonts } from './engine/render/fonts';
import { createRenderer } from './engine/render/renderer';
import { type FontTable, setFontTable } from './engine/text/fonts';
import { launch } from './game/launch';
import { closeGuideIfAsked, openTestPanelIfAsked, openView, whenEntered } from './game/testDoor';

const CONTENT = './content/';

const json = async <T>(address: string): Promise<T> => {
  const answer = await fetch(address);
  if (!answer.ok) throw new Error(`${address}: ${answer.status}`);
  return answer.json();
};

const boot = async (): Promise<void> => {
  const canvas = document.createElement('canvas');
  document.body.append(canvas);
  const [list] = await Promise.all([json<AssetList>(`${CONTENT}assets.json`), createRenderer(canvas)]);
  const fonts = list.files['json:fonts'];
  if (fonts) {
    const table = await json<FontTable>(CONTENT + fonts);
    setFontTable(table);
    void loadFonts(table, CONTENT);
  }
  startInPage(canvas);
  launch(list, CONTENT);
};

const booted = boot();

if (import.meta.env.DEV || import.meta.env.MODE === 'test') {
  closeGuideIfAsked(location.href);
  const ready = booted.then(whenEntered);
  window.__game = { ready, open: openView, where: whereOnPage };
  void openTestPanelIfAsked(location.href, ready);
}
