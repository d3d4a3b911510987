import type { Row } from '../../src/game/manager/core/cfg/CfgParser';
import { mgrCfg } from '../../src/game/manager/core/mgrCfg';
import { scores } from '../../src/game/manager/dress/cosmetic/scores';
import { mgrCosmetic } from '../../src/game/manager/dress/mgrCosmetic';
import { sAvatar } from '../../src/game/struct/dress/sAvatar';

/** Of the dressing room. */
export const tabs = (): Row[] =>
  mgrCfg.getDbAndSortByField('cosmetic_part_type_db', 'listOrder').filter(({ listOrder }) => listOrder > 0);

/** What the lists of the dressing room mark as best. */
export const bestOutfit = (tags: readonly number[], banned: Record<number, boolean> = {}): sAvatar => {
  const avatar = new sAvatar();
  const parts = tabs().flatMap(({ id }) => scores.bestOfTab(tags, id));
  avatar.fillByPartIds(
    parts.filter((id) => !banned[id]),
    true,
  );
  return avatar;
};

export const worth = (tags: readonly number[], avatar: sAvatar): number =>
  mgrCosmetic.calcPartsTotalScore(tags, avatar.getUsedPartIds());
