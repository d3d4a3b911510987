/*
 * Gathers the game's constants and its few changeable globals in one object, `Const`, next to the
 * enums that other modules share. The object is spread together from several groups; a reset
 * copies the settings, deployment values and runtime state over it again, while layers and items
 * are left as they are. The object itself stays the same, so modules that hold it see the restored
 * values.
 */
import { onReset } from '#engine/boot/reset';
import type { Node } from '#engine/scene/Node';
import * as layers from '#zuframework/constants';

/**
 * The two ranges in the settings differ only in `maxHeight`, 1152 against 1280.
 */
export interface ResolutionRange {
  maxWidth: number;
  minWidth: number;
  maxHeight: number;
  minHeight: number;
}

/** The clothing part types; DISCOUNT is only a tab of the shop. */
export enum CPartType {
  BODY = 10,
  HAIR = 11,
  DRESS = 12,
  WING = 13,
  HAIR_DECO = 14,
  NECKLACE = 15,
  DECOR_BELT = 16,
  SHOE = 17,
  SOCK = 18,
  GLOVES = 19,
  HAND_DECO = 20,
  /**
   * Lies far outside the run from 10 to 20, so a range check for clothing leaves it out; a loop
   * over the enum does not.
   */
  DISCOUNT = 998,
}

/**
 * Key and value differ for some members, such as `game4399` with '4399minigame'. Text from outside
 * has to be compared with the value.
 */
export enum ChannelName {
  toutiao = 'toutiao',
  douyin = 'douyin',
  baidu = 'baidu',
  oppo = 'oppoqg',
  funheadline = 'funheadline',
  game4399 = '4399minigame',
  huawei = 'huawei',
  iqiyi = 'iqiyi',
  kaixin = 'kaixin',
  qq = 'qq',
  weixin = 'weixin',
  xiaomi = 'xiaomiqg',
  uc = 'uc',
  vivo = 'vivo',
  debug = 'debug',
}

/**
 * Starts at 1, so even UNSTART is truthy: compare with a member instead of testing for truth.
 */
export enum ResLoadStatus {
  UNSTART = 1,
  LOADING = 2,
  LOADED = 3,
}

export enum SignState {
  canSign = 1,
  signed = 2,
  signOver = 3,
  waitGap = 4,
}

/**
 * The same enum under a second name, not a copy: a member added for one is there for the other,
 * and the compiler lets their values mix.
 */
export { SignState as OnlineState };

/**
 * The second three repeat the first three in the same order, 3 higher: `none_passHole` is 2 and
 * `mask_passHole` is 5. Keep that order when adding members.
 */
export enum GuideMaskType {
  none_passAll = 0,
  none_blockkAll = 1,
  none_passHole = 2,
  mask_passAll = 3,
  mask_blockAll = 4,
  mask_passHole = 5,
}

export { HttpSendDataType } from '#zuframework/network/HttpSendDataType';
export { ResourceType } from '#zuframework/view/node/ResourceType';

/**
 * Each rate has the number in its name as its value; `unknown` is 0 and therefore falsy.
 */
export enum StageRate {
  unknown = 0,
  rate1 = 1,
  rate2 = 2,
  rate3 = 3,
  rate4 = 4,
}

/**
 * `normal` is 0, so a test for truth cannot tell it from a missing state.
 */
export enum QuestState {
  normal = 0,
  finished = 1,
  received = 2,
}

/**
 * `daily` and `everyday` are separate types with separate numbers; one does not stand for the
 * other.
 */
export enum QuestType {
  unknown = 0,
  daily = 1,
  achievement = 2,
  trigger = 3,
  everyday = 4,
}

/**
 * Ids and kinds are two numberings that overlap: 1 is both ITEM_ID_RMB and ITEM_FLAG_GLOD, while
 * gold has the id 2. Compare an id only with ids and a kind only with kinds.
 */
const items = {
  /** Diamonds, the hard currency. */
  ITEM_ID_RMB: 1,
  /** Gold, the soft currency. */
  ITEM_ID_GOLD: 2,
  ITEM_ID_KEY: 3,
  ITEM_ID_ENERGY: 4,
  /** Its amount is the cap of energy. */
  ITEM_ID_MAX_ENERGY: 5,
  ITEM_ID_CANDY: 6,
  ITEM_ID_OPEN_CHEST: 8,
  ITEM_ID_WISHPOOL_EXCHANGE: 9,
  ITEM_ID_SHARE_COUNT: 10,
  ITEM_ID_MIRROR_ITEM: 11,
  ITEM_ID_MIRROR_STAR: 12,
  ITEM_ID_MIRROR_SILVER: 13,
  ITEM_ID_VIDEO_SHARE_COUNT: 14,
  ITEM_ID_ACTIVITY_TOKEN: 16,
  ITEM_ID_PKMIRROR_ACTIVITY_CURRENCY: 17,
  ITEM_ID_PKMIRROR_REWARD_PART_POINT: 31,
  ITEM_ID_FREE_AUTO_MERGE_COUNT: 36,
  ITEM_ID_QUEST_POWER: 37,
  ITEM_ID_PVP_REWARD_CURR_NUM: 38,
  ITEM_ID_DAILY_JOIN_RESULT_LIKE_REWARD_COUNT: 39,
  ITEM_ID_BOOM_NORMAL: 41,
  ITEM_ID_BOOM_SPECIAL: 42,
  ITEM_ID_GOURD_EXP_ITEM: 601,
  ITEM_ID_BOX_EXP_ITEM: 602,
  ITEM_ID_SGAME_GOURD_PLAY_COUNT: 900,
  ITEM_ID_SGAME_BOX_PLAY_COUNT: 901,
  ITEM_ID_PKMIRROR_COUNT: 902,
  ITEM_ID_PVP_LIKE_COUNT: 903,
  ITEM_ID_PKMIRROR_CHANGE_ENEMY_COUNT: 904,
  // counters of the quest features
  ITEM_ID_TASK_SHARE: 911,
  ITEM_ID_TASK_PKMIRROR_JOIN: 912,
  ITEM_ID_TASK_PKMIRROR_WIN: 913,
  ITEM_ID_TASK_LIVE_GIFT: 914,
  ITEM_ID_TASK_LIVE_SUBMIT: 915,
  ITEM_ID_TASK_GOURD_PLAY: 916,
  ITEM_ID_TASK_GOURD_WIN: 917,
  ITEM_ID_TASK_BOX_PLAY: 919,
  ITEM_ID_TASK_BOX_WIN: 920,
  ITEM_ID_TASK_SIGN: 925,
  ITEM_ID_TASK_CARD_LOTTERY: 926,
  ITEM_ID_TASK_NOTICE_QUEST: 927,
  // the kinds of items
  ITEM_FLAG_GLOD: 1,
  ITEM_FLAG_PART: 2,
  ITEM_FLAG_BOX: 3,
  ITEM_FLAG_COIN: 4,
  ITEM_FLAG_COLLECTION: 5,
} as const;

