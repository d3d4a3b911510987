import type { JumpGame, PayPoint } from './ZuChannelInfo';

type Id = string | number;
/** 1 is yes and 0 is no, for some hosts as a text. */
type Code = number | string;
/** How the player is rewarded for another game: one, a list of them to choose from, or none. */
export type JumpType = 'single' | 'list' | 'reward';

/** Comes back unchanged with the answer. */
interface Echo {
  userData: string;
}
interface Result {
  code: Code;
  msg?: string;
}
/** A result with what came with the request. */
interface Reply extends Result, Echo {}

/** What the game sends with each of its commands. */
export interface Requests {
  '/c/getBaseChannelInfo': object;
  /** The game has loaded. It starts with the answer, `channelInfoResult`. */
  '/c/setVersion': { patchGameVersion: string; patchPid: string; patchApp: string; patchChannel: string };

  /** `advId`: 1 full screen, 2 banner, 3 panel, 4 video, 5 page. `tag` tells the places of the game apart. */
  '/c/openAdv': Echo & { advId: Id; tag: string };
  '/c/closeAdv': Echo & { advId: Id };
  '/c/clickNativeAdv': Echo & { advId: Id; tag: string };
  /** `closeType`: whether the player closed it. */
  '/c/closeNativeAdv': Echo & { advId: Id; closeType?: Id | boolean };

  '/c/openPay': Echo & { payId: Id };
  '/c/openShare': Echo & { title: string; content: string; imagePath: string; url: string };
  '/c/useCdkey': { userId: string; cdkStr: string; channelId: string };
  /** `durationTime`: the longest, in seconds. */
  '/c/recorderGameVideo': { action: RecordAction; isRecordVoice: boolean; durationTime: number };
  '/c/shareGameVideo': Echo & { title: string; content: string; imagePath?: string };

  '/c/installShortcut': Echo;
  '/c/getShortcutState': Echo;
  '/c/addGameToMyFavorite': Echo & { typeId: Id; content: string };

  '/c/openJump': Echo & { gameIndex: Id; type: JumpType; count?: number };
  '/c/jumpOtherGame': Echo & { gameIndex: Id; type: JumpType };
  /** In pixels of the page. */
  '/c/openRecommendation': { typeId: Id; style: { left: number; top: number } };
  '/c/closeRecommendation': object;
  '/c/jumpLeisureSubject': Echo;
  '/c/openChannelMoreGameBox': undefined;
  '/c/openMoreGame': undefined;

  '/c/openAbout': undefined;
  '/c/openAdvancedSetting': { userData: object };
  '/c/exitGame': object;
  /** The kind of the event, then its values. */
  '/c/postStatvault': readonly unknown[];
  '/c/mpsdkAdHandler': Echo & { type: string; dataMsg: unknown };
}

/**
 * What a good host answers, and what it tells by itself. Hosts are not trusted all the same: whoever takes an answer reads
 * each value with care.
 */
export interface Answers {
  '/c/getBaseChannelInfoResult': BaseChannelInfo;
  '/c/channelInfoResult': ChannelInfo;
  /** The remote parameters, as JSON text, when they have come later. */
  '/c/copInfoResult': { copInfo: string; referenceBannerHeight?: number };

  /** For a video when it has been seen to its end. */
  '/c/openAdvResult': Reply & { advId: Id };
  /** An ad that the game draws. */
  '/c/openNativeAdvResult': Reply & { advId: Id; tag?: string; nativeData?: NativeAd };
  '/c/clickAdvResult': Reply & { advId: Id };
  '/c/clickNativeAdvResult': Reply & { advId: Id };
  '/c/closeAdvResult': Reply & { advId: Id };
  '/c/closeNativeAdvResult': Reply & { advId: Id };
  /** How many videos are ready. */
  '/c/advValidCountResult': { video: number };

  '/c/payResult': Reply & { payId: Id };
  /** An order that was paid earlier and is only found now. */
  '/c/prePayResult': Reply & { payId: Id };
  '/c/shareResult': Reply;
  '/c/useCdkey': { code: Code; message?: string; data?: { goodsid: Id; count: Id }[] };
  /** `code` is the place of the action in the list of actions, from 1. */
  '/c/recorderGameVideoResult': Result & { action: RecordAction };
  '/c/shareGameVideoResult': Reply;

