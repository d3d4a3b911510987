/*
 * Turns calls from the features into commands `/c/<name>` for the host, and the host's answers
 * into messages for the features. On the way out, operations go through `#send` to `sendMsgToSdk`,
 * which hands the command to `mgrNative` and gives a refused one back as an answer. On the way in,
 * `onMsgNativeCallback` reads the command, and `dispatchCmd` finds the method for it by name, then
 * a callback registered for it. Where an operation expects exactly one answer and notes this with
 * `awaitAnswer`, the note comes before the send, so that even an immediate answer finds it.
 * Recording also keeps a small state here, which follows the commands sent and not the host's
 * answers.
 */
import { onReset } from '#engine/boot/reset';
import { host } from '#engine/host/host';
import { guard } from '#engine/report';
import { Const } from '#game/Const';
import { Manager } from '#zuframework/manager/Manager';
import { Timer } from '#zuframework/utils/Timer';
import { Tools } from '#zuframework/utils/Tools';
import type { DialogBase } from '#zuframework/view/DialogBase';
import type { Answers, BaseChannelInfo, JumpType, RecordAction, Requests } from '#zusdk/core/commands';
import { refusalOf } from '#zusdk/core/refusal';
import { mgrChannel } from './mgrChannel';
import { type CopValue, mgrCop } from './mgrCop';
import { mgrGuide } from './mgrGuide';
import { mgrNative } from './mgrNative';
import { type ItemId, mgrPlayer } from './mgrPlayer';
import { mgrTip } from './mgrTip';
import { type GrantedItem, grantItems } from './player/grantItems';
import type { ShareResult } from './player/sharing';
import {
  awaitAnswer,
  type Fields,
  fieldsOf,
  readGames,
  readGift,
  readPairs,
  readUserData,
  rowsOf,
  takeAnswer,
  textOf,
} from './sdk/answers';
import * as backKey from './sdk/backKey';
import { applyChannelInfo } from './sdk/channelInfo';
import type { PromotedGames } from './tip/promotion';

/**
 * Messages typed with `Answer` pass on the very object that came from the host, so their listeners
 * must expect missing fields. The others carry nothing, or an object built by the handler.
 */
declare global {
  interface Messages {
    MSG_SDK_BASE_CHANNEL_INFO_CHANGED: void;
    MSG_SDK_CHANNEL_INFO_RESULT: void;
    MSG_SDK_PAY_RESULT: PayResult;
    MSG_SDK_PRE_PAY_RESULT: PayResult;
    MSG_SDK_SHARE_RESULT: ShareResult;
    MSG_SDK_SHARE_VIDEO_RESULT: ShareResult;
    MSG_SDK_RECORD_GAME_VIDEO_RESULT: { bSuccessful: boolean; msg?: string; action?: RecordAction };
    MSG_SDK_USE_CDK_SUCCESSFUL: { items: GrantedItem[] };
    /**
     * `code` goes along unconverted, as a number or a text, so a listener that compares it must
     * convert it first.
     */
    MSG_SDK_GET_USER_INFO_MSG_RESULT: { code?: unknown; bSuccessful: boolean; msg?: string };
    MSG_SDK_OPEN_JUMP_RESULT: PromotedGames;
    MSG_SDK_JUMP_OTHER_GAME_REWARD_RESULT: { bSuccessful: boolean; rewards: [ItemId, number][] };
    MSG_SDK_INSTALL_SHORTCUT_RESULT: { code: number; msg: string };
    MSG_SDK_GET_SHORTCUT_STATE_RESULT: { state: number; bHasPrompt?: boolean };

    // as the host has sent them
    MSG_SDK_OPEN_ADV_RESULT: Answer<'openAdvResult'>;
    MSG_SDK_ADV_CLOSE_RESULT: Answer<'closeAdvResult'>;
    MSG_SDK_ADV_VALID_COUNT: Answer<'advValidCountResult'>;
    MSG_SDK_OPEN_NATIVE_ADV_RESULT: Answer<'openNativeAdvResult'>;
    MSG_SDK_CLICK_NATIVE_ADV_RESULT: Answer<'clickNativeAdvResult'>;
    MSG_SDK_CLOSE_NATIVE_ADV_RESULT: Answer<'closeNativeAdvResult'>;
  }
}