/**
 * Without `as const` these have plain types such as number and string, so they can be assigned
 * while the game runs; a reset brings the values here back.
 */
const settings = {
  RESOLUTION_RANGE: { maxWidth: 768, minWidth: 576, maxHeight: 1152, minHeight: 1024 } as ResolutionRange,
  RESOLUTION_RANGE_ALLOW: {
    maxWidth: 768,
    minWidth: 576,
    maxHeight: 1280,
    minHeight: 1024,
  } as ResolutionRange,
  BUY_MERGE_POWER_MAX_NUM: 20,
  BIRTHDAY_SHOP_ID: 611,
  MAX_FLY_GOT_COUNT: 15,
  STAGE_MAP_NORMAL_HARD_LEVEL: 1,
  STAGE_MAP_HARD_HARD_LEVEL: 2,
  PRE_STAGE_ADD_SCORE_NUM: 10,
  PER_ROOM_TRIAL_PART_COUNT: 3,
  MAX_SHOW_SUBJECT_NUM: 3,
  MAX_RANK_ITEM_COUNT: 99,
  PKMIRROR_LEVEL_UP_WIN_COUNT: 5,
  GUIDE_TYPE_MAIN: 1,
  DEFAULT_AVATAR_HEIGHT: 900,
  MERGE_SPECIAL_GIFT_OVER_TIME_SECOND: 10,
  WARP_MAX_FAKE_PROGRESS_VALUE: 0.99,
  WARP_FAKE_PROGRESS_USE_TIME: 30,
  WARP_TIP_NET_BAK_TIME: 30,
  VIEW_BANNER_STATUS_NOTHING: 0,
  VIEW_BANNER_STATUS_OPEN: 1,
  VIEW_BANNER_STATUS_CLOSE: 2,
  ENABLED_CHECK_MUTEX_TYPES: true,
  isCompressedSpineJson: false,
  FILE_STAGE_DATA: 'cfg/stage/stage_data.json',
  SCENE: 'view/scene/main',
  FORCE_PATCH_CHANNEL_NAME_KEY: 'FORCE_PATCH_CHANNEL_NAME_KEY',
  GAME_VERSION: '1001',
  APP_NAME_2_BANNER_HEIGHT_DICT: { debug: 200, zusdkdemo: 200 } as Record<string, number>,
  ANDROID_SWITCH_THIRD_EXIT: false,
  ANDROID_SWITCH_MORE_GAME: false,
  ANDROID_SWITCH_ABOUT: false,
  ANDROID_SWITCH_MUSIC_ENABLED: false,
};

/** Set for each deployment. A server whose address is empty is never asked. */
const deployment = {
  SERVER_HOST: '',
  SERVER_SIGN_KEY: '',
  STATVAULT_HOST: '',
  PATCH_HOST: '',
  SERVER_URL_FORMAT: '%s/vantorel/',
  SERVER_APP_ID: 0,
  SERVER_RANK_ID: 65,
  /** Opens the testers' dialog from the settings. */
  DEBUG_ACCESS_CODE: 'proj47',
  STATVAULT_TYPE_ID_ARR: [20, 20, 20, 20, 20, 20],
};

/** Values that are only known once the game runs. */
const state = {
  isForceFirstReviewVersion: false,
  IS_OPEN_VIDEO_RECORD: true,
  LOCAL_PATCH_INFO: null as Record<string, unknown> | null,
  // from the host's channel information
  sdcardPath: '',
  packageVersion: '1.0.0',
  copChannelId: '',
  zusdkVersion: '',
  cdkChannelId: '',
  // the 3D stage, found when the splash screen enters the game
  globalCamera3D: null as Node | null,
  globalStageRoot3D: null as Node | null,
  globalStageContent3D: null as Node | null,
};

/** The game's fixed numbers and names, and a few values that are set while it starts. */
export const Const = { ...layers, ...items, ...settings, ...deployment, ...state };

// The copy is shallow. Nested objects such as RESOLUTION_RANGE are shared with the defaults, so
// replace them whole: a change inside one would outlast the reset. Runtime values such as the
// camera have to be set again afterwards.
onReset(() => Object.assign(Const, settings, deployment, state));
