/*
 * Turns events of the game and the SDK into lists of fields and gives them to the uploader, which
 * queues, stores and sends them. Most reports add a common head and the versions and go through
 * `#record`; the online time and the closing of an ad are uploaded at once. Events of the SDK's
 * own services take another way: the kind of service address decides in which form they are
 * reported, and most of them go over the bus. `init` has to come before the start of the game is
 * dispatched, because it registers the listener that notes the start time and the visit time. The
 * user id, the start time and the preparation flags are shared by the reports.
 */
import { statistics } from '../assets/settings/statistics';
import type { ZuEvent } from '../events/ZuEvent';
import { ZuEventDispatcher } from '../events/ZuEventDispatcher';
import { ZuTimer } from '../utils/ZuTimer';
import { ZuTools } from '../utils/ZuTools';
import { listSetting, textSetting } from './settings';
import { statisCheckerItems } from './statis/checkerItems';
import { layoutUserAction } from './statis/layouts';
import { StatisCounters } from './statis/StatisCounters';
import { type StatisMode, StatisUploader } from './statis/StatisUploader';
import type { ZuAdvItem } from './ZuAdvItem';
import { ZuConfig } from './ZuConfig';
import { ZuConsts } from './ZuConsts';
import { ZuSdkManager } from './ZuSdkManager';

export type { StatisRecord } from './statis/StatisUploader';

type Value = string | number | null | undefined;

const CHECKER_PRIORITY = 9;
const DEBUG_INFO_KEY = 'postStatvaultTestModeInfo';
/**
 * Seconds between two checks of the preparation flags.
 */
const READY_SPAN = 1 / 60;
/** Shorter visits are not reported, nor are longer ones: those come from a changed clock. */
const ONLINE_SECONDS = { above: 5, most: 86400 };
/**
 * Larger event and parameter ids are cut to this value.
 */
const MOST_POINT_ID = 65535;
/**
 * Counted in characters, not in UTF-16 units.
 */
const NATIVE_TITLE_LENGTH = 6;

/** Ids of the SDK's own events where the settings have none. */
const COMMON_EVENT_IDS = { ...statistics.t_sdk_common_event_ids };
/**
 * The names come from the built-in table, so a new event needs an entry there before it can be
 * reported.
 */
type CommonEvent = keyof typeof COMMON_EVENT_IDS;

/**
 * The fallback works name by name: a table in the settings that lacks one event does not affect
 * the others.
 */
const commonEventId = (name: CommonEvent): string =>
  ZuConfig.get('t_sdk_common_event_ids')?.[name] ?? COMMON_EVENT_IDS[name];

/**
 * `ZuTools.time` gives seconds, `Date` takes milliseconds.
 */
const now = (): string => ZuTools.formatDate(new Date(ZuTools.time() * 1000), 'yyyy-MM-dd HH:mm:ss');

/**
 * The order is part of the record: the cop version comes first, and `reportGameStart` takes the
 * two apart by position.
 */
const versions = (): string[] => [textSetting('s_sdk_cop_version'), textSetting('s_sdk_version')];

/** Yuan, from the hundredths that prices are kept in. */
const priceText = (price: Value): string => ZuTools.format('%.2f', (Number(price) || 0) / 100);

/**
 * Records what happens and uploads it. Every report becomes a record of a numbered type, whose fields the service knows
 * by their order.
 */
export class ZuStatisManager {
  readonly uploader = new StatisUploader();
  readonly counters = new StatisCounters();
  /** The user id in the records. */
  channelInfoUuid = '';
  /**
   * Taken once at the start and repeated in the online time records.
   */
  gameStartTimeFormattedStr = '';
  /** Seconds since the epoch. */
  gameLastResumeTime: number | null = null;
  /** The record of the game's start waits for these. */
  gameStartDataPreparationFlags = new Set<string>();
  /**
   * Read when the start record is made, so it can be set as long as a flag holds that record back.
   */
  gameStartSourceMsg = '';
  /** Read from the setting when it is needed; null: not yet, or the setting has changed. */
  pointEventCategoryId_2_enabled: Set<string> | null = null;