/** As it has come: it may hold anything. */
type Data = Fields;
/**
 * Takes the name out of a path: `/c/openAdv` gives `openAdv`. A path without the prefix gives
 * `never` and so drops out of the union.
 */
type NameIn<Paths> = Paths extends `/c/${infer Name}` ? Name : never;
/** As a good host sends it. Others leave fields out or fill them otherwise, so each value is still read with care. */
type Answer<Name extends NameIn<keyof Answers>> = Partial<Answers[`/c/${Name}`]>;
type Id = string | number;

/**
 * Only `bSuccessful` is worked out here, from the code of the answer. The other fields are handed
 * on as they came.
 */
export interface PayResult {
  bSuccessful: boolean;
  payId?: ItemId;
  userData?: string;
  msg?: string;
}

/** Codes 1 to 4 of a recording answer. */
const RECORD_ACTIONS: readonly RecordAction[] = ['start', 'pause', 'resume', 'stop'];
/**
 * User data travels as a JSON text. This default still parses to an object, one without fields.
 */
const NO_USER_DATA = '{}';
/** The type of a jump to another game for which the player is rewarded. */
const REWARDED = 'reward';

// services send codes and amounts as texts, too
const isOk = ({ code }: { code?: unknown }): boolean => Number(code) === 1;

/**
 * Everything the host offers: ads, payment, sharing, recording, codes, other games. Each operation sends a command. The
 * host's answer arrives at the method `sdkback_…` named after it, which tells the features by a message MSG_SDK_….
 */
export class mgrSdk extends Manager {
  static override place = 19;
  /**
   * While this is false, `sendMsgToSdk` lets nothing through but `/c/setVersion`.
   */
  static bInit = true;
  static versionData = { patchGameVersion: '', patchPid: '', patchApp: '', patchChannel: '' };
  static baseChannelInfo: BaseChannelInfo | undefined;
  /**
   * One callback for each command, under its full path such as `/c/payResult`. Registering a
   * second one replaces the first.
   */
  static cmdCallbacks = new Map<string, (data: Data) => void>();
  static __back_prompt_dialog: DialogBase | null = null;
  /**
   * True from a start or resume until the next pause or stop. `onTimerLoop` counts seconds only
   * while it is set.
   */
  static bRecordVideo = false;
  /** Whether the host shows its list of other games. */
  static bCrossRecommends = false;
  /** Seconds of the last recording. */
  static lastRecordVideoTime = 0;
  /**
   * The last action that was sent, null before the first. `tryStartRecordGameVideo` chooses its
   * next step by it.
   */
  static recordGameVideoActioningName: RecordAction | null = null;

  static override init(): void {
    super.init();
    // Registered before the first request below, so that its answer finds a listener however soon
    // it comes.
    this.registerListeners({ MSG_NATIVE_CALLBACK: this.onMsgNativeCallback });
    this.registerKeyboardListener();
    this.requestBaseChannelInfo();
    // The interval of one second is what makes `lastRecordVideoTime` a number of seconds.
    Timer.callLoop(1, () => this.onTimerLoop());
  }

  /** The game has loaded. It starts with the SDK's answer to this, `channelInfoResult`. */
  static onLoadingComplete(): void {
    this.bInit = true;
    // while the game loads, the back gesture simply leaves the page
    host.events.on('back', backKey.onBackGesture, this);
    // Comes last, because the answer to this command starts the game, and the back gesture must be
    // handled by then.
    this.setVersion();
  }

  // ---- what the features ask for ----

  static requestBaseChannelInfo(): void {
    this.#send('getBaseChannelInfo', {});
  }

