/*
 * Simulates a girl who plays for a number of days and gives back a diary entry for each. `play`
 * goes through the sittings of a day, sets the clock for each and gives it a budget in
 * `time.left`, which the helpers share and use up. `#sit` then repeats one round until the budget
 * is gone: collect rewards, follow what the game asks for, play for missing parts or for fun, and
 * go back to the boards. The helpers are made once, after the first opening of the game, and live
 * on through the following days.
 */
import { QuestState } from '#game/Const';
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { mgrCop } from '#game/manager/core/mgrCop';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrMerge } from '#game/manager/merge/mgrMerge';
import { mgrAchievement } from '#game/manager/quest/mgrAchievement';
import { mgrDailyQuest } from '#game/manager/quest/mgrDailyQuest';
import { mgrMainQuestTask } from '#game/manager/quest/mgrMainQuestTask';
import { mgrSGameBox } from '#game/manager/smallgame/mgrSGameBox';
import { mgrSGameGourd } from '#game/manager/smallgame/mgrSGameGourd';
import { mgrSGameStore } from '#game/manager/smallgame/mgrSGameStore';
import type { SmallGameBuilding } from '#game/manager/smallgame/SmallGameBuilding';
import { travel } from '#harness/game';
import { Boards } from './Boards';
import { type Day, Diary } from './Diary';
import { Games } from './Games';
import { KINDS, type Kind } from './kinds';
import { Rewards } from './Rewards';
import { Shop } from './Shop';
import { Stages } from './Stages';
import { Time } from './Time';

/** The days on which the host has the pumpkin boxes open. */
const SEASON = { from: 20, to: 29 };
/**
 * Midnight of the first day, in local time. Starting on a Monday makes days 8 and 15 begin new
 * weeks.
 */
const MONDAY = new Date(2027, 0, 4);
/**
 * Seconds on the boards in a normal round; a notice or task that asks for them gets half, 50.
 */
const BOARD_TIME = 100;
/** Seconds to the place of a notice and back. */
const WAY_TIME = 12;
const TICK = 2;
const HOLDERS = [1, 2, 3];

/** What a notice or a task asks for, by the number of its target. */
enum Target {
  /**
   * The numbers must agree with `targetType` in the achievement table.
   */
  stage = 1,
  mergeToday = 25,
  duel = 30,
  duelWin = 31,
  gift = 33,
  show = 34,
  gourd = 35,
  gourdWin = 36,
  box = 37,
  boxWin = 38,
  town = 39,
  boardLevel = 26,
}

/** A girl who plays every day, and does what the game asks her for. */
export class Player {
  readonly time: Time;
  /**
   * Unset until `#open` has run: `Boards` and `Diary` read the game's managers as they are made,
   * which needs a started game.
   */
  #boards!: Boards;
  #stages!: Stages;
  #games!: Games;
  #rewards!: Rewards;
  #shop!: Shop;
  #diary!: Diary;

  constructor(
    seed = 1,
    readonly kind: Kind = KINDS.careful,
  ) {
    this.time = new Time(seed);
  }

