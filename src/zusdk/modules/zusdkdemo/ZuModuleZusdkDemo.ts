/*
 * Plays the host for the game: it listens on the event bus for the game's commands, settles
 * yes-or-no questions in `_confirm` and sends made-up results through `#respond`. `answer` joins
 * both steps for results with a code and a msg; handlers whose results look different call the two
 * themselves. On start the channel info is filled before the handlers are registered, because some
 * of them read it. Ads, other games and overlays are handed on to helper functions. The mode is
 * shared by all questions, and the clipboard text by the game's commands and the SDK's hooks.
 */
import { host } from '#engine/host/host';
import { storage } from '#engine/storage/storage';
import type { AnswerOf, RequestOf, Requests } from '#zusdk/core/commands';
import { ZuConfig } from '#zusdk/core/ZuConfig';
import { ZuConsts } from '#zusdk/core/ZuConsts';
import type { ZuModuleBase } from '#zusdk/core/ZuModuleBase';
import { ZuSdkManager } from '#zusdk/core/ZuSdkManager';
import { ZuStorageManager } from '#zusdk/core/ZuStorageManager';
import type { ZuEvent } from '#zusdk/events/ZuEvent';
import { ZuEventDispatcher } from '#zusdk/events/ZuEventDispatcher';
import type { PanelItem } from '#zusdk/modulechecker/types';
import { ZuTimer } from '#zusdk/utils/ZuTimer';
import { ZuTools } from '#zusdk/utils/ZuTools';
import { ZuChannelModuleBase } from '../common/ZuChannelModuleBase';
import * as ads from './ads';
import * as jumps from './jumps';
import * as overlays from './overlays';
import { CDK_GOODS, jumpGames, PAY_POINTS, RANK_LIST, USER_INFO } from './samples';
import { ZuResLogTracer } from './ZuResLogTracer';

/**
 * The event of a command whose request is described in `Requests`. Handlers of other commands take
 * a plain `ZuEvent`.
 */
type Asked<Cmd extends keyof Requests> = ZuEvent<Requests[Cmd]>;

/**
 * Saving and reading the player's data must use the same key; changing it would leave existing
 * saves unread.
 */
const USER_DATA_KEY = 'ZuModuleZusdkDemo.userData';
const CHANNEL = 'zusdkdemo';
/**
 * False in a production build. Two things hang on it: the default texts of `answer`, and whether
 * redeem codes are answered here at all.
 */
const isForDevelopers = (): boolean => import.meta.env.DEV || import.meta.env.MODE === 'test';
/** Whether labelled rectangles stand for what a host lays over the game. Whoever plays takes them for the game's own. */
const hasStandIns = (): boolean =>
  import.meta.env.MODE === 'test' ||
  (import.meta.env.DEV && new URLSearchParams(location.search).has('test'));
/** The way of payment in the statistics. */
const PAY_CHANNEL = '模拟';
/** What a recorder can be told. The answer's code is the place in this list, from 1. */
const RECORD_ACTIONS = ['start', 'pause', 'resume', 'stop'];
// Priorities: before the common modules and the SDK's managers, or on a par with the common modules.
const AHEAD = 2;
/**
 * At equal priority the module that starts first hears a command first. This one stands last in
 * `SDK_MODULES`, so the common modules go before it here.
 */
const BESIDE = 1;

/**
 * Spells out what the two buttons of a confirm box mean for this question, since their captions
 * are just OK and Cancel. `choice('模拟支付')` gives "模拟支付 确定（成功） 取消（失败）".
 */
const choice = (question: string, yes = '成功', no = '失败'): string =>
  `${question} 确定（${yes}） 取消（${no}）`;

/**
 * The development channel: answers the game's commands as a host would. Every answer is yes unless `debugMode` says
 * otherwise.
 */
