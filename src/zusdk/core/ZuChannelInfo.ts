/*
 * Holds what is known about the host in plain mutable fields and turns it into the two answers for
 * the game: a short one for the loading screen and the full one for the start. The full answer
 * first merges the settings into the fields, so building it changes this object. Separately, a set
 * of names records what is still being prepared, and the object is ready while that set is empty.
 * The panel for testers lists the full answer, built afresh by the same method.
 */
import type { ZuEvent } from '../events/ZuEvent';
import { ZuEventDispatcher } from '../events/ZuEventDispatcher';
import type { PanelItem } from '../modulechecker/types';
import { ZuTools } from '../utils/ZuTools';
import type { BaseChannelInfo } from './commands';
import { textSetting } from './settings';
import { ZuConfig } from './ZuConfig';
import { ZuConsts } from './ZuConsts';

export interface PayPoint {
  proName: string;
  /** Price in hundredths of the currency unit. */
  price: string;
  payCode: number;
}

/** Another game that is promoted here. */
export interface JumpGame {
  /**
   * A game with an empty index or url is not passed on to the game; the optional fields below get
   * defaults instead.
   */
  index: string;
  /**
   * Stays inside the SDK: the list for the game is built without it.
   */
  id?: string;
  /** Address of its picture. */
  url: string;
  rewards?: [itemId: number, amount: number][];
  bReceived?: boolean;
  appName?: string;
}

/** What a setting may switch off though the host has it. */
const SWITCHES = [
  ['isJumpLeisureEnabled', 'i_sdk_moreWonderful_mode'],
  ['isSupportInstallShortcut', 'i_sdk_installShortcut_mode'],
  ['isSupportRecommendationBtn', 'i_sdk_moregame_mode'],
  ['isSupportJumpList', 'i_sdk_jumplist_mode'],
  ['isSupportVibrate', 'i_sdk_phone_vibrate'],
  ['isSupportOpenUrl', 'i_sdk_support_open_url'],
  ['isSupportRecordShare', 'i_sdk_support_record_share'],
] as const;

/** What the host offers, and what the game must wait for. */
export class ZuChannelInfo {
  /**
   * Being a set, it does not count: a name added twice is gone after one removal, so two tasks
   * that wait at the same time need different names.
   */
  preparationFlags = new Set<string>();

  /** The JSON text of the remote parameters. */
  copInfo = '{}';
  /** What the host sells, by pay id; null is all that the game has. */
  payInfo: Record<string, PayPoint> | null = {};
  jumpInfo: JumpGame[] = [];
  channelName = 'default';
  /**
   * The loading screen gets it as written, the full answer in lower case.
   */
  appName = '';
  cardType = 0;
  isThirdExit = false;
  isAbout = false;
  isMoreGame = false;
  isZuMoreGame = false;
  isPayEnabled = false;
  isShareEnabled = false;
  isUseSdkRank = false;
  isShowUrlAdIcon = false;
  isSupportRecordShare = false;
  isSupportClipboardData = false;
  isSupportInstallShortcut = false;
  isSupportFindMinigames = false;
  findMinigamesImageUrl = '';
  isSupportRecommendationBtn = false;
  isSupportJumpList = false;
  is4399Watermark = false;
  uuid = '';
  sdcardPath = '';
  packageVersion = '';
  copChannelId = '';
  zusdkVersion = '';
  cdkChannelId = '';
  channelUserId = '';
  appIdOrPkgName = '';
  gameLanguage = '';
  /**
   * Used until a setting names another height, which then overwrites it.
   */
  referenceBannerHeight = ZuConsts.DEFAULT_REFERANCE_BANNER_HEIGHT;
  isNewUser = true;
  loginDays = 0;
  _sdkUserId = '';
  isSupportPasterAdv = false;
  isSupportChannelMoreGameBox = false;
  isSupportChannelBlockAd = false;
  isSupportSubscribe = false;
  isSupportColorSign = false;
  isSupportGridAd = false;
  isSupportVideoRank = false;
  isSupportFavoriteGuide = false;
  isSupportFollowOfficialAccount = false;
  isSupportContentSecurityCheck = false;
  isSupportJumpInfoVideoType = false;
  isSupportOpenUrl = false;
  isJumpLeisureEnabled = false;
  /**
   * Starts as true, unlike the other flags in SWITCHES, so without a word from the host the
   * setting alone decides.
   */
  isSupportVibrate = true;

  /**
   * Each instance adds a listener of its own, and nothing here takes it away again. The arrow
   * function keeps "this" bound to the instance.
   */
  constructor() {
    ZuEventDispatcher.getInstance().addListener(
      ZuConsts.CMD_SDK_COLLECTION_MODULE_CHECKER_CONFIG,
      ZuConsts.PRIORITY_NONE,
      (event) => this.onCmdSdkCollectionModuleCheckerConfig(event),
    );
  }

  /**
   * Also true before the first flag has been added, so whoever wants the game to wait must add a
   * flag before this is asked.
   */
  isReady(): boolean {
    return this.preparationFlags.size === 0;
  }
  /**
   * A copy, so that a caller can change the list without touching the set.
   */
  getPreparationFlags(): string[] {
    return [...this.preparationFlags];
  }
  addPreparationFlag(name: string): void {
    this.preparationFlags.add(name);
  }
  /**
   * An unknown name does nothing, so a task may report its end more than once.
   */
  removePreparationFlag(name: string): void {
    this.preparationFlags.delete(name);
  }

