import { mgrCfg, type Row } from '../core/mgrCfg';
import { mgrPlayer } from '../core/mgrPlayer';

/** Counting goes through whole tables and is wanted every second, so each result is kept until `forget`. */
const counted = new Map<string, number>();

const keep = (key: string, count: () => number): number => {
  const known = counted.get(key) ?? count();
  counted.set(key, known);
  return known;
};

const countRows = <T extends 'cosmetic_part_db' | 'suit_db'>(
  table: T,
  isCounted: (id: string, row: Row<T>) => boolean,
): number => {
  let count = 0;
  mgrCfg.forDb(table, (id, row) => {
    if (isCounted(id, row)) count++;
  });
  return count;
};

export const isOwned = (id: number | string): boolean => mgrPlayer.getItemAmount(id) > 0;

export const ownedParts = {
  /** Whenever a part comes or goes. */
  forget: (): void => counted.clear(),

  /** Parts of one type; without a type all of them. */
  count: (type?: number): number =>
    keep(`parts ${type}`, () =>
      countRows('cosmetic_part_db', (id, row) => (type === undefined || row.type === type) && isOwned(id)),
    ),

  countSuits: (): number =>
    keep('suits', () =>
      countRows(
        'suit_db',
        (_id, { category, displayIds }) =>
          category > 0 && displayIds?.length > 0 && displayIds.every(isOwned),
      ),
    ),
};
