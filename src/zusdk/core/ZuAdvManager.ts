/*
 * Takes the game's ad commands from the event bus, keeps one item for each ad id and passes it to
 * the providers through further events. A request is checked against the settings, a pending
 * request and the limits; then `prepare` makes the providers register and `show` asks the first of
 * them. Providers report back through the `onAdv...` methods, which meet in `onAdvLifeCycle`, or
 * pass the item on with `showNextAdv`. The flags on the item decide what may still be told to the
 * game, and the statistics are informed along the way.
 */
import type { ZuEvent } from '../events/ZuEvent';
import { ZuEventDispatcher } from '../events/ZuEventDispatcher';
import { ZuTools } from '../utils/ZuTools';
import { AdvLimits } from './adv/AdvLimits';
import { BannerClock } from './adv/BannerClock';
import { advTypeOf, type ZuAdvError, ZuAdvLifeCycle } from './adv/types';
import { numberSetting } from './settings';
import { ZuAdvItem } from './ZuAdvItem';
import { ZuAdvTrimErrorManager } from './ZuAdvTrimErrorManager';
import { ZuConfig } from './ZuConfig';
import { ZuConsts } from './ZuConsts';
import { ZuSdkManager } from './ZuSdkManager';

/**
 * The game may send 4 or '4'; both are turned into a string before they are compared or used as a
 * key.
 */
type Id = string | number;
/** What each answer repeats of its request. */
interface Asked {
  advId: Id;
  userData: string;
}

/**
 * One entry of the setting `s_sdk_adv_info`, whose keys are the group ids: the kind of ad, and the
 * ad ids that belong to it.
 */
interface AdvGroup {
  type: string;
  group: string[];
}

const BUSY = '广告请求中，请勿重复请求';
const NOBODY = '无模块响应';
const NOT_FOUND = 'adv not found!';

const bus = () => ZuEventDispatcher.getInstance();
const statis = () => ZuSdkManager.getInstance().statisManager;
const answer = (cmd: string, code: 0 | 1, msg: string, { advId, userData }: Asked): void =>
  ZuSdkManager.getInstance().response(cmd, { code, msg, advId, userData });

/**
 * If an id is listed in several groups, the first entry counts. A missing setting finds nothing.
 */
const find = (advId: Id): [groupId: string, group: AdvGroup] | undefined =>
  Object.entries<AdvGroup>(ZuConfig.get('s_sdk_adv_info') ?? {}).find(([, entry]) =>
    ZuTools.toArray(entry?.group).includes(String(advId)),
  );

/**
 * Answers the game's requests for ads, unless the channel does it itself: hands each one to the providers in the order
 * of their priorities, follows what they tell, and sends one answer.
 */
export class ZuAdvManager {
  readonly limits = new AdvLimits();
  readonly banner = new BannerClock();
  /**
   * Numbers the game's commands, refused ones included. It is separate from `ZuAdvItem.SERIAL_ID`,
   * which tells the items apart.
   */
  serialId = 0;
  /** The latest request for each ad id. */
  playingAdvItems = new Map<string, ZuAdvItem>();
  isFirstPlayVideo = true;

  init(): void {
    this.limits.begin();
    const listen = (type: string, fn: (event: ZuEvent) => void) =>
      bus().addListener(type, ZuConsts.PRIORITY_NONE, fn);
    const take = (type: string, fn: (data: any) => void) =>
      listen(type, (event) => {
        // Keeps listeners further down from handling the same command, which could answer it a
        // second time.
        event.stopImmediatePropagation();
        // A command without data becomes an empty object: its ad id then matches nothing, and the
        // game is told so instead of the handler failing.
        fn(event.data ?? {});
      });
    listen(ZuConsts.CMD_SDK_COLLECTION_MODULE_CHECKER_CONFIG, (e) => e.collect(this.limits.checkerItems()));
    take(ZuConsts.CMD_OPEN_ADV, (data) => this.onCmdOpenAdv(data));
    take(ZuConsts.CMD_CLOSE_ADV, (data) => this.onCmdCloseAdv(data));
    take(ZuConsts.CMD_CLOSE_NATIVE_ADV, (data) => this.onCmdCloseNativeAdv(data));
    take(ZuConsts.CMD_CLICK_NATIVE_ADV, (data) => this.onCmdClickNativeAdv(data));
    listen(ZuConsts.CMD_SDK_ON_GAME_RESUME, () => this.banner.onResume());
    listen(ZuConsts.CMD_SDK_ON_GAME_PAUSE, () => this.banner.onPause());
    this.isFirstPlayVideo = true;
    // Requests from before a renewed `init` are forgotten, so they can't bar new ones.
    this.playingAdvItems.clear();
  }