  init(): void {
    // Loading comes first: `setPostStatvaultMode` saves straight away and would otherwise
    // overwrite what the last run left in storage.
    this.uploader.loadRecord();
    // Setting the mode to its present value looks idle, but it fills `channelInfoUuid` and shows
    // or removes the debug text.
    this.setPostStatvaultMode(this.getPostStatvaultMode());
    // The setting is in milliseconds, the timer takes seconds.
    ZuTimer.callLoop(ZuConfig.get('i_sdk_statvault_upload_span') / 1000, () => this.uploader.onTimerLoop());
    const bus = ZuEventDispatcher.getInstance();
    const { PRIORITY_NONE } = ZuConsts;
    bus.addListener(ZuConsts.CMD_SDK_ON_GAME_START, PRIORITY_NONE, () => this.onCmdSdkOnGameStart());
    bus.addListener(ZuConsts.CMD_SDK_ON_GAME_PAUSE, PRIORITY_NONE, () => this.onCmdSdkOnGamePause());
    bus.addListener(ZuConsts.CMD_SDK_ON_GAME_RESUME, PRIORITY_NONE, () => this.onCmdSdkOnGameResume());
    bus.addListener(ZuConsts.CMD_SDK_ON_COP_CHANGED, PRIORITY_NONE, () => this.onCmdSdkOnCopChanged());
    bus.addListener(ZuConsts.CMD_SDK_COLLECTION_MODULE_CHECKER_CONFIG, CHECKER_PRIORITY, (event) =>
      this.onCmdSdkCollectionModuleCheckerConfig(event),
    );
  }

  getPostStatvaultMode(): StatisMode {
    return this.uploader.postStatvaultTestMode;
  }
  /** 1 sends everything to the test service, under the test user's id. */
  setPostStatvaultMode(mode: StatisMode): void {
    // For mode 1 the test user's id must already be in the uploader. It is read below, and without
    // one the records carry an empty id.
    this.uploader.postStatvaultTestMode = mode;
    this.uploader.saveRecord();
    const { channelInfo, moduleCheckerManager } = ZuSdkManager.getInstance();
    if (mode) {
      this.channelInfoUuid = this.uploader.postStatvaultTestUserId ?? '';
      const text = `数据上传已开启测试模式\n测试用户id:${this.channelInfoUuid}`;
      moduleCheckerManager.addDebugInfo(DEBUG_INFO_KEY, text);
    } else {
      // Copied at the time of this call. A later change of `channelInfo.uuid` does not reach the
      // records by itself.
      this.channelInfoUuid = channelInfo.uuid;
      moduleCheckerManager.removeDebugInfo(DEBUG_INFO_KEY);
    }
  }

  onCmdSdkCollectionModuleCheckerConfig(event: ZuEvent): void {
    event.collect(statisCheckerItems(this));
  }

  onCmdSdkOnCopChanged(): void {
    // The settings may have changed, so the next point event reads the open categories again.
    this.pointEventCategoryId_2_enabled = null;
  }

  // ---- the game's start and the time it is looked at ----

  isReady(): boolean {
    return this.gameStartDataPreparationFlags.size === 0;
  }
  getPreparationFlags(): string[] {
    return [...this.gameStartDataPreparationFlags];
  }
  addPreparationFlag(name: string): void {
    // The flags form a set: a name added twice is cleared by one removal.
    this.gameStartDataPreparationFlags.add(name);
  }
  removePreparationFlag(name: string): void {
    this.gameStartDataPreparationFlags.delete(name);
  }
  setGameStartSourceMsg(text: string): void {
    this.gameStartSourceMsg = text;
  }