  async play(days: number, onDay: (day: Day) => void): Promise<Day[]> {
    for (let day = 1; day <= days; day++) {
      // The first day has a plan of its own. Within a plan the hours must rise, with room for the
      // minutes of the sitting before, as the clock is only moved ahead.
      const sittings = day === 1 ? this.kind.firstDay : this.kind.days;
      for (const [i, { hour, minutes }] of sittings.entries()) {
        const begin = new Date(MONDAY);
        // A date past the end of the month rolls over by itself: day 30 gives 33, which lands in
        // the next month.
        begin.setDate(MONDAY.getDate() + day - 1);
        begin.setHours(hour);
        // The first sitting of a day opens the game; later ones skip the gap. From 12:20 to a
        // sitting at 18:00 that is 20400 seconds.
        if (i === 0) await this.#open(begin, day);
        else travel.ahead(+begin / 1000 - this.time.now());
        // Set anew, so time overdrawn in one sitting is not taken from the next.
        this.time.left = minutes * 60;
        await this.#sit();
      }
      // Written after the last sitting, so the entry holds the whole day.
      onDay(this.#diary.write(day, this.time.videos));
    }
    return this.#diary.days;
  }

  async #open(begin: Date, day: number): Promise<void> {
    await this.time.open(begin);
    // Both ends count, which makes ten days. The value is set again at the first sitting of each
    // day.
    mgrCop.setRemoteValue('s_activity_choose', day >= SEASON.from && day <= SEASON.to ? 1 : 0);
    // The diary is made last and so stands for all the helpers. Making them again would forget the
    // known names and the diamond totals.
    if (this.#diary) return;
    mgrPlayer.setName('小满');
    this.#boards = new Boards(this.time);
    this.#stages = new Stages(this.time);
    this.#games = new Games(this.time, this.kind);
    this.#rewards = new Rewards(this.time);
    this.#shop = new Shop(this.time);
    this.#diary = new Diary();
  }

  async #sit(): Promise<void> {
    await this.#rewards.welcome();
    await this.#runHouses();
    while (this.time.left > 0) {
      await this.#rewards.takeAll();
      await this.#followNotices();
      await this.#shop.visit();
      await this.#followQuest();
      await this.#playOfSeason();
      await this.#chaseSuit();
      await this.#enjoy();
      await this.#boards.play(BOARD_TIME);
      // Takes a little time even when nothing else in the round did, so that the loop comes to an
      // end.
      await this.time.pass(TICK);
    }
    // Picks up what the last round has earned, though the time is over.
    await this.#rewards.takeAll();
  }

  // ---- goals ----

