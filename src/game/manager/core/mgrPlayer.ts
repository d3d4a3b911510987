/*
 * Holds what the player owns and did, and is the gate through which the game reads and changes it.
 * A grant or a purchase runs from `addItemAmount` to `_setItemAmount`, which stores the amount and
 * sends `MSG_ITEM_AMOUNT_CHANGED`; the class listens to that message itself and updates the daily
 * and lifetime counters. `loadRecord` has to fill the saved fields before amounts are read, and a
 * timer then refills and saves every second. Refills, boxes, suits, sharing and bonuses are
 * implemented in the modules under `player` and only attached here as static fields.
 */
import type { Point } from '#engine/math';
import { withRecord } from '#zuframework/manager/withRecord';
import { Timer } from '#zuframework/utils/Timer';
import { Tools } from '#zuframework/utils/Tools';
import { zu } from '#zuframework/utils/zu';
import { mgrCfg } from './mgrCfg';
import { mgrStatics } from './mgrStatics';
import { amountInfo, amountText, fineAmountText, timeText } from './player/amounts';
import * as bonuses from './player/bonuses';
import * as boxes from './player/boxes';
import { drawName } from './player/names';
import { purse } from './player/purse';
import { addTo, type ById, NAMES_IN_SAVE, PLAYER } from './player/record';
import * as recovery from './player/recovery';
import { sales } from './player/sales';
import * as sharing from './player/sharing';
import * as suits from './player/suits';
import { corePorts } from './ports';

declare global {
  interface Messages {
    /**
     * `amountDelta` is what really changed after the amount was kept from falling below 0, and
     * isn't 0 itself.
     */
    MSG_ITEM_AMOUNT_CHANGED: { itemId: ItemId; amountDelta: number };
    MSG_PLAYER_NAME_CHANGED: void;
    /**
     * Sent while `getUid` still returns the old id, so take the new one from `uid`.
     */
    MSG_PLAYER_UID_CHANGED: { oldUid: string; uid: string };
  }
}

export type ItemId = number | string;

const UPKEEP_TIME = 1;
const UNKNOWN_ICON = '2d/icon/unknown.png';
const HEAD_ICONS = 6;

/** Everything the player owns is an item with an amount: currencies, clothes, boxes, tickets and plain counters. */
export class mgrPlayer extends withRecord('player', PLAYER, NAMES_IN_SAVE) {
  static override place = 10;

  static _historyDisplayedGotItems: ById<boolean> = {};
  static hudItemNodePosDict: ById<Point> = {};
  static _itemChangedAge = 0;
  /**
   * Kept apart from `uid`, so that `loadRecord` can put it over the saved id again.
   */
  static deviceCode = '';
  static isNeedAlertWxgzhReward = false;

  static override onLoad(): void {
    // A code left from before would win over the saved id in the next `loadRecord`, so it is
    // cleared ahead of `super.onLoad()`.
    this.deviceCode = '';
    super.onLoad();
    this.hudItemNodePosDict = {};
    this._itemChangedAge = 0;
    this.isNeedAlertWxgzhReward = false;
    Timer.callLoop(UPKEEP_TIME, () => this.onTimerLoop(), true);
    // The manager listens to its own message about amounts. Without that entry amounts would still
    // change, but no counter would follow and no refill would start.
    this.registerListeners({
      MSG_ITEM_AMOUNT_CHANGED: this.onMsgItemAmountChanged,
      MSG_SDK_SHARE_RESULT: sharing.onMsgShareResult,
      MSG_SDK_SHARE_VIDEO_RESULT: sharing.onMsgSdkShareVideoResult,
      MSG_WX_GZH_ENTER_INIT: bonuses.onMsgWxgzhEnterInit,
      MSG_WX_GZH_ENTER_GAME: bonuses.onMsgWxgzhEnterGame,
    });
  }

  static override loadRecord(): void {
    super.loadRecord();
    // The device's id wins over the one in the save; without a device code the saved one stays.
    this.uid = this.deviceCode || this.uid;
    mgrCfg.forDb('item_template_db', (id, { defaultAmount }) => {
      // Fills in only what the save doesn't have, such as an item added to the config later. A
      // saved 0 stays 0, so a spent default isn't given again.
      this._items[id] ??= defaultAmount || 0;
    });
    this._historyDisplayedGotItems = {};
    // What is owned at loading counts as already displayed; only items that arrive later can be
    // new to the screens.
    for (const [id, amount] of Object.entries(this._items)) this._historyDisplayedGotItems[id] = amount > 0;
    // refills what came back while nobody played; on a new day `refreshDailyData` does it
    if (this.isOfToday()) this.refreshRecoverItem();
  }