  /** null when no type has the ad. */
  static searchAdvTypeByAdvId(advId: Id): string | null {
    const found = find(advId);
    if (!found) console.warn('ZuAdvBase.searchAdvTypeByAdvId advType not found! advId: ', advId);
    return found?.[1].type ?? null;
  }

  static searchAdvGroupIdByAdvId(advId: Id): Id {
    const found = find(advId);
    if (!found) console.warn('ZuAdvBase.searchAdvGroupIdByAdvId group not found! advId: ', advId);
    // An ad without a group stands as a group of its own, under its own id.
    return found?.[0] ?? advId;
  }

  // ---- what the game asks for ----

  onCmdOpenAdv(data: Asked & { tag: string; serialId?: number }): void {
    // Must come before the limits are asked, or the first request of a new day would be measured
    // by yesterday's counts.
    this.limits.tryDailyRefresh();
    data.serialId = this.serialId++;
    const { advId, userData, tag } = data;
    const refuse = (msg: string) => answer(ZuConsts.CMD_OPEN_ADV_RESULT, 0, msg, data);
    if (ZuAdvManager.searchAdvTypeByAdvId(advId) === null) {
      refuse('advType not found');
      return;
    }
    const item = new ZuAdvItem(advId, userData, tag);
    item.advData = { ...data };
    // Refused before the map is touched, so the pending request keeps its place and can still be
    // answered.
    if (this.#playing(advId)?.isAwaited) {
      refuse(BUSY);
      return;
    }
    // Stored before the limits are checked, so even a request they refuse is found by a later
    // close command. Items are replaced here, never removed one by one.
    this.playingAdvItems.set(String(advId), item);
    statis().reportAdvTotalRequest(item);
    const obstacle = this.limits.obstacleTo(item.advType!);
    if (obstacle) this.responseOpenAdvResult(0, obstacle, item);
    else this.#request(item);
  }