  async #followNotices(): Promise<void> {
    for (const { id } of mgrDailyQuest.getDailyQuestArr()) {
      const notice = mgrAchievement.getQuestAchievement(id)!;
      // Leaves out notices that are done or not open. Once the time is up the rest are passed over
      // as well.
      if (notice.state !== QuestState.normal || this.time.left <= 0) continue;
      // The way is paid before the work, even if it then turns out that there is nothing to play.
      await this.time.pass(WAY_TIME);
      await this.#work(notice.template!);
    }
  }

  async #work({ targetType, data1 }: Pick<Row<'achievement_db'>, 'targetType' | 'data1'>): Promise<unknown> {
    const [gourd, box] = [mgrSGameGourd, mgrSGameBox];
    switch (targetType) {
      case Target.stage:
        return this.#stages.tryPass(data1);
      case Target.mergeToday:
      case Target.boardLevel:
        // `data1` is the board she would like; `Boards` takes another one if that costs too much
        // just now.
        return this.#boards.play(BOARD_TIME / 2, data1);
      case Target.duel:
      case Target.duelWin:
        return this.#games.duel();
      case Target.gift:
        return this.#games.sendGifts();
      case Target.show:
        return this.#games.goOnAir();
      case Target.gourd:
      case Target.gourdWin:
        return this.#games.town(gourd);
      case Target.box:
      case Target.boxWin:
        return this.#games.town(box);
      case Target.town:
        return this.#games.town(this.time.pick([gourd, box])!);
    }
  }

  /** Does what the button with the next task says. */
  async #followQuest(): Promise<void> {
    const quest = mgrMainQuestTask.getQuest();
    // Any state but zero means that there is nothing left to do for this task.
    if (!quest || mgrMainQuestTask.getQuestState() || this.time.left <= 0) return;
    if (quest.jumpName === 'vSmallGameMainDialog') await this.#work({ targetType: Target.town, data1: 0 });
    if (quest.jumpName === 'vConcertPosterDialog') await this.#games.concert();
    if (quest.jumpName === 'vPkMirrorDialog') await this.#games.duel();
    if (quest.jumpName === 'vPvpBoxListDialog') await this.#games.goOnAir();
    if (quest.jumpName === 'vMergeDialog')
      await this.#boards.play(BOARD_TIME / 2, Number(mgrMainQuestTask.getMergeType()));
  }

  /** Plays the jigsaw or the pumpkin boxes, whichever is open. */
  async #playOfSeason(): Promise<void> {
    // The jigsaw gets its turn only when the pumpkin boxes report that they were not played.
    if (this.time.left > 0) void ((await this.#games.pumpkins()) || (await this.#games.jigsaw()));
  }

  /** Plays where the missing parts of a suit are won, first for the suit that lacks least. */
  async #chaseSuit(): Promise<void> {
    if (this.time.left <= 0) return;
    // Suits just begun are of interest: of five parts, two missing counts, while none or all five
    // missing does not.
    const isMissing = (partId: number) => !mgrPlayer.getItemAmount(partId);
    const begun = Object.values(mgrCfg.getDb('suit_db')!)
      .map(({ displayIds }) => ({ parts: displayIds as number[], missing: displayIds.filter(isMissing) }))
      .filter(({ parts, missing }) => missing.length && missing.length < parts.length)
      .sort((a, b) => a.missing.length - b.missing.length);
    // Looks at the first missing part of each suit. If its place can't be played now, the next
    // suit gets a chance; the first game that is played ends the search.
    for (const { missing } of begun) {
      const place: string = mgrCfg.get('cosmetic_part_db', missing[0], 'gotJumpViewName');
      if (await this.#playAt(place)) return;
    }
  }

  async #playAt(place: string): Promise<boolean> {
    switch (place) {
      case 'vJigsawDialog':
        return this.#games.jigsaw();
      case 'vConcertPosterDialog':
        // Once the shop has nothing left for her, diamonds may pay for the concert. `#enjoy` does
        // the same.
        return this.#games.concert(this.#shop.isSoldOut);
      case 'vPkMirrorDialog':
        return this.#games.duel();
      case 'vPvpListDialog':
        return this.#games.sendGifts();
      case 'vSmallGameMainDialog':
        return this.#games.town(this.time.pick([mgrSGameGourd, mgrSGameBox])!);
      case 'vLotteryPropagateDialog':
        return this.#rewards.drawClothes();
      case 'vCardLotteryDialog':
        return this.#rewards.drawCard();
      case 'vOpCdkDialog':
        return this.#rewards.sayCode();
      default:
        // A place that she can't play at counts as not played, which sends `#chaseSuit` on to the
        // next suit.
        return false;
    }
  }

  /** Does something that she likes just now. */
  async #enjoy(): Promise<void> {
    if (this.time.left <= 0) return;
    // Kept as functions, so that nothing is played until it has been picked.
    const joys = [
      () => this.#games.concert(this.#shop.isSoldOut),
      () => this.#rewards.drawCard(),
      () => this.#rewards.drawClothes(),
      () => this.#rewards.sayCode(),
      () => this.#rewards.share(),
      () => this.#games.goOnAir(),
      () => this.#games.sendGifts(),
      () => this.#games.town(mgrSGameGourd),
      () => this.#games.town(mgrSGameBox),
      () => this.#games.duel(),
    ];
    // Up to five draws, ending with the first thing that works. The same one can be drawn twice,
    // so she may end up doing nothing.
    for (let tries = 0; tries < 5; tries++) if (await this.time.pick(joys)!()) return;
  }

  // ---- the town's houses ----

  async #runHouses(): Promise<void> {
    for (const house of [mgrSGameGourd, mgrSGameBox]) {
      house.receiveOutputCount();
      const price = house.getCurrLvTempalte()!.upgradeCostItemAmount;
      // Upgrades when the price is less than three hours of what the boards yield: at 10 gold a
      // second, below 108000.
      if (price < mgrMerge.__getUnitOutput() * 3 * 3600) house.upgrade();
      this.#staff(house);
    }
    await this.time.pass(15);
  }

  /** Puts the best suits that no house uses yet to work. */
  #staff(house: typeof SmallGameBuilding): void {
    const { gameId } = house.traits;
    const free = Object.values(mgrCfg.getDb('game_suit_adddition_db')!)
      .filter(({ id }) => mgrPlayer.isSuitPartAllCollected(id) && !mgrSGameStore.getGameIdByDressedSuitId(id))
      .sort((a, b) => b.adddition - a.adddition);
    // `free` is sorted with the highest bonus first and shrinks with each suit placed, so no suit
    // is used twice. With bonuses 30 and 20 and the first holder taken, the second gets 30 and the
    // third 20. Suits already at work stay, even if a better one is free.
    for (const holder of HOLDERS)
      if (house.isUnlockSuitHolder(holder) && !mgrSGameStore.getSuitIdInHolder(gameId, holder) && free.length)
        mgrSGameStore.addDressedSuitId(gameId, holder, free.shift()!.id);
  }
}