  /**
   * Runs every second. Record fields that were changed without a save of their own get to
   * `saveRecord` here at the latest.
   */
  static onTimerLoop(): void {
    this.refreshRecoverItem();
    this.saveRecord();
  }

  /** Whether the daily counts are those of today. */
  static isOfToday(): boolean {
    return Tools.isOneDay(Tools.time(), this._lastDailyRefreshTime);
  }

  static override refreshDailyData(): void {
    this._dailyGotItems = {};
    this._dailyUsedItems = {};
    this._dailyRecoveredAmounts = {};
    this._dailyBoughtShopIds = {};
    // Starts again with the day, while `_historyDailyMaxUsedItems` isn't touched and keeps its
    // highest value.
    this._historyDailyMaxGotItems = {};
    this._hallowmasGamesJoinCount = 0;
    // From here on `isOfToday` is true until the date changes. The counts are cleared before the
    // refill below, so what it grants belongs to the new day.
    this._lastDailyRefreshTime = Tools.time();
    // brings the day's tickets
    this.refreshRecoverItem();
    this.saveRecord();
  }

  // ---- items ----

  static getItemAmount(itemId: ItemId): number {
    return this._items[itemId] ?? 0;
  }

  /** The amount that screens show, see `purse`. They hear of changes by `MSG_PURSE_CHANGED`. */
  static getShownAmount(itemId: ItemId): number {
    return purse.amountOf(itemId);
  }

  /** Grants or spends. A part that the player has already is sold at once: she gets its price instead. */
  static addItemAmount(itemId: ItemId, delta: number, reason = ''): void {
    // An id of 0 passes; only a missing one is ignored.
    if (itemId === null || itemId === undefined) return;
    // NaN would stay for good, since NaN plus any later amount is NaN again.
    if (!Number.isFinite(delta)) {
      console.warn(`mgrPlayer.addItemAmount: ${delta} of ${itemId} is no amount`);
      return;
    }
    // A sale swaps both values for the currency and its price. `itemId` itself stays, because
    // `sales` is told about the part, not the currency.
    let [id, change] = [itemId, delta];
    const { sellItemId, sellItemAmount } = mgrCfg.get('item_template_db', itemId) ?? {};
    // Only grants of items with a full sale entry are looked at. Taking a part away goes the
    // normal way.
    if (delta > 0 && sellItemId && sellItemAmount) {
      const bSold = this.getItemAmount(itemId) >= 1;
      // The whole grant is sold: 3 more of a part worth 20 gold become 60 gold, and the part's own
      // amount stays as it is.
      if (bSold) [id, change] = [sellItemId, sellItemAmount * delta];
      sales.note(itemId, bSold);
    }
    this._setItemAmount(id, this.getItemAmount(id) + change);
    mgrStatics.statisOnAddItemAmount(id, change, reason);
  }

  /**
   * Sets an amount outright, without the sale of duplicates and the statistics that
   * `addItemAmount` adds.
   */
  static _setItemAmount(itemId: ItemId, amount: number): void {
    if (itemId === null || itemId === undefined || !Number.isFinite(amount)) return;
    // Spending more than there is ends at 0: with 30 in stock, a request for -70 stores 0 and the
    // delta is -30.
    const stored = Math.max(amount, 0);
    const amountDelta = stored - this.getItemAmount(itemId);
    // Nothing changed, so there is no message, no save and no growth of the age.
    if (!amountDelta) return;
    // Stored before the message, so that listeners read the new amount.
    this._items[itemId] = stored;
    this.sendMsg('MSG_ITEM_AMOUNT_CHANGED', { itemId, amountDelta });
    purse.note(itemId, amountDelta);
    // Comes after the listeners have run, when the counters in the record already include this
    // change.
    this.saveRecord();
    // A listener that reads the age during the message still gets the old value.
    this._itemChangedAge++;
  }

  static onMsgItemAmountChanged({ itemId, amountDelta }: { itemId: ItemId; amountDelta: number }): void {
    const bGot = amountDelta > 0;
    const amount = Math.abs(amountDelta);
    addTo(bGot ? this._historyGotItems : this._historyUsedItems, itemId, amount);
    // `addTo` returns the day's new total, which the next lines compare with the highest one so
    // far. Got 300 and then 50, `today` is 350 on the second call.
    const today = addTo(bGot ? this._dailyGotItems : this._dailyUsedItems, itemId, amount);
    const most = bGot ? this._historyDailyMaxGotItems : this._historyDailyMaxUsedItems;
    most[itemId] = Math.max(most[itemId] ?? 0, today);
    // Only spending can bring an item below its maximum, so only then may a refill have to start.
    if (!bGot) recovery.startRecovery(itemId);
  }

  static getFlag(itemId: ItemId): number {
    // Gives 0 for an empty id, an unknown item and a row without a flag.
    return (itemId && mgrCfg.get('item_template_db', itemId, 'flag')) || 0;
  }

