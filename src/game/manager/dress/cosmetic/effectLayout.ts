import type { Node } from '#engine/scene/Node';
import type { ResourceType } from '#game/Const';
import { EFFECT_LAYOUT_FILE, mgrCfg } from '#game/manager/core/mgrCfg';
import { changeProjectFile, tellOfPageCopy } from './projectFile';

export { EFFECT_LAYOUT_FILE };

/** An effect of a part. Missing numbers count as 0, missing scales as 1. */
export interface EffectEntry {
  resType: ResourceType;
  id: string;
  name?: string;
  order?: number;
  posX?: number;
  posY?: number;
  scaleX?: number;
  scaleY?: number;
  rotate?: number;
}

declare module '#content' {
  interface cosmetic_part_db {
    effectResources?: EffectEntry[];
  }
}

/** The editor's node that shows an effect while it is being placed. */
export type EffectHolder = Pick<EffectEntry, 'resType' | 'id'> &
  Pick<Node, 'name' | 'zIndex' | 'x' | 'y' | 'scaleX' | 'scaleY' | 'angle'>;

/** What the layout file keeps of an effect. */
export const entryOf = (holder: EffectHolder): Required<EffectEntry> => ({
  resType: holder.resType,
  id: holder.id,
  name: holder.name,
  order: holder.zIndex,
  posX: holder.x,
  posY: holder.y,
  scaleX: holder.scaleX,
  scaleY: holder.scaleY,
  rotate: holder.angle,
});

/**
 * Saves the effects of one part to the layout file, in the given order. Dolls that are drawn from now on show them, too.
 * Returns false if nothing was saved.
 */
export function saveEffects(partId: number | null | undefined, holders: readonly EffectHolder[]): boolean {
  tellOfPageCopy();
  if (!partId) return false;
  const entries = holders.map(entryOf);
  const kept = changeProjectFile<EffectEntry[]>(EFFECT_LAYOUT_FILE, (layout) => {
    layout[partId] = entries;
  });
  if (!kept) return false;
  const part = mgrCfg.get('cosmetic_part_db', partId);
  if (part) part.effectResources = entries;
  return true;
}