  #request(item: ZuAdvItem): void {
    const type = advTypeOf(item.advType);
    if (!type) {
      this.responseOpenAdvResult(0, 'unknown advType', item);
      return;
    }
    // The setting is in milliseconds, the timer in seconds. It has to start before the dispatch: a
    // provider may answer at once, which stops the timer, and one started afterwards would run on.
    item.startimeoutTimer(numberSetting(type.timeout) / 1000);
    // Makes each provider register a one-time listener for `show`. Without it the next dispatch
    // would find none, or just those left from an earlier request.
    bus().dispatch(type.prepare, item);
    if (!bus().dispatch(type.show, item)) this.responseOpenAdvResult(0, NOBODY, item);
    // Reported whether or not a provider took the request.
    if (item.advType === 'video') this.#postVideoRequest(item);
  }

  /** Reports the request to the host's own analytics. */
  #postVideoRequest({ tag }: ZuAdvItem): void {
    const post = (...values: unknown[]) => bus().dispatch(ZuConsts.CMD_SDK_CHANNEL_STATVAULT_POST, values);
    if (this.isFirstPlayVideo) {
      // Cleared before the time is checked: if the first video request comes too late, no later
      // one counts as the first.
      this.isFirstPlayVideo = false;
      // Whole seconds, rounded down: 59.9 becomes 59, which is still under a limit of 60.
      const seconds = Math.floor(this.limits.secondsSinceStart);
      if (seconds < numberSetting('t_sdk_miniplay_game_adv_point_first_click_event_report_time_limit'))
        post(ZuConfig.get('s_sdk_miniplay_game_adv_point_first_click_event_id'), tag, String(seconds));
    }
    post(ZuConfig.get('s_sdk_miniplay_game_click_video_event_id'), tag);
  }

  onCmdCloseAdv(data: Asked): void {
    const item = this.#playing(data.advId);
    // The item stays in the map, so a repeated command dispatches the close again and is answered
    // with success again.
    if (item) this.#close(item);
    this.#answerAbout(item, ZuConsts.CMD_CLOSE_ADV_RESULT, '关闭成功', data);
  }

  #close(item: ZuAdvItem): void {
    // the settings may have changed since it was opened
    const advType = ZuAdvManager.searchAdvTypeByAdvId(item.advId);
    const type = advTypeOf(advType);
    // Goes to all providers of the kind, not just the one that showed the ad; they can compare
    // `showChannelName`.
    if (type) bus().dispatch(type.close, item);
    else console.warn('ZuAdvManager.onCmdCloseAdv: nobody shows such ads', advType);
    if (advType === 'banner') this.banner.stop(item);
  }

  onCmdCloseNativeAdv(data: Asked & { closeType?: unknown }): void {
    const advItem = this.#playing(data.advId);
    const { closeType } = data;
    if (advItem) bus().dispatch(ZuConsts.CMD_SDK_CLOSE_NATIVE_ADV, { advItem, closeType });
    this.#answerAbout(advItem, ZuConsts.CMD_CLOSE_NATIVE_ADV_RESULT, '关闭成功', data);
  }

  onCmdClickNativeAdv(data: Asked): void {
    const item = this.#playing(data.advId);
    // Only passes the click on. The game gets a click result of its own when the provider calls
    // `onAdvClicked`.
    if (item) bus().dispatch(ZuConsts.CMD_SDK_CLICK_NATIVE_ADV, item);
    this.#answerAbout(item, ZuConsts.CMD_CLICK_NATIVE_ADV_RESULT, '汇报成功', data);
  }

  // ---- answers ----

  #answerAbout(item: ZuAdvItem | undefined, cmd: string, done: string, asked: Asked): void {
    // Code 1 means that the ad id has been requested, not that a provider has done anything.
    answer(cmd, item ? 1 : 0, item ? done : NOT_FOUND, asked);
  }

  #playing(advId: Id): ZuAdvItem | undefined {
    return this.playingAdvItems.get(String(advId));
  }

  /** A newer request for the same ad may have taken its place. */
  #isPlaying(item: ZuAdvItem): boolean {
    // The ad id alone is not enough, since a newer item may be stored under it; the serial id
    // tells the two apart.
    const bPlaying = this.#playing(item.advId)?.serialId === item.serialId;
    if (!bPlaying) console.warn('ZuAdvManager: nobody waits for this ad any more', item.advId, item.serialId);
    return bPlaying;
  }

  responseOpenAdvResult(code: 0 | 1, msg: string, item: ZuAdvItem): void {
    // Done before the check for earlier answers, so even a dropped result ends the waiting and
    // lets the next request in.
    item.stopTimeoutTimer();
    item.bRequesting = false;
    // after a failure was told the player may still see the ad to its end: then the success is told, too
    if (item.bSucceeded || (code === 0 && item.bOpenAdvResultResponsed)) {
      console.debug('ZuAdvManager: answered already', item.advId, msg);
      return;
    }
    item.bOpenAdvResultResponsed = true;
    item.bSucceeded = code === 1;
    // Counted before the answer is sent, so a request the game makes in reaction to it already
    // meets the new count.
    if (item.bSucceeded) this.limits.countSuccess(item.advType!);
    answer(ZuConsts.CMD_OPEN_ADV_RESULT, code, msg || ZuConsts.ADV_FAIL_TIP_NOAD, item);
  }

  responseClickAdvResult(code: 0 | 1, msg: string, item: ZuAdvItem): void {
    if (!this.#isPlaying(item)) return;
    // `lifeCycleLog` is emptied when the next provider is asked, but this flag is not, so a
    // request has at most one click result.
    if (item.bClickAdvResultResponsed) {
      console.debug('ZuAdvManager: its click was told already', item.advId);
      return;
    }
    item.bClickAdvResultResponsed = true;
    answer(ZuConsts.CMD_CLICK_ADV_RESULT, code, msg, item);
  }

  // ---- what providers tell ----

  onAdvReady(item: ZuAdvItem, msg?: string): void {
    this.onAdvLifeCycle(item, ZuAdvLifeCycle.ready, msg);
  }
  onAdvShow(item: ZuAdvItem, msg?: string, nativeTitle = ''): void {
    // Kept on the item because a video is reported as a success only later, at its click or close.
    item.statisNativeAdTitle = nativeTitle;
    this.onAdvLifeCycle(item, ZuAdvLifeCycle.show, msg);
  }
  onAdvClicked(item: ZuAdvItem, msg?: string): void {
    this.onAdvLifeCycle(item, ZuAdvLifeCycle.clicked, msg);
  }
  onAdvClose(item: ZuAdvItem, msg?: string): void {
    this.onAdvLifeCycle(item, ZuAdvLifeCycle.close, msg);
  }
  onAdvFailed(item: ZuAdvItem, msg?: string, error?: ZuAdvError | null): void {
    this.onAdvLifeCycle(item, ZuAdvLifeCycle.failed, msg, error);
  }
  onAdvTimeout(item: ZuAdvItem, msg?: string): void {
    this.onAdvLifeCycle(item, ZuAdvLifeCycle.timeout, msg);
  }

  onAdvLifeCycle(item: ZuAdvItem, stage: ZuAdvLifeCycle, msg = '', error?: ZuAdvError | null): void {
    // Providers may report a stage repeatedly; the first report counts until `showNextAdv` empties
    // the log.
    if (item.lifeCycleLog.has(stage)) {
      console.debug('ZuAdvManager.onAdvLifeCycle: told before', item.advId, ZuAdvLifeCycle[stage]);
      return;
    }
    item.lifeCycleLog.add(stage);
    if (stage === ZuAdvLifeCycle.failed || stage === ZuAdvLifeCycle.timeout) this.#onFailed(item, msg, error);
    else if (item.showAdvType === 'video') this.#onVideo(item, stage, msg);
    else this.#onOther(item, stage, msg);
  }

  #onFailed(item: ZuAdvItem, msg: string, error?: ZuAdvError | null): void {
    this.responseOpenAdvResult(0, ZuAdvTrimErrorManager.trimErrMessage(msg, error), item);
    const unknown = `${ZuConsts.ADV_FAIL_TIP_NOAD} ${ZuConsts.ADV_ERR_CODE_UNKNOWN}`;
    // The statistics get the whole error, while the game gets the shortened text. Without an error
    // the message is used, and without that the code for unknown.
    statis().reportAdvFail(item, error ? JSON.stringify(error) : msg || unknown);
  }

  /** A video succeeds when the player has seen it to its end or tapped it. */
  #onVideo(item: ZuAdvItem, stage: ZuAdvLifeCycle, msg: string): void {
    const succeed = () => {
      this.responseOpenAdvResult(1, msg || '播放完成', item);
      statis().reportAdvSuccess(item, item.statisNativeAdTitle);
    };
    // A video may run longer than the time limit for finding one. The request stays open, so a
    // second one is refused until the video ends or the longest wait is over.
    if (stage === ZuAdvLifeCycle.show) item.stopTimeoutTimer();
    else if (stage === ZuAdvLifeCycle.clicked) {
      this.responseClickAdvResult(1, msg || '点击成功', item);
      succeed();
    } else if (stage === ZuAdvLifeCycle.close) {
      // A close without a show before it means that the player saw nothing, so it is a failure and
      // adds nothing to the daily count.
      if (item.lifeCycleLog.has(ZuAdvLifeCycle.show)) {
        succeed();
        return;
      }
      const text = msg || '未播放完成';
      this.responseOpenAdvResult(0, text, item);
      statis().reportAdvFail(item, text);
    }
  }

  #onOther(item: ZuAdvItem, stage: ZuAdvLifeCycle, msg: string): void {
    // Being shown is already the success here, unlike with a video. A close has no branch, as the
    // game has its answer by then.
    if (stage === ZuAdvLifeCycle.show) {
      this.responseOpenAdvResult(1, msg || '播放成功', item);
      statis().reportAdvSuccess(item, item.statisNativeAdTitle);
      if (item.showAdvType === 'banner') this.banner.start(item);
    } else if (stage === ZuAdvLifeCycle.clicked) {
      this.responseClickAdvResult(1, msg || '点击成功', item);
      statis().reportAdvClicked(item);
    }
  }

  /** Called by a provider that gives up: the next one of the list may try. */
  showNextAdv(item: ZuAdvItem, msg?: string, error?: ZuAdvError | null): void {
    // Once the game has an answer, for instance after the time limit, no further provider is
    // asked.
    if (item.bOpenAdvResultResponsed) {
      console.debug('ZuAdvManager.showNextAdv: answered already', item.advId);
      return;
    }
    // The next provider starts with an empty log, or its own reports would be dropped as told
    // before. The timer runs on: after 20 of 30 seconds, 10 are left for the rest.
    item.lifeCycleLog.clear();
    const type = advTypeOf(item.advType);
    // The provider that gave up has used its one-time listener, so the same event reaches the next
    // in line. `prepare` is not repeated, as that would bring the first one back. When none is
    // left, the error of the last is told.
    if (!type || !bus().dispatch(type.show, item)) this.onAdvFailed(item, msg, error);
  }
}
