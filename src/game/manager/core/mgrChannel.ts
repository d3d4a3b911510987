import type { Node } from '../../../engine/scene/Node';
import { Manager } from '../../../zuframework/manager/Manager';
import { ChannelName } from '../../Const';

/** Another game that is promoted here. */
export interface InterPush {
  gameId: string;
  url: string;
}

/** What the host offers, as its channel information says. */
export class mgrChannel extends Manager {
  static _channelName: string = ChannelName.debug;
  static _cardType: number | undefined;
  static _isThirdExit = false;
  static _isAbout = false;
  static _isMoreGame = false;
  static _isZuMoreGame = false;
  static _isShowUrlAdIcon = false;
  static _isJumpLeisureEnabled = false;
  static _isPayEnabled = false;
  static _isShareEnabled = false;
  static _isUseSdkRank = false;
  static _isSupportRecordShare = false;
  static _isSupportClipboardData = false;
  static _isSupportInstallShortcut = false;
  static _isSupportFindMinigames = false;
  static _isSupportRecommendationBtn = false;
  static _is4399Watermark = false;
  static _isSupportChannelMoreGameBox = false;
  static _isSupportHalloween = false;
  static _hasVideoShared = false;
  static interPushConfig: InterPush[] = [];

  static setChannelName(name?: string): void {
    this._channelName = name || ChannelName.debug;
  }
  static getChannelName(): string {
    return this._channelName || ChannelName.debug;
  }

  static isRankEnabled(): boolean {
    return !this._isUseSdkRank;
  }
  static isOpenPay(): boolean {
    return this._isPayEnabled;
  }

  /** Promotion of other games. */
  static canGameInterPush1(): boolean {
    return false;
  }
  static canGameInterPush2(): boolean {
    return false;
  }
  static canGameInterPush3(): boolean {
    return false;
  }
  static setInterPushConfig(list: readonly ({ index: string; url: string } | null)[]): void {
    this.interPushConfig = list
      .flatMap((entry) => entry ?? [])
      .map(({ index, url }) => ({ gameId: index, url }));
  }
  static getInterPushConfig(): InterPush[] {
    return this.interPushConfig;
  }

  static changeAdIcon(_node: Node | null): void {}
}
