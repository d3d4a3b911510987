/*
 * Works out the count and the goal of one achievement and moves it from normal to finished. The
 * achievement's row leads through `targetType` to a target row, and that row names the
 * `_calcCount…` method to call. Such a method reads the other managers and returns a pair of count
 * and goal. Counted achievements advance through `refreshState`, dynamic ones through `addCount`;
 * both share `count`, `maxCount` and `state` and end in `#finish`. A new count is announced
 * through `mgrAchievement` with nothing but the id.
 */
import { Const, QuestState } from '#game/Const';
import { zu } from '#zuframework/utils/zu';
import { mgrCfg, type Row } from '../core/mgrCfg';
import { mgrPlayer } from '../core/mgrPlayer';
import { mgrStage } from '../dress/mgrStage';
import { mgrPkMirror } from '../duel/mgrPkMirror';
import { mgrMerge } from '../merge/mgrMerge';
import { houses } from '../smallgame/houses';
import { mgrSGameStore } from '../smallgame/mgrSGameStore';
import { mgrAchievement } from './mgrAchievement';
import { isOwned, ownedParts } from './ownedParts';

declare global {
  interface Messages {
    MSG_ACHIEVEMENT_COUNT_CHANGED: { achievementId: number };
  }
}

/** `guideSceneData`: the view of its go button, and the dialog to open there. */
export type AchievementRow = Row<'achievement_db'>;

/**
 * `calcCountHandlerName` picks the counting method, `cmdHash` holds the messages that call for a
 * recount, and `dynamicReceiveItemIds` makes the achievement dynamic.
 */
type TargetRow = Row<'achievement_target_db'>;

type Count = [count: number, max: number];

/**
 * Anchored at both ends, so a name from the config can't reach another member such as `setState`.
 */
const HANDLER_NAME = /^_calcCount(\d+|DynamicReceiveAchievement)$/;

/**
 * Caps the count and turns a missing or zero goal into 1, so nothing is reached without progress:
 * `upTo(7, 5)` gives [5, 5], `upTo(0, 0)` gives [0, 1].
 */
const upTo = (count: number, most: number): Count => [Math.min(count, most || 1), most || 1];

/**
 * One achievement and how far the player has come. Most are counted anew from the state of the game. Dynamic ones add up
 * what the player gains of certain items while they are open.
 */
export class sAchievement {
  template: AchievementRow | null | undefined;
  count = 0;
  /**
   * Starts above `count`, so an achievement whose goal was never read doesn't pass the test in
   * `#finish`.
   */
  maxCount = 1;
  state = QuestState.normal;
  /** The items of a dynamic achievement; others have none. */
  dynamicReceiveItemIds: number[] | undefined;

  constructor(readonly id: number) {
    this.template = mgrCfg.get('achievement_db', id);
    // A target without items leaves an empty list, an unknown target leaves the field undefined;
    // `isDynamicAchievement` takes both as not dynamic.
    const target = this.#target();
    if (target) this.dynamicReceiveItemIds = Object.values(target.dynamicReceiveItemIds ?? {});
  }

