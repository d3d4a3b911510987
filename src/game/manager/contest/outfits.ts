import type { CPartType } from '#game/Const';
import { mgrCfg } from '../core/mgrCfg';
import { sAvatar } from '../dress/sAvatar';
import { isPlayer, type Outfit, playerOutfit, type SavedPvpData } from './OfflineWeeklyRank';

const asOutfit = (avatar: sAvatar): Outfit => ({
  data: avatar.serializeToText(),
  weight: avatar.calcWeight(),
});

export const randomOutfit = (): Outfit => {
  const avatar = new sAvatar();
  avatar._debugFillRandom();
  return asOutfit(avatar);
};

/** Always has a face, hair and a dress; parts of the given types come by chance. */
export const randomOutfitOf = (types: readonly CPartType[] = []): Outfit => {
  const avatar = new sAvatar();
  avatar._specialTypeFillRandom(types);
  return asOutfit(avatar);
};

export const outfitWeight = (text: string): number => {
  const avatar = new sAvatar();
  avatar.fillBySerializeText(text);
  return avatar.calcWeight();
};

/** Dresses the contestants by rank: the table says which levels of clothes the ranks wear. */
export const dressByRank = (
  table: 'collection_rank_part_config_db' | 'pvp_offline_human_rank_part_config_db',
  rows: readonly SavedPvpData[],
): void => {
  const bands = mgrCfg.getDbAndSortByField(table, 'id');
  const avatar = new sAvatar();
  for (const row of rows) {
    if (isPlayer(row)) {
      Object.assign(row, playerOutfit());
      continue;
    }
    const band = bands.find(({ rankMin, rankMax }) => rankMin <= row.rank && row.rank <= rankMax);
    avatar._specialTypeLevelFillRandom((band ?? bands.at(-1))?.typeLevelDict);
    row.data = avatar.serializeToText();
  }
};
