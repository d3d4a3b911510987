import { QuestState } from '#game/Const';
import { withRecord } from '#zuframework/manager/withRecord';
import { entriesLike } from '#zuframework/utils/readRecord';
import { mgrCfg } from '../core/mgrCfg';
import { mgrPlayer } from '../core/mgrPlayer';
import { mgrAchievement } from '../quest/mgrAchievement';
import { gameIdEnum } from './gameIdEnum';
import { houses } from './houses';
import type { SmallGameBuilding } from './SmallGameBuilding';

declare global {
  interface Messages {
    MSG_SMALL_GAME_SUIT_CHANGED: void;
    MSG_GOURD_DRESSED_SUIT_CHANGED: void;
    MSG_BOX_DRESSED_SUIT_CHANGED: void;
  }
}

/** The category of achievements for won small games. */
const WIN_GOALS = 2;

const SUIT_MESSAGES = {
  [gameIdEnum.gourd]: 'MSG_GOURD_DRESSED_SUIT_CHANGED',
  [gameIdEnum.box]: 'MSG_BOX_DRESSED_SUIT_CHANGED',
} as const;

/** The suits in a building, by the number of their holder. */
export type Holders = Record<string, number>;
type GameId = number | string;

/** What the small games have in common: the suits in their buildings and the wins of the week. */
export class mgrSGameStore extends withRecord('sg_store', {
  gameDressedSuitDict: entriesLike<Holders>(entriesLike(0)),
  successedCount: 0,
  /** The ticket that was spent on the running game; 0 if none runs. */
  runningTicketId: 0,
}) {
  static override place = 39;

  static readonly PER_GAME_MAX_DRESS_SUIT_COUNT = 3;

  /** The experience of each building when its last game began. */
  static lastExpValue: Record<string, number> = {};

  static override onLoad(): void {
    super.onLoad();
    this.lastExpValue = { [gameIdEnum.gourd]: 0, [gameIdEnum.box]: 0 };
    this.registerListeners({ MSG_SMALL_GAME_BEGIN: this.onMsgSmallGameBegin });
  }

  static override loadRecord(): void {
    super.loadRecord();
    // the page was closed during a game: the player gets her ticket back
    if (this.runningTicketId) mgrPlayer.addItemAmount(this.runningTicketId, 1, '小游戏中断');
    this.endGame();
  }

  // ---- a game ----

  static beginGame(ticketItemId: number): void {
    mgrPlayer.addItemAmount(ticketItemId, -1, '');
    this.runningTicketId = ticketItemId;
    this.saveRecord();
  }

  /** The game has been paid, or the player has left it: the ticket is used up. */
  static endGame(): void {
    if (!this.runningTicketId) return;
    this.runningTicketId = 0;
    this.saveRecord();
  }

  // ---- wins of the week ----

  static addSuccessCount(n: number): void {
    this.successedCount += n;
    this.saveRecord();
  }
  static resetSuccessCount(): void {
    this.successedCount = 0;
    this.saveRecord();
  }
  static getSuccessCount(): number {
    return this.successedCount;
  }

  // ---- suits in the buildings ----

  static getDressedSuitIdDict(gameId: GameId): Holders {
    return this.gameDressedSuitDict[gameId] ?? {};
  }
  static getDressedSuitInfoArr(gameId: GameId): { suitId: number; index: number }[] {
    return Object.entries(this.getDressedSuitIdDict(gameId)).map(([holder, suitId]) => ({
      suitId,
      index: Number(holder),
    }));
  }
  static addDressedSuitId(gameId: GameId, holder: GameId, suitId: number): void {
    const holders = this.getDressedSuitIdDict(gameId);
    if (Object.keys(holders).length >= this.PER_GAME_MAX_DRESS_SUIT_COUNT) return;
    this.gameDressedSuitDict[gameId] = { ...holders, [holder]: suitId };
    this.#onSuitsChanged(gameId);
  }
  static releaseDressedSuitId(suitId: number): void {
    const gameId = this.getGameIdByDressedSuitId(suitId);
    if (!gameId) return;
    const holders = this.getDressedSuitIdDict(gameId);
    delete holders[Object.keys(holders).find((holder) => holders[holder] === suitId)!];
    this.#onSuitsChanged(gameId);
  }
  static isSuitBeUsed(gameId: GameId, suitId: number): boolean {
    return Object.values(this.getDressedSuitIdDict(gameId)).includes(suitId);
  }
  static getSuitIdInHolder(gameId: GameId | null, holder: GameId | null): number | null {
    return this.gameDressedSuitDict[gameId ?? '']?.[holder ?? ''] ?? null;
  }
  /** The suits in later holders move up. */
  static takeOffOneDressedSuitIdInHolder(gameId: GameId | null, holder: GameId | null): void {
    const holders = this.gameDressedSuitDict[gameId ?? ''];
    if (!gameId || !holder || !holders) return;
    const taken = Number(holder);
    this.gameDressedSuitDict[gameId] = Object.fromEntries(
      Object.entries(holders)
        .filter(([key]) => Number(key) !== taken)
        .map(([key, suitId]) => [Number(key) > taken ? Number(key) - 1 : key, suitId]),
    );
    this.#onSuitsChanged(gameId);
  }
  static getUsedHoldrMap(gameId: GameId): Record<string, true> | undefined {
    const holders = this.gameDressedSuitDict[gameId];
    return holders && Object.fromEntries(Object.keys(holders).map((holder) => [holder, true]));
  }
  /** The holder to fill next. If all are full, a number behind the last one. */
  static getUseableSuitIdHolderIndex(gameId: GameId): string {
    return `${Object.keys(this.getDressedSuitIdDict(gameId)).length + 1}`;
  }
  /** Whether the building has no suit, although the player has a complete one that is free. */
  static isSuitWaiting(gameId: GameId): boolean {
    const isFree = (id: string) =>
      mgrPlayer.isSuitPartAllCollected(id) && !this.getGameIdByDressedSuitId(Number(id));
    return (
      !this.getSuitIdInHolder(gameId, 1) &&
      Object.keys(mgrCfg.getDb('game_suit_adddition_db') ?? {}).some(isFree)
    );
  }
  static getGameIdByDressedSuitId(suitId: number): string | null {
    return Object.keys(this.gameDressedSuitDict).find((gameId) => this.isSuitBeUsed(gameId, suitId)) ?? null;
  }

  static #onSuitsChanged(gameId: GameId): void {
    this.saveRecord();
    this.sendMsg('MSG_SMALL_GAME_SUIT_CHANGED');
    const message = SUIT_MESSAGES[gameId as keyof typeof SUIT_MESSAGES];
    if (message) this.sendMsg(message);
  }

  // ---- experience of the last game ----

  static updateLastExp(gameId: GameId, exp: number): void {
    if (gameId in this.lastExpValue) this.lastExpValue[gameId] = exp;
  }
  /** The experience gained since the last game began; all of it if none has begun since the start. */
  static getLastExpIncrement(gameId?: GameId | null): number {
    const building = this.getClassManagerByGameId(gameId);
    return building ? Math.max(0, building.getExp()[0] - (this.lastExpValue[gameId!] ?? 0)) : 0;
  }
  static onMsgSmallGameBegin({ gameId }: { gameId?: GameId }): void {
    const building = this.getClassManagerByGameId(gameId);
    if (building) this.updateLastExp(gameId!, building.getExp()[0]);
    else console.warn('onMsgSmallGameBegin gameId不存在');
  }

  // ---- what suits add, in ten-thousandths ----

  static getSuitAddditionByGameId(gameId: GameId): number {
    const suits = Object.values(this.getDressedSuitIdDict(gameId));
    return suits.reduce((sum, suitId) => sum + this.getSuitAddditionBySuitId(suitId), 0);
  }
  static getSuitAddditionBySuitId(suitId: number): number {
    return mgrCfg.get('game_suit_adddition_db', suitId, 'adddition') ?? 0;
  }

  static getClassManagerByGameId(gameId?: GameId | null): typeof SmallGameBuilding | null {
    return houses.get(Number(gameId)) ?? null;
  }

  /** The first win goal that has not been claimed, or the last one. */
  static getRankCurrentAchievement() {
    const goals = mgrAchievement.getAchievementsByCategory(WIN_GOALS);
    return goals.find(({ state }) => state !== QuestState.received) ?? goals.at(-1);
  }
}
