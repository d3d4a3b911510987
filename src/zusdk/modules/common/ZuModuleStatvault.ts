/*
 * Receives statistics posts from the game, answers them at once and hands records to
 * `statisManager`. Both commands pass through `#accept`, which checks and copies the post; the
 * newer one maps its kind to a record type, the older one reports events by name. The two share
 * `gameLevelStartMsgList`, where a level's start stands until its end. Pausing records the time so
 * far and resuming starts the count again, so hidden time is left out.
 */
import { textSetting } from '#zusdk/core/settings';
import { ZuConsts } from '#zusdk/core/ZuConsts';
import { ZuModuleBase } from '#zusdk/core/ZuModuleBase';
import { ZuSdkManager } from '#zusdk/core/ZuSdkManager';
import type { ZuEvent } from '#zusdk/events/ZuEvent';
import { ZuEventDispatcher } from '#zusdk/events/ZuEventDispatcher';
import { ZuTools } from '#zusdk/utils/ZuTools';

/** A longer time comes from a changed clock, and is reported as 0. */
const MOST_LEVEL_SECONDS = 10000;

/** The record that each kind of post becomes. */
const RECORD_TYPES = new Map<unknown, string>([
  [ZuConsts.STATIS_USER_ACTION_EVENT_LEVEL_START, ZuConsts.STATIS_TYPE_LEVEL_START_EVENT],
  [ZuConsts.STATIS_USER_ACTION_EVENT_LEVEL_COMPLETE, ZuConsts.STATIS_TYPE_LEVEL_COMPLETE_EVENT],
  [ZuConsts.STATIS_USER_ACTION_EVENT_COIN_CHANGE, ZuConsts.STATIS_TYPE_COIN_CHANGE_EVENT],
  [ZuConsts.STATIS_USER_ACTION_EVENT_ITEM_BUY, ZuConsts.STATIS_TYPE_ITEM_BUY],
  [ZuConsts.STATIS_USER_ACTION_EVENT_BUY_ACTION, ZuConsts.STATIS_TYPE_BUY_ACTION],
  [ZuConsts.STATIS_USER_ACTION_EVENT_COMMON_EVENT, ZuConsts.STATIS_TYPE_COMMON_EVENT],
  [ZuConsts.STATIS_USER_ACTION_EVENT_VIDEO_POINT_EVENT, ZuConsts.STATIS_TYPE_VIDEO_POINT_EVENT],
]);

/** Takes the game's statistics posts and times its levels. */
export class ZuModuleStatvault extends ZuModuleBase {
  /** When the levels in progress began, in seconds; after a pause, when the game came back. */
  gameLevelStartMsgList = new Map<string, number>();

  override init(): void {
    super.init();
    const bus = ZuEventDispatcher.getInstance();
    const { PRIORITY_NONE } = ZuConsts;
    bus.addListener(ZuConsts.CMD_STATVAULT_SERVER, 1, (event) => this.onCmdStatvaultServer(event));
    bus.addListener(ZuConsts.CMD_POST_STATVAULT, 1, (event) => this.onCmdPostStatvault(event));
    bus.addListener(ZuConsts.CMD_SDK_ON_GAME_RESUME, PRIORITY_NONE, () => this.onCmdSdkOnGameResume());
    bus.addListener(ZuConsts.CMD_SDK_ON_GAME_PAUSE, PRIORITY_NONE, () => this.onCmdSdkOnGamePause());
  }

