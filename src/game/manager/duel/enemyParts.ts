import type { CPartType } from '#game/Const';
import { Tools } from '#zuframework/utils/Tools';
import { mgrCfg, type Row } from '../core/mgrCfg';

export type PartsByType = Partial<Record<CPartType, Row<'cosmetic_part_db'>[]>>;

const SIMPLEST = 1;

/**
 * The opponent's wardrobe: `ownPartCount` parts, at least one for each turn. The player always wins the first duel, so the
 * opponent has only the simplest clothes there, and the bar agrees with the result.
 */
export const drawEnemyParts = (
  types: readonly CPartType[],
  ownPartCount: number,
  bFirst = false,
): PartsByType => {
  const all = Object.values(mgrCfg.getDb('cosmetic_part_db')!).filter(
    ({ id, level, typeData }) => !bFirst || (level <= SIMPLEST && id !== typeData?.defaultId),
  );
  const byType = new Map(types.map((type) => [type, all.filter((part) => part.type === type)]));
  const owned: PartsByType = Object.fromEntries(types.map((type) => [type, []]));
  const add = (type?: CPartType) => {
    const part = type && Tools.randomGotOneArrayData(byType.get(type)!);
    if (part) owned[type]!.push(part);
  };
  for (const type of types) add(type);
  for (let i = types.length; i < ownPartCount; i++) add(Tools.randomGotOneArrayData(types));
  return owned;
};
