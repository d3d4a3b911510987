/*
 * Draws random config rows for an outfit, one for each chosen type, and leaves putting them on to
 * the caller. Each entry of `randomParts` settles the types and perhaps their lowest levels;
 * `pick` then draws from the lists that `partsOf` filters once and keeps.
 */
import { CPartType } from '#game/Const';
import { Tools } from '#zuframework/utils/Tools';
import { mgrCfg, type Row } from '../core/mgrCfg';

const ALWAYS: readonly CPartType[] = [CPartType.BODY, CPartType.HAIR, CPartType.DRESS];
/**
 * Socks and necklaces are in neither list, so they are not drawn.
 */
const OPTIONAL: readonly CPartType[] = [
  CPartType.HAND_DECO,
  CPartType.HAIR_DECO,
  CPartType.WING,
  CPartType.SHOE,
  CPartType.GLOVES,
  CPartType.DECOR_BELT,
];

const evenChance = (): boolean => Tools.random(100) <= 50;

/** For each table its parts by type and lowest level, as hundreds of outfits are made at once. */
const indices = new WeakMap<object, Record<string, Row<'cosmetic_part_db'>[]>>();

const partsOf = (type: CPartType, leastLevel: number): readonly Row<'cosmetic_part_db'>[] => {
  const table = mgrCfg.getDb('cosmetic_part_db')!;
  // Keyed by the table object: another table gets its own lists, but a row changed in place later
  // doesn't alter a list already made.
  if (!indices.has(table)) indices.set(table, {});
  const fits = (part: Row<'cosmetic_part_db'>) =>
    part.type === type && !part.bIgnoreInGrade && part.level >= leastLevel;
  return (indices.get(table)![`${type}/${leastLevel}`] ??=
    Object.values<Row<'cosmetic_part_db'>>(table).filter(fits));
};

const pick = (
  types: readonly CPartType[],
  leastLevel: (type: CPartType) => number = () => 0,
): Row<'cosmetic_part_db'>[] =>
  types.flatMap((type) => {
    const parts = partsOf(type, leastLevel(type));
    // A type without fitting parts gives undefined, which becomes [] and vanishes in flatMap.
    return parts[Tools.random(0, parts.length - 1)] ?? [];
  });

/** Parts for an opponent's outfit. Face, hair and dress are always there, the rest by chance. */
export const randomParts = {
  any: (): Row<'cosmetic_part_db'>[] => pick([...ALWAYS, ...OPTIONAL.filter(evenChance)]),

  amongTypes: (types: readonly CPartType[]): Row<'cosmetic_part_db'>[] =>
    pick([...ALWAYS, ...OPTIONAL.filter((type) => types.includes(type) && evenChance())]),

  // An optional type with level 0 or none is left out, while body, hair and dress then count from
  // level 1.
  ofLevels: (levels: Readonly<Record<string, number>>): Row<'cosmetic_part_db'>[] =>
    pick([...ALWAYS, ...OPTIONAL.filter((type) => levels[type])], (type) => levels[type] || 1),
};
