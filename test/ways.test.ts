/*
 * Checks that what the config tables promise agrees with the rest of the game: where clothes can
 * be won, where goods are sold, which code words bring a suit and what the sign-in shows. The
 * tables are read from mgrCfg after startGame, which runs before each test, so the readers here
 * are functions that tests call. The first two tests gather the rows that don't fit as id and name
 * and expect an empty list, so a failure names them.
 */
import { beforeEach, expect, test } from 'vitest';
import { mgrCfg, type Row, type TableName } from '#game/manager/core/mgrCfg';
import { mgrSign } from '#game/manager/quest/mgrSign';
import { openDialog, startGame } from './harness/game';

const rows = <T extends TableName>(table: T): Row<T>[] => Object.values(mgrCfg.allDbs[table] ?? {});
/**
 * These two tables hold groups of rows, so one more level is flattened than in `rows`.
 */
const inner = <T extends 'sign_db' | 'daily_quest_main_line_db'>(table: T): Row<T>[] =>
  Object.values(mgrCfg.allDbs[table]!).flatMap((group) => Object.values<Row<T>>(group));
const first = (pairs: readonly (readonly [number, number])[]): number[] => pairs.map(([id]) => id);

/** Categories of goods: offers, clothes. */
const MALL = [1, 2];
/** What can be won at the place that the details of clothes lead to. */
const PLACES: Record<string, () => number[]> = {
  vSignDialog: () => inner('sign_db').map(({ rewardItemId }) => rewardItemId),
  vDailyQuestDialog: () => inner('daily_quest_main_line_db').map((row) => row.mainLineRewardItemId3),
  vCardLotteryDialog: () => rows('card_lottery_db').map(({ itemId }) => itemId),
  vOpCdkDialog: () => rows('inner_cdk_db').flatMap(({ rewards }) => first(rewards)),
  // The index counts rows sorted by id: this is the seventh row, whatever its id.
  vLotteryPropagateDialog: () => first(mgrCfg.getDbAndSortByField('lottery_db', 'id')[6]!.rewards),
  vPvpListDialog: () => rows('pvp_like_reward_db')[0]!.rewardPartIds,
  vPkMirrorDialog: () => rows('pkmirror_config_db')[0]!.partIds,
  vConcertPosterDialog: () => first(rows('concert_lottery_db')[0]!.rewards),
  vJigsawDialog: () => first(rows('jigsaw_reward_db')[0]!.rewards),
  vSmallGameMainDialog: () => rows('item_box_db').flatMap(({ items }) => items.map((slot) => slot.itemId)),
  vMallDialog: () => goods((category) => category === 2),
  vShopDialog: () => goods((category) => category > 2),
};
/**
 * PLACES may use this before its declaration because its functions run only inside a test.
 */
const goods = (isThere: (category: number) => boolean): number[] =>
  rows('shop_template_db').flatMap(({ category, items }) => (isThere(category) ? first(items) : []));

// `void` drops the result, as Vitest would take a returned function for a cleanup.
beforeEach(async () => void (await startGame()));

test('clothes can be won at the place that their details name', () => {
  for (const [place, list] of Object.entries(PLACES)) {
    const given = new Set(list());
    const told = rows('cosmetic_part_db').filter(({ gotJumpViewName }) => gotJumpViewName === place);
    // A place that no row names would otherwise pass with nothing compared.
    expect(told.length, place).toBeGreaterThan(0);
    const missing = told.filter(({ id }) => !given.has(id)).map(({ id, name }) => `${id} ${name}`);
    expect(missing, place).toEqual([]);
  }
});

test('whatever is sold has a place in the mall or a tab in the boutique', async () => {
  const boutique = await openDialog('vShopDialog');
  // CC_toggleButtonType12 gives 12 and its subTypes; a name that doesn't match gives NaN, which is
  // falsy, and adds nothing.
  const tabs = [...boutique.descendants()].flatMap(({ name }) => {
    const type = Number(/^CC_toggleButtonType(\d+)$/.exec(name)?.[1]);
    return type ? [type, ...(mgrCfg.get('cosmetic_part_type_db', type, 'subTypes') ?? [])] : [];
  });
  const places = new Set([...MALL, ...tabs]);
  const hidden = rows('shop_template_db').filter(({ category }) => category && !places.has(category));
  expect(hidden.map(({ id, name }) => `${id} ${name}`)).toEqual([]);
});

test('the code words of a suit: its name brings the first part, the name of each part the next one', () => {
  const { suitid } = rows('suit_propagate_db')[2]!;
  const { displayIds, name } = mgrCfg.get('suit_db', suitid);
  const won: number[] = [];
  // The chain ends at the first word without a row in inner_cdk_db, normally the name of the last
  // part.
  for (let word: string = name; mgrCfg.get('inner_cdk_db', word); ) {
    // the dialog takes no more signs
    expect([...word].length).toBeLessThanOrEqual(8);
    const [partId] = first(mgrCfg.get('inner_cdk_db', word, 'rewards'));
    won.push(partId!);
    word = mgrCfg.get('cosmetic_part_db', partId!, 'name');
  }
  // Only the set of parts counts, not their order. `sort` works in place, hence the copy of
  // displayIds.
  expect(won.sort()).toEqual([...displayIds].sort());
});

test('the sign-in shows the dress of its first week, whatever comes later', () => {
  const week = Object.values(mgrSign.getSignTemplateData(7)).map(({ rewardItemId }) => rewardItemId);
  expect(week).toContain(mgrSign.getLastSignPartId());
});
