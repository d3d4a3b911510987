import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { scores } from '#game/manager/dress/cosmetic/scores';

/** The stage's own hint names clothes; once she wears them all, it is what else of hers would have helped. */
export const hintFor = ({ hint, gradeIds }: Row<'stage_db'>, wornIds: readonly number[]): string => {
  const named = Object.values(mgrCfg.getDb('cosmetic_part_db')!).filter(
    ({ name }) => name && hint.includes(name),
  );
  if (!named.length || named.some(({ id }) => !wornIds.includes(id))) return hint;
  const [first, second] = scores
    .better(gradeIds, wornIds)
    .map((id) => mgrCfg.get('cosmetic_part_db', id).name);
  if (!first) return hint;
  return `穿对啦！再配上${first}${second ? `和${second}` : ''}试试。`;
};
