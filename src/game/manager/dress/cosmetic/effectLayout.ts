import type { Node } from '#engine/scene/Node';
import type { ResourceType } from '#game/Const';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { changeProjectFile, tellOfPageCopy } from './projectFile';

export const EFFECT_LAYOUT_FILE = 'cfg/cpart/cpart_effect_layout.json';

/** An effect of a part. Whatever is left out reads as 0, scales as 1. */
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

/** Shows an effect while it is being placed. */
export type EffectHolder = Pick<EffectEntry, 'resType' | 'id'> &
  Pick<Node, 'name' | 'zIndex' | 'x' | 'y' | 'scaleX' | 'scaleY' | 'angle'>;

/** What is kept of it. */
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
 * Keeps the effects of one part, in their order, for the file and for all dolls that are drawn from now on. The other parts
 * stay as they are stored. False: nothing has changed.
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
