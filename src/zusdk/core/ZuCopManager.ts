/*
 * Fetches a set of remote parameters over HTTP, lays them over local defaults and hands the result
 * to the configuration, the channel info, the event bus and the game. At the start the merge runs
 * once with the defaults alone, so values are there before a reply; each reply then goes through
 * parsing, a new merge, a message to the game and a statistics report. A failed request arms a
 * timer that asks again. The merged table is derived from the two source tables, so a change to
 * either shows only after processCop. A chosen test city is stored and shapes the requests that
 * follow.
 */
import type { ZuEvent } from '../events/ZuEvent';
import { ZuEventDispatcher } from '../events/ZuEventDispatcher';
import { MCConsts } from '../modulechecker/MCConsts';
import type { PanelItem } from '../modulechecker/types';
import { ZuTimer } from '../utils/ZuTimer';
import { ZuTools } from '../utils/ZuTools';
import { ZuConfig } from './ZuConfig';
import { ZuConsts } from './ZuConsts';
import { ZuSdkManager } from './ZuSdkManager';
import { ZuStorageManager } from './ZuStorageManager';

type Cop = Record<string, unknown>;
type CityId = number | string;

const PREPARATION_FLAG = 'cop';
const DEBUG_INFO_KEY = 'cop';
const CITY_LABEL = 'labelCopCity';
const COP_AREA = 'labelCop';
const CITY_TITLE = '选择需要模拟的城市：';
const FIRST_CITIES = 15;
const PANEL_PRIORITY = 10;
const LONGEST_RETRY = 600;

const sdk = () => ZuSdkManager.getInstance();
const panel = () => sdk().moduleCheckerManager;

const isTable = (value: unknown): value is Cop =>
  value !== null && typeof value === 'object' && !Array.isArray(value);

/**
 * The remote parameters, called "cop". They are asked for at the start and replace the defaults, and settings of the same
 * name.
 */
export class ZuCopManager {
  localCop: Record<string, string> = {};
  /**
   * As received, with values still untyped; replaced as a whole by each answer, so keep no
   * reference to it.
   */
  serverCop: Cop = {};
  /** The defaults with the server's parameters over them. */
  cop: Cop = {};
  /** The city that a tester pretends to be in; "" for none. */
  simulateCityId: CityId = '';

  #retry: ZuTimer | null = null;
  /** Seconds. */
  #retrySpan = 0;

  init(): void {
    this.loadRecord();
    this.localCop = ZuTools.jsonValToStr(ZuConfig.get('t_sdk_cop_default_cop') as Cop);
    this.processCop();
    this.requestServerCop();
    ZuEventDispatcher.getInstance().addListener(
      ZuConsts.CMD_SDK_COLLECTION_MODULE_CHECKER_CONFIG,
      PANEL_PRIORITY,
      (event) => this.onCmdSdkCollectionModuleCheckerConfig(event),
    );
  }

