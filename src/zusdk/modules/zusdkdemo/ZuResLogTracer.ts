/*
 * Wraps the three loading functions of the shared assets object so that the paths passing through
 * them are collected, and exports the collection as JSON. The saved flag decides during init
 * whether the wrapping happens; the panel's switch changes and saves the flag but leaves the
 * current run as it began. The set tells whether a path is already known, while the array keeps
 * the order and also marks that recording has started. Flag and array can therefore disagree until
 * the next start, which is why the download checks both.
 */
import { assets } from '#engine/assets/assets';
import { host } from '#engine/host/host';
import { ZuConfig } from '#zusdk/core/ZuConfig';
import { ZuModuleBase } from '#zusdk/core/ZuModuleBase';
import { ZuSdkManager } from '#zusdk/core/ZuSdkManager';
import { ZuStorageManager } from '#zusdk/core/ZuStorageManager';
import type { PanelItem } from '#zusdk/modulechecker/types';
import { ZuTools } from '#zusdk/utils/ZuTools';

const STATE_LABEL = 'labelResLogEnabled';
const SWITCH_BUTTON = 'buttonResLogEnabled';
const FILE = 'res_log.json';

const panel = () => ZuSdkManager.getInstance().moduleCheckerManager;
const lines = (...texts: string[]): string => texts.map((text) => `${text}\n`).join('');

/**
 * Notes which assets the game loads, each once and in order. Switched on in the checker panel; it begins with the next
 * start of the game, so that nothing is missed.
 */
export class ZuResLogTracer extends ZuModuleBase {
  bEnabled = false;
  resLoadLog = new Set<string>();
  /** Absent while nothing is recorded in this run. */
  resLoadSequenceLog?: string[];

  override init(): void {
    super.init();
    this.loadRecord();
    if (this.bEnabled) this.startRecordResLoadLog();
  }

  override getCollectionModuleCheckerPriority(): number {
    return 100;
  }

