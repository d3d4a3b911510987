/*
 * Records how she stands at the end of a day and prints it as one line of a table. `write` brings
 * the rankings up to date, reads the managers, and compares the result with what the diary
 * remembers: the names known so far and the diamond totals of the last entry. It therefore has to
 * be called once per day and in order, since `earned`, `spent` and `news` mean the time since the
 * previous call. `lineOf` and `HEAD` belong together as row and heading, and `openSuits` stands
 * apart from the diary.
 */
import { Const } from '#game/Const';
import { mgrOfflineCollection } from '#game/manager/contest/mgrOfflineCollection';
import { mgrOfflinePvp } from '#game/manager/contest/mgrOfflinePvp';
import { mgrCfg, type Row, type TableName } from '#game/manager/core/mgrCfg';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrStage, PASSED } from '#game/manager/dress/mgrStage';
import { mgrPkMirror } from '#game/manager/duel/mgrPkMirror';
import { mgrCollection } from '#game/manager/merge/mgrCollection';
import { mgrMerge } from '#game/manager/merge/mgrMerge';
import { mgrDailyQuest } from '#game/manager/quest/mgrDailyQuest';
import { mgrOfflineSGGame } from '#game/manager/smallgame/mgrOfflineSGGame';
import { mgrSGameBox } from '#game/manager/smallgame/mgrSGameBox';
import { mgrSGameGourd } from '#game/manager/smallgame/mgrSGameGourd';

export interface Day {
  day: number;
  /** Of the five boards. */
  levels: number[];
  buyLevels: number[];
  /**
   * What the boards yield at the moment of writing, not a sum over the day.
   */
  income: number;
  gold: number;
  diamonds: number;
  /** Diamonds that came and went today. */
  earned: number;
  spent: number;
  clothes: number;
  suits: number;
  stages: number;
  /** The group of notices. */
  group: number;
  houses: number[];
  videos: number;
  /** Her places in the weekly rankings: contest, duels, collection, small games; 0: not among them. */
  ranks: number[];
  /** What she has or reaches for the first time. */
  news: string[];
}

/**
 * The rows of a table without their keys; a table that isn't loaded gives an empty list.
 */
const rows = <T extends TableName>(table: T): Row<T>[] => Object.values(mgrCfg.allDbs[table] ?? {});

/** Everything that can be new, by name. */
const possessions = (): string[] => [
  ...rows('stage_db')
    .filter(({ id, stageProgress }) => stageProgress && mgrStage.getStageRating(id) >= PASSED)
    .map(({ id, name }) => `关${id} ${name ?? ''}`.trim()),
  ...rows('suit_db')
    .filter(({ id }) => mgrPlayer.isRewardedSuit(id))
    .map(({ name }) => `【${name}】`),
  ...rows('cosmetic_part_db')
    .filter(({ id }) => mgrPlayer.getItemAmount(id) > 0)
    .map(({ id }) => mgrCfg.get('item_template_db', id, 'name')),
  ...Object.entries(mgrCfg.getDb('collection_item_level_db')!).flatMap(([id, levels]) =>
    Array.from({ length: mgrCollection.getCollectionCurrLv(id) }, (_, i) => `${levels[0]!.name}${i + 1}级`),
  ),
  ...Array.from({ length: mgrSGameGourd.getCurrLv() }, (_, i) => `小食店${i + 1}级`),
  ...Array.from({ length: mgrSGameBox.getCurrLv() }, (_, i) => `快跑店${i + 1}级`),
  `对决${mgrPkMirror.getShowLevelTemplate().level}级`,
];

/**
 * The order is that of `Day.ranks`, so a change here changes the meaning of the printed columns.
 */
const BOARDS = [mgrOfflinePvp, mgrPkMirror, mgrOfflineCollection, mgrOfflineSGGame];

/**
 * Three significant digits with a suffix: 1234567 becomes 1.23M.
 */
const NUMBERS = new Intl.NumberFormat('en', { notation: 'compact', maximumSignificantDigits: 3 });

