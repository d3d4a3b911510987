import { onReset } from '#engine/boot/reset';
import { cConfig } from '../assets/cConfig';
import type { ZuEvent } from '../events/ZuEvent';
import { ZuEventDispatcher } from '../events/ZuEventDispatcher';
import type { PanelItem, PickerEntry } from '../modulechecker/types';
import { ZuTools } from '../utils/ZuTools';
import { ZuConsts } from './ZuConsts';
import { ZuSdkManager } from './ZuSdkManager';

type Config = typeof cConfig;

const DEBUG_MODE_LABEL = 'labelDebugMode';
const DEBUG_MODES = [
  '0: 全关',
  '1: warn + error',
  '2: log + warn + error',
  '3: 开启各模块的DEBUG + log + warn + error',
];
/** A longer value gets a box that scrolls. */
const LONG_VALUE = 100;
/** A longer line of a picker is cut. */
const LINE_LENGTH = 64;
const DETAIL_LENGTH = 40;
const EMPTY = 'nil';
const SECRET = /secret|(app|private|public)_key$/i;

const panel = () => ZuSdkManager.getInstance().moduleCheckerManager;

/** Some tables have names that begin with `s_`, so the server sends them as text. */
const isTableAsText = (name: string, value: unknown): value is string =>
  name.startsWith('s_') && typeof value === 'string' && !!cConfig[name] && typeof cConfig[name] === 'object';

/** Returns nothing when the table can't be read: then the one that ships with the game stays. */
const readTable = (name: string, text: string): [name: string, table: object][] => {
  try {
    const table: unknown = JSON.parse(text);
    if (table && typeof table === 'object') return [[name, table]];
  } catch {
    // told below
  }
  console.warn('ZuConfig: this setting is no table', name);
  return [];
};

/** The settings in force: those that ship with the game, with the remote parameters over them. */
export class ZuConfig {
  static bInit = false;
  static currConfig: Config | null = null;

  static init(): void {
    ZuConfig.bInit = true;
    ZuEventDispatcher.getInstance().addListener(
      ZuConsts.CMD_SDK_COLLECTION_MODULE_CHECKER_CONFIG,
      ZuConsts.PRIORITY_NONE,
      ZuConfig.onCmdSdkCollectionModuleCheckerConfig,
    );
  }

  /** To be read only; the next remote answer replaces it. */
  static getConfig(): Config {
    if (!ZuConfig.bInit) ZuConfig.init();
    ZuConfig.currConfig ??= ZuTools.clone(cConfig);
    return ZuConfig.currConfig;
  }

  static get(name: string): Config[string] {
    return ZuConfig.getConfig()[name];
  }

  /** Starts from the shipped settings again, so that nothing is left of an earlier answer. */
  static updateValueByCop(remote: Record<string, unknown>): void {
    const values = Object.entries(remote).flatMap(([name, value]) => {
      if (value === EMPTY) return [[name, '']];
      return isTableAsText(name, value) ? readTable(name, value) : [[name, value]];
    });
    ZuConfig.currConfig = { ...ZuTools.clone(cConfig), ...Object.fromEntries(values) };
    ZuConfig.#applyInnerDebug();
  }

  /** Whether a setting signs or encrypts: nobody is shown its value, and the game does not get it. */
  static isSecret(name: string): boolean {
    return SECRET.test(name);
  }

  /** The value of a setting for the eyes of a tester. */
  static getShownValue(name: string, value: unknown): unknown {
    return value && ZuConfig.isSecret(name) ? '******' : value;
  }

  static onCmdSdkCollectionModuleCheckerConfig(event: ZuEvent): void {
    const items: PanelItem[] = [
      { type: 'newLine' },
      { type: 'label', text: 'cConfig:' },
      { type: 'button', text: '显示cConfig', onClick: () => ZuConfig.#showSettings() },
      { type: 'newLine' },
      { type: 'label', name: DEBUG_MODE_LABEL, text: ZuConfig.#debugModeText() },
      { type: 'button', text: '切换调试模式', onClick: () => ZuConfig.#pickDebugMode() },
      { type: 'newLine' },
      { type: 'label', text: '显示sdk通信记录:' },
      { type: 'button', text: '查看...', onClick: () => ZuConfig.#showMessages() },
      { type: 'newLine' },
    ];
    event.collect(items);
  }

  static #showSettings(): void {
    const config = ZuConfig.getConfig();
    const entries = Object.keys(config)
      .sort()
      .map((name) => {
        const value = JSON.stringify(ZuConfig.getShownValue(name, config[name]));
        const line = ZuTools.format('[%s] = [%s]\n', name, value);
        const text = line.length < LINE_LENGTH ? line : `${line.slice(0, LINE_LENGTH - 2)}..`;
        return { text, value: { name, value } };
      });
    const show = ({ name, value = '' }: { name: string; value?: string }) => {
      if (value.length > LONG_VALUE) panel().alertPrivacy(name, value, ['关闭'], []);
      else panel().alertPrompt(name, value, '关闭');
    };
    panel().showPickerDialog('cConfig', entries, show, true);
  }

  static #pickDebugMode(): void {
    const entries = DEBUG_MODES.map((text, value) => ({ text, value }));
    panel().showPickerDialog('选择调试模式', entries, (mode) => {
      // in the shipped settings, too: later answers of the server start from there
      for (const config of [cConfig, ZuConfig.getConfig()]) config.i_sdk_debug_mode = mode;
      ZuTools._hack_console_print_method();
      ZuConfig.#applyInnerDebug();
      panel().setItemText(DEBUG_MODE_LABEL, ZuConfig.#debugModeText());
    });
  }

  static #showMessages(): void {
    const entries = ZuSdkManager.getInstance()
      .getSdkCommunicationLog()
      .flatMap((value, i): PickerEntry<string>[] => {
        try {
          return [{ text: ZuTools.format('%d: %s', i + 1, JSON.parse(value).cmd), value }];
        } catch {
          return [];
        }
      });
    const show = (text: string) => panel().showBigTextWithPickerDialog('详情', text, DETAIL_LENGTH);
    panel().showPickerDialog('sdk通信记录（最近100条）', entries, show, true);
  }

  static #debugModeText(): string {
    return ZuTools.format('i_sdk_debug_mode=[%s]', ZuConfig.get('i_sdk_debug_mode'));
  }

  static #applyInnerDebug(): void {
    ZuConsts.B_INNER_DEBUG = ZuConfig.get('i_sdk_debug_mode') >= ZuConsts.CONSOLE_OUTPUT_LEVEL_INNER_DEBUG;
  }
}

onReset(() => {
  ZuConfig.bInit = false;
  ZuConfig.currConfig = null;
});
