/*
 * Links the game to the SDK's modules by way of an event bus. A request comes in as JSON text, is
 * dispatched under its `cmd`, and whatever handles it answers through `response`, which hands JSON
 * text to the middleware. Until the channel information has gone out, answers collect in
 * `responsePending`; sending it opens the gate and empties the queue in order. `initZusdk` has to
 * run before the first request, since it starts the modules and registers the listeners that
 * requests are dispatched to. One shared instance holds all this state until the engine is reset.
 */
import { onReset } from '#engine/boot/reset';
import { host } from '#engine/host/host';
import type { ZuEvent } from '../events/ZuEvent';
import { ZuEventDispatcher } from '../events/ZuEventDispatcher';
import { ZuSdkMiddleware } from '../middleware/ZuSdkMiddleware';
import { ZuTimer } from '../utils/ZuTimer';
import { ZuTools } from '../utils/ZuTools';
import type { AnswerOf } from './commands';
import { refusalOf } from './refusal';
import { ZuAdvManager } from './ZuAdvManager';
import { ZuChannelInfo } from './ZuChannelInfo';
import { ZuConfig } from './ZuConfig';
import { ZuConsts } from './ZuConsts';
import { ZuCopManager } from './ZuCopManager';
import type { ZuModuleBase, ZuModuleClass } from './ZuModuleBase';
import { ZuModuleCheckerManager } from './ZuModuleCheckerManager';
import { ZuSdkModuleLoader } from './ZuSdkModuleLoader';
import { ZuStatisManager } from './ZuStatisManager';

/**
 * Requests and answers share this limit, so a burst of one kind pushes the other out of the log.
 */
const MOST_LOGGED = 100;
/**
 * Seconds between two looks at whether the channel information is ready.
 */
const HANDSHAKE_SPAN = 1 / 60;

let instance: ZuSdkManager | null = null;
onReset(() => {
  // The show and hide listeners are registered with the instance as their owner. Left in place,
  // they would go on dispatching for a manager that has been dropped.
  if (instance) host.events.offOwner(instance);
  instance = null;
});

/**
 * The core of the SDK. It puts the game's requests on the bus and sends the answers back. All answers wait until the game
 * has got the channel information.
 */
export class ZuSdkManager {
  bAllowStartGame = true;
  bChannelInfoResultResponsed = false;
  version = '0.1';
  modules: ZuModuleBase[] = [];
  channelInfo = new ZuChannelInfo();
  copManager = new ZuCopManager();
  advManager = new ZuAdvManager();
  statisManager = new ZuStatisManager();
  moduleCheckerManager = new ZuModuleCheckerManager();
  /**
   * Answers held back until the channel information is sent, oldest first.
   */
  responsePending: [cmd: string, data: unknown][] = [];
  sdkCommunicationLog: string[] = [];

  constructor() {
    ZuTools._hack_console_print_method();
  }

  /** Constructors within the SDK can't call it: they may run inside its first call. */
  static getInstance(): ZuSdkManager {
    // The variable is set only after the constructor has returned. A call from inside it would
    // still find null and begin another manager, and so on without end.
    instance ??= new ZuSdkManager();
    return instance;
  }

  /** False when a step has failed. The others still run, or the game would wait for its answers for ever. */
  initZusdk(modules: readonly ZuModuleClass[]): boolean {
    const bus = ZuEventDispatcher.getInstance();
    // The order matters: the managers add their bus listeners in `init`, so the start of the game
    // can be dispatched only after them.
    const steps: (() => void)[] = [
      () => {
        // The list is assigned after the modules' `init` has run, so `getModuleByName` does not
        // find them during their own start.
        this.modules = ZuSdkModuleLoader.initAllModules(modules);
      },
      () => this.advManager.init(),
      () => this.statisManager.init(),
      () => this.copManager.init(),
      () => this.moduleCheckerManager.init(),
      () => {
        const { PRIORITY_NONE, CMD_GET_BASE_CHANNEL_INFO, CMD_SET_VERSION } = ZuConsts;
        bus.addListener(CMD_GET_BASE_CHANNEL_INFO, PRIORITY_NONE, (e) => this.onCmdGetBaseChannelInfo(e));
        bus.addListener(CMD_SET_VERSION, PRIORITY_NONE, (e) => this.onCmdSetVersion(e));
      },
      () => {
        bus.dispatch(ZuConsts.CMD_SDK_INIT_USER_LOGIN, {});
        bus.dispatch(ZuConsts.CMD_SDK_ON_GAME_START, {});
      },
      () => {
        host.events.on('show', () => bus.dispatch(ZuConsts.CMD_SDK_ON_GAME_RESUME, {}), this);
        host.events.on('hide', () => bus.dispatch(ZuConsts.CMD_SDK_ON_GAME_PAUSE, {}), this);
      },
    ];
    let bStarted = true;
    for (const step of steps) {
      try {
        step();
      } catch (error) {
        bStarted = false;
        console.error('ZuSdkManager.initZusdk: a step failed', error);
      }
    }
    return bStarted;
  }

