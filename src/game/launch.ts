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

/** From here on the game's files can be asked for. */
export const openFiles = (list: AssetList, base: string): void => {
  onRestart(() => launch(list, base));
  assets.init(list, base);
};

/** Settles when the scene runs. */
export const enter = (): Promise<void> => {
  init();
  // it is there by the time that the managers load
  mgrRecord.open();
  return new Promise((done, fail) => {
    assets.load(Const.SCENE, 'prefab', (error, scene) => {
      if (!scene) return fail(error);
      world.run(instantiate(scene));
      done();
    });
  });
};

/** The way of the program from its first script to the loading screen; the same in a page and headless. */
export const launch = (list: AssetList, base: string): Promise<void> => {
  openFiles(list, base);
  return enter();
};