  static setVersion(): void {
    // The global may be missing altogether, or lack single fields. Either way the field becomes an
    // empty text, and a number such as 12 becomes '12'.
    const built = (globalThis as { VERSION_DATA?: Record<string, string | number> }).VERSION_DATA;
    this.versionData = {
      patchGameVersion: String(built?.VERSION ?? ''),
      patchPid: String(built?.P_ID ?? ''),
      patchApp: String(built?.APP ?? ''),
      patchChannel: String(built?.CHANNEL ?? ''),
    };
    this.#send('setVersion', this.versionData);
  }

  static openAdv(advId: Id, userData = NO_USER_DATA, tag = ''): void {
    this.#send('openAdv', { advId, userData, tag });
  }
  static closeAdv(advId: Id): void {
    this.#send('closeAdv', { advId, userData: NO_USER_DATA });
  }
  static clickNativeAdv(advId: Id, userData = NO_USER_DATA, tag = ''): void {
    this.#send('clickNativeAdv', { advId, userData, tag });
  }
  static closeNativeAdv(advId: Id, userData = NO_USER_DATA, closeType?: Id | boolean): void {
    this.#send('closeNativeAdv', { advId, userData, closeType });
  }

  static openPay(payId: Id, userData = NO_USER_DATA): void {
    // The waiting dialog serves as the lock against a second purchase: while one is open, the new
    // order is turned away with a tip and nothing is sent. `#onPaid` closes it again.
    if (mgrTip.isWaitingDialogOpened()) {
      mgrTip.showMsgTip('有商品正在支付中，请稍后再购买');
      return;
    }
    // Must be open before the command goes out. A refusal may be answered during the send, and a
    // dialog opened after that would have nobody left to close it.
    mgrTip.openWaitingDialog('提示', '支付中...');
    this.#send('openPay', { payId, userData });
  }

  static openShare(title = '', content = '', imagePath = '', url = '', userData = NO_USER_DATA): void {
    // Named after the answer, not the request, since `dispatchCmd` asks `takeAnswer` with the last
    // part of the command that comes back.
    awaitAnswer('shareResult');
    this.#send('openShare', { title, content, imagePath, url, userData });
  }

  static useCdk(cdkStr: string): void {
    mgrTip.openWaitingDialog();
    // Here request and answer share one name, so `useCdkey` is both what is sent and what is
    // awaited.
    awaitAnswer('useCdkey');
    this.#send('useCdkey', { userId: mgrPlayer.getUid(), cdkStr, channelId: Const.cdkChannelId });
  }

  /** `durationTime` in seconds. */
  static recordGameVideo(action: RecordAction, isRecordVoice = true, durationTime = 120): void {
    // Only sends. The recording state is kept by `#record`, so a direct call leaves the counted
    // seconds and the last action as they were.
    this.#send('recorderGameVideo', { action, isRecordVoice, durationTime });
  }
  static shareGameVideo(title = '', content = '', imagePath?: string, userData = NO_USER_DATA): void {
    awaitAnswer('shareGameVideoResult');
    this.#send('shareGameVideo', { title, content, imagePath, userData });
  }

  static installShortcut(userData = NO_USER_DATA): void {
    this.#send('installShortcut', { userData });
  }
  static getShortcutState(userData = NO_USER_DATA): void {
    this.#send('getShortcutState', { userData });
  }

  static openJump(gameIndex: Id, type: JumpType, userData = NO_USER_DATA, count?: number): void {
    this.#send('openJump', { gameIndex, type, userData, count });
  }
  static jumpOtherGame(gameIndex: Id, type: JumpType): void {
    // Only a rewarded jump is followed by an answer about a reward, so only this type notes that
    // one is expected.
    if (type === REWARDED) awaitAnswer('jumpOtherGameRewardResult');
    // The type is packed into the user data so that `sdkback_jumpOtherGameResult` can tell from
    // the answer what kind of jump has failed. A rewarded one sends `{"type":"reward"}`.
    this.#send('jumpOtherGame', { gameIndex, type, userData: JSON.stringify({ type }) });
  }
  /** Shows the host's list of other games at a point of the screen, in pixels from the upper left. */
  static openCrossRecommend(x: number, y: number, typeId: Id = 0): void {
    // Set when the list is asked for, without waiting to hear whether the host shows it.
    this.bCrossRecommends = true;
    this.#send('openRecommendation', { typeId, style: { left: x, top: y } });
  }
  static closeCrossRecommend(): void {
    this.bCrossRecommends = false;
    this.#send('closeRecommendation', {});
  }
  static openMoreWonderful(userData = NO_USER_DATA): void {
    this.#send('jumpLeisureSubject', { userData });
  }
  static openChannelMoreGameBox(): void {
    this.#send('openChannelMoreGameBox');
  }