  static getIcon(itemId: ItemId): string {
    return mgrCfg.get('item_template_db', itemId, 'icon') || UNKNOWN_ICON;
  }

  static getItemDailyGotAmount(itemId: ItemId): number {
    return this._dailyGotItems[itemId] ?? 0;
  }
  static getItemHistoryGotAmount(itemId: ItemId): number {
    return this._historyGotItems[itemId] ?? 0;
  }
  static getItemHistoryDailyMaxGotAmount(itemId: ItemId): number {
    return this._historyDailyMaxGotItems[itemId] ?? 0;
  }
  static getItemDailyUsedAmount(itemId: ItemId): number {
    return this._dailyUsedItems[itemId] ?? 0;
  }

  /** Grows with every change of any amount. */
  static getItemChangedAge(): number {
    return this._itemChangedAge;
  }

  static isDisplayedGotItem(itemId: ItemId): boolean {
    return this._historyDisplayedGotItems[itemId] === true;
  }
  static markDisplayedGotItem(itemId: ItemId): void {
    this._historyDisplayedGotItems[itemId] = true;
  }

  static getOwnPartCount(): number {
    return this.#partIds().filter((id) => this.getItemAmount(id) > 0).length;
  }
  /**
   * Amounts aren't stored below 0, so each part is either counted by `getOwnPartCount` or listed
   * here. The ids are object keys and therefore strings, even where the config uses numbers.
   */
  static getUnownPartIds(): string[] {
    return this.#partIds().filter((id) => this.getItemAmount(id) === 0);
  }

  // ---- today ----

  static markDailyBoughtShop(shopId: ItemId): void {
    this._dailyBoughtShopIds[shopId] = true;
    this.saveRecord();
  }

  static markJoinHallowmasGames(): void {
    this._hallowmasGamesJoinCount++;
    this.saveRecord();
  }
  /** Gives the player one more game today. */
  static addJoinHallowmasGames(): void {
    // Takes one game off the count instead of raising a limit. The count may fall below 0: from 0
    // it goes to -1, which leaves room for one game more than usual.
    this._hallowmasGamesJoinCount--;
    this.saveRecord();
  }
  static getHallowmasGamesJoinCount(): number {
    return this._hallowmasGamesJoinCount;
  }

  // ---- energy and tickets refill ----

  static refreshRecoverItem = recovery.refreshRecoverItem;
  /**
   * The field holds the module's function itself, with no wrapper in between. Such fields are
   * filled once, when the class is evaluated, so the function has to exist by then.
   */
  static getRecoverMaxAmount = recovery.getRecoverMaxAmount;
  static getRecoverRemainTime = recovery.getRecoverRemainTime;

  // ---- boxes and wheels: they draw, the caller grants ----

  static openItemBox = boxes.openItemBox;
  static openItemBoxByBoxData = boxes.openItemBoxByBoxData;
  static getBoxItems = boxes.getBoxItems;
  static tryRandomLottery = boxes.tryRandomLottery;

  // ---- suits ----

  static isSuitPartAllCollected = suits.isSuitPartAllCollected;
  static getCollectSuitProgress = suits.getCollectSuitProgress;
  static isRewardedSuit(suitId: ItemId): boolean {
    return !!this.rewardedSuitIdDict[suitId];
  }
  static isAnySuitRewarded(): boolean {
    return Object.keys(this.rewardedSuitIdDict).length > 0;
  }
  static hasSuitCanReward = suits.hasSuitCanReward;
  /**
   * The same function as `hasSuitCanReward`; the two names differ only in what their callers pass.
   */
  static hasSuitCanRewardByCategory = suits.hasSuitCanReward;
  static hasSuitCanRewardBySuitId = suits.hasSuitCanRewardBySuitId;
  static tryRewardSuit = suits.tryRewardSuit;

  // ---- sharing, videos and the official account ----

  static getShareRewardItems = sharing.getShareRewardItems;
  static canShare = sharing.canShare;
  static canNoRewardShare = sharing.canNoRewardShare;
  static tryShowShare = sharing.tryShowShare;
  static tryNoRewardShare = sharing.tryNoRewardShare;

  /** Gold that the video offered with a reward would add; 0 if none is available. */
  static tryGotAdGotExternalAmount = bonuses.tryGotAdGotExternalAmount;
  static canTriggerAdGotItemTip = bonuses.canTriggerAdGotItemTip;
  static takeWxgzhReward = bonuses.takeWxgzhReward;

  // ---- on the screen ----

