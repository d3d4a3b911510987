/*
 * Waits for the figure's resource, loads the dye table and replaces the figure's model by one dyed
 * after the icons of the outfit last worn. The promise does not wait for the table, so awaiting it
 * does not guarantee the colours.
 */
import { Color } from '#engine/math';
import { dyed, ModelPlayer } from '#engine/stage3d';
import { CPartType } from '#game/Const';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrCosmetic } from '#game/manager/dress/mgrCosmetic';
import type { Animation3D } from '#zuframework/view/node/Animation3D';

const DYES = 'cfg/dyes';
const PICTURES = '2d/part/';

/** The little figure gets the colours of the hair and the dress that she wears. */
export const wearHerColors = async (figure: Animation3D): Promise<void> => {
  await figure.waitResourceLoaded();
  const outfit = mgrCosmetic.getLastAvatar();
  mgrDirector.loadRes(DYES, 'json', (_error: unknown, dyes: Record<string, string> | null) => {
    // The figure may have been destroyed while the table was loading.
    const player = figure.isValid ? figure.nodeResource?.getComponentInChildren(ModelPlayer) : null;
    if (!dyes || !player?.model) return;
    const colorOf = (type: CPartType): Color | undefined => {
      const icon: string = mgrCfg.get('item_template_db', outfit.getPartId(type) ?? 0)?.icon ?? '';
      // An icon '2d/part/hair/wave' gives the key 'hair/wave'; one without an entry leaves the
      // colour undefined.
      const dye = dyes[icon.replace(PICTURES, '')];
      return dye ? Color.hex(dye) : undefined;
    };
    player.model = dyed(player.model, { hair: colorOf(CPartType.HAIR), dress: colorOf(CPartType.DRESS) });
  });
};
