import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { scores } from '#game/manager/dress/cosmetic/scores';
import { mgrShop } from '#game/manager/shop/mgrShop';

const namedIn = (hint: string): Row<'cosmetic_part_db'>[] =>
  Object.values(mgrCfg.getDb('cosmetic_part_db')!).filter(({ name }) => name && hint.includes(name));

/** The first piece of clothing in the stage's hint that the shop sells. */
export const hintedShopItem = ({ hint }: Row<'stage_db'>): number | undefined =>
  namedIn(hint).find(({ id }) => mgrShop.isShopItemCanBuy(id))?.id;

/**
 * The stage's hint. If none of the clothes it names would raise the score any more, better ones of the player's are named.
 */
export const hintFor = ({ hint, gradeIds }: Row<'stage_db'>, wornIds: readonly number[]): string => {
  const named = namedIn(hint);
  if (!named.length || named.some(({ id }) => scores.gain(gradeIds, wornIds, id) > 0)) return hint;
  const [first, second] = scores
    .better(gradeIds, wornIds)
    .map((id) => mgrCfg.get('cosmetic_part_db', id).name);
  if (!first) return hint;
  return `穿对啦！再配上${first}${second ? `和${second}` : ''}试试。`;
};