  /** Takes a message of the game: the JSON text of its `cmd` and `data`. */
  onRequest(text: string): void {
    // Logged before parsing, so that text which is not valid JSON can be found in the log too.
    this.recordSdkCommunicationLog(text);
    let message: { cmd?: string; data?: unknown } | null = null;
    try {
      message = JSON.parse(text);
    } catch (error) {
      console.error('ZuSdkManager.onRequest', error);
    }
    // Valid JSON such as `null` or `0` also ends here, without an exception before it.
    if (!message) {
      console.error('请仔细阅读文档,消息必须为json字符串类型');
      return;
    }
    const { cmd } = message;
    // Missing or null data becomes an empty object, while 0, false and an empty text are passed on
    // as they are.
    const data = message.data ?? {};
    if (!cmd) {
      console.error('cmd为空,请检查是否按照文档规范配置消息');
      return;
    }
    console.debug('ZuSdkManager.onRequest', cmd, data);
    if (ZuEventDispatcher.getInstance().dispatch(cmd, data)) return;
    console.warn(ZuTools.format('未检测到[%s]监听器', cmd));
    // With no listener the game might wait for an answer that nobody gives. A refusal takes the
    // same way as other answers and so may have to wait in the queue.
    const refusal = refusalOf(cmd, data);
    if (refusal) this.response(refusal.cmd, refusal.data);
  }

  /** Sends an answer or a notice to the game. `bForce`: even before the channel information. */
  response<Cmd extends string>(cmd: Cmd, data: AnswerOf<Cmd>, bForce = false): void {
    console.debug('ZuSdkManager.response', cmd, data);
    if (!this.bChannelInfoResultResponsed && !bForce) {
      console.debug('  尚未发送/c/channelInfoResult，暂存消息');
      this.responsePending.push([cmd, data]);
      return;
    }
    // The text is made at the time of sending. A waiting answer is kept by reference, so changes
    // to its data until then are sent as well.
    const text = JSON.stringify({ cmd, data });
    ZuSdkMiddleware.onResponse(text);
    this.recordSdkCommunicationLog(text);
  }

  onCmdGetBaseChannelInfo(_event: ZuEvent): void {
    const data = this.channelInfo.toBaseChannelInfoData();
    // Forced, because the game may ask for this before the gate is open.
    this.response(ZuConsts.CMD_GET_BASE_CHANNEL_INFO_RESULT, data, true);
  }

  /** The game has loaded and wants to begin. */
  onCmdSetVersion(event: ZuEvent): void {
    event.stopImmediatePropagation();
    const { channelInfo } = this;
    if (channelInfo.isReady()) {
      this._doResponseChannelInfoResult();
      return;
    }
    console.debug('ZuSdkManager.onEventSetVersion channelInfo准备中，开启timer进行监听');
    // The setting is in milliseconds, the timer counts in seconds.
    const limit = ZuConfig.get('i_channel_info_timeout') / 1000;
    ZuTimer.callLoop(HANDSHAKE_SPAN, (timer) => {
      if (timer.usedTime >= limit) {
        const flags = channelInfo.getPreparationFlags().join(',');
        console.debug(`等待channelInfo超时！直接触发channelInfoResult。flags:${flags}`);
      } else if (channelInfo.isReady()) {
        console.debug('channelInfo准备完毕！触发channelInfoResult');
      } else return;
      timer.stop();
      this._doResponseChannelInfoResult();
    });
  }

  _doResponseChannelInfoResult(): void {
    // Set before the call below; otherwise the channel information would itself be put in the
    // queue.
    this.bChannelInfoResultResponsed = true;
    this.response(ZuConsts.CMD_CHANNEL_INFO_RESULT, this.channelInfo.toResponseData());
    // `splice(0)` takes everything out before the first answer is sent, so a repeated handshake
    // does not send old answers twice.
    for (const [cmd, data] of this.responsePending.splice(0)) this.response(cmd, data);
  }

  isAllowStartGame(): boolean {
    console.debug('ZuSdkManager.isAllowStartGame', this.bAllowStartGame);
    return this.bAllowStartGame;
  }

  /** The last messages in both directions. */
  getSdkCommunicationLog(): string[] {
    // This is the live array, not a copy: it goes on changing with later messages.
    return this.sdkCommunicationLog;
  }

  recordSdkCommunicationLog(text: string): void {
    if (this.sdkCommunicationLog.length >= MOST_LOGGED) this.sdkCommunicationLog.shift();
    this.sdkCommunicationLog.push(text);
  }

  getModuleByName(name: string): ZuModuleBase | null {
    return this.modules.find((module) => module.name === name) ?? null;
  }

  uploadStatvault(list: readonly unknown[]): void {
    // The values become one text: `['a', 1]` is reported as `a_1`.
    this.statisManager.reportUserEvent([ZuConsts.STATIS_USER_EVENT_COMMON_EVENT, list.join('_')]);
  }
}