  /**
   * The start time is fixed here, even if the record has to wait for its flags.
   */
  onCmdSdkOnGameStart(): void {
    this.gameStartTimeFormattedStr = now();
    this.gameLastResumeTime = ZuTools.time();
    const report = () => {
      this.reportGameStart();
      // Tries to send without waiting for the next turn of the upload timer.
      this.uploader.tryUploadToServer();
    };
    if (this.isReady()) {
      report();
      return;
    }
    const limit = ZuConfig.get('i_game_start_ready_timeout') / 1000;
    // Ends when the last flag is gone or the limit is reached. In the second case the record goes
    // out with what is known by then, perhaps without the source.
    ZuTimer.callLoop(READY_SPAN, (timer) => {
      if (!this.isReady()) {
        if (timer.usedTime < limit) return;
        console.debug('statistics: the start is reported without', this.getPreparationFlags());
      }
      timer.stop();
      report();
    });
  }

  onCmdSdkOnGamePause(): void {
    if (this.gameLastResumeTime === null) {
      console.warn('ZuStatisManager.onCmdSdkOnGamePause: the game has not started');
      return;
    }
    const time = ZuTools.time();
    const seconds = time - this.gameLastResumeTime;
    // Exactly 5 seconds are not enough; 5.5 are reported as 5, and 86400 are still accepted. A
    // clock that was set back gives a negative number and fails the first test.
    if (!(seconds > ONLINE_SECONDS.above && seconds <= ONLINE_SECONDS.most)) return;
    // Moved on so that a second pause without a resume between them doesn't report the same time
    // again.
    this.gameLastResumeTime = time;
    this.reportOnlineTime(Math.floor(seconds));
    ZuEventDispatcher.getInstance().dispatch(ZuConsts.CMD_SDK_CHANNEL_STATVAULT_POST, [
      ZuConfig.get('s_sdk_miniplay_user_play_game_time_event_id'),
      Math.floor(seconds),
    ]);
  }

  onCmdSdkOnGameResume(): void {
    // Begins a new visit. The time in the background is not counted, and a visit too short to be
    // reported is not added to the next one.
    this.gameLastResumeTime = ZuTools.time();
  }

