/*
 * Sets up SmallGameBuilding for the box runner; all behaviour is inherited and reads its tables,
 * items and message from `traits`.
 */
import { Const } from '#game/Const';
import { gameIdEnum } from './gameIdEnum';
import { type BuildingTraits, SmallGameBuilding } from './SmallGameBuilding';

/** The house of the box runner. */
export class mgrSGameBox extends SmallGameBuilding {
  static override place = 40;

  /**
   * Its own key, as the base class has an empty one.
   */
  static override recordKey = 'sg_box';
  /**
   * `init` registers the house under this `gameId`.
   */
  static override traits: BuildingTraits = {
    gameId: gameIdEnum.box,
    levelTable: 'game_box_level_db',
    stageTable: 'game_box_stage_db',
    holderTable: 'game_box_suit_holder_unlock_db',
    expItemId: Const.ITEM_ID_BOX_EXP_ITEM,
    ticketItemId: Const.ITEM_ID_SGAME_BOX_PLAY_COUNT,
    playedItemId: Const.ITEM_ID_TASK_BOX_PLAY,
    wonItemId: Const.ITEM_ID_TASK_BOX_WIN,
    upgradeReason: '小游戏—跑酷升级',
    levelMessage: 'MSG_BOX_LEVEL_CHANGED',
  };
}