  loadRecord(): void {
    let record: { simulateCityId?: CityId } | null = null;
    // A missing record is read as "{}", and text that is no JSON leaves null; both end as "". The
    // setter then writes the record back, which replaces broken text.
    try {
      record = JSON.parse(ZuStorageManager.getInstance().getStorage(this.#recordKey()) ?? '{}');
    } catch (error) {
      console.warn('ZuCopManager.loadRecord', error);
    }
    this.setSimulateCityId(record?.simulateCityId || '');
  }

  saveRecord(): void {
    const text = JSON.stringify({ simulateCityId: this.simulateCityId });
    ZuStorageManager.getInstance().setStorage(this.#recordKey(), text);
  }

  /** `bRetry`: nobody waits for this attempt. */
  requestServerCop(bRetry = false): void {
    const { s_sdk_cop_game_id: gameId, s_sdk_cop_addr: url, i_net_timeout } = ZuConfig.getConfig();
    // Leaves before any flag is set, so without a game id or an address nothing waits for an
    // answer that will not come.
    if (!gameId || gameId === '0' || !url) {
      console.debug('禁用cop');
      return;
    }
    const letOthersGoOn = bRetry ? () => {} : this.#letOthersWait();
    const onEnd = () => {
      letOthersGoOn();
      // Ends a retry still pending from an earlier failure, say after a request by hand. In the
      // failing case this must come before the new timer is made, or it would stop that one.
      this.#retry?.stop();
    };
    ZuTools.httpGet({
      ...this.#request(url),
      timeoutMillisecond: i_net_timeout,
      success: (text) => {
        // Merged before the flags go, so whatever waited for them finds the new values.
        this.#takeAnswer(text);
        onEnd();
      },
      fail: (reason) => {
        console.warn('ZuCopManager.requestServerCop', reason);
        onEnd();
        // Retries are not reported when they fail, so a long outage counts once for each request
        // that was not a retry.
        if (!bRetry) sdk().statisManager.reportCopFail('timeout');
        // a server that has no parameters is asked less and less
        const bRefused = /^http (404|410)$/.test(reason);
        // Only a retry that is refused doubles the span: 200 s becomes 400, then 800 is cut to
        // 600. Any other failure puts it back to the constant.
        this.#retrySpan =
          bRetry && bRefused ? Math.min(2 * this.#retrySpan, LONGEST_RETRY) : ZuConsts.COP_RETRY_TIME_SEC;
        this.#retry = new ZuTimer(this.#retrySpan, 1, () => this.requestServerCop(true)).start();
      },
    });
  }

  /** The game's start waits for the parameters, until the returned function is called. */
  #letOthersWait(): () => void {
    const { channelInfo, statisManager } = sdk();
    channelInfo.addPreparationFlag(PREPARATION_FLAG);
    // the parameters may bring the address that the first record needs
    if (!statisManager.uploader.hasAddress()) statisManager.addPreparationFlag(PREPARATION_FLAG);
    return () => {
      channelInfo.removePreparationFlag(PREPARATION_FLAG);
      // Removed even if it was not added above: by now the uploader may have an address, so asking
      // it again would give no sure answer.
      statisManager.removePreparationFlag(PREPARATION_FLAG);
    };
  }

  #request(url: string) {
    const { s_sdk_cop_game_id, s_sdk_cop_channel_id, s_sdk_cop_version } = ZuConfig.getConfig();
    const whole = (value: unknown) => ZuTools.format('%d', value);
    const params = {
      gameid: whole(s_sdk_cop_game_id),
      qudao: whole(s_sdk_cop_channel_id),
      version: whole(s_sdk_cop_version),
    };
    const city = this.simulateCityId;
    if (city === '') return { url, params };
    console.warn('使用debug模式cop地址');
    return {
      url: url.replace('getdata/', 'getdatadebug'),
      params: { ...params, carrierid: 0, zoneid: city },
    };
  }

  #takeAnswer(text: string): void {
    const { statisManager } = sdk();
    // A bad answer does not stop the rest: it leaves the server's table empty, so the merge falls
    // back to the defaults and the game still gets its message.
    const fault = this.#readAnswer(text);
    this.processCop();
    this.triggerCopInfoResult();
    // only now, as the parameters may have brought the address for it
    if (fault) statisManager.reportCopFail(fault);
    else statisManager.reportCopSuccess(text);
  }

  /** Puts the answer over the defaults and tells everybody. */
  processCop(): void {
    const server = Object.entries(this.serverCop).map(([name, value]) => [
      name,
      this.#typedValue(name, value),
    ]);
    // Later entries win: defaults {a: '1', b: '2'} with an answer {b: '3'} give {a: '1', b: '3'}.
    // Defaults keep their text form, so a value may be '5' or 5 by its source.
    this.cop = { ...this.localCop, ...Object.fromEntries(server) };
    const config = ZuConfig.getConfig();
    // This text is sent to the game later on, so secret names are dropped first; ZuConfig below
    // still receives the whole table.
    const shared = Object.entries(this.cop).filter(([name]) => !ZuConfig.isSecret(name));
    sdk().channelInfo.copInfo = JSON.stringify({
      ...Object.fromEntries(shared),
      cop_game_id: config.s_sdk_cop_game_id || 'unknown',
      cop_channel_id: config.s_sdk_cop_channel_id || 'unknown',
      cop_version: config.s_sdk_cop_version || 'unknown',
    });
    // Settings first, then the event, so that its listeners already read the new values.
    ZuConfig.updateValueByCop(this.cop);
    ZuEventDispatcher.getInstance().dispatch(ZuConsts.CMD_SDK_ON_COP_CHANGED, {});
  }

  triggerCopInfoResult(): void {
    const { copInfo } = sdk().channelInfo;
    const referenceBannerHeight =
      ZuConfig.get('i_sdk_adv_reference_banner_height') ?? ZuConsts.DEFAULT_REFERANCE_BANNER_HEIGHT;
    sdk().response(ZuConsts.CMD_COP_INFO_RESULT, { copInfo, referenceBannerHeight });
  }

  /**
   * A null from the server gives the default too, while 0, false and "" count as values.
   */
  get(name: string, defaultValue?: unknown): unknown {
    return this.cop[name] ?? defaultValue;
  }
  getNumberValue(name: string, defaultValue?: unknown): number {
    return ZuTools.leadingNumber(this.get(name, defaultValue)) || 0;
  }
  getNumberValueInRange(name: string, defaultValue: unknown, min: number, max: number): number {
    return ZuTools.clampf(this.getNumberValue(name, defaultValue), min, max);
  }
  /**
   * Compares as text, so 1 and '1' both mean yes, whereas true becomes 'true' and gives false.
   * Pass 1 or '1' as a default for yes.
   */
  getBooleanValue(name: string, defaultValue?: unknown): boolean {
    return String(this.get(name, defaultValue)) === '1';
  }

  /** Takes effect with the next request. */
  setSimulateCityId(id: CityId): void {
    this.simulateCityId = id;
    this.saveRecord();
    if (id === '') panel().removeDebugInfo(DEBUG_INFO_KEY);
    else panel().addDebugInfo(DEBUG_INFO_KEY, `已开启COP调试模式，模拟城市：${this.#cityText(id)}`);
  }

  onCmdSdkCollectionModuleCheckerConfig(event: ZuEvent): void {
    // Functions and not tables, because each answer puts new objects in place of the old; a button
    // shows what holds at the moment of the click.
    const views = { 默认cop: () => this.localCop, 远程cop: () => this.serverCop, 生效cop: () => this.cop };
    const items: PanelItem[] = [
      { type: 'newLine' },
      { type: 'label', text: 'Cop模块信息:' },
      { type: 'newLine' },
      { type: 'label', text: 'cop调试模式 城市id：' },
      { type: 'label', name: CITY_LABEL, text: this.#cityText(this.simulateCityId) },
      { type: 'button', text: '选择城市..', onClick: () => this.#pickCity(FIRST_CITIES) },
      { type: 'button', text: '重新请求cop', onClick: () => this.#requestAgain() },
      { type: 'newLine' },
      { type: 'label', text: '查看cop：' },
      ...Object.entries(views).map(
        ([text, read]): PanelItem => ({ type: 'button', text, onClick: () => this.#show(text, read()) }),
      ),
      { type: 'newLine' },
      { type: 'labelArea', name: COP_AREA, text: '<<这里显示cop信息>>' },
      { type: 'newLine' },
    ];
    event.collect(items);
  }

  /** Returns what is wrong with the answer, or null. One that can't be read counts as empty. */
  #readAnswer(text: string): string | null {
    // Emptied first, so that after a bad answer no parameters of an earlier one remain.
    this.serverCop = {};
    try {
      const answer = ZuTools.parseParameters(text) ?? {};
      if (!isTable(answer)) throw new Error('no table');
      this.serverCop = answer;
      return null;
    } catch (error) {
      console.warn('ZuCopManager.requestServerCop', error);
      return (error as Error).message;
    }
  }

  #typedValue(name: string, value: unknown): unknown {
    if (name.startsWith('i_')) {
      const number = ZuTools.leadingNumber(value);
      return Number.isNaN(number) ? value : number;
    }
    if (!name.startsWith('t_')) return value;
    // '[1,2]' becomes an array; 'abc' can't be parsed and ends as "", which still hides the
    // default of that name in the merge.
    try {
      // tables are sent as text
      if (value && typeof value === 'object') throw new Error('no text');
      return JSON.parse(String(value));
    } catch {
      console.warn('processCop error --key:', name, ZuConfig.getShownValue(name, value));
      return '';
    }
  }

  #recordKey(): string {
    return ZuTools.format('ZuCopManager_record_%d', ZuConfig.get('s_sdk_statvault_game_id'));
  }

  #cities(): Record<string, string> {
    return { ...MCConsts.COP_CITY_ID_2_NAME, ...ZuConfig.get('t_sdk_cop_simulate_city_data') };
  }

  #cityText(id: CityId): string {
    return ZuTools.format('%s_%s', id, this.#cities()[id] ?? '');
  }

  #pickCity(most = Number.POSITIVE_INFINITY): void {
    const numbers = Object.keys(this.#cities()).filter((id) => /^\d+$/.test(id));
    // "" stands at the top to turn the simulation off. Compared as numbers, 9 comes before 10.
    const ids = ['', ...numbers.map(Number).sort((a, b) => a - b)];
    const entries = ids.slice(0, most).map((id): { text: string; value: CityId | null } => ({
      text: this.#cityText(id),
      value: id,
    }));
    // null marks the row that loads the rest. The second call has no limit, so neither the cut nor
    // this row occurs there.
    if (ids.length > most) entries.push({ text: '加载其他城市...', value: null });
    panel().showPickerDialog(CITY_TITLE, entries, (id) => {
      if (id === null) {
        this.#pickCity();
        return;
      }
      panel().setItemText(CITY_LABEL, this.#cityText(id));
      this.setSimulateCityId(id);
      panel().showMsgTip(id === '' ? 'cop调试模式已关闭' : '已开启cop调试模式，策略将在下次启动游戏时生效');
    });
  }

  #requestAgain(): void {
    const text =
      '重新请求cop不能保证所有功能生效，仅供查看cop使用。切换cop城市模拟后，请重新启动游戏测试功能';
    panel().alertPrompt('温馨提示', text, '知道了', () => {
      panel().showMsgTip('已重新请求cop，不能保证所有功能生效');
      this.requestServerCop();
    });
  }

  #show(title: string, cop: Cop): void {
    const lines = Object.keys(cop)
      .sort()
      .map((name) => {
        const value = ZuConfig.getShownValue(name, cop[name]);
        return ZuTools.format(
          '[%s] = [%s]\n',
          name,
          typeof value === 'object' ? JSON.stringify(value) : value,
        );
      });
    panel().setItemText(COP_AREA, `${title}：\n${lines.join('')}`);
  }
}