  static openMoreGame(): void {
    this.#send('openMoreGame');
  }
  static openAbout(): void {
    this.#send('openAbout');
  }
  static openAdvancedSetting(): void {
    // Unlike in the other commands, the user data is an object here and not a text.
    this.#send('openAdvancedSetting', { userData: {} });
  }
  static postStatvault(data: readonly unknown[]): void {
    this.#send('postStatvault', data);
  }
  static addGameToMyFavorite(typeId: Id, content: string, userData = NO_USER_DATA): void {
    this.#send('addGameToMyFavorite', { typeId, content, userData });
  }
  static sendToQianMo(type: string, dataMsg: unknown, userData = NO_USER_DATA): void {
    // On other platforms the call does nothing, and so brings no answer either.
    if (Tools.isPlatformH5()) this.#send('mpsdkAdHandler', { type, dataMsg, userData });
  }

  // ---- what the features read ----

  /** undefined until the host has answered. */
  static getBaseChannelInfo(): BaseChannelInfo | undefined {
    return this.baseChannelInfo;
  }
  /** 0 for a missing parameter. */
  static getCopNumberValueByKey(key: string): number {
    return mgrCop.getNumberValue(key);
  }
  static getCopByKey(key: string): CopValue | undefined {
    return mgrCop.get(key);
  }
  static isCopOpenVideoRecord(): boolean {
    // Both the channel and the remote parameter must agree. A missing parameter reads as 0, so
    // recording stays off until the server sends exactly 1.
    return mgrChannel._isSupportRecordShare && this.getCopNumberValueByKey('b_video_record') === 1;
  }
  static isOpenVideoRecord(): boolean {
    return this.isCopOpenVideoRecord() && Const.IS_OPEN_VIDEO_RECORD;
  }
  static getLastRecordVideoTime(): number {
    // Keeps its value after a stop, until the next start sets it back to 0.
    return this.lastRecordVideoTime;
  }

  // ---- to the SDK and back ----

  static sendMsgToSdk(message: { cmd: string; data?: unknown }): void {
    if (!this.bInit && message.cmd !== '/c/setVersion') return;
    // Refused means one of three things: nothing came back, an error came back without a `text`,
    // or `ret` is strictly false. An object that merely lacks `ret` counts as taken.
    const taken = mgrNative.callNative('sendMsgToSdk', message);
    // a text that is no JSON is no error: some apps take a request and return nothing
    const bRefused = !taken || (taken.error && !('text' in taken)) || taken.ret === false;
    // whoever waits for an answer still gets one
    if (bRefused) mgrNative.onNativeCallback(refusalOf(message.cmd, message.data));
  }

  static onMsgNativeCallback({ responseData }: { responseData: { cmd?: unknown; data?: unknown } }): void {
    const cmd = textOf(responseData.cmd);
    // Handlers take their fields straight out of `data`, which would throw on undefined, so it is
    // turned into an object first. Without a readable command there is nobody to address, and the
    // call ends here.
    if (cmd) this.dispatchCmd(cmd, fieldsOf(responseData.data));
  }

  static dispatchCmd(cmd: string, data: Data): void {
    // `/c/payResult` splits into '', 'c' and 'payResult'. The last part leads to
    // `sdkback_payResult`, so renaming such a method cuts it off from its answer without a type
    // error.
    const name = cmd.split('/').pop()!;
    const handler = (this as unknown as Record<string, unknown>)[`sdkback_${name}`];
    // Asked before anything is run: an answer that `takeAnswer` turns down reaches neither the
    // method nor the callback.
    if (!takeAnswer(name)) {
      console.warn('nobody waits for the answer', cmd);
      return;
    }
    // The method was looked up as a plain value, so the class has to be passed as `this`. Without
    // it, `this.sendMsg` in the handlers would fail.
    if (typeof handler === 'function') handler.call(this, data);
    // Runs after the method, and thus sees the state that the method has stored. It is called even
    // if no method has this name.
    this.cmdCallbacks.get(cmd)?.(data);
  }