  onCmdPostStatvault(event: ZuEvent): void {
    // The game has its answer by now, so a code of 1 means the post was well formed, not that a
    // record was made.
    const post = this.#accept(event, ZuConsts.CMD_POST_STATVAULT_RESULT);
    if (!post) return;
    const [kind, ...values] = post;
    switch (kind) {
      case ZuConsts.STATIS_USER_ACTION_EVENT_LEVEL_START:
        this.#startLevel(values[0]);
        break;
      case ZuConsts.STATIS_USER_ACTION_EVENT_LEVEL_COMPLETE:
        // Adds the time as the last value. This has to happen before `#record` below reads
        // `values`.
        values.push(this.#endLevel(values[0]));
        this.#tellChannel(['levelComplete', values[0]]);
        break;
      case ZuConsts.STATIS_USER_ACTION_EVENT_COMMON_EVENT:
        // Passes a copy, so a listener that changes the list leaves the record as it was.
        this.#tellChannel([...values]);
        break;
      case ZuConsts.STATIS_USER_ACTION_EVENT_VIDEO_POINT_EVENT:
        this.#tellChannel(['videoPointShow', values[0]]);
        break;
    }
    // A kind outside the table makes no record.
    const type = RECORD_TYPES.get(kind);
    if (type) this.#record(type, values);
  }

  /** The older way, for services that know events by name. */
  onCmdStatvaultServer(event: ZuEvent): void {
    const post = this.#accept(event, ZuConsts.CMD_STATVAULT_SERVER_RESULT);
    if (!post) return;
    const { statisManager } = ZuSdkManager.getInstance();
    const address = statisManager.getPostStatvaultMode() ? 's_sdk_statvault_test_url' : 's_sdk_statvault_url';
    // An empty mark switches the check off. Without that test, `includes('')` would be true for
    // every address and no event would be reported.
    const mark = textSetting('s_sdk_statvault_v7_mark').toLowerCase();
    if (mark && textSetting(address).toLowerCase().includes(mark)) {
      console.warn('应用确定使用v7版本统计，/c/statvaultServer接口数据不再进行上报');
      // Leaves before `#startLevel`, so on such a service this command does not touch the level
      // times either.
      return;
    }
    const [kind, first, second] = post;
    if (kind === ZuConsts.STATIS_USER_EVENT_POINT_EVENT) {
      statisManager.reportPointEvent(first, second);
      return;
    }
    if (kind === ZuConsts.STATIS_USER_EVENT_GAME_LEVEL_START) this.#startLevel(first);
    // `post` is the copy from `#accept`, so the game's own list does not grow.
    if (kind === ZuConsts.STATIS_USER_EVENT_GAME_LEVEL_COMPLETE) post.push(this.#endLevel(first));
    statisManager.reportUserEvent(post);
  }

  /** Levels in progress get a record of the time so far. */
  onCmdSdkOnGamePause(): void {
    for (const levelId of this.gameLevelStartMsgList.keys()) {
      // The 2 and "pause" tell this record from a real end. The level stays in the list, ready for
      // `onCmdSdkOnGameResume`.
      const values = [levelId, '2', 'pause', '0', '0', '0', '0', '0', '0', this.#playedSeconds(levelId)];
      this.#record(ZuConsts.STATIS_TYPE_LEVEL_COMPLETE_EVENT, values);
    }
  }

  onCmdSdkOnGameResume(): void {
    // Setting a key that is already there keeps its place in the Map, so the loop still ends.
    for (const levelId of this.gameLevelStartMsgList.keys()) this.#startLevel(levelId);
  }

  /** Answers the game. Returns a copy of the post, or null when the data is none. */
  #accept(event: ZuEvent, resultCmd: string): unknown[] | null {
    event.stopImmediatePropagation();
    // An empty list is refused too, as it has no kind to read.
    const bPost = Array.isArray(event.data) && event.data.length > 0;
    const answer = bPost ? { code: 1, message: '上报成功' } : { code: 0, message: '数据异常' };
    ZuSdkManager.getInstance().response(resultCmd, answer);
    // Copied because the handlers append the played time to it.
    return bPost ? ZuTools.clone(event.data) : null;
  }

  #startLevel(levelId: unknown): void {
    // Keys are text, so level 5 and level "5" are the same. A second start of a level replaces the
    // first.
    this.gameLevelStartMsgList.set(String(levelId), ZuTools.time());
  }

  #endLevel(levelId: unknown): string {
    const played = this.#playedSeconds(levelId);
    // Removed after the time is read. A repeated end then gives 0, and later pauses no longer
    // record the level.
    this.gameLevelStartMsgList.delete(String(levelId));
    return played;
  }

  #playedSeconds(levelId: unknown): string {
    const start = this.gameLevelStartMsgList.get(String(levelId));
    const seconds = start === undefined ? 0 : ZuTools.time() - start;
    // A start at 100.5 and an end at 107.9 give 7.4 seconds, reported as "7". A clock set back
    // gives a negative time and so 0; exactly 10000 still counts.
    return String(seconds < 0 || seconds > MOST_LEVEL_SECONDS ? 0 : Math.floor(seconds));
  }

  #record(type: string, values: readonly unknown[]): void {
    // Server type 61 and record type 9 give "61-9".
    const typeId = `${textSetting('s_sdk_statvault_server_type_id')}-${type}`;
    ZuSdkManager.getInstance().statisManager.reportUserActionEvent(values, typeId);
  }

  /** Passes the record on to the host's own analytics. */
  #tellChannel(data: unknown[]): void {
    ZuEventDispatcher.getInstance().dispatch(ZuConsts.CMD_SDK_CHANNEL_STATVAULT_POST, data);
  }
}
