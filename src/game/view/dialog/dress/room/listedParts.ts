import type { CPartType } from '#game/Const';
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { mgrCosmetic } from '#game/manager/dress/mgrCosmetic';
import { mgrStage } from '#game/manager/dress/mgrStage';
import { Tools } from '#zuframework/utils/Tools';
import type { PartIdDict } from './trialParts';

declare module '#content' {
  /** Marks for the list that shows the part. Each fill of a list sets them anew. */
  interface cosmetic_part_db {
    __b_owned?: boolean;
    __b_trial_using?: boolean;
    __b_trial_standby?: number;
    __b_guide_part_flag?: number;
    __b_special_flag?: number;
  }
}

/** The tutorial of the first stage points at these parts. */
const GUIDE_PARTS = [12036, 14036];
const ORDER = ['-__b_guide_part_flag', '-__b_trial_standby', '-__b_special_flag', '-level', 'id'] as const;

interface Offers {
  banned: readonly PartIdDict[];
  /** `standby` parts are offered for a video, `trialing` ones are lent after a video. */
  standby: PartIdDict;
  trialing: PartIdDict;
}

/** A tab may also hold other types, such as faces. The default part of these is only listed when there is another one. */
const isChoice = (
  { id, type, typeData }: Row<'cosmetic_part_db'>,
  tabType: CPartType,
  parts: readonly Row<'cosmetic_part_db'>[],
): boolean =>
  type === tabType ||
  id !== typeData?.defaultId ||
  parts.some((other) => other.type === type && other.id !== id);

/** The parts of a tab in the order of its list, with the marks that their cells need. */
export const listedParts = (
  tabType: CPartType,
  { banned, standby, trialing }: Offers,
): Row<'cosmetic_part_db'>[] => {
  const types = mgrCfg.get('cosmetic_part_type_db', tabType).containTypeDict;
  const bGuide = mgrStage.getStageProgress() === 0;
  const parts: Row<'cosmetic_part_db'>[] = [];
  mgrCfg.forDb('cosmetic_part_db', (_id, part) => {
    const { id, type, bIgnoreInGrade } = part;
    if (!types[type] || bIgnoreInGrade || banned.some((ids) => ids[id])) return;
    part.__b_owned = mgrCosmetic.isPartUnlocked(id);
    part.__b_trial_using = !!trialing[id];
    part.__b_trial_standby = standby[id] ? 1 : 0;
    part.__b_guide_part_flag = bGuide && GUIDE_PARTS.includes(id) ? 1 : 0;
    part.__b_special_flag = 0;
    if (part.__b_owned || part.__b_trial_using || part.__b_trial_standby) parts.push(part);
  });
  return Tools.sortArrayByField(
    parts.filter((part) => isChoice(part, tabType, parts)),
    ORDER,
  );
};