  /**
   * The key contains the game id, so each game has its own switch: id 1 gives
   * ZuResLogTracer_record_1.
   */
  get #recordKey(): string {
    return ZuTools.format('ZuResLogTracer_record_%d', ZuConfig.get('s_sdk_statvault_game_id'));
  }

  /**
   * Only a literal true switches the tracer on. A missing record is read as an empty object and
   * unreadable text leaves null, so both end as false, as does a record with 1 in place of true.
   */
  loadRecord(): void {
    let record: { bEnabled?: unknown } | null = null;
    try {
      record = JSON.parse(ZuStorageManager.getInstance().getStorage(this.#recordKey) ?? '{}');
    } catch {
      console.warn('ZuResLogTracer.loadRecord: the record is not readable');
    }
    this.bEnabled = record?.bEnabled === true;
  }

  saveRecord(): void {
    ZuStorageManager.getInstance().setStorage(this.#recordKey, JSON.stringify({ bEnabled: this.bEnabled }));
  }

  startRecordResLoadLog(): void {
    // Leaves the array unset in the editor, so reportResLoadLog returns false there even with the
    // flag on.
    if (host.isEditor) return;
    console.debug('开始记录资源加载日志');
    this.resLoadLog.clear();
    this.resLoadSequenceLog = [];
    // The originals must be taken before the assignments below, or the wrappers would call
    // themselves. They are called without assets as their receiver, so they can't rely on `this`.
    const { load, loadDir, loadList } = assets;
    // The path is noted before the load starts, so a load that fails later is in the log too.
    assets.load = (path, ...rest) => {
      this._recordResLoad(path);
      load(path, ...rest);
    };
    // A folder counts as one entry under its own name; the files in it are not listed here.
    assets.loadDir = (folder, ...rest) => {
      this._recordResLoad(folder);
      loadDir(folder, ...rest);
    };
    assets.loadList = (paths, ...rest) => {
      for (const path of paths) this._recordResLoad(path);
      loadList(paths, ...rest);
    };
    panel().addDebugInfo('ZuResLogTracer', '资源加载日志跟踪中...');
  }

  _recordResLoad(path: string): void {
    // Loading panel, row and panel again leaves panel, row: the first load fixes the place. An
    // empty path is never noted.
    if (!path || this.resLoadLog.has(path)) return;
    console.debug('ZuResLogTracer._recordResLoad 请在正式包关闭此功能！', path);
    this.resLoadLog.add(path);
    this.resLoadSequenceLog?.push(path);
  }

  /** Hands the list to the tester as a file; false when nothing has been recorded. */
  reportResLoadLog(): boolean {
    // Tests for the array, not its length: a recording run that has loaded nothing yet still
    // exports an empty list.
    if (!this.resLoadSequenceLog) {
      console.debug('尚未开始记录加载日志，请在金手指界面开启日志');
      return false;
    }
    // The time is in seconds, hence the factor 1000 for Date; the exported number is cut to whole
    // seconds.
    const now = ZuTools.time();
    const log = {
      res_log: this.resLoadSequenceLog,
      export_time: Math.floor(now),
      export_date: ZuTools.formatDate(new Date(now * 1000), 'yyyy-MM-dd HH:mm:ss'),
    };
    const text = JSON.stringify(log, null, 2);
    // to be copied from there where the browser saves no files
    for (const part of ['资源日志 begin', text, '资源日志 end']) console.info(part);
    host.saveFile(FILE, text);
    return true;
  }

  // ---- in the checker panel ----

  override loadModuleCheckerConfig(): PanelItem[] {
    const newLine: PanelItem = { type: 'newLine' };
    // The state label and the switch button have names because #switch looks them up later to
    // change their texts.
    return [
      newLine,
      { type: 'label', text: '资源加载日志：' },
      newLine,
      { type: 'label', name: STATE_LABEL, text: this.#stateText() },
      newLine,
      { type: 'button', name: SWITCH_BUTTON, text: this.#switchText(), onClick: () => this.#switch() },
      { type: 'button', text: '下载日志', onClick: () => this.#download() },
    ];
  }

  #stateText(): string {
    return `当前状态：${this.bEnabled ? '开启' : '关闭'}`;
  }
  #switchText(): string {
    return this.bEnabled ? '关闭日志' : '开启日志';
  }

  #switch(): void {
    this.bEnabled = !this.bEnabled;
    // Saved before the prompt opens, so a tester who reloads the page at once already starts with
    // the new flag.
    this.saveRecord();
    if (this.bEnabled) {
      const text = lines('已开启资源加载日志，请使用浏览器F5重启游戏。');
      panel().alertPrompt('提示', text, 'ok', () => this.#explain());
    } else panel().showMsgTip('资源加载日志已关闭，重启游戏生效');
    panel().setItemText(SWITCH_BUTTON, this.#switchText());
    panel().setItemText(STATE_LABEL, this.#stateText());
  }

  #explain(): void {
    const steps = lines(
      '1. 请先重置游戏存档',
      '2. 开始游戏后按照新手引导进行游戏',
      '3. 新手引导结束后，将所有功能开启一遍',
      '4. 进入金手指界面点击“下载日志”',
    );
    panel().alertPrompt('注意事项', steps, '好的');
  }

  /**
   * Refuses in two cases: the flag is off, even if this run has been recording, or the flag was
   * switched on during a run that began without it, where reportResLoadLog returns false.
   */
  #download(): void {
    if (!this.bEnabled) {
      panel().showMsgTip('资源加载日志未开启，请先开启');
      return;
    }
    if (!this.reportResLoadLog()) {
      panel().showMsgTip('日志将在下次启动游戏时开始记录，请先重启游戏');
      return;
    }
    const ways = lines(
      '日志已生成，有两种方法配置reslog：',
      '1. 将下载的res_log文件保存到client/settings/res_log.json',
      '2. 手动将console的输出，拷贝到res_log.json中',
    );
    panel().alertPrompt('提示', ways, '好的');
  }
}