  /** Known at once, for the loading screen. */
  toBaseChannelInfoData(): BaseChannelInfo {
    // Changes no field, unlike toResponseData. The comparisons with === 1 need a number: the text
    // '1' would count as off, whereas any truthy value turns on the age notice.
    const config = ZuConfig.getConfig();
    // The licence text marks its line breaks as /n, and they leave as the two characters backslash
    // and n, not as a real line break: 'a/nb' becomes 'a\nb' with four characters.
    return {
      gameName: config.s_game_name,
      gameLanguage: this.gameLanguage,
      channelName: this.channelName,
      appName: this.appName,
      isShowLicenceInfo: config.i_sdk_licence_info_mode === 1,
      licenceInfo: textSetting('s_sdk_licence_info').replaceAll('/n', '\\n'),
      isShowAgeLevelInfo: !!config.i_sdk_age_level_info_mode,
      ageLevelInfo: textSetting('s_sdk_age_level_info'),
      isStartGameByTouch: config.i_sdk_start_game_by_touch === 1,
    };
  }

  /** Everything the game is told when it begins. */
  toResponseData() {
    const config = ZuConfig.getConfig();
    // Must come before the object below is built, which reads the field. A null or undefined
    // setting keeps the height of the last call, not the default; a 0 is taken over.
    this.referenceBannerHeight = config.i_sdk_adv_reference_banner_height ?? this.referenceBannerHeight;
    // Works in one direction: a setting can turn true into false, but cannot give the host a
    // feature it lacks. The result is stored, so a flag that was switched off stays false in later
    // calls even if the setting is 1 again, until the host's code sets it anew.
    for (const [flag, setting] of SWITCHES) this[flag] &&= !!config[setting];
    return {
      copInfo: this.copInfo,
      cardType: this.cardType,
      isThirdExit: this.isThirdExit,
      isAbout: this.isAbout,
      payInfo: this.payInfo,
      isMoreGame: this.isMoreGame,
      isZuMoreGame: this.isZuMoreGame,
      uuid: this.uuid,
      sdcardPath: this.sdcardPath,
      packageVersion: this.packageVersion,
      copChannelId: this.copChannelId,
      zusdkVersion: this.zusdkVersion,
      isShowUrlAdIcon: this.isShowUrlAdIcon,
      cdkChannelId: this.cdkChannelId,
      isPayEnabled: this.isPayEnabled,
      isShareEnabled: this.isShareEnabled,
      isUseSdkRank: this.isUseSdkRank,
      isSupportRecordShare: this.isSupportRecordShare,
      isSupportInstallShortcut: this.isSupportInstallShortcut,
      isSupportClipboardData: this.isSupportClipboardData,
      isSupportFindMinigames: this.isSupportFindMinigames,
      findMinigamesImageUrl: this.findMinigamesImageUrl,
      isSupportRecommendationBtn: this.isSupportRecommendationBtn,
      isSupportJumpList: this.isSupportJumpList,
      is4399Watermark: this.is4399Watermark,
      appName: this.appName.toLowerCase(),
      jumpInfo: this.#shownJumpInfo(),
      channelUserId: this.channelUserId,
      referenceBannerHeight: this.referenceBannerHeight,
      isNewUser: this.isNewUser,
      loginDays: this.loginDays,
      isSupportPasterAdv: this.isSupportPasterAdv,
      gameLanguage: this.gameLanguage,
      isSupportChannelMoreGameBox: this.isSupportChannelMoreGameBox,
      isSupportChannelBlockAd: this.isSupportChannelBlockAd,
      isSupportSubscribe: this.isSupportSubscribe,
      isSupportGridAd: this.isSupportGridAd,
      isSupportVideoRank: this.isSupportVideoRank,
      isSupportFavoriteGuide: this.isSupportFavoriteGuide,
      isSupportFollowOfficialAccount: this.isSupportFollowOfficialAccount,
      customerServiceInfo: config.t_customer_service_info,
      appIdOrPkgName: this.appIdOrPkgName,
      isSupportContentSecurityCheck: this.isSupportContentSecurityCheck,
      isJumpLeisureEnabled: this.isJumpLeisureEnabled,
      isSupportVibrate: this.isSupportVibrate,
      isSupportOpenUrl: this.isSupportOpenUrl,
      isSupportJumpInfoVideoType: this.isSupportJumpInfoVideoType,
    };
  }

  /**
   * Opening the panel runs toResponseData, with its effects on the height and the flags. The lines
   * are sorted as finished text, which orders them by field name.
   */
  onCmdSdkCollectionModuleCheckerConfig(event: ZuEvent): void {
    const lines = Object.entries(this.toResponseData())
      .map(([name, value]) => ZuTools.format('[%s] = [%s]', name, JSON.stringify(value)))
      .sort();
    const items: PanelItem[] = [
      { type: 'newLine' },
      { type: 'label', text: '渠道信息:' },
      { type: 'newLine' },
      { type: 'labelArea', text: lines.join('\n') },
      { type: 'newLine' },
    ];
    event.collect(items);
  }

  /**
   * Builds new objects with every field filled, so the game need not check for absent ones. The
   * rewards array itself is handed on, not copied.
   */
  #shownJumpInfo(): Required<Omit<JumpGame, 'id'>>[] {
    return this.jumpInfo.flatMap((game) => {
      const { index, url, rewards = [], bReceived = false, appName = '' } = game;
      // An object returned to flatMap counts as one entry and the empty array below as none, which
      // maps and filters in one pass.
      if (index && url) return { index, url, rewards, bReceived, appName };
      console.warn('ZuChannelInfo.toResponseData jump data error!', game);
      return [];
    });
  }
}