  /** 1: it is on the desktop now; 2: it was there already. */
  '/c/installShortcutResult': Reply;
  /** `state` 1: it can be put there. `bHasPrompt`: the host asks the player itself. */
  '/c/getShortcutStateResult': { state: Code; bHasPrompt?: boolean };
  '/c/addGameToMyFavoriteResult': Reply;

  '/c/openJumpResult': Result & Partial<Echo> & { type?: JumpType; jumpInfo?: JumpGame[] };
  '/c/jumpOtherGameResult': Reply;
  /** After `jumpOtherGameResult`, when the player has tried the game. */
  '/c/jumpOtherGameRewardResult': Reply & { rewards: JumpGame['rewards'] };
  '/c/openRecommendationResult': Result;
  '/c/closeRecommendationResult': Result;
  '/c/jumpLeisureSubjectResult': Reply;

  '/c/getUserInfoMsgResult': Reply & { userInfo?: object };
  '/c/postStatvaultResult': { code: Code; message?: string };
  /** "onBackPressed" is the back key. */
  '/c/lifeCycle': { lifeCycle: string };
  /** A tester skips the tutorial. */
  '/c/jumpNewGuide': object;
}

/** What goes with a command; unknown commands may bring anything. */
export type RequestOf<Cmd extends string> = Cmd extends keyof Requests ? Requests[Cmd] : any;
export type AnswerOf<Cmd extends string> = Cmd extends keyof Answers ? Answers[Cmd] : unknown;

export type RecordAction = 'start' | 'pause' | 'resume' | 'stop';

/** An ad that the game draws: its words, and the address of its picture. */
export interface NativeAd {
  title?: string;
  desc?: string;
  url?: string;
  /** On its button. */
  targetTitle?: string;
  adSource?: string;
}

/** What the loading screen shows. */
export interface BaseChannelInfo {
  gameName: string;
  gameLanguage: string;
  channelName: string;
  appName: string;
  licenceInfo: string;
  ageLevelInfo: string;
  isShowLicenceInfo: boolean;
  isShowAgeLevelInfo: boolean;
  isStartGameByTouch: boolean;
}

/** What the host offers. All that is missing is off, except payment. */
export interface ChannelInfo {
  /** The remote parameters, as JSON text. */
  copInfo?: string;
  /** What the host sells, by pay id; without it all that the game has. */
  payInfo?: Record<string, Partial<PayPoint>> | null;
  /** Other games. */
  jumpInfo?: JumpGame[];
  /** Tells players apart. */
  uuid?: string;
  appName?: string;
  customerServiceInfo?: string[];
  isPayEnabled?: boolean | null;
  isShareEnabled?: boolean;
  isSupportRecordShare?: boolean;
  isSupportInstallShortcut?: boolean;
  isSupportClipboardData?: boolean;
  isSupportFindMinigames?: boolean;
  isSupportRecommendationBtn?: boolean;
  isSupportChannelMoreGameBox?: boolean;
  isSupportHalloween?: boolean;
  /** The host itself asks whether to leave the game: it gets `exitGame`. */
  isThirdExit?: boolean;
  isAbout?: boolean;
  isMoreGame?: boolean;
  isZuMoreGame?: boolean;
  isShowUrlAdIcon?: boolean;
  isJumpLeisureEnabled?: boolean;
  /** The host has rankings of its own. */
  isUseSdkRank?: boolean;
  is4399Watermark?: boolean;
  cardType?: number;
  sdcardPath?: string;
  packageVersion?: string;
  copChannelId?: string;
  zusdkVersion?: string;
  cdkChannelId?: string;
}

