import { CPartType } from '#game/Const';
import type { PvpData } from '#game/manager/contest/OfflineWeeklyRank';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrCosmetic } from '#game/manager/dress/mgrCosmetic';
import { sAvatar } from '#game/manager/dress/sAvatar';
import { Tools } from '#zuframework/utils/Tools';

/** The ids of all parts, by part type. */
export type PartIdsByType = Record<number | string, number[]>;

const { DRESS, GLOVES, HAIR_DECO, HAND_DECO, NECKLACE, SHOE, SOCK } = CPartType;
const ACCESSORIES = [HAIR_DECO, NECKLACE, SHOE, SOCK, HAND_DECO, GLOVES];

export const partIdsByType = (): PartIdsByType => {
  const ids: PartIdsByType = {};
  mgrCfg.forDb('cosmetic_part_db', (_id, part) => {
    (ids[part.type] ??= []).push(part.id);
  });
  return ids;
};

/** The contestant's own outfit, or the player's if she has none. */
export const ownOutfit = ({ data, faceId }: PvpData): sAvatar => {
  const avatar = new sAvatar();
  avatar.fillBySerializeText(data || mgrCosmetic.getLastAvatarStr(), faceId);
  return avatar;
};

/**
 * What the previous contestant wore, with another dress and another accessory, and the new one's own face. Most of it has
 * loaded already. null when there is no dress or accessory to choose from.
 */
export const nextOutfit = (
  { faceId = 0 }: PvpData,
  lastPartIds: readonly number[],
  all: PartIdsByType,
): sAvatar | null => {
  const loadedOf = (type: CPartType) => mgrCosmetic.getResourceLoadedPartIdArrByPartType(type);
  const dresses = loadedOf(DRESS);
  const bLoadedDress = dresses.length > 1 && Tools.random(100) > 50;
  const type = Tools.randomGotOneArrayData(ACCESSORIES)!;
  const loaded = loadedOf(type);
  const dress = Tools.randomGotOneArrayData(bLoadedDress ? dresses : (all[DRESS] ?? []));
  const accessory = Tools.randomGotOneArrayData(
    !bLoadedDress && loaded.length > 1 ? loaded : (all[type] ?? []),
  );
  if (!dress || !accessory) return null;
  const avatar = new sAvatar();
  avatar.fillByPartIds(lastPartIds);
  avatar.removePartsByType(CPartType.BODY);
  avatar.fillByPartIds([dress, accessory, faceId], true);
  return avatar;
};