  #target(): TargetRow | undefined {
    const type = this.template?.targetType;
    return type ? mgrCfg.get('achievement_target_db', type) : undefined;
  }

  /** Calls the method that the target's row names. Only counting methods can be named there. */
  #calcCount(): Count | undefined {
    const name = this.#target()?.calcCountHandlerName ?? '';
    // The name is looked up on `this`, so a new target row needs a method of exactly that name. A
    // name that fits the pattern but has no method, such as `_calcCount3`, yields undefined, which
    // callers take as "leave everything as it is".
    return HANDLER_NAME.test(name) ? (this as unknown as Record<string, () => Count>)[name]?.() : undefined;
  }

  /**
   * Sets the state as given, without a look at the count and without a message.
   */
  setState(state: QuestState): void {
    this.state = state;
  }

  isDynamicAchievement(): boolean {
    return !!this.dynamicReceiveItemIds?.length;
  }

  /** With a message only if that can change the count. */
  refreshCount(message?: string): void {
    // Without a message the count is always taken anew. With one, an achievement that has no
    // target row stops here too.
    if (message && !this.#target()?.cmdHash[message]) return;
    const result = this.#calcCount();
    if (!result) return;
    const [count, max] = result;
    this.maxCount = max;
    // The goal is up to date by now, but the count of a dynamic achievement must stay: its method
    // returns 0, which would wipe what `addCount` has gathered.
    if (this.isDynamicAchievement()) return;
    const bChanged = count !== this.count;
    // Stored within 0 and the goal, so 12 of 10 becomes 10.
    this.count = Math.max(0, Math.min(count, max));
    if (bChanged) this.#sendCountChanged();
  }

  /**
   * Reads the goal alone; count and state stay as they are. The two warnings tell a target without
   * a usable method from a missing target.
   */
  refreshMaxCount(): void {
    const target = this.#target();
    const result = this.#calcCount();
    if (result) this.maxCount = result[1];
    else if (target)
      console.warn(
        zu.format('sAchievement.refreshCount handler not found! handler = %s', target.calcCountHandlerName),
      );
    else
      console.warn(
        zu.format('sAchievement.refreshCount target not found! targetType = %s', this.template?.targetType),
      );
  }

  /** True when the goal has been reached just now. */
  refreshState(message?: string): boolean {
    // A goal of 0 lets the count and goal be read again even after the state has moved on. The
    // result is still false then, since `#finish` asks for the normal state.
    if (this.state !== QuestState.normal && this.maxCount !== 0) return false;
    this.refreshCount(message);
    return this.#finish();
  }

  /**
   * Returns true just for the call that makes the step from normal to finished, so a caller can
   * react to it once. A goal of 0 counts as reached with a count of 0.
   */
  #finish(): boolean {
    if (this.state !== QuestState.normal || this.maxCount > this.count) return false;
    this.state = QuestState.finished;
    return true;
  }

  /** For dynamic ones. Adding 0 only reads the goal. */
  addCount(n: number): void {
    if (this.state !== QuestState.normal || !this.isDynamicAchievement()) return;
    // The goal is read before adding, because the sum is capped by it: 8 of 10 plus 5 ends at 10.
    const result = this.#calcCount();
    if (!result) return;
    this.maxCount = result[1];
    this.count = Math.min(this.count + n, this.maxCount);
    if (!n) return;
    // Sent before `#finish`, so the state is still normal at this point even if this gain reaches
    // the goal.
    this.#sendCountChanged();
    this.#finish();
  }

  #sendCountChanged(): void {
    mgrAchievement.sendMsg('MSG_ACHIEVEMENT_COUNT_CHANGED', { achievementId: this.id });
  }

  // ---- count and goal, one method for each row of achievement_target_db. Target 3 has none and never counts. ----

  get #data1(): number {
    // The meaning of the three data fields depends on the target: the same field is an id in one
    // method and the goal in the next. A missing row or value reads as 0.
    return this.template?.data1 || 0;
  }
  get #data2(): number {
    return this.template?.data2 || 0;
  }
  get #data3(): number {
    return this.template?.data3 || 0;
  }

  _calcCount1(): Count {
    return [mgrStage.getStageRating(this.#data1) >= this.#data2 ? 1 : 0, 1];
  }
  /**
   * `data1` is the chapter, `data3` the least rating, `data2` how many stages must have it. An
   * unknown chapter has no stages and counts 0.
   */
  _calcCount2(): Count {
    const stageIds: number[] = mgrCfg.get('stage_chapter_db', this.#data1, 'stageIds') ?? [];
    const passed = stageIds.filter((id) => mgrStage.getStageRating(id) >= this.#data3);
    return [passed.length, this.#data2];
  }
  /**
   * Reads the amount held now, so spending the item lowers the count while the achievement is
   * open. `_calcCount7` reads the history amount instead.
   */
  _calcCount4(): Count {
    return [mgrPlayer.getItemAmount(this.#data1), this.#data2];
  }
  _calcCount5(): Count {
    return [this.__getItemAmountByType(this.#data1), this.#data2];
  }
  _calcCount6(): Count {
    return [this.__getItemAmountByType(), this.#data1];
  }
  _calcCount7(): Count {
    return [Math.min(mgrPlayer.getItemHistoryGotAmount(this.#data1), this.#data2), this.#data2];
  }
  /**
   * Adds up the history amounts of the items whose `flag` equals `data1`, which means a walk
   * through the whole item table on each recount.
   */
  _calcCount8(): Count {
    let count = 0;
    mgrCfg.forDb('item_template_db', (id, { flag }) => {
      if (flag === this.#data1) count += mgrPlayer.getItemHistoryGotAmount(id);
    });
    return [Math.min(count, this.#data2), this.#data2];
  }
  /**
   * The count is fixed at 0 of 1, so a recount alone can't finish it.
   */
  _calcCount9(): Count {
    return [0, 1];
  }
  _calcCount10(): Count {
    const partIds: number[] = mgrCfg.get('suit_db', this.#data1, 'displayIds') ?? [];
    // The goal is the size of the suit. At least 1, or a suit that is unknown or has no parts
    // would be finished at 0 of 0.
    return [partIds.filter(isOwned).length, Math.max(partIds.length, 1)];
  }
  _calcCount11(): Count {
    return [ownedParts.countSuits(), this.#data1];
  }
  _calcCount12(): Count {
    return [mgrPlayer.getItemAmount(Const.ITEM_ID_OPEN_CHEST), this.#data2];
  }
  _calcCount13(): Count {
    return [mgrMerge.getHistoryMergeItemCountByType(), this.#data1];
  }
  _calcCount14(): Count {
    return [mgrMerge.getHistoryMergeItemCountByType(this.#data1), this.#data2];
  }
  _calcCount15(): Count {
    return [0, this.#data1];
  }
  _calcCount16(): Count {
    return [0, this.#data1];
  }
  _calcCount17(): Count {
    return [0, this.#data2];
  }
  _calcCount18(): Count {
    return [0, this.#data1];
  }
  _calcCount19(): Count {
    return [0, 1];
  }
  _calcCount20(): Count {
    return upTo(mgrPkMirror.getDailyJoinedCount(), this.#data1);
  }
  _calcCount21(): Count {
    return upTo(mgrPkMirror.getDailyLvupCount(), this.#data1);
  }
  _calcCount22(): Count {
    return this._calcCount11();
  }
  _calcCount23(): Count {
    return upTo(mgrPlayer.getItemHistoryGotAmount(Const.ITEM_ID_GOLD), this.#data1);
  }
  _calcCount24(): Count {
    return [mgrMerge.getDailyMergeItemCountByType(), this.#data1];
  }
  /** A full board has nothing left to merge: it has done its part. */
  _calcCount25(): Count {
    const merged = mgrMerge.getDailyMergeItemCountByType(this.#data1);
    // With 4 merged of 10 the result is [4, 10] while merges are left, and [10, 10] once there are
    // none.
    return [mgrMerge.mergesLeft(this.#data1, 1) ? merged : this.#data2, this.#data2];
  }
  _calcCount26(): Count {
    return [mgrMerge.getLevelByType(this.#data1), this.#data2];
  }
  _calcCount27(): Count {
    // Rounded up, so an output of 9.2 already meets a goal of 10.
    return [Math.ceil(mgrMerge.__getUnitOutput()), this.#data1];
  }
  _calcCount28(): Count {
    return [Math.ceil(mgrMerge.__getUnitOutputByType(this.#data1)), this.#data2];
  }
  _calcCount29(): Count {
    // The id of the level serves as the count, so the goal in `data1` is a level id too. Without a
    // level it is 0.
    return [mgrPkMirror.getShowLevelTemplate()?.id ?? 0, this.#data1];
  }
  _calcCount30(): Count {
    return this._calcCountDynamicReceiveAchievement();
  }
  _calcCount31(): Count {
    return this._calcCountDynamicReceiveAchievement();
  }
  _calcCount32(): Count {
    return [0, 1];
  }
  _calcCount33(): Count {
    return this._calcCountDynamicReceiveAchievement();
  }
  _calcCount34(): Count {
    return this._calcCountDynamicReceiveAchievement();
  }
  _calcCount35(): Count {
    return this._calcCountDynamicReceiveAchievement();
  }
  _calcCount36(): Count {
    return this._calcCountDynamicReceiveAchievement();
  }
  _calcCount37(): Count {
    return this._calcCountDynamicReceiveAchievement();
  }
  _calcCount38(): Count {
    return this._calcCountDynamicReceiveAchievement();
  }
  _calcCount39(): Count {
    return this._calcCountDynamicReceiveAchievement();
  }
  _calcCount40(): Count {
    return this._calcCountDynamicReceiveAchievement();
  }
  _calcCount41(): Count {
    // Summed over all houses, so the goal can be met by several of them together.
    const earned = [...houses.values()].map((house) => house.getSecondOutputCount());
    return [earned.reduce((sum, gold) => sum + gold, 0), this.#data1];
  }
  _calcCount42(): Count {
    const suits = [...houses.keys()].map((gameId) => mgrSGameStore.getDressedSuitInfoArr(gameId).length);
    return [suits.reduce((sum, count) => sum + count, 0), this.#data1];
  }
  _calcCount43(): Count {
    return [mgrMerge.getMaxLevel(), this.#data1];
  }
  _calcCount44(): Count {
    const wins = [Const.ITEM_ID_TASK_GOURD_WIN, Const.ITEM_ID_TASK_BOX_WIN].map((id) =>
      mgrPlayer.getItemAmount(id),
    );
    return [wins[0]! + wins[1]!, this.#data1];
  }
  _calcCount45(): Count {
    return this._calcCountDynamicReceiveAchievement();
  }
  _calcCount46(): Count {
    return this._calcCountDynamicReceiveAchievement();
  }
  _calcCount47(): Count {
    return this._calcCountDynamicReceiveAchievement();
  }

  /** For all targets that add up items. Older rows name it by a number of their own, new ones name it itself. */
  _calcCountDynamicReceiveAchievement(): Count {
    // The 0 is never stored for a dynamic achievement: `refreshCount` returns before using it, and
    // `addCount` takes just the goal.
    return [0, this.#data1];
  }
  /**
   * `_calcCount6` leaves the type out to count without regard to it.
   */
  __getItemAmountByType(type?: number): number {
    return ownedParts.count(type);
  }
}