  static registerCmdCallback(cmd: string, callback: (data: Data) => void): void {
    // The full command is the key, since `dispatchCmd` looks it up before any shortening.
    this.cmdCallbacks.set(cmd, callback);
  }
  static unregisterCmdCallback(cmd: string): void {
    this.cmdCallbacks.delete(cmd);
  }

  /**
   * The name picks the type of its data from `Requests`, so a wrong field for a command is an
   * error at compile time.
   */
  static #send<Name extends NameIn<keyof Requests>>(name: Name, data?: Requests[`/c/${Name}`]): void {
    this.sendMsgToSdk({ cmd: `/c/${name}`, data });
  }

  // ---- answers ----

  static sdkback_getBaseChannelInfoResult(data: Answer<'getBaseChannelInfoResult'>): void {
    // The object is replaced as a whole, and before the message goes out, so that listeners who
    // call `getBaseChannelInfo` read the new values.
    this.baseChannelInfo = {
      gameName: textOf(data.gameName),
      gameLanguage: textOf(data.gameLanguage),
      channelName: textOf(data.channelName),
      appName: textOf(data.appName),
      licenceInfo: textOf(data.licenceInfo),
      ageLevelInfo: textOf(data.ageLevelInfo),
      isShowLicenceInfo: !!data.isShowLicenceInfo,
      isShowAgeLevelInfo: !!data.isShowAgeLevelInfo,
      isStartGameByTouch: !!data.isStartGameByTouch,
    };
    this.sendMsg('MSG_SDK_BASE_CHANNEL_INFO_CHANGED');
  }

  static sdkback_channelInfoResult(data: Answer<'channelInfoResult'>): void {
    // the game starts with this message, so it must be sent even if the answer is faulty
    guard('the channel information', () => applyChannelInfo(data));
    this.sendMsg('MSG_SDK_CHANNEL_INFO_RESULT');
  }

  /** Remote parameters that the server has sent later, perhaps long after the start. */
  static sdkback_copInfoResult({ copInfo }: Answer<'copInfoResult'>): void {
    mgrCop.onReceiveSdkCop(textOf(copInfo));
  }

  static sdkback_openAdvResult(data: Answer<'openAdvResult'>): void {
    // Like the other ad answers below, this one is passed on without a look at its fields. Whether
    // the ad was shown is for the listener to decide.
    this.sendMsg('MSG_SDK_OPEN_ADV_RESULT', data);
  }
  static sdkback_openNativeAdvResult(data: Answer<'openNativeAdvResult'>): void {
    this.sendMsg('MSG_SDK_OPEN_NATIVE_ADV_RESULT', data);
  }
  static sdkback_clickNativeAdvResult(data: Answer<'clickNativeAdvResult'>): void {
    this.sendMsg('MSG_SDK_CLICK_NATIVE_ADV_RESULT', data);
  }
  static sdkback_closeAdvResult(data: Answer<'closeAdvResult'>): void {
    this.sendMsg('MSG_SDK_ADV_CLOSE_RESULT', data);
  }
  static sdkback_closeNativeAdvResult(data: Answer<'closeNativeAdvResult'>): void {
    this.sendMsg('MSG_SDK_CLOSE_NATIVE_ADV_RESULT', data);
  }
  static sdkback_advValidCountResult(data: Answer<'advValidCountResult'>): void {
    this.sendMsg('MSG_SDK_ADV_VALID_COUNT', data);
  }

  static sdkback_recorderGameVideoResult({ code, action, msg }: Answer<'recorderGameVideoResult'>): void {
    // Code 1 gives index 0, 'start', and code 4 gives 'stop'. Code 0 or 5 falls outside the list
    // and gives undefined, which means failure.
    const done = typeof code === 'number' ? RECORD_ACTIONS[code - 1] : undefined;
    // After a failure the host's own `action`, if it sent one, still says which step went wrong.
    this.sendMsg('MSG_SDK_RECORD_GAME_VIDEO_RESULT', { bSuccessful: !!done, msg, action: done ?? action });
  }
  static sdkback_shareGameVideoResult(data: Answer<'shareGameVideoResult'>): void {
    const { msg, userData } = data;
    this.sendMsg('MSG_SDK_SHARE_VIDEO_RESULT', { msg, userData, bSuccessful: isOk(data) });
  }
  static sdkback_getUserInfoMsgResult(data: Answer<'getUserInfoMsgResult'>): void {
    const { code, msg } = data;
    this.sendMsg('MSG_SDK_GET_USER_INFO_MSG_RESULT', { code, bSuccessful: isOk(data), msg });
  }

  static sdkback_useCdkey(data: Answer<'useCdkey'>): void {
    // Closed first, so that it goes away for a bad code just as for a good one.
    mgrTip.closeWaitingDialog();
    console.debug('mgrSdk.sdkback_useCdkey', data.message, data.code);
    // A refused code is treated as one without goods. Both end at the same tip below.
    const goods = isOk(data) ? rowsOf(data.data) : [];
    // One row of goods can yield no item or several, hence `flatMap`. Rows that yield nothing
    // disappear, and the code counts as invalid only if no item is left at all.
    const items = goods.flatMap(({ goodsid, count }) => readGift(goodsid, count));
    if (!items.length) {
      mgrTip.showMsgTip('兑换码无效');
      return;
    }
    // Granted before the message, so that listeners are told about items already handed out.
    grantItems(items, 'cdk');
    this.sendMsg('MSG_SDK_USE_CDK_SUCCESSFUL', { items });
  }

  static sdkback_payResult(data: Answer<'payResult'>): void {
    this.#onPaid('MSG_SDK_PAY_RESULT', data);
  }
  /** An order that was paid earlier and is only reported now. */
  static sdkback_prePayResult(data: Answer<'prePayResult'>): void {
    this.#onPaid('MSG_SDK_PRE_PAY_RESULT', data);
  }
  /**
   * The common end of both payment answers. They differ only in the message sent, so that
   * listeners can tell a present order from an earlier one.
   */
  static #onPaid(
    name: 'MSG_SDK_PAY_RESULT' | 'MSG_SDK_PRE_PAY_RESULT',
    data: Answer<'payResult'> & { bNobody?: boolean },
  ): void {
    // Must happen for failures too, since `openPay` turns away purchases for as long as the dialog
    // is open.
    mgrTip.closeWaitingDialog();
    const { payId, userData, msg, bNobody } = data;
    // The tip is shown only for this mark. With any other failed payment the player hears nothing
    // from here, and the message has to do.
    if (bNobody) mgrTip.showMsgTip('支付失败，请稍后再试');
    this.sendMsg(name, { bSuccessful: isOk(data), payId, userData, msg });
  }

  static sdkback_shareResult(data: Answer<'shareResult'>): void {
    const { userData, msg } = data;
    this.sendMsg('MSG_SDK_SHARE_RESULT', { bSuccessful: isOk(data), userData, msg });
  }
  static sdkback_openJumpResult({ type, jumpInfo }: Answer<'openJumpResult'>): void {
    this.sendMsg('MSG_SDK_OPEN_JUMP_RESULT', { type, jumpInfo: readGames(jumpInfo) });
  }
  /** If the jump has failed, no reward may follow it. */
  static sdkback_jumpOtherGameResult(data: Answer<'jumpOtherGameResult'>): void {
    // `takeAnswer` is called for its effect alone: it uses up what `jumpOtherGame` has noted, so
    // that a reward arriving later is dropped by `dispatchCmd`.
    if (!isOk(data) && readUserData(data.userData)?.type === REWARDED)
      takeAnswer('jumpOtherGameRewardResult');
  }
  static sdkback_jumpOtherGameRewardResult(data: Answer<'jumpOtherGameRewardResult'>): void {
    // Read whatever the code says, so the list may hold entries although `bSuccessful` is false.
    // Listeners must look at both.
    const rewards = readPairs(data.rewards);
    this.sendMsg('MSG_SDK_JUMP_OTHER_GAME_REWARD_RESULT', { bSuccessful: isOk(data), rewards });
  }
  static sdkback_installShortcutResult({ code, msg }: Answer<'installShortcutResult'>): void {
    // A code '1' becomes 1. A missing one becomes NaN, which equals no number, so comparisons with
    // a code simply fail.
    this.sendMsg('MSG_SDK_INSTALL_SHORTCUT_RESULT', { code: Number(code), msg: textOf(msg) });
  }
  static sdkback_getShortcutStateResult({ state, bHasPrompt }: Answer<'getShortcutStateResult'>): void {
    this.sendMsg('MSG_SDK_GET_SHORTCUT_STATE_RESULT', { state: Number(state), bHasPrompt });
  }
  static sdkback_lifeCycle(data: Answer<'lifeCycle'>): void {
    this.onMsgSdkLifeCycle(data);
  }
  /** A tester skips the tutorial. */
  static sdkback_jumpNewGuide(): void {
    mgrGuide._debugCancelDebug();
  }

  // ---- the back key ----

  static registerKeyboardListener = backKey.registerKeyboardListener;
  /**
   * These functions live in `backKey` and become static fields here. Called through the class, as
   * `init` does with `this.registerKeyboardListener()`, they receive it as `this`.
   */
  static onSystemKeyDown = backKey.onSystemKeyDown;
  static onMsgSdkLifeCycle = backKey.onMsgSdkLifeCycle;
  static onClickBack = backKey.onClickBack;

  /** For hosts that ask the player themselves whether she wants to leave. */
  static thirdExitGame(): void {
    this.#send('exitGame', {});
  }

  // ---- recording; `mgrVideoRecorder` has its own state ----

  static onTimerLoop(): void {
    // Counts ticks, which aren't aligned with the start: a recording of 2.5 seconds may count as 2
    // or 3. Paused time is left out.
    if (this.bRecordVideo) this.lastRecordVideoTime++;
  }

  static startRecordGameVideo(durationTime?: number): void {
    // Only a start clears the count. After 10 seconds, a pause and 5 more seconds it stands at 15.
    this.lastRecordVideoTime = 0;
    this.#record('start', durationTime);
  }
  static stopRecordGameVideo(): void {
    this.#record('stop');
  }
  static pauseRecordGameVideo(): void {
    this.#record('pause');
  }
  static resumeRecordGameVideo(): void {
    this.#record('resume');
  }
  static tryStartRecordGameVideo(durationTime = 30): void {
    // Starts if nothing was recorded yet or the last recording was stopped, and resumes a paused
    // one, for which `durationTime` has no effect. After 'start' or 'resume' a recording is under
    // way, and the call does nothing.
    const last = this.recordGameVideoActioningName;
    if (!last || last === 'stop') this.startRecordGameVideo(durationTime);
    else if (last === 'pause') this.resumeRecordGameVideo();
  }

  static #record(action: RecordAction, durationTime?: number): void {
    // Without a duration, undefined is passed on, and the default of 120 seconds in
    // `recordGameVideo` applies.
    this.recordGameVideo(action, true, durationTime);
    // Noted as soon as the command is sent. The host's answer only becomes a message and doesn't
    // correct this state.
    this.recordGameVideoActioningName = action;
    this.bRecordVideo = action === 'start' || action === 'resume';
  }
}

// Static fields live as long as the module, so a new run would otherwise find the callbacks, the
// dialog and the recording of the one before.
onReset(() => {
  mgrSdk.baseChannelInfo = undefined;
  mgrSdk.cmdCallbacks.clear();
  mgrSdk.__back_prompt_dialog = null;
  mgrSdk.bRecordVideo = false;
  mgrSdk.lastRecordVideoTime = 0;
  mgrSdk.recordGameVideoActioningName = null;
});