  /** Where the title bar shows the item, as a target for flying icons. undefined if it doesn't. */
  static getHudItemNodePos(itemId: ItemId): Point | undefined {
    return this.hudItemNodePosDict[itemId];
  }
  static setHudItemNodePos(itemId: ItemId, worldPos: Point): void {
    // Keeps the given point, not a copy, so the caller mustn't go on changing it.
    this.hudItemNodePosDict[itemId] = worldPos;
  }

  static getItemAmountInfo = amountInfo;
  static getFineAmountStr = fineAmountText;

  /** Gold that the merge boards earn in a second. Many rewards are given as seconds of it. */
  static getBascRewardGold(): number {
    // Rounded up, so any income above 0 gives at least 1: 0.2 becomes 1 and 12.3 becomes 13.
    return Math.ceil(corePorts.income());
  }

  // ---- who the player is ----

  static getName(): string | null {
    // An empty name counts as none, so callers only have to test for null.
    return this._playerName || null;
  }
  static setName(name: string): void {
    this._playerName = name;
    this.saveRecord();
    this.sendMsg('MSG_PLAYER_NAME_CHANGED');
  }

  static getHeadIconIndex(): number {
    // An index of 0 means that none was chosen, and the first icon is used.
    return this._playerHeadIconIndex || 1;
  }
  static setHeadIconIndex(index: number): void {
    this._playerHeadIconIndex = index;
    this.saveRecord();
  }

  static createRandomName(): string {
    return drawName('random_name_part1_db', 'random_name_part2_db');
  }

  static getUid(): string {
    // Made at the first request and saved at once, so later calls and later starts return the same
    // id.
    if (!this.uid) {
      const now = new Date(Tools.time() * 1000);
      const date = zu.formatDate(now, 'yyyyMMddhhmmss');
      // Joins the date as digits, the time in milliseconds and a random number padded to at least
      // three digits: 7 becomes 007, while 123456 stays as it is.
      this.uid = zu.format('%s%s%03d', date, now.getTime(), Tools.random(999999));
      this.saveRecord();
    }
    return this.uid;
  }

  /** The SDK's own id for this device replaces the one made here, also in the rankings. */
  static _setDeviceCode(code: string): void {
    if (!code) return;
    // Kept even if the id is the same already, since the next `loadRecord` reads it.
    this.deviceCode = code;
    if (this.uid === code) return;
    // Goes out only if there was an id before; without one there is nothing to rename.
    if (this.uid) this.sendMsg('MSG_PLAYER_UID_CHANGED', { oldUid: this.uid, uid: code });
    this.uid = code;
    this.saveRecord();
  }

  static #partIds(): string[] {
    return Object.keys(mgrCfg.getDb('cosmetic_part_db') ?? {});
  }

  // ---- complete, but nothing in the game asks for these so far ----

  static getItemHistoryUsedAmount(itemId: ItemId): number {
    return this._historyUsedItems[itemId] ?? 0;
  }

  static getItemHistoryDailyMaxUsedAmount(itemId: ItemId): number {
    return this._historyDailyMaxUsedItems[itemId] ?? 0;
  }

  /** The item counts as owned until that time, in seconds. */
  static setLimitOwnItem(itemId: ItemId, endTime: number): void {
    // Kept apart from the amounts: `getItemAmount` knows nothing of it, so callers have to ask
    // `isLimitOwnItem` as well.
    this._limitTimeOwnItemDict[itemId] = endTime;
    this.saveRecord();
  }

  static removeLimitOwnItem(itemId: ItemId): void {
    delete this._limitTimeOwnItemDict[itemId];
    this.saveRecord();
  }

  static isLimitOwnItem(itemId: ItemId): boolean {
    // At the end time itself the item no longer counts. One that was never set has the end time 0
    // and is not owned.
    return Tools.time() < (this._limitTimeOwnItemDict[itemId] ?? 0);
  }

  static isDailyBoughtShop(shopId: ItemId): boolean {
    return !!this._dailyBoughtShopIds[shopId];
  }

  static getRecoverTime = recovery.getRecoverTime;

  static getBoxItemIdDictionary(boxId: ItemId): ById {
    // Maps each id to itself for quick lookups; an item that is in the box several times appears
    // once.
    return Object.fromEntries(boxes.getBoxItems(boxId).map(([itemId]) => [itemId, itemId]));
  }

  static getLotteryProgress = boxes.getLotteryProgress;
  static tryAppendAdGotItemTip = bonuses.tryAppendAdGotItemTip;
  static getItemAmountStr = amountText;
  static getFormatedTimeStr = timeText;

  static createRandomPart1Name(): string {
    return drawName('random_name_part1_db');
  }

  static createRandomPart2Name(): string {
    return drawName('random_name_part2_db');
  }

  static calcRandomHeadIcon(): string {
    return zu.format('2d/head/npc_%d', Tools.random(HEAD_ICONS));
  }
}
