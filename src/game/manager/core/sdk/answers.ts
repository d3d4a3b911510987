import { mgrCfg } from '../mgrCfg';
import { type ItemId, mgrPlayer } from '../mgrPlayer';
import type { GrantedItem } from '../player/grantItems';

// Never trust the form of what a host sends: some services write an empty list as {}, or a number as a text.

export type Fields = Record<string, any>;

const isFields = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

export const fieldsOf = (value: unknown): Fields => (isFields(value) ? value : {});
export const rowsOf = (value: unknown): Fields[] => (Array.isArray(value) ? value.filter(isFields) : []);
export const textOf = (value: unknown): string =>
  typeof value === 'string' || typeof value === 'number' ? String(value) : '';

/** Reads the data that was sent along with a request. Some hosts return it as text, others parsed; null if it is neither. */
export const readUserData = (sent: unknown): Fields | null => {
  try {
    const value: unknown = typeof sent === 'string' ? JSON.parse(sent) : sent;
    return isFields(value) ? value : null;
  } catch {
    return null;
  }
};

/** Reads an item that was given. The list is empty unless the item exists and the amount is a whole number above 0. */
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

/** Answers that give a reward. Ads and orders are missing here because they are told apart by their numbers. */
const PAYING = ['shareResult', 'shareGameVideoResult', 'useCdkey', 'jumpOtherGameRewardResult'] as const;
type Paying = (typeof PAYING)[number];
/** Of requests that were never answered only the latest are remembered. */
const MOST_OPEN = 5;

/** A host that sends an answer twice pays only once. It may do so after the page was closed behind its own screen. */
export const awaitAnswer = (answer: Paying): void => {
  mgrPlayer.openRequests = [...mgrPlayer.openRequests, answer].slice(-MOST_OPEN);
  mgrPlayer.saveRecord();
};

/** Returns false for an answer that nobody waits for. */
export const takeAnswer = (answer: string): boolean => {
  if (!PAYING.includes(answer as Paying)) return true;
  const at = mgrPlayer.openRequests.indexOf(answer);
  if (at < 0) return false;
  mgrPlayer.openRequests.splice(at, 1);
  mgrPlayer.saveRecord();
  return true;
};