/** All paths of the command bus. Code and peers rely on the spelling, odd ones included. */
export const commands = {
  // requests of the game
  CMD_GET_BASE_CHANNEL_INFO: '/c/getBaseChannelInfo',
  CMD_SET_VERSION: '/c/setVersion',
  CMD_OPEN_MORE_GAME: '/c/openMoreGame',
  CMD_OPEN_ZU_MORE_GAME: '/c/openZuMoreGame',
  CMD_OPEN_PAY: '/c/openPay',
  CMD_OPEN_JF: '/c/openJf',
  CMD_OPEN_SHARE: '/c/openShare',
  CMD_CALL_PHONE: '/c/callPhone',
  CMD_ZU_WEB_VIEW: '/c/zuWebView',
  CMD_EXIT_GAME: '/c/exitGame',
  CMD_STATVAULT_SERVER: '/c/statvaultServer',
  CMD_POST_STATVAULT: '/c/postStatvault',
  CMD_USE_CDKEY: '/c/useCdkey',
  CMD_OPEN_ADV: '/c/openAdv',
  CMD_CLICK_NATIVE_ADV: '/c/clickNativeAdv',
  CMD_CLOSE_ADV: '/c/closeAdv',
  CMD_CLOSE_NATIVE_ADV: '/c/closeNativeAdv',
  CMD_USER_LOGIN: '/c/userLogin',
  CMD_USER_LOGIN_REPORT: '/c/userLoginReport',
  CMD_USER_IS_LOGIN: '/c/userIsLogin',
  CMD_LOGIN_OUT: '/c/loginOut',
  CMD_SAVE_RANK_DATA: '/c/saveRankData',
  CMD_GET_RANK_DATA: '/c/getRankData',
  CMD_RECORDER_GAME_VIDEO: '/c/recorderGameVideo',
  CMD_SHARE_GAME_VIDEO: '/c/shareGameVideo',
  CMD_OPEN_JUMP: '/c/openJump',
  CMD_JUMP_OTHER_GAME: '/c/jumpOtherGame',
  CMD_OPEN_RECOMMENDATION: '/c/openRecommendation',
  CMD_CLOSE_RECOMMENDATION: '/c/closeRecommendation',
  CMD_SAVE_USER_DATA: '/c/saveUserData',
  CMD_GET_USER_DATA: '/c/getUserData',
  CMD_ADD_GAME_TO_MY_FAVORITE: '/c/addGameToMyFavorite',
  CMD_GET_USER_INFO_MSG: '/c/getUserInfoMsg',
  CMD_OPEN_USERINFO_ACCREDIT_BUTTON: '/c/openUserInfoAccreditButton',
  CMD_CLOSE_USERINFO_ACCREDIT_BUTTON: '/c/closeUserInfoAccreditButton',
  CMD_INSTALL_SHORTCUT: '/c/installShortcut',
  CMD_SET_CLIPBOARD_DATA: '/c/setClipboardData',
  CMD_GET_CLIPBOARD_DATA: '/c/getClipboardData',
  CMD_SET_ZUSDKDEMO_DEBUG_MODE: '/c/setZusdkdemoDebugMode',
  CMD_MPSDK_AD_HANDLER: '/c/mpsdkAdHandler',
  CMD_CREATE_GAME_ICON: '/c/createGameIcon',
  CMD_GAME_ICON_HANDLER: '/c/gameIconHandler',
  CMD_OPEN_CHANNEL_MORE_GAME_BOX: '/c/openChannelMoreGameBox',
  CMD_OPEN_BLOCK_AD: '/c/openBlockAd',
  CMD_CLOSE_BLOCK_AD: '/c/closeBlockAd',
  CMD_GET_SHORTCUT_STATE: '/c/getShortcutState',
  CMD_ADD_SUBSCRIBE: '/c/addSubscribe',
  CMD_ADD_COLOR_SIGN: '/c/addColorSign',
  CMD_OPEN_GRID_AD: '/c/openGridAd',
  CMD_CLOSE_GRID_AD: '/c/closeGridAd',
  CMD_JUMP_TO_VIDEO_VIEW: '/c/jumpToVideoView',
  CMD_FOLLOW_OFFICIAL_ACCOUNT: '/c/followOfficialAccount',
  CMD_GET_FOLLOW_OFFICIAL_ACCOUNT_STATE: '/c/getFollowOfficialAccountState',
  CMD_CONTENT_SECURITY_CHECK: '/c/contentSecurityCheck',
  CMD_JUMP_LEISURE_SUBJECT: '/c/jumpLeisureSubject',
  CMD_PHONE_VIBRATE: '/c/phoneVibrate',
  CMD_OPEN_URL: '/c/openUrl',
  CMD_SHOW_CHANNEL_MASK: '/c/showChannelMask',
  CMD_CLOSE_CHANNEL_MASK: '/c/closeChannelMask',
  CMD_TOVREK_QQ_NET_EARNED_QUERY: '/c/qqNetEarnedQuery',
  CMD_TOVREK_QQ_NET_EARNED_RECHARGE: '/c/qqNetEarnedRecharge',
  CMD_TOVREK_QQ_NET_EARNED_CASH: '/c/qqNetEarnedCash',
  // answers and notices to the game
  CMD_CHANNEL_INFO_RESULT: '/c/channelInfoResult',
  CMD_GET_BASE_CHANNEL_INFO_RESULT: '/c/getBaseChannelInfoResult',
  CMD_PAY_RESULT: '/c/payResult',
  CMD_PRE_PAY_RESULT: '/c/prePayResult',
  CMD_SHARE_RESULT: '/c/shareResult',
  CMD_LIFE_CYCLE_RESULT: '/c/lifeCycle',
  CMD_PAUSE_SOUND_RESULT: '/c/pauseSound',
  CMD_RESUME_SOUND_RESULT: '/c/resumeSound',
  CMD_COP_INFO_RESULT: '/c/copInfoResult',
  CMD_STATVAULT_SERVER_RESULT: '/c/statvaultServer',
  CMD_POST_STATVAULT_RESULT: '/c/postStatvaultResult',
  CMD_USE_CDKEY_RESULT: '/c/useCdkey',
  CMD_OPEN_ADV_RESULT: '/c/openAdvResult',
  CMD_OPEN_NATIVE_ADV_RESULT: '/c/openNativeAdvResult',
  CMD_CLICK_NATIVE_ADV_RESULT: '/c/clickNativeAdvResult',
  CMD_CLICK_ADV_RESULT: '/c/clickAdvResult',
  CMD_CLOSE_ADV_RESULT: '/c/closeAdvResult',
  CMD_CLOSE_NATIVE_ADV_RESULT: '/c/closeNativeAdvResult',
  CMD_USER_LOGIN_RESULT: '/c/userLoginResult',
  CMD_USER_IS_LOGIN_RESULT: '/c/userIsLoginResult',
  CMD_USER_LOGIN_REPORT_RESULT: '/c/userLoginReportResult',
  CMD_LOGIN_OUT_RESULT: '/c/loginOutResult',
  CMD_ADV_VALID_COUNT_RESULT: '/c/advValidCountResult',
  CMD_SAVE_RANK_DATA_RESULT: '/c/saveRankDataResult',
  CMD_GET_RANK_DATA_RESULT: '/c/getRankDataResult',
  CMD_RECORDER_GAME_VIDEO_RESULT: '/c/recorderGameVideoResult',
  CMD_SHARE_GAME_VIDEO_RESULT: '/c/shareGameVideoResult',
  CMD_OPEN_JUMP_RESULT: '/c/openJumpResult',
  CMD_JUMP_OTHER_GAME_RESULT: '/c/jumpOtherGameResult',
  CMD_JUMP_OTHER_GAME_REWARD_RESULT: '/c/jumpOtherGameRewardResult',
  CMD_EXTRA_BONUS_RESULT: '/c/extraBonus',
  CMD_OPEN_RECOMMENDATION_RESULT: '/c/openRecommendationResult',
  CMD_CLOSE_RECOMMENDATION_RESULT: '/c/closeRecommendationResult',
  CMD_SAVE_USER_DATA_RESULT: '/c/saveUserDataResult',
  CMD_GET_USER_DATA_RESULT: '/c/getUserDataResult',
  CMD_ADD_GAME_TO_MY_FAVORITE_RESULT: '/c/addGameToMyFavoriteResult',
  CMD_GET_USER_INFO_MSG_RESULT: '/c/getUserInfoMsgResult',
  CMD_OPEN_USERINFO_ACCREDIT_BUTTON_RESULT: '/c/openUserInfoAccreditButtonResult',
  CMD_CLOSE_USERINFO_ACCREDIT_BUTTON_RESULT: '/c/closeUserInfoAccreditButtonResult',
  CMD_APP_SHARE_RESULT: '/c/appShareResult',
  CMD_INSTALL_SHORTCUT_RESULT: '/c/installShortcutResult',
  CMD_SET_CLIPBOARD_DATA_RESULT: '/c/setClipboardDataResult',
  CMD_GET_CLIPBOARD_DATA_RESULT: '/c/getClipboardDataResult',
  CMD_MPSDK_AD_HANDLER_RESULT: '/c/mpsdkAdHandlerResult',
  CMD_CREATE_GAME_ICON_RESULT: '/c/createGameIconResult',
  CMD_GAME_ICON_HANDLER_RESULT: '/c/gameIconHandlerResult',
  CMD_OPEN_CHANNEL_MORE_GAME_BOX_RESULT: '/c/openChannelMoreGameBoxResult',
  CMD_OPEN_BLOCK_AD_RESULT: '/c/openBlockAdResult',
  CMD_CLOSE_BLOCK_AD_RESULT: '/c/closeBlockAdResult',
  CMD_GET_SHORTCUT_STATE_RESULT: '/c/getShortcutStateResult',
  CMD_ADD_SUBSCRIBE_RESULT: '/c/addSubscribeResult',
  CMD_ADD_COLOR_SIGN_RESULT: '/c/addColorSignResult',
  CMD_OPEN_GRID_AD_RESULT: '/c/openGridAdResult',
  CMD_CLOSE_GRID_AD_RESULT: '/c/closeGridAdResult',
  CMD_JUMP_TO_VIDEO_VIEW_RESULT: '/c/jumpToVideoViewResult',
  CMD_FOLLOW_OFFICIAL_ACCOUNT_RESULT: '/c/followOfficialAccountResult',
  CMD_GET_FOLLOW_OFFICIAL_ACCOUNT_STATE_RESULT: '/c/getFollowOfficialAccountStateResult',
  CMD_CONTENT_SECURITY_CHECK_RESULT: '/c/contentSecurityCheckResult',
  CMD_JUMP_LEISURE_SUBJECT_RESULT: '/c/jumpLeisureSubjectResult',
  CMD_PHONE_VIBRATE_RESULT: '/c/phoneVibrateResult',
  CMD_JUMP_NEW_USER_GUIDE: '/c/jumpNewGuide',
  CMD_OPEN_URL_RESULT: '/c/openUrlResult',
  CMD_TOVREK_QQ_NET_EARNED_QUERY_RESULT: '/c/qqNetEarnedQueryResult',
  CMD_TOVREK_QQ_NET_EARNED_RECHARGE_RESULT: '/c/qqNetEarnedRechargeResult',
  CMD_TOVREK_QQ_NET_EARNED_CASH_RESULT: '/c/qqNetEarnedCashResult',
  // events inside the SDK
  CMD_SDK_ON_COP_CHANGED: '/sdk/onCopChanged',
  CMD_SDK_PREPARE_SHOW_VIDEO_ADV: '/sdk/prepareShowVideoAdv',
  CMD_SDK_PREPARE_SHOW_INTER_ADV: '/sdk/prepareShowInterAdv',
  CMD_SDK_PREPARE_SHOW_BANNER_ADV: '/sdk/prepareShowBannerAdv',
  CMD_SDK_PREPARE_SHOW_EMBEDDED_ADV: '/sdk/prepareShowEmbeddedAdv',
  CMD_SDK_PREPARE_SHOW_URL_ADV: '/sdk/prepareShowUrlAdv',
  CMD_SDK_PREPARE_SHOW_PASTER_ADV: '/sdk/prepareShowPasterAdv',
  CMD_SDK_SHOW_VIDEO_ADV: '/sdk/showVideoAdv',
  CMD_SDK_SHOW_INTER_ADV: '/sdk/showInterAdv',
  CMD_SDK_SHOW_BANNER_ADV: '/sdk/showBannerAdv',
  CMD_SDK_SHOW_EMBEDDED_ADV: '/sdk/showEmbeddedAdv',
  CMD_SDK_SHOW_URL_ADV: '/sdk/showUrlAdv',
  CMD_SDK_SHOW_PASTER_ADV: '/sdk/showPasterAdv',
  CMD_SDK_CLOSE_VIDEO_ADV: '/sdk/closeVideoAdv',
  CMD_SDK_CLOSE_INTER_ADV: '/sdk/closeInterAdv',
  CMD_SDK_CLOSE_BANNER_ADV: '/sdk/closeBannerAdv',
  CMD_SDK_CLOSE_EMBEDDED_ADV: '/sdk/closeEmbeddedAdv',
  CMD_SDK_CLOSE_URL_ADV: '/sdk/closeUrlAdv',
  CMD_SDK_CLOSE_Paster_ADV: '/sdk/closePasterAdv',
  CMD_SDK_CLOSE_NATIVE_ADV: '/sdk/closeNativeAdv',
  CMD_SDK_CLICK_NATIVE_ADV: '/sdk/clickNativeAdv',
  CMD_SDK_GET_STORAGE: '/sdk/getStorge',
  CMD_SDK_SET_STORAGE: '/sdk/setStorge',
  CMD_SDK_GET_CLIPBOARD_DATA: '/sdk/getClipboardData',
  CMD_SDK_SET_CLIPBOARD_DATA: '/sdk/setClipboardData',
  CMD_SDK_IS_SUPPORT_CLIPBOARD: '/sdk/isSupportClipboard',
  CMD_SDK_COLLECTION_MODULE_CHECKER_CONFIG: '/sdk/collectionModuleCheckerConfig',
  CMD_SDK_COLLECTION_MODULE_CHECKER_MORE_GAME_AB_TEST_CONFIG:
    '/sdk/collectionModuleCheckerMoreGameAbTestConfig',
  CMD_SDK_TOUCH_SCREEN_END: '/sdk/touchScreenEnd',
  CMD_SDK_ON_GAME_START: '/sdk/onGameStart',
  CMD_SDK_ON_GAME_PAUSE: '/sdk/onGamePause',
  CMD_SDK_ON_GAME_RESUME: '/sdk/onGameResume',
  CMD_SDK_ON_SHARE_SHOW: '/sdk/onShareShow',
  CMD_SDK_ON_SAHRE_APP_MESSAGE: '/sdk/onShareAppMessage',
  CMD_SDK_ON_REPORT_ZUSDK_EVENT: '/sdk/zusdkStatvaultUpload',
  CMD_SDK_OPEN_SHARE_DURING_ADV: '/sdk/openShareDuringAdv',
  CMD_SDK_CHANNEL_STATVAULT_POST: '/sdk/channelStatvaultPost',
  CMD_SDK_SET_UP_WEBVIEW_JAVASCRIPT_BRIDGE: '/sdk/setUpWebViewJavascriptBridge',
  CMD_SDK_EXPRESS_NATIVE_ADV_STATUS_CHANGE: '/sdk/expressNativeAdvStatusChange',
  CMD_TOVREK_QQ_REWARD_VIDEO_PLAY: '/sdk/tovrekQQRewardVideoPlay',
  CMD_TOVREK_QQ_REWARD_VIDEO_CLOSE: '/sdk/tovrekQQRewardVideoClose',
  CMD_FACEBOOK_INIT_COMPLETE: '/sdk/facebookInitComplete',
  CMD_SDK_INIT_USER_LOGIN: '/sdk/initUserLogin',
  CMD_SDK_OPPOQG_MARK_MANUAL_CLOSE_BANNER_COUNT: '/sdk/oppoqg/markManualCloseBannerCount',
  CMD_SDK_OPPOQG_GET_MANUAL_CLOSE_BANNER_COUNT: '/sdk/oppoqg/getManualCloseBannerCount',
  CMD_SDK_OPPOQG_HAS_BANNER_SHOWING: '/sdk/oppoqg/hasBannerShowing',
  // events of the cross-promotion network
  CMD_SDK_QM_LOGIN_REPORT: '/qmsdk/loginReport',
  CMD_SDK_QM_REPORT_EVENT: '/qmsdk/reportEvent',
  CMD_SDK_QM_REPORT_GOLD: '/qmsdk/reportGold',
  CMD_SDK_QM_SET_ACCOUNT_INFO: '/qmsdk/setAccountInfo',
  CMD_SDK_QM_GET_OPEN_LEVEL: '/qmsdk/getOpenLevel',
  CMD_SDK_QM_GET_RECOMMEND_INFO: '/qmsdk/getRecommendInfo',
  CMD_SDK_QM_GET_SUGGEST_LIST: '/qmsdk/getSuggestList',
  CMD_SDK_QM_GET_EXCITATION_LIST: '/qmsdk/getExcitationList',
  CMD_SDK_QM_MPSDK_AD_CLICK: '/qmsdk/mpsdkAdClick',
  CMD_SDK_QM_MPSDK_CLICK_SYNC: '/qmsdk/mpsdkClickSync',
  CMD_SDK_QM_GET_USER_DATA_VERSION: '/qmsdk/getUserDataVersion',
  CMD_SDK_QM_IS_STRONG_FISSION: '/qmsdk/isStrongFission',
  CMD_SDK_QM_REPORT_VIDEO_TIME_EVENT: '/qmsdk/reportVideoTimeEvent',
} as const;
