import { readFileSync } from 'node:fs';
import { vi } from 'vitest';
import { setFetch } from '#engine/assets/download';
import { filesIn } from '#engine/assets/nodeFiles';
import type { AssetList } from '#engine/assets/types';
import { nodesNamed } from '#engine/input/reach';
import type { Node } from '#engine/scene/Node';
import { setFontTable } from '#engine/text/fonts';
import { unchecked } from '#engine/unchecked';
import { allViews } from '#game/allViews';
import { laterViews } from '#game/laterViews';
import { launch } from '#game/launch';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrMerge } from '#game/manager/merge/mgrMerge';
import { openView } from '#game/testAccess';
import type { DialogBase } from '#zuframework/view/DialogBase';
import { cConfig } from '#zusdk/assets/cConfig';
import { advance, type Device, type Setup, startEngine, tap } from './engine';
import { isShown } from './look';

const CONTENT = 'build/content';

const read = (file: string) => JSON.parse(readFileSync(`${CONTENT}/${file}`, 'utf8'));

export interface GameSetup extends Setup {
  /** With the tutorials. They are off by default, as they cover the main screen of a new player. */
  guide?: boolean;
  /** With what the merge boards earn. Off by default, so that gold changes only by what a test does. */
  income?: boolean;
  /** Doubles and extras wait until she has passed three stages. Off by default: their videos can be had at once. */
  firstHour?: boolean;
  /** With the short asset list of a page. */
  short?: boolean;
}

const { __getUnitOutput } = mgrMerge;

/** The whole game on the real content, with the loading page open. */
export const launchGame = (setup: GameSetup = {}): Device => {
  const prepare = (fresh: Device): void => {
    // otherwise every SDK command is logged
    cConfig.i_sdk_debug_mode = 2;
    // no parameters are set beside the page
    fresh.server.on('parameters.json', () => '{}');
    setup.prepare?.(fresh);
  };
  const device = startEngine({ ...setup, prepare });
  mgrGuide.bDebugCloseGuide = !setup.guide;
  mgrMerge.__getUnitOutput = setup.income ? __getUnitOutput : () => 0;
  const list: AssetList = read(setup.short ? 'start.json' : 'assets.json');
  setFontTable(read(list.files['json:fonts']!));
  setFetch(filesIn(CONTENT));
  laterViews.add(allViews);
  void launch(list, '');
  return device;
};

/** The whole game, played on to the main screen. */
export const startGame = async (setup: GameSetup = {}): Promise<Device> => {
  const device = launchGame(setup);
  await advance(3);
  if (!setup.firstHour) mgrCfg.get('alu_db', 'extras').conditions = [];
  return device;
};

/** Opens a dialog and lets it come up. */
export const openDialog = async <T extends DialogBase>(name: string, context?: object): Promise<T> => {
  const dialog = mgrDirector.openDialog(unchecked(name), context) as T;
  await advance(0.5);
  return dialog;
};

/** Opens a view with its sample context, as the page does for testers. Its module is loaded first. */
export const openTestView = async (name: string): Promise<void> => {
  const opened = openView(name);
  // modules come in real time, in which the game stands still
  await vi.dynamicImportSettled();
  await advance(0.5);
  await opened;
};

/** Taps a button and waits until it would take another tap. For a door in the main screen's box it opens that first. */
export const press = async (button: string | Node): Promise<void> => {
  const bInBox = typeof button === 'string' && nodesNamed(`CC_nodePresents/${button}`).length > 0;
  if (bInBox && !isShown(button as string)) await press('CC_buttonBox');
  await tap(button);
  await advance(0.6);
};

export { advance, drag, expectErrors, FRAME, hold, tap, tapBoth, travel } from './engine';
export { dialogNamed, isShown, textOf } from './look';