  reportGameStart(): void {
    const { appName } = ZuSdkManager.getInstance().channelInfo;
    const [copVersion, sdkVersion] = versions();
    // The service reads the fields by position, so the empty texts hold places and can't be left
    // out.
    this.#record(ZuConsts.STATIS_TYPE_BASE_INFO, [
      this.gameStartTimeFormattedStr,
      this.channelInfoUuid,
      '',
      '',
      '',
      ZuConfig.get('s_game_name'),
      ZuConfig.get('s_sdk_cop_game_id'),
      appName,
      ZuConfig.get('s_sdk_cop_channel_id'),
      copVersion,
      '',
      'gameStart',
      '',
      sdkVersion,
      '',
      this.gameStartSourceMsg,
    ]);
  }

  reportOnlineTime(seconds: number): void {
    const fields = [...this.#head(), this.gameStartTimeFormattedStr, String(seconds), ...versions()];
    // Sent at once because this runs while the game is being hidden. This call takes the full type
    // id, which `#record` would otherwise add.
    this.uploader.uploadToServerRightNow(this.#typeId(ZuConsts.STATIS_TYPE_ONLINE_TIME), fields);
  }

  // ---- payment; prices are in hundredths of the currency unit ----

  reportPayRequest(): void {
    this.reportPayResult('', '', 'requestPay');
  }
  /**
   * The price becomes a text with two decimals: 600 gives `6.00`, and a missing or unreadable
   * price gives `0.00`.
   */
  reportPaySuccess(name: string, price: Value): void {
    this.reportPayResult(name, priceText(price), 'success');
  }
  reportPayCancel(name: string, price: Value): void {
    this.reportPayResult(name, priceText(price), 'cancel');
  }
  reportPayFail(name: string, price: Value): void {
    this.reportPayResult(name, priceText(price), 'failed');
  }
  /**
   * Expects the price as finished text. After the head a record reads, for example,
   * `host,gold,6.00,success` and then the versions.
   */
  reportPayResult(name: string, price: string, result: string): void {
    const { channelName } = ZuSdkManager.getInstance().channelInfo;
    const fields = [...this.#head(), channelName, name, price, result, ...versions()];
    this.#record(ZuConsts.STATIS_TYPE_PAY_INFO, fields);
  }

  // ---- ads ----

  reportAdvTotalRequest({ advType, advGroupId, advId, tag }: ZuAdvItem): void {
    // Made before a provider is known: it uses the requested `advType`, where the later reports
    // use `showAdvType`, and leaves the channel empty.
    this.reportAdvInfo('', advType, 'totalAdvRequest', '', advGroupId, advId, tag);
  }
  reportAdvBranchRequest(item: ZuAdvItem, channelName: string, sdkAdvId: string): void {
    // Kept on the item, because the reports of success, click, failure and closing read both
    // values from there. This call has to come before them, and another one replaces the values.
    item.statisChannelName = channelName;
    item.statisSdkAdvId = sdkAdvId;
    this.#reportAdvItem(item, 'branchAdvRequest');
  }
  /** Only ads made of a text and a picture have a title. */
  reportAdvSuccess(item: ZuAdvItem, nativeTitle = ''): void {
    // Stays on the item for the click and closing reports that follow. A success without a title
    // clears an older one.
    item.statisNativeAdTitle = nativeTitle;
    this.#reportAdvItem(item, 'success');
  }
  reportAdvClicked(item: ZuAdvItem): void {
    this.#reportAdvItem(item, 'clicked');
  }
  reportAdvFail(item: ZuAdvItem, message: string): void {
    this.#reportAdvItem(item, 'failed', message);
  }
  reportAdvClose(item: ZuAdvItem, shownSeconds: string): void {
    this.#reportAdvItem(item, 'hide', '', shownSeconds);
  }

  reportAdvInfo(
    channelName: string,
    advType: string | null,
    result: string,
    message: string,
    groupId: Value,
    advId: Value,
    tag: string,
    nativeTitle = '',
    sdkAdvId = '',
    shownSeconds = '',
  ): void {
    // Spreading splits the text by code points, so the cut can't leave half of a surrogate pair.
    const title = [...nativeTitle].slice(0, NATIVE_TITLE_LENGTH).join('');
    const outcome = [channelName, advType, result, message];
    const ad = [groupId, advId, tag, title, sdkAdvId, shownSeconds];
    // Null and undefined become empty texts, which keeps the later fields in their places; 0 stays
    // `0`.
    const fields = [...this.#head(), ...outcome, ...versions(), ...ad].map((field) => String(field ?? ''));
    // at once: the game may be closing
    if (result === 'hide')
      this.uploader.uploadToServerRightNow(this.#typeId(ZuConsts.STATIS_TYPE_ADV_INFO), fields);
    else this.#record(ZuConsts.STATIS_TYPE_ADV_INFO, fields);
  }

  #reportAdvItem(item: ZuAdvItem, result: string, message = '', shownSeconds = ''): void {
    this.reportAdvInfo(
      item.statisChannelName,
      item.showAdvType,
      result,
      message,
      item.advGroupId,
      item.advId,
      item.tag,
      item.statisNativeAdTitle,
      item.statisSdkAdvId,
      shownSeconds,
    );
  }

  // ---- the request for remote parameters ----

  reportCopSuccess(_text: string): void {
    this.reportCopResult('success');
  }
  reportCopFail(message: string): void {
    // as the service spells it
    this.reportCopResult('filed', message);
  }
  reportCopResult(result: string, message = ''): void {
    // The message comes after the versions, unlike in the ad records, where it precedes them.
    const fields = [...this.#head(), 'coprequest', result, ...versions(), message, ''];
    this.#record(ZuConsts.STATIS_TYPE_COP_REQUEST, fields);
  }

  // ---- what the player does ----

  /** The older kind, named by its first values. */
  reportUserEvent(values: readonly unknown[]): void {
    const { channelName } = ZuSdkManager.getInstance().channelInfo;
    // The caller's values stand between the head and the versions, so their number moves
    // everything after them.
    this.#record(ZuConsts.STATIS_TYPE_USER_EVENT, [...this.#head(), ...values, ...versions(), channelName]);
  }

  reportUserActionEvent(values: readonly unknown[], typeId: string): void {
    const prefix = `${textSetting('s_sdk_statvault_server_type_id')}-`;
    // With the setting at 61, `61-7` gives `7`. An id with another prefix gives an empty type for
    // the counters and the layout, but is still reported under its full id.
    const type = typeId.startsWith(prefix) ? typeId.slice(prefix.length) : '';
    const base = [...this.#head(), ...versions(), ZuSdkManager.getInstance().channelInfo.copChannelId];
    // Counted before the uploader decides, so events of a closed type appear in the tester's
    // counters although no record is kept.
    this.counters.countUserAction(type, values);
    this.uploader._report(typeId, layoutUserAction(type, base, values));
  }

  reportPointEvent(eventId: unknown, paramId: unknown): void {
    // Both ids become whole numbers from 0 to 65535: `7x` gives 7, `abc` gives 0 and 70000 gives
    // 65535.
    const [event, param] = [eventId, paramId].map((id) =>
      ZuTools.clampf(ZuTools.leadingInt(id), 0, MOST_POINT_ID),
    );
    // Built at the first point event and kept, so that the setting is not split again for every
    // event.
    this.pointEventCategoryId_2_enabled ??= new Set(
      listSetting('s_sdk_statvault_point_event_open_category_ids'),
    );
    // The category is the number of thousands: 999 belongs to 0 and 2000 to 2. An event of a
    // closed category is neither counted nor recorded.
    if (!this.pointEventCategoryId_2_enabled.has(String(Math.floor(event! / 1000)))) {
      console.debug('statistics: point events of this category are closed', event);
      return;
    }
    const ids = [String(event), String(param)] as const;
    this.counters.countPointEvent(...ids);
    const channelId = ZuConfig.get('s_sdk_cop_channel_id');
    this.#record(ZuConsts.STATIS_TYPE_POINT_EVENT, [this.#shortUserId(), channelId, ...ids]);
  }

  reportJumpGame(first: Value, second: Value, third: Value, fourth: Value, targetIconId: string): void {
    // The part before the first underscore is looked up: `12_3` is checked as `12`. An id without
    // an underscore is checked whole.
    if (listSetting('s_sdk_jump_game_statis_game_indexes').includes(targetIconId.split('_')[0]!)) {
      const fields = [first, second, third, fourth, targetIconId];
      // The setting holds the complete type id, so nothing is put in front of it here.
      this.uploader._report(textSetting('s_sdk_statvault_server_jump_game_type_id'), fields);
    } else console.debug('statistics: jumps to this game are not recorded', targetIconId);
  }

  // ---- what the player does with the SDK's own services ----

  reportShareSuccess(from?: Value): void {
    // The first list is the form for the legacy service, the second the values for the other one,
    // where 1 means success, 0 failure and 2 an app share. A missing or empty source counts as 0.
    this.#reportInteraction(['openShare', 'success', from || 0], 'open_share', [1, from || 0]);
  }
  reportShareFail(from?: Value): void {
    this.#reportInteraction(['openShare', 'fail', from || 0], 'open_share', [0, from || 0]);
  }
  reportAppShare(from?: Value): void {
    this.#reportInteraction(['openShare', 'appShare', from || 0], 'open_share', [2, from || 0]);
  }
  reportShareClick(from?: Value): void {
    this.#reportInteraction(['clickShare', from || ''], 'click_share', [from || '', '']);
  }
  reportAddSubcrible(from?: Value): void {
    this.#reportInteraction(['addSubscrible', from || ''], 'add_subscrible', [from || '', '']);
  }
  reportSubcribleClick(from?: Value): void {
    this.#reportInteraction(['clickSubscrible', from || ''], 'click_subscrible', [from || '', '']);
  }
  reportOpenCdk(code?: Value): void {
    // A missing code is an empty text in the legacy form but 0 in the other.
    this.#reportInteraction(['openCdk', code ?? ''], 'open_cdk', [code || 0, '']);
  }
  reportClickMoreGameIcon(kind: string, iconId?: Value): void {
    // Any kind besides `single` and `reward` counts as a click in the list, so the event name is
    // one that the table knows.
    const place = kind === 'single' || kind === 'reward' ? kind : 'list';
    this.#reportMoreGame(`click_more_game_icon_${place}`, iconId);
  }
  reportClickMoreGameButtonToChannelSystem(): void {
    this.#reportMoreGame('click_more_game_channel_system_button');
  }

  #reportMoreGame(event: CommonEvent, iconId?: Value): void {
    // On the legacy service this is an ordinary point event and is subject to the open categories;
    // an icon id given as text counts by its leading digits.
    if (this.#isLegacyService()) this.reportPointEvent(commonEventId(event), iconId);
    else this.#postCommonEvent(event, [iconId || '', '']);
  }

  /**
   * The legacy form joins the names into one text, such as `openShare_success_0`. Both forms are
   * dispatched on the bus and do not go to the uploader from here.
   */
  #reportInteraction(name: readonly Value[], event: CommonEvent, values: readonly Value[]): void {
    if (this.#isLegacyService())
      ZuEventDispatcher.getInstance().dispatch(ZuConsts.CMD_STATVAULT_SERVER, [
        ZuConsts.STATIS_USER_EVENT_COMMON_EVENT,
        name.join('_'),
      ]);
    else this.#postCommonEvent(event, values);
  }

  #postCommonEvent(event: CommonEvent, values: readonly Value[]): void {
    // The event id comes before the values: with id 107, a code of 5 is posted as 107, 5 and an
    // empty place.
    const post = [ZuConsts.STATIS_USER_ACTION_EVENT_COMMON_EVENT, commonEventId(event), ...values];
    ZuEventDispatcher.getInstance().dispatch(ZuConsts.CMD_POST_STATVAULT, post);
  }

  #isLegacyService(): boolean {
    // Looked up at each call, so a new address from the remote parameters takes effect with the
    // next event. The host may stand anywhere in the address.
    return textSetting('s_sdk_statvault_url').includes(textSetting('s_sdk_statvault_legacy_host'));
  }

  // ---- records ----

  #record(type: string, fields: unknown[]): void {
    this.uploader._report(this.#typeId(type), fields);
  }

  #typeId(type: string): string {
    // The first number depends on the uploader's mode: a parameter request is `61-4` normally and
    // `1-4` in test mode. It is fixed when the record is made.
    return `${this.uploader.statvaultId}-${type}`;
  }

  /** How most records begin. */
  #head(): string[] {
    // Three places that most records share. Another field here would shift all that follow in each
    // of them.
    return [now(), this.channelInfoUuid, ''];
  }

  /** The random part of the user id, cut to what fits a point event. */
  #shortUserId(): string {
    const { _sdkUserId } = ZuSdkManager.getInstance().channelInfo;
    // The middle part may itself contain underscores: the match takes as much as it can and leaves
    // the last number outside.
    const random = /^\d+_(.*)_\d+$/s.exec(_sdkUserId)?.[1];
    // Only a random part of exactly 22 characters is cut, to its last 20. With any other length or
    // form the whole id is used, as for `guest`.
    return random?.length === 22 ? random.slice(-20) : _sdkUserId;
  }
}
