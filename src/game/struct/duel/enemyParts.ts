/*
 * Deals out parts from the cosmetic_part_db rows: the first pass draws one for each listed type,
 * and the second adds draws of random types.
 */
import { Tools } from '../../../zuframework/utils/Tools';
import type { CPartType } from '../../Const';
import { mgrCfg, type Row } from '../../manager/core/mgrCfg';

export type PartsByType = Partial<Record<CPartType, Row<'cosmetic_part_db'>[]>>;

/** The opponent's wardrobe: at least one part for each turn, some of them twice. */
export const drawEnemyParts = (types: readonly CPartType[], ownPartCount: number): PartsByType => {
  const all = Object.values(mgrCfg.getDb('cosmetic_part_db')!);
  const byType = new Map(types.map((type) => [type, all.filter((part) => part.type === type)]));
  const owned: PartsByType = Object.fromEntries(types.map((type) => [type, []]));
  const add = (type?: CPartType) => {
    const part = type && Tools.randomGotOneArrayData(byType.get(type)!);
    if (part) owned[type]!.push(part);
  };
  for (const type of types) add(type);
  // With 5 types and a count of 7, i is 5 and then 6, so two more draws follow.
  for (let i = types.length; i < ownPartCount; i++) add(Tools.randomGotOneArrayData(types));
  return owned;
};
