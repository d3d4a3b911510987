/*
 * Sets up SmallGameBuilding for the fruit skewers, with the tables, items and message that the
 * inherited methods look up in `traits`.
 */
import { Const } from '#game/Const';
import { gameIdEnum } from './gameIdEnum';
import { type BuildingTraits, SmallGameBuilding } from './SmallGameBuilding';

/** The snack house of the fruit skewers. */
export class mgrSGameGourd extends SmallGameBuilding {
  static override place = 38;

  /**
   * Must differ from the other house's key, or both would share one record.
   */
  static override recordKey = 'sg_gourd';
  /**
   * `gameId` is also the key in `houses`.
   */
  static override traits: BuildingTraits = {
    gameId: gameIdEnum.gourd,
    levelTable: 'game_gourd_level_db',
    stageTable: 'game_gourd_stage_db',
    holderTable: 'game_gourd_suit_holder_unlock_db',
    expItemId: Const.ITEM_ID_GOURD_EXP_ITEM,
    ticketItemId: Const.ITEM_ID_SGAME_GOURD_PLAY_COUNT,
    playedItemId: Const.ITEM_ID_TASK_GOURD_PLAY,
    wonItemId: Const.ITEM_ID_TASK_GOURD_WIN,
    upgradeReason: '小游戏—糖葫芦升级',
    levelMessage: 'MSG_GOURD_LEVEL_CHANGED',
  };
}
