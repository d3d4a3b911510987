import { mgrCfg } from '../mgrCfg';
import type { ItemId } from '../mgrPlayer';
import type { GrantedItem } from '../player/grantItems';

// What a host sends is looked at first: services write an empty list as {}, a number as a text, and worse.

export type Fields = Record<string, any>;

const isFields = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

export const fieldsOf = (value: unknown): Fields => (isFields(value) ? value : {});
export const rowsOf = (value: unknown): Fields[] => (Array.isArray(value) ? value.filter(isFields) : []);
export const textOf = (value: unknown): string =>
  typeof value === 'string' || typeof value === 'number' ? String(value) : '';

/** What went along with a request: some hosts bring back its text, others what that says. null: neither. */
export const readUserData = (sent: unknown): Fields | null => {
  try {
    const value: unknown = typeof sent === 'string' ? JSON.parse(sent) : sent;
    return isFields(value) ? value : null;
  } catch {
    return null;
  }
};

/** A whole amount of something that exists, or nothing. */
export const readGift = (itemId: unknown, count: unknown): GrantedItem[] => {
  const amount = Number(textOf(count));
  const bKnown = Object.hasOwn(mgrCfg.getDb('item_template_db') ?? {}, textOf(itemId));
  return bKnown && Number.isSafeInteger(amount) && amount > 0 ? [{ itemId: itemId as string, amount }] : [];
};

export const readPairs = (pairs: unknown): [ItemId, number][] =>
  (Array.isArray(pairs) ? pairs : [])
    .filter(Array.isArray)
    .flatMap(([itemId, count]) => readGift(itemId, count))
    .map(({ itemId, amount }) => [itemId, amount]);

/** Other games that the host promotes. */
export const readGames = (list: unknown) =>
  rowsOf(list).map((game) => ({
    ...game,
    index: textOf(game.index),
    url: textOf(game.url),
    rewards: readPairs(game.rewards),
  }));

/** Answers that pay. Ads and orders have numbers of their own. */
const PAYING = ['shareResult', 'shareGameVideoResult', 'useCdkey', 'jumpOtherGameRewardResult'] as const;
type Paying = (typeof PAYING)[number];

/** They count once for each request: a host may send them twice. */
export class Awaited {
  readonly #open: Paying[] = [];

  add(answer: Paying): void {
    this.#open.push(answer);
  }

  /** False for one that nobody waits for. */
  take(answer: string): boolean {
    if (!PAYING.includes(answer as Paying)) return true;
    const at = this.#open.indexOf(answer as Paying);
    if (at >= 0) this.#open.splice(at, 1);
    return at >= 0;
  }
}