export class Diary {
  /**
   * The same array grows with each `write`, so whoever holds it sees later days too.
   */
  readonly days: Day[] = [];
  /**
   * What she has when the diary is made is known from the start and doesn't turn up as news of the
   * first day. Boards' items, houses and collections list each level reached, so a house that goes
   * from 2 to 4 gives two pieces of news, while a duel level gives just the one she has now.
   */
  #known = new Set(possessions());
  /**
   * Starts at zero, unlike the names, so the first entry also counts diamonds that came before the
   * diary was made.
   */
  #diamonds = { got: 0, used: 0 };

  write(day: number, videos: number): Day {
    // Her own collection and small game results are refreshed before the rankings are sorted;
    // otherwise she would be placed by older figures.
    mgrOfflineCollection.updatePlayerCollection();
    mgrOfflineSGGame.updatePlayerSGGame();
    for (const board of BOARDS) board.sortAndRankPvpDatas();
    const all = possessions();
    const diamonds = Const.ITEM_ID_RMB;
    // Totals over her whole history. The day's share is the difference: 500 got by now and 420 at
    // the last entry make 80 earned.
    const got = mgrPlayer.getItemHistoryGotAmount(diamonds);
    const used = mgrPlayer.getItemHistoryUsedAmount(diamonds);
    const entry: Day = {
      day,
      levels: mgrMerge.typeList.map((type) => mgrMerge.getLevelByType(type)),
      buyLevels: mgrMerge.typeList.map((type) => mgrMerge.getBuyLevel(type)),
      income: mgrMerge.__getUnitOutput(),
      gold: mgrPlayer.getItemAmount(Const.ITEM_ID_GOLD),
      diamonds: mgrPlayer.getItemAmount(diamonds),
      earned: got - this.#diamonds.got,
      spent: used - this.#diamonds.used,
      clothes: mgrPlayer.getOwnPartCount(),
      suits: rows('suit_db').filter(({ id }) => mgrPlayer.isSuitPartAllCollected(id)).length,
      stages: rows('stage_db').filter(
        ({ id, stageProgress }) => stageProgress && mgrStage.getStageRating(id) >= PASSED,
      ).length,
      group: mgrDailyQuest.getMainLineQuestId(),
      houses: [mgrSGameGourd.getCurrLv(), mgrSGameBox.getCurrLv()],
      videos,
      ranks: BOARDS.map((board) => board.getPlayerData()?.rank ?? 0),
      news: all.filter((name) => !this.#known.has(name)),
    };
    // Added to the old names instead of replacing them, so a thing that she loses and gets back is
    // not new a second time.
    this.#known = new Set([...this.#known, ...all]);
    this.#diamonds = { got, used };
    this.days.push(entry);
    return entry;
  }
}

/**
 * Spaced by hand to stand over the widths in `lineOf`; change the two together.
 */
export const HEAD =
  'day  boards          buys       income    gold  diamonds (+in -out)  clothes suits stages notices houses videos        ranks  new';

/**
 * Padding doesn't cut anything off, so a value that is too long pushes the rest of its line to the
 * right. The news gives the full count but at most eight names: eleven new things print as 11 and
 * the first eight.
 */
export const lineOf = (day: Day): string =>
  [
    `${day.day}`.padStart(3),
    ` ${day.levels.join(' ')}`.padEnd(16),
    day.buyLevels.join(' ').padEnd(10),
    NUMBERS.format(day.income).padStart(6),
    NUMBERS.format(day.gold).padStart(7),
    `${day.diamonds} (+${day.earned} -${day.spent})`.padStart(20),
    `${day.clothes}`.padStart(8),
    `${day.suits}`.padStart(5),
    `${day.stages}`.padStart(6),
    `${day.group}`.padStart(7),
    day.houses.join(' ').padStart(6),
    `${day.videos}`.padStart(6),
    day.ranks.join(' ').padStart(12),
    ` ${day.news.length}: ${day.news.slice(0, 8).join(' ')}`,
  ].join(' ');

/** Suits that she doesn't have, with the parts that are missing. */
export const openSuits = (): string[] =>
  rows('suit_db')
    .filter(({ id }) => !mgrPlayer.isSuitPartAllCollected(id))
    .map(({ id, name, displayIds }) => {
      // A part is missing when she holds none of it.
      const missing = displayIds.filter((part) => !mgrPlayer.getItemAmount(part));
      return `open: ${id} ${name}: ${missing.join(' ')}`;
    });