export class ZuModuleZusdkDemo extends ZuChannelModuleBase {
  /** Stands in for the storage on devices that store nothing. */
  userRecord: Record<string, string> = {};
  /**
   * Lives in memory and is gone after a restart. It is not the clipboard of the device.
   */
  clipboardData = '';
  bannerIsShowing = false;
  /** 3: always yes; 2: by chance; any other: the tester is asked. */
  debugMode = 3;
  /**
   * Whether simulated ads come quickly, slowly or not at all; a tester changes it in the checker
   * panel.
   */
  adMood: ads.AdMood = 'quick';
  openedRecommandReferenceRectKeys = new Set<string>();
  /**
   * Set once at the start, so the list of other games keeps the same pictures for the whole
   * session.
   */
  jumpResourceIndex = 0;

  override loadSubModules(): ZuModuleBase[] {
    return [new ZuResLogTracer()];
  }

  /**
   * The flag has to be cleared before the question is put. In mode 3 the question is settled
   * within the call, so clearing it afterwards would undo the yes, and nothing would ask again.
   */
  override init(): void {
    super.init();
    if (!host.isEditor) {
      ZuSdkManager.getInstance().bAllowStartGame = false;
      this.triggerAllowStartGameConfrim();
    }
    // Orders are checked against the price list in the channel info, so it is filled before the
    // first command can be heard.
    this.#fillChannelInfo();
    this.#listen();
  }

  /**
   * The ad items are added behind those of the base class and get this module, whose `adMood` they
   * show and change.
   */
  override loadModuleCheckerConfig(): PanelItem[] {
    return [...super.loadModuleCheckerConfig(), ...ads.adCheckerItems(this)];
  }

  /**
   * A no does not end the matter: the question returns after one second, for as long as it takes.
   * The mode is looked up anew each time, so switching to 3 in between lets the next round pass
   * without a box.
   */
  triggerAllowStartGameConfrim(): void {
    if (this._confirm('是否允许启动游戏？')) ZuSdkManager.getInstance().bAllowStartGame = true;
    else ZuTimer.callLater(1, () => this.triggerAllowStartGameConfrim());
  }

  /**
   * Every yes-or-no decision of this class goes through here. The result is there when the call
   * returns, which lets handlers answer the game within the same call. Modes 3 and 2 never show
   * the question.
   */
  _confirm(question: string): boolean {
    if (this.debugMode === 3) return true;
    // The yes begins at 50 itself: a draw of 49 is a no, a draw of 50 a yes.
    if (this.debugMode === 2) return ZuTools.random(100) >= 50;
    return host.confirm(question);
  }

  /** Lets `_confirm` decide and tells the game; gives the decision. */
  answer<Cmd extends string>(
    question: string,
    cmd: Cmd,
    rest?: Partial<AnswerOf<Cmd>>,
    // players need not know that the answer is made up
    [yes, no]: readonly [string, string] = isForDevelopers() ? ['模拟成功', '模拟失败'] : ['', ''],
  ): boolean {
    const bOk = this._confirm(question);
    // `rest` is spread last, so a `code` or `msg` in it would replace the one decided here. With
    // the texts 'success' and 'fail' and a yes, the game gets code 1 and msg 'success' together
    // with the fields of `rest`.
    this.#respond(cmd, { code: bOk ? 1 : 0, msg: bOk ? yes : no, ...rest } as AnswerOf<Cmd>);
    return bOk;
  }

