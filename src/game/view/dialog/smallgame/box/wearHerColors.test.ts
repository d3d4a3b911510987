/*
 * Dresses a pooled figure in a running game and compares the colours of its model parts with the
 * dye table.
 */
import { expect, test } from 'vitest';
import { assets } from '#engine/assets/assets';
import { ModelPlayer } from '#engine/stage3d';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPool } from '#game/manager/core/mgrPool';
import { advance, startGame } from '#harness/game';
import type { Animation3D } from '#zuframework/view/node/Animation3D';
import { wearHerColors } from './wearHerColors';

test('the little figure has the colours of her hair and dress, also when it is used again', async () => {
  await startGame();
  const figure: Animation3D = mgrPool.get('anim3D', 'suxiaoxi')!;
  mgrDirector.getRunningSceneCanvas().addChild(figure);
  const colors = () => {
    const { shape } = figure.nodeResource!.getComponentInChildren(ModelPlayer)!.model!;
    // Parts with a tone are passed over; the plain part must carry the dye as the table gives it.
    const of = (dye: string) => shape.parts.find((part) => part.dye === dye && !part.tone)!.color;
    return ['hair', 'dress'].map((dye) => `#${of(dye).rgb.toString(16).padStart(6, '0')}`);
  };
  // The second round dyes a model that is dyed already, so the result must not depend on the first
  // colours.
  for (let i = 0; i < 2; i++) {
    void wearHerColors(figure);
    await advance(1);
    const dyes: Record<string, string> = assets.get('cfg/dyes', 'json')!;
    expect(colors()).toEqual([dyes['hair/wave'], dyes['dress/whaletee']]);
  }
});
