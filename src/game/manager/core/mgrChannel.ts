import { onReset } from '#engine/boot/reset';
import type { Node } from '#engine/scene/Node';
import { Sprite } from '#engine/ui/Sprite';
import { ChannelName, Const } from '#game/Const';
import { withRecord } from '#zuframework/manager/withRecord';
import { Tools } from '#zuframework/utils/Tools';
import { mgrPlayer } from './mgrPlayer';
import { mgrSdk } from './mgrSdk';
import { mgrTip } from './mgrTip';
import { grantItems } from './player/grantItems';

declare global {
  interface Messages {
    MSG_SDK_INSTALL_SHORT_CUT_SUC: void;
    MSG_SHORT_CUT_STATE_CHANGED: void;
  }
}

/** Another game that is promoted here. */
export interface InterPush {
  gameId: string;
  url: string;
}

const SHORTCUT_REWARD = 50;
/** Result codes of a shortcut that is on the desktop: added now, or earlier. */
const SHORTCUT_ADDED: readonly unknown[] = [1, 2];
const SHORTCUT_OFFERED = 1;
const HEAD_LINE_ICON = '2d/ui/ad/ad_icon_head_line';
const HEAD_LINE_SIZE = [35, 30] as const;

const isOn = (key: string): boolean => mgrSdk.getCopNumberValueByKey(key) === 1;

/** What the host offers and allows, as told by its channel information. */
export class mgrChannel extends withRecord('channel', {
  _userOpenVideoRecord: true,
  _isGetWxgzhReward: false,
  /** The reward for the shortcut is paid. */
  bTakedInstallShortCut: false,
  bInstallShortCutTipShowed: false,
}) {
  static override place = 32;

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
  static _isInstallShortcutHasPrompt = false;
  static _isSupportFindMinigames = false;
  static _isSupportRecommendationBtn = false;
  static _is4399Watermark = false;
  static _isSupportChannelMoreGameBox = false;
  static _isSupportHalloween = false;
  /** A recorded video was shared in this run. */
  static _hasVideoShared = false;
  static _isCopOpenPay = false;
  static _isNeedAlertWxgzhReward = false;
  static interPushConfig: InterPush[] = [];
  /** Lines of text: telephone, mail, hours. */
  static customerServiceInfo: string[] = [];

  static override onLoad(): void {
    super.onLoad();
    this.registerListeners({
      MSG_SDK_INSTALL_SHORTCUT_RESULT: this.onMsgSdkInstallShortCutResult,
      MSG_SDK_JUMP_OTHER_GAME_REWARD_RESULT: this.onMsgSdkJumpOtherGameRewardResult,
      MSG_SDK_GET_SHORTCUT_STATE_RESULT: this.onMsgSdkGetShortCutStateResult,
    });
  }

  static override loadRecord(): void {
    super.loadRecord();
    this._userOpenVideoRecord = true;
  }

  // ---- which host ----

  static setChannelName(name?: string): void {
    this._channelName = name || ChannelName.debug;
  }
  static getChannelName(): string {
    return this._channelName || ChannelName.debug;
  }
  static isChannelBaidu(): boolean {
    return this.getChannelName() === ChannelName.baidu;
  }
  static isChannelPlatformToutiao(): boolean {
    return this.getChannelName() === ChannelName.toutiao;
  }
  static isChannelPlatformDouyin(): boolean {
    return this.getChannelName() === ChannelName.douyin;
  }
  static isChannelHeadline(): boolean {
    return this.isChannelPlatformToutiao() || this.isChannelPlatformDouyin();
  }
  static isChannelWeixin(): boolean {
    return this.getChannelName() === ChannelName.weixin;
  }

  // ---- what it offers ----

  /** Whether the game shows its own rankings. Some hosts have theirs in place of them. */
  static isRankEnabled(): boolean {
    return !this._isUseSdkRank;
  }
  static isOpenPay(): boolean {
    return this._isPayEnabled;
  }
  static setIsCopOpenPay(flag: unknown): void {
    this._isCopOpenPay = !!flag;
  }

  // ---- promotion of other games ----

  static canGameInterPush(): boolean {
    return true;
  }
  /** A single icon, as on result screens. */
  static canGameInterPush1(): boolean {
    return this.canGameInterPush() && isOn('b_jump_other_game');
  }
  /** The drawer of the main screen. */
  static canGameInterPush2(): boolean {
    if (Tools.isIosApp()) return this._isZuMoreGame;
    return this.canGameInterPush() && isOn('b_jump_other_game2');
  }
  /** The strips along the edge of a screen. */
  static canGameInterPush3(): boolean {
    return this.canGameInterPush() && isOn('b_jump_other_game3');
  }
  static setInterPushConfig(list: readonly { index: string; url: string }[]): void {
    this.interPushConfig = list.map(({ index, url }) => ({ gameId: index, url }));
  }
  static getInterPushConfig(): InterPush[] {
    return this.interPushConfig;
  }

  /** The player has tried another game. */
  static onMsgSdkJumpOtherGameRewardResult({
    bSuccessful,
    rewards,
  }: Messages['MSG_SDK_JUMP_OTHER_GAME_REWARD_RESULT']): void {
    const items = rewards.map(([itemId, amount]) => ({ itemId, amount }));
    if (bSuccessful) grantItems(items, '激励互推跳转成功');
  }

  // ---- looks of ads ----

  /** Some hosts want their own icon on every button that plays a video. */
  static changeAdIcon(node: Node | null): void {
    if (!node || !isOn('ad_flag_style')) return;
    node.getComponent(Sprite)?.loadSpriteFrameAndKeepSize(HEAD_LINE_ICON);
    node.setContentSize(...HEAD_LINE_SIZE);
  }
  static isAdCloseBtn(): boolean {
    return isOn('b_ad_close_btn');
  }

  // ---- the shortcut on the desktop ----

  static getInstallShortCutRewardCount(): number {
    return SHORTCUT_REWARD;
  }
  static isTakedInstallShortCutReward(): boolean {
    return this.bTakedInstallShortCut;
  }

  static onMsgSdkInstallShortCutResult({ code, msg }: Messages['MSG_SDK_INSTALL_SHORTCUT_RESULT']): void {
    if (msg) mgrTip.showMsgTip(msg);
    if (this.bTakedInstallShortCut || !SHORTCUT_ADDED.includes(code)) return;
    this.bTakedInstallShortCut = true;
    this.saveRecord();
    const amount = this.getInstallShortCutRewardCount();
    mgrPlayer.addItemAmount(Const.ITEM_ID_RMB, amount, '添加到桌面快捷方式奖励');
    const externalAdGotAmount = mgrPlayer.tryGotAdGotExternalAmount();
    mgrTip.addGotItemTip(Const.ITEM_ID_RMB, amount, null, { externalAdGotAmount });
    this.sendMsg('MSG_SDK_INSTALL_SHORT_CUT_SUC');
  }

  static onMsgSdkGetShortCutStateResult({
    state,
    bHasPrompt,
  }: Messages['MSG_SDK_GET_SHORTCUT_STATE_RESULT']): void {
    this._isSupportInstallShortcut = state === SHORTCUT_OFFERED && !Const.isForceFirstReviewVersion;
    this._isInstallShortcutHasPrompt = !!bHasPrompt;
    this.sendMsg('MSG_SHORT_CUT_STATE_CHANGED');
  }
}

const atStart = { ...mgrChannel };
onReset(() => Object.assign(mgrChannel, atStart));
