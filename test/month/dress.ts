import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { scores, type TagId } from '#game/manager/dress/cosmetic/scores';
import { mgrCosmetic } from '#game/manager/dress/mgrCosmetic';
import { sAvatar } from '#game/manager/dress/sAvatar';

/** The tabs of the dressing room, in their order. */
export const tabs = (): Row<'cosmetic_part_type_db'>[] =>
  mgrCfg.getDbAndSortByField('cosmetic_part_type_db', 'listOrder').filter(({ listOrder }) => listOrder > 0);

/** What the lists of the dressing room mark as best. */
export const bestOutfit = (tags: readonly TagId[], banned: Record<number, boolean> = {}): sAvatar => {
  const avatar = new sAvatar();
  const parts = tabs().flatMap(({ id }) => scores.bestOfTab(tags, id));
  avatar.fillByPartIds(
    parts.filter((id) => !banned[id]),
    true,
  );
  return avatar;
};

/** An outfit of the best among `looks` parts that she picks from each tab; without `looks` of the best of all. */
export const outfitOf = (
  tags: readonly TagId[],
  looks: number | undefined,
  pick: (parts: readonly number[]) => number,
): sAvatar => {
  if (!looks) return bestOutfit(tags);
  const avatar = new sAvatar();
  for (const { containTypeDict } of tabs()) {
    const owned = Object.values(mgrCfg.getDb('cosmetic_part_db')!)
      .filter(({ id, type }) => containTypeDict[type] && mgrPlayer.getItemAmount(id) > 0)
      .map(({ id }) => id);
    const seen = owned.length ? Array.from({ length: looks }, () => pick(owned)) : [];
    seen.sort((a, b) => scores.ofPart(tags, b) - scores.ofPart(tags, a));
    avatar.fillByPartIds(seen.slice(0, 1), true);
  }
  return avatar;
};

export const worth = (tags: readonly TagId[], avatar: sAvatar): number =>
  mgrCosmetic.calcPartsTotalScore(tags, avatar.getUsedPartIds());