  /**
   * The SDK is fetched at each answer and not kept in a field.
   */
  #respond<Cmd extends string>(cmd: Cmd, data: AnswerOf<Cmd>): void {
    ZuSdkManager.getInstance().response(cmd, data);
  }

  #fillChannelInfo(): void {
    const config = ZuConfig.getConfig();
    // Chance has a say in mode 1 alone; any other setting gives 0.
    this.jumpResourceIndex = config.i_sdk_jump_game_resource_mode === 1 ? ZuTools.random(0, 1) : 0;
    // Overwrites what stands in the channel info so far, and a module that starts later can
    // overwrite it in turn. The price list is cloned so that changes made there do not reach the
    // sample table. Features that exist merely as labelled rectangles are announced only where
    // these are shown, so that players are not offered them.
    Object.assign(ZuSdkManager.getInstance().channelInfo, {
      channelName: CHANNEL,
      appName: CHANNEL,
      uuid: this.sdkUserId,
      copChannelId: config.s_sdk_cop_channel_id,
      isPayEnabled: true,
      isShareEnabled: true,
      isSupportRecordShare: true,
      isSupportInstallShortcut: true,
      isSupportFollowOfficialAccount: true,
      isShowUrlAdIcon: hasStandIns(),
      isSupportFindMinigames: true,
      isSupportRecommendationBtn: hasStandIns(),
      isSupportJumpList: true,
      is4399Watermark: hasStandIns(),
      isUseSdkRank: false,
      findMinigamesImageUrl:
        config.s_sdk_weixin_find_me_url ||
        config.s_sdk_baidu_find_me_url ||
        config.s_sdk_headline_toutiao_find_me_url ||
        config.s_sdk_headline_douyin_find_me_url ||
        '',
      referenceBannerHeight: 110,
      payInfo: ZuTools.clone(PAY_POINTS),
      jumpInfo: jumpGames(this.jumpResourceIndex),
    } satisfies Partial<ZuSdkManager['channelInfo']>);
  }

  #listen(): void {
    const bus = ZuEventDispatcher.getInstance();
    type Handler<Cmd extends string> = (event: ZuEvent<RequestOf<Cmd>>) => void;
    // `hear` leaves the event to run on to the listeners behind, while `take` ends it here.
    // Handlers are passed as bare methods, which is why both bind them to the module with `call`.
    const hear = <Cmd extends string>(cmd: Cmd, handler: Handler<Cmd>, priority: number) =>
      bus.addListener(cmd, priority, (event) => handler.call(this, event));
    /** Nobody else hears the command. */
    const take = <Cmd extends string>(cmd: Cmd, handler: Handler<Cmd>, priority = AHEAD) =>
      bus.addListener(cmd, priority, (event) => {
        // Stopping comes before the handler, so the command stays with this module even if the
        // handler throws.
        event.stopImmediatePropagation();
        handler.call(this, event);
      });
    // The game gets no answer to such a command; there is just the box that names it.
    const refuse = (cmd: string, name: string) => take(cmd, () => host.alert(`h5 zusdkv6 暂不支持${name}`));

    take(ZuConsts.CMD_OPEN_PAY, this.onCmdOpenPay);
    take(ZuConsts.CMD_OPEN_SHARE, this.onCmdOpenShare);
    // otherwise players would get the goods for any text
    if (isForDevelopers()) take(ZuConsts.CMD_USE_CDKEY, this.onCmdUseCdkey);
    take(ZuConsts.CMD_USER_LOGIN, this.onCmdUserLogin);
    take(ZuConsts.CMD_USER_LOGIN_REPORT, this.onCmdUserLoginReport);
    take(ZuConsts.CMD_USER_IS_LOGIN, this.onCmdUserIsLogin);
    take(ZuConsts.CMD_LOGIN_OUT, this.onCmdLoginOut);
    take(ZuConsts.CMD_SAVE_RANK_DATA, this.onCmdSaveRankData);
    take(ZuConsts.CMD_GET_RANK_DATA, this.onCmdGetRankData);
    take(ZuConsts.CMD_SAVE_USER_DATA, this.onCmdSaveUserData);
    take(ZuConsts.CMD_GET_USER_DATA, this.onCmdGetUserData);
    take(ZuConsts.CMD_ADD_GAME_TO_MY_FAVORITE, this.onCmdAddGameToMyFavorite);
    take(ZuConsts.CMD_GET_USER_INFO_MSG, this.onCmdGetUserInfoMsg);
    take(ZuConsts.CMD_OPEN_USERINFO_ACCREDIT_BUTTON, this.onCmdOpenUserInfoAccreditButton, BESIDE);
    // Heard and not taken, unlike the opening above: listeners behind this one get to know of the
    // closing too.
    hear(ZuConsts.CMD_CLOSE_USERINFO_ACCREDIT_BUTTON, this.onCmdCloseUserInfoAccreditButton, BESIDE);
    take(ZuConsts.CMD_INSTALL_SHORTCUT, this.onCmdInstallShortcut);
    take(ZuConsts.CMD_GET_SHORTCUT_STATE, this.onCmdGetShortcutState, ZuConsts.PRIORITY_NONE);
    take(ZuConsts.CMD_GET_FOLLOW_OFFICIAL_ACCOUNT_STATE, this.onCmdGetFollowOfficialAccountState);
    take(ZuConsts.CMD_FOLLOW_OFFICIAL_ACCOUNT, this.onCmdFollowOfficialAccount);
    // This and the next command are answered here but run on, so that another listener can still
    // act on them.
    hear(ZuConsts.CMD_PHONE_VIBRATE, this.onCmdPhoneVibrate, BESIDE);
    hear(ZuConsts.CMD_OPEN_URL, this.onCmdOpenUrl, BESIDE);
    refuse(ZuConsts.CMD_OPEN_MORE_GAME, 'openMoreGame');
    refuse(ZuConsts.CMD_OPEN_ZU_MORE_GAME, 'openZuMoreGame');
    refuse(ZuConsts.CMD_OPEN_JF, 'openJf');
    refuse(ZuConsts.CMD_CALL_PHONE, 'CallPhone');
    refuse(ZuConsts.CMD_ZU_WEB_VIEW, 'ZuWebView');
    refuse(ZuConsts.CMD_EXIT_GAME, 'ExitGame');
    take(ZuConsts.CMD_SET_ZUSDKDEMO_DEBUG_MODE, this.onCmdSetZusdkdemoDebugMode);

    take(ZuConsts.CMD_OPEN_ADV, this.onCmdOpenAdv);
    take(ZuConsts.CMD_CLICK_NATIVE_ADV, this.onCmdClickNativeAdv);
    take(ZuConsts.CMD_CLOSE_ADV, this.onCmdCloseAdv);
    take(ZuConsts.CMD_CLOSE_NATIVE_ADV, this.onCmdCloseNativeAdv);
    take(ZuConsts.CMD_JUMP_TO_VIDEO_VIEW, this.onCmdJumpToVideoView);
    take(ZuConsts.CMD_RECORDER_GAME_VIDEO, this.onCmdRecorderGameVideo);
    take(ZuConsts.CMD_SHARE_GAME_VIDEO, this.onCmdShareGameVideo);
    take(ZuConsts.CMD_OPEN_JUMP, this.onCmdOpenJump);
    take(ZuConsts.CMD_JUMP_OTHER_GAME, this.onCmdJumpOtherGame);
    take(ZuConsts.CMD_OPEN_RECOMMENDATION, this.onCmdOpenRecommendation);
    take(ZuConsts.CMD_CLOSE_RECOMMENDATION, this.onCmdCloseRecommendation);
    take(ZuConsts.CMD_JUMP_LEISURE_SUBJECT, this.onCmdJumpLeisureSubject, BESIDE);
    take(ZuConsts.CMD_OPEN_GRID_AD, this.onCmdOpenGridAd, BESIDE);
    take(ZuConsts.CMD_CLOSE_GRID_AD, this.onCmdCloseGridAd, BESIDE);
    take(ZuConsts.CMD_SHOW_CHANNEL_MASK, this.onCmdShowChannelMask, BESIDE);
    take(ZuConsts.CMD_CLOSE_CHANNEL_MASK, this.onCmdCloseChannelMask, BESIDE);
    take(ZuConsts.CMD_SET_CLIPBOARD_DATA, this.onCmdSetClipboardData);
    take(ZuConsts.CMD_GET_CLIPBOARD_DATA, this.onCmdGetClipboardData);
  }

  // ---- payment, sharing, codes ----

  onCmdOpenPay({ data }: Asked<'/c/openPay'>): void {
    const { payId } = data;
    const userData = data.userData || '';
    const { channelInfo, statisManager } = ZuSdkManager.getInstance();
    // A price list of null counts as empty here, so any order is then refused as unknown goods.
    const points = channelInfo.payInfo ?? {};
    // `hasOwn` keeps out names that every object inherits. Without it 'constructor' would find a
    // function and pass as goods.
    const point = Object.hasOwn(points, payId) && points[payId];
    if (!point) {
      this.#respond(ZuConsts.CMD_PAY_RESULT, { code: '0', msg: '计费点未找到', payId, userData });
      return;
    }
    // The price is kept as text in the list, but the statistics get a whole number.
    const price = Number.parseInt(point.price, 10);
    // Comes after the check of the goods, so that refused unknown ones do not show up in the
    // statistics. Once it is reported, exactly one success or failure follows.
    statisManager.reportPayRequest();
    const bPaid = this._confirm(choice('模拟支付'));
    if (bPaid) statisManager.reportPaySuccess(PAY_CHANNEL, price);
    else statisManager.reportPayFail(PAY_CHANNEL, price);
    // The code of a refusal is the text '0' while that of a success is the number 1. The text is
    // truthy in JavaScript, so a reader of this answer has to compare the value.
    const result = bPaid ? { code: 1, msg: '模拟成功' } : { code: '0', msg: '模拟失败' };
    this.#respond(ZuConsts.CMD_PAY_RESULT, { ...result, payId, userData });
  }

  onCmdOpenShare({ data }: Asked<'/c/openShare'>): void {
    this.answer(choice('模拟分享'), ZuConsts.CMD_SHARE_RESULT, { userData: data.userData || '' });
  }

  /**
   * The code that was typed in is not looked at: a yes gives the sample goods for any text. The
   * text of the answer is called `message` here and not `msg`, so `answer` cannot be used.
   */
  onCmdUseCdkey(_event: ZuEvent): void {
    const bOk = this._confirm(choice('模拟使用cdk'));
    const result = bOk ? { code: 1, data: CDK_GOODS, message: '模拟成功' } : { code: 0, message: '模拟失败' };
    this.#respond(ZuConsts.CMD_USE_CDKEY_RESULT, result);
  }

  // ---- the player's account ----

  onCmdUserLogin({ data }: ZuEvent): void {
    // Account answers carry no `msg`, hence the plain `_confirm` and `#respond`. Missing userData
    // becomes an empty text.
    const code = this._confirm(choice('模拟用户登录')) ? 1 : 0;
    this.#respond(ZuConsts.CMD_USER_LOGIN_RESULT, { code, userData: data.userData || '' });
  }
  onCmdUserLoginReport({ data }: ZuEvent): void {
    const code = this._confirm(choice('模拟用户数据上报')) ? 1 : 0;
    this.#respond(ZuConsts.CMD_USER_LOGIN_REPORT_RESULT, { code, userData: data.userData || '' });
  }
  onCmdUserIsLogin(_event: ZuEvent): void {
    const code = this._confirm(choice('模拟用户登录状态', '已登录', '未登录')) ? 1 : 0;
    this.#respond(ZuConsts.CMD_USER_IS_LOGIN_RESULT, { code });
  }
  onCmdLoginOut(_event: ZuEvent): void {
    const code = this._confirm(choice('模拟用户登出', '已登录', '未登录')) ? 1 : 0;
    this.#respond(ZuConsts.CMD_LOGIN_OUT_RESULT, { code });
  }

  onCmdGetUserInfoMsg({ data }: ZuEvent): void {
    const userData = data.userData || '';
    if (this._confirm(choice('模拟微信授权？'))) this.#tellUserInfo(userData);
    else this.#respond(ZuConsts.CMD_GET_USER_INFO_MSG_RESULT, { code: 0, msg: '模拟失败', userData });
    // Done after a yes and after a no alike.
    overlays.showAtStyle('getUserInfoMsg', data.style, 100, 100);
  }
  onCmdOpenUserInfoAccreditButton({ data }: ZuEvent): void {
    const userData = data.userData || '';
    const cmd = ZuConsts.CMD_OPEN_USERINFO_ACCREDIT_BUTTON_RESULT;
    // A no stands for a player who has already given consent: no button is placed, and no user
    // info follows.
    if (!this._confirm(choice('模拟创建微信用户信息授权按钮？'))) {
      this.#respond(cmd, { code: 0, msg: '用户已授权', userData });
      return;
    }
    overlays.showAtStyle('AccreditButton', data.style, 100, 100);
    this.#respond(cmd, { code: 1, msg: '创建用户信息授权按钮成功', userData });
    // The yes brings two answers, first that the button exists and then the user info, as if the
    // player had pressed it at once.
    this.#tellUserInfo(userData);
  }
  onCmdCloseUserInfoAccreditButton(_event: ZuEvent): void {
    const result = { code: 1, msg: '关闭用户信息授权按钮成功' };
    this.#respond(ZuConsts.CMD_CLOSE_USERINFO_ACCREDIT_BUTTON_RESULT, result);
    // The key must be the one under which the opening handler showed the rectangle. The answer is
    // code 1 even if no button was open.
    ZuSdkManager.getInstance().moduleCheckerManager.hideReferenceRect('AccreditButton');
  }
  #tellUserInfo(userData: string): void {
    const result = { code: 1, msg: '模拟成功', userData, userInfo: USER_INFO };
    this.#respond(ZuConsts.CMD_GET_USER_INFO_MSG_RESULT, result);
  }

  // ---- records ----

  onCmdSaveRankData(_event: ZuEvent): void {
    // The score is not kept. `onCmdGetRankData` gives the same sample list before and after.
    this.answer(choice('模拟上传排行榜数据'), ZuConsts.CMD_SAVE_RANK_DATA_RESULT);
  }
  onCmdGetRankData({ data: { rankType } }: ZuEvent): void {
    // A refusal has an empty list and leaves out the rankType.
    const result = this._confirm(choice('模拟获取排行榜'))
      ? { code: 1, msg: '模拟成功', rankType, list: RANK_LIST }
      : { code: 0, msg: '模拟空白', list: {} };
    this.#respond(ZuConsts.CMD_GET_RANK_DATA_RESULT, result);
  }

  onCmdSaveUserData({ data: { userData } }: ZuEvent): void {
    const bOk = this._confirm(choice('模拟用户存档'));
    // Written before the answer goes out, so a game that reads on hearing the success finds the
    // new text. After a no the older save stays as it is.
    if (bOk) ZuStorageManager.getInstance().setStorage(USER_DATA_KEY, userData ?? '');
    this.#respond(ZuConsts.CMD_SAVE_USER_DATA_RESULT, {
      code: bOk ? 1 : 0,
      msg: bOk ? '模拟成功' : '模拟失败',
    });
  }
  onCmdGetUserData(_event: ZuEvent): void {
    // A function, so that the storage is read after a yes and not otherwise. A player who has
    // never saved gets an empty text, the same as one who saved an empty text.
    const stored = () => ZuStorageManager.getInstance().getStorage(USER_DATA_KEY) ?? '';
    const result = this._confirm(choice('模拟获取用户存档'))
      ? { code: 1, msg: '模拟成功', userData: stored() }
      : { code: 0, msg: '模拟失败', userData: '' };
    this.#respond(ZuConsts.CMD_GET_USER_DATA_RESULT, result);
  }

  // ---- what the device or the host's own app does ----

  onCmdAddGameToMyFavorite({ data: { userData } }: Asked<'/c/addGameToMyFavorite'>): void {
    // Here userData goes back just as it came, so it stays undefined when the game sent none.
    this.answer(choice('模拟添加到收藏'), ZuConsts.CMD_ADD_GAME_TO_MY_FAVORITE_RESULT, { userData });
  }
  onCmdInstallShortcut({ data: { userData } }: Asked<'/c/installShortcut'>): void {
    this.answer(choice('模拟添加快捷键图标'), ZuConsts.CMD_INSTALL_SHORTCUT_RESULT, { userData });
  }
  onCmdGetShortcutState(_event: ZuEvent): void {
    // another module may have said that the host has none
    const { isSupportInstallShortcut } = ZuSdkManager.getInstance().channelInfo;
    // Follows the channel info alone: with the flag set the state is 1, with it cleared 0. A
    // shortcut "installed" through the command above changes nothing here.
    const state = isSupportInstallShortcut ? 1 : 0;
    this.#respond(ZuConsts.CMD_GET_SHORTCUT_STATE_RESULT, { state, bHasPrompt: true });
  }
  onCmdGetFollowOfficialAccountState({ data: { userData, type } }: ZuEvent): void {
    // No question is asked, so this is the same in all modes. A type of 0 or none at all becomes
    // 1.
    const result = { code: 1, type: type || 1, msg: '成功', state: 2, userData };
    this.#respond(ZuConsts.CMD_GET_FOLLOW_OFFICIAL_ACCOUNT_STATE_RESULT, result);
  }
  onCmdFollowOfficialAccount({ data: { userData, type } }: ZuEvent): void {
    const rest = { type: type || 1, userData };
    this.answer(choice('模拟关注抖音号'), ZuConsts.CMD_FOLLOW_OFFICIAL_ACCOUNT_RESULT, rest);
  }
  onCmdPhoneVibrate({ data: { userData, type, intensity } }: ZuEvent): void {
    const rest = { userData, type, intensity };
    const question = choice('模拟手机振动功能打开');
    // The texts are given explicitly, so they reach the game in a production build too, where the
    // default ones would be empty.
    this.answer(question, ZuConsts.CMD_PHONE_VIBRATE_RESULT, rest, ['success', 'fail']);
  }
  onCmdOpenUrl({ data: { userData, url } }: ZuEvent): void {
    const question = choice('模拟跳转页面下载应用功能打开');
    this.answer(question, ZuConsts.CMD_OPEN_URL_RESULT, { userData, url }, ['success', 'fail']);
  }

  onCmdSetZusdkdemoDebugMode({ data: { debugMode } }: ZuEvent): void {
    // Holds from the next question on and is not answered. The value is kept as it comes, and
    // `_confirm` compares strictly: the number 3 means yes, but the text '3' would make it ask the
    // tester.
    this.debugMode = debugMode;
  }

  // ---- ads and videos ----

  onCmdOpenAdv({ data }: Asked<'/c/openAdv'>): void {
    // The helpers get the whole module, because the questions, the answers and the state of the
    // ads belong to it.
    ads.openAdv(this, data);
  }
  onCmdClickNativeAdv({ data }: Asked<'/c/clickNativeAdv'>): void {
    ads.clickNativeAdv(this, data);
  }
  onCmdCloseAdv({ data }: Asked<'/c/closeAdv'>): void {
    ads.closeAdv(this, data);
  }
  onCmdCloseNativeAdv({ data }: Asked<'/c/closeNativeAdv'>): void {
    ads.closeNativeAdv(this, data);
  }

  onCmdJumpToVideoView({ data }: ZuEvent): void {
    const rest = { userData: data.userData || '' };
    const texts = ['跳转视频成功', '跳转视频失败'] as const;
    this.answer(choice('模拟跳转视频'), ZuConsts.CMD_JUMP_TO_VIDEO_VIEW_RESULT, rest, texts);
  }
  onCmdRecorderGameVideo({ data: { action } }: Asked<'/c/recorderGameVideo'>): void {
    // The code tells the game which action was done: 'resume' is at index 2 and gives 3. The order
    // of `RECORD_ACTIONS` is therefore part of what the game relies on; a new action belongs at
    // its end.
    const result = this._confirm(choice('模拟录屏行为'))
      ? { code: RECORD_ACTIONS.indexOf(action) + 1, action, msg: '模拟成功' }
      : { code: 0, action, msg: '模拟失败' };
    this.#respond(ZuConsts.CMD_RECORDER_GAME_VIDEO_RESULT, result);
  }
  onCmdShareGameVideo({ data: { userData } }: Asked<'/c/shareGameVideo'>): void {
    this.answer(choice('模拟分享视频'), ZuConsts.CMD_SHARE_GAME_VIDEO_RESULT, { userData });
  }

  // ---- other games, and what lies over this one ----

  onCmdOpenJump({ data }: Asked<'/c/openJump'>): void {
    jumps.openJump(this, data);
  }
  onCmdJumpOtherGame({ data }: Asked<'/c/jumpOtherGame'>): void {
    jumps.jumpOtherGame(this, data);
  }
  onCmdJumpLeisureSubject({ data: { userData } }: Asked<'/c/jumpLeisureSubject'>): void {
    const texts = ['打开盒子广告成功', '打开盒子广告失败'] as const;
    const question = choice('模拟更多精彩打开');
    this.answer(question, ZuConsts.CMD_JUMP_LEISURE_SUBJECT_RESULT, { userData }, texts);
  }
  onCmdOpenRecommendation({ data }: Asked<'/c/openRecommendation'>): void {
    overlays.openRecommendation(this, data);
  }
  onCmdCloseRecommendation(_event: ZuEvent): void {
    overlays.closeRecommendation(this);
  }
  onCmdOpenGridAd({ data }: ZuEvent): void {
    overlays.openGridAd(this, data);
  }
  onCmdCloseGridAd({ data }: ZuEvent): void {
    overlays.closeGridAd(this, data);
  }
  onCmdShowChannelMask({ data }: ZuEvent): void {
    // Showing and closing share one function, and the flag tells them apart.
    overlays.setChannelMask(true, data);
  }
  onCmdCloseChannelMask({ data }: ZuEvent): void {
    overlays.setChannelMask(false, data);
  }

  // ---- clipboard ----

  onCmdSetClipboardData({ data: { clipboardData, userData } }: ZuEvent): void {
    const rest = { clipboardData, userData };
    // The text is taken over after a yes only; a refused attempt leaves the earlier one to be
    // read. The game has already been answered by the time the field changes.
    if (this.answer(choice('模拟设置剪切板内容'), ZuConsts.CMD_SET_CLIPBOARD_DATA_RESULT, rest))
      this.clipboardData = clipboardData;
  }
  onCmdGetClipboardData({ data: { userData } }: ZuEvent): void {
    // A refusal gives an empty text even if something is stored, so the game has to look at the
    // code to tell it from an empty clipboard.
    const result = this._confirm(choice('模拟获取剪切板内容'))
      ? { code: 1, msg: '模拟成功', clipboardData: this.clipboardData }
      : { code: 0, msg: '模拟失败', clipboardData: '' };
    this.#respond(ZuConsts.CMD_GET_CLIPBOARD_DATA_RESULT, { ...result, userData });
  }

  // ---- hooks of the SDK's storage and clipboard ----

  override _hook_getStorage(key: string): string | null {
    // A key that was never written gives null, while a stored empty text stays an empty text.
    return storage.available ? storage.get(key) : (this.userRecord[key] ?? null);
  }
  override _hook_setStorage(key: string, text: string): void {
    // Reading and writing choose by the same test, so a text is looked for where it was put. What
    // goes into `userRecord` lasts as long as the module does.
    if (storage.available) storage.set(key, text);
    else this.userRecord[key] = text;
  }
  override _hook_getClipboardData(callback: (text: string | null) => void): void {
    // Unlike the game's own command, the hook asks nobody, and it calls back before it returns.
    callback(this.clipboardData);
  }
  override _hook_setClipboardData(text: string, callback: (bSuccessful: boolean) => void): void {
    // Set before the callback runs, so a read from within it already gets the new text.
    this.clipboardData = text;
    callback(true);
  }
  override _hook_isSupportClipboard(): boolean {
    // True on any device, since the clipboard here is a field of this class and needs nothing from
    // the browser.
    return true;
  }
}
