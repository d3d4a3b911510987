import { ZuConfig } from './ZuConfig';
import { ZuConsts } from './ZuConsts';

export interface PayPoint {
  proName: string;
  /** In hundredths of the currency unit. */
  price: string;
  payCode: number;
}

/** Another game that is promoted here. */
export interface JumpGame {
  index: string;
  id?: string;
  /** Of its picture. */
  url: string;
  rewards?: [itemId: number, amount: number][];
  bReceived?: boolean;
  appName?: string;
}

/** What the host offers, and what the game must wait for. */
export class ZuChannelInfo {
  preparationFlags = new Set<string>();

  /** The JSON text of the remote parameters. */
  copInfo = '{}';
  payInfo: Record<string, PayPoint> = {};
  jumpInfo: JumpGame[] = [];
  channelName = 'default';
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
  isSupportVibrate = true;

  isReady(): boolean {
    return this.preparationFlags.size === 0;
  }
  getPreparationFlags(): string[] {
    return [...this.preparationFlags];
  }
  addPreparationFlag(name: string): void {
    this.preparationFlags.add(name);
  }
  removePreparationFlag(name: string): void {
    this.preparationFlags.delete(name);
  }

  /** Known at once, for the loading screen. */
  toBaseChannelInfoData(): Record<string, unknown> {
    return {
      gameName: ZuConfig.get('s_game_name'),
      isShowAgeLevelInfo: !!ZuConfig.get('i_sdk_age_level_info_mode'),
    };
  }

  /** All of it, with which the game begins. */
  toResponseData(): Record<string, unknown> {
    return { copInfo: this.copInfo, uuid: this.uuid, appName: this.appName };
  }
}
