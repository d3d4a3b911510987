import '#engine/animation';
import { assets } from '#engine/assets/assets';
import type { AssetList } from '#engine/assets/types';
import { onRestart } from '#engine/boot/restart';
import { instantiate } from '#engine/scene/prefab';
import { world } from '#engine/scene/world';
import '#engine/stage3d';
import '#engine/ui';
import { init } from '../init';
import '../main';
import { Const } from './Const';
import { mgrRecord } from './manager/core/mgrRecord';

/** Gives the asset loader its list of files. Nothing can be loaded before. */
export const openFiles = (list: AssetList, base: string): void => {
  onRestart(() => launch(list, base));
  assets.init(list, base);
};

/** Starts the managers and the scene. Resolves when the scene runs. */
export const enter = (): Promise<void> => {
  init();
  // reading the save takes a moment: it has to be there when the managers load
  mgrRecord.open();
  return new Promise((done, fail) => {
    assets.load(Const.SCENE, 'prefab', (error, scene) => {
      if (!scene) return fail(error);
      world.run(instantiate(scene));
      done();
    });
  });
};

/** Starts the game up to its loading screen, in a page as well as headless. */
export const launch = (list: AssetList, base: string): Promise<void> => {
  openFiles(list, base);
  return enter();
};
