/*
 * Fetches the game's JSON tables, keeps the raw JSON until it is parsed, and then answers lookups
 * by table name and row id. Data goes from `downloadDataFiles` into `allFileDatas`, from there
 * through the parsing task into `allDbs`, and the processor task then links the parsed tables. The
 * loading tasks therefore need the download to have called `done`, and must run in the order they
 * are listed. Tables named in `LATER_TABLES` arrive in a second merged file, which
 * `loadLaterTables` fetches and parses by itself.
 */
import { CFG_TABLES, LATER_TABLES } from '#content';
import { assets } from '#engine/assets/assets';
import { onReset } from '#engine/boot/reset';
import { guard } from '#engine/report';
import { Const } from '#game/Const';
import { Manager } from '#zuframework/manager/Manager';
import { LoadingTask } from '#zuframework/utils/LoadingTask';
import { Timer } from '#zuframework/utils/Timer';
import { type SortKey, Tools } from '#zuframework/utils/Tools';
import { zu } from '#zuframework/utils/zu';
import { type CfgLoadRule, CfgParser, type CfgTableJson, type Table } from './cfg/CfgParser';
import type { Db, Entry, TableName } from './cfg/rows';

export type { Row, TableName } from './cfg/rows';

/** The effects on clothes, by part id. */
export const EFFECT_LAYOUT_FILE = 'cfg/cpart/cpart_effect_layout.json';
/** Where the pictures of clothes lie on the doll. */
export const PART_POS_FILE = 'cfg/cpart/cpart_pos.json';
/** Seconds; doubles with every failure in a row. */
const RETRY_TIME = 0.3;
/**
 * The waits run 0.3, 0.6, 1.2, 2.4, 4.8 and 9.6 seconds, then stay at 10.
 */
const LONGEST_RETRY_TIME = 10;

const isLater = (name: string): boolean => (LATER_TABLES as readonly string[]).includes(name);
const FIRST_TABLES = Object.keys(CFG_TABLES).filter((name) => !isLater(name));

type Id = string | number;

/** The configuration tables: downloads, parses and joins them, then serves them by name. */
export class mgrCfg extends Manager {
  static override place = 1;
  static readonly MERGE_FILE_NAME = 'cfg/mergeJsonExceptEditor';
  static readonly LATER_FILE_NAME = 'cfg/laterTables';

  /** Steps that link the tables once all are parsed; see `processors.ts`. */
  static processors: readonly (() => void)[] = [];

  static allDbs: Record<string, Table> = {};
  /**
   * Filled only for tables that were parsed; `checkResExist` reads it to learn how deeply the rows
   * are nested.
   */
  static dbRules: Record<string, CfgLoadRule> = {};
  /**
   * Raw JSON by file path or table name. A table's entry is removed once it is parsed, while other
   * files stay here for `getFileData`.
   */
  static allFileDatas: Record<string, any> = {};

  static getParseFileNameArr(): readonly (readonly [name: string, rule: CfgLoadRule | ''])[] {
    return [
      ...Object.entries(CFG_TABLES),
      [EFFECT_LAYOUT_FILE, ''],
      [PART_POS_FILE, ''],
      [Const.FILE_STAGE_DATA, ''],
    ];
  }

  static getDownloadFileNameArr(): string[] {
    return [
      // twice: it counts for two steps of the loading bar
      EFFECT_LAYOUT_FILE,
      EFFECT_LAYOUT_FILE,
      PART_POS_FILE,
      Const.FILE_STAGE_DATA,
      this.MERGE_FILE_NAME,
    ];
  }

  static downloadDataFiles(done: () => void, progress?: (loaded: number, total: number) => void): void {
    const files = this.getDownloadFileNameArr();
    let loaded = 0;
    for (const path of files) {
      this.#download(path, RETRY_TIME, (json) => {
        if (path === this.MERGE_FILE_NAME) this.#splitMergedFile(json, FIRST_TABLES);
        else this.allFileDatas[path] = json;
        // Counts after the JSON is stored, so `done` finds everything in place. A failing file is
        // retried and not counted until it arrives; the path listed twice counts twice, which
        // makes the total 5.
        loaded++;
        progress?.(loaded, files.length);
        if (loaded === files.length) done();
      });
    }
  }

  /**
   * Kept after it has resolved, so that a second call does not download and parse the tables
   * again.
   */
  static #later: Promise<void> | null = null;

  /** The tables with the texts of later screens, none of which opens before. */
  static loadLaterTables(): Promise<void> {
    this.#later ??= new Promise((done) => {
      this.#download(this.LATER_FILE_NAME, RETRY_TIME, (json) => {
        this.#splitMergedFile(json, LATER_TABLES);
        // Parsing comes before `done`, so the tables are ready when the promise resolves. One that
        // fails to parse is logged and does not hold up the others.
        for (const name of LATER_TABLES) this.#parse(name, CFG_TABLES[name]);
        done();
      });
    });
    return this.#later;
  }

  static getLoadingTasks(): LoadingTask[] {
    return [
      new LoadingTask('解析配置表', (task) => {
        // A later table is parsed here only if its JSON is already present; otherwise it is passed
        // over without the warning that `#parse` would give.
        for (const [name, rule] of Object.entries(CFG_TABLES))
          if (!isLater(name) || this.allFileDatas[name]) this.#parse(name, rule);
        task.triggerCompleted();
      }),
      new LoadingTask('processor', (task) => {
        for (const step of this.processors) guard(step.name, step);
        task.triggerCompleted();
      }),
    ];
  }

  static getDb<T extends TableName>(name: T): Db<T> | undefined {
    return this.allDbs[name] as Db<T> | undefined;
  }

  /** A row by its id, a field of the row, or a field within that field; null or undefined if there is none. */
  static get<T extends TableName>(name: T, id: Id): Entry<T>;
  static get<T extends TableName, F extends keyof Entry<T>>(name: T, id: Id, field: F): Entry<T>[F];
  static get<T extends TableName, F extends keyof Entry<T>, S extends keyof Entry<T>[F]>(
    name: T,
    id: Id,
    field: F,
    subField: S,
  ): Entry<T>[F][S];
  static get(name: string, id: Id, field?: PropertyKey, subField?: PropertyKey): unknown {
    const db = this.allDbs[name];
    if (!db) return null;
    let value = db[id];
    // Goes one level down per key and stops at the first key left out or the first value missing.
    // For a row `{ pos: { x: 5 } }`, 'pos' alone gives `{ x: 5 }`, and 'pos' with 'x' gives 5.
    // Values such as 0 are returned as they are.
    for (const key of [field, subField]) {
      if (value === null || value === undefined || key === undefined) return value;
      value = value[key];
    }
    return value;
  }

  /** Another name for `get`. */
  static quietGet = this.get;

  /** Calls `fn` for each entry, until it returns true. */
  static forDb<T extends TableName>(name: T, fn: (key: string, entry: Entry<T>) => unknown): void {
    Tools.forEachMap(this.allDbs[name], fn);
  }

  static getDbAndSortByField<T extends TableName>(
    name: T,
    keys: SortKey<Entry<T>> | readonly SortKey<Entry<T>>[],
  ): Entry<T>[] {
    // `Object.values` builds a new array, so sorting cannot reorder the table, but the rows in it
    // are the table's own objects. An unknown table gives no rows.
    return Tools.sortArrayByField(Object.values(this.allDbs[name] ?? {}), keys);
  }

  static getFileData(path: string, callback?: (json: any) => void): any {
    const json = this.allFileDatas[path] ?? null;
    // Runs before the method returns, and gets null if nothing is stored under the path.
    callback?.(json);
    return json;
  }

  static setFileData(path: string, json: unknown): void {
    this.allFileDatas[path] = json;
  }

  /** Logs every picture named in the field that is not in memory. */
  static checkResExist(name: string, field: string): void {
    const check = (row: Table) => {
      const value = row[field];
      if (!value || assets.get(value, 'frame')) return;
      const message = '[warn] mgrCfg:checkResExist file not found! db:[%s] %s=[%s]';
      console.warn(zu.format(message, name, field, value));
    };
    // Under these two rules an entry holds several rows, so the check has to go one level deeper.
    const nested = this.dbRules[name] === 'mm' || this.dbRules[name] === 'ma';
    Tools.forEachMap(this.allDbs[name], (_key, entry) => {
      for (const row of nested ? Object.values<Table>(entry) : [entry]) {
        guard(`${name}.${field}`, () => check(row));
      }
    });
  }

  /** For a new game. */
  static forget(): void {
    Object.assign(this, { allDbs: {}, dbRules: {}, allFileDatas: {} });
    this.#later = null;
  }

  /** Tries again and again until the file is there. */
  static #download(path: string, retryTime: number, done: (json: any) => void): void {
    assets.load(path, 'json', (error, json) => {
      if (error) {
        console.warn('---load cfg err=', path, error);
        const nextRetryTime = Math.min(2 * retryTime, LONGEST_RETRY_TIME);
        // `done` is handed on to the next attempt and not called for the failure, so callers wait
        // until the file loads.
        Timer.callLater(retryTime, () => this.#download(path, nextRetryTime, done));
        return;
      }
      assets.release(path, 'json');
      done(json);
    });
  }

  static #splitMergedFile(merged: Record<string, CfgTableJson>, names: readonly string[]): void {
    for (const name of names) {
      // A table absent from the merged file is only reported, and the rest are still taken over.
      if (Object.hasOwn(merged, name)) this.allFileDatas[name] = merged[name];
      else console.warn(`mgrCfg processDb error, dataMergeFile is null, mergeFileName:${name}`);
    }
  }

  static #parse(name: string, rule: CfgLoadRule): void {
    const json: CfgTableJson | undefined = this.allFileDatas[name];
    if (!json) {
      console.warn(`---cfg error name=${name}`);
      return;
    }
    try {
      this.allDbs[name] = CfgParser.parseCfgByJsonObj(name, json, rule);
      this.dbRules[name] = rule;
      // Reached only if the parser did not throw, so a table that fails keeps its raw JSON and has
      // no entry in `allDbs`.
      delete this.allFileDatas[name];
      console.debug(`配置表加载成功：${name}`);
    } catch (error) {
      console.warn(`[警告] 配置表解析失败！${name}`, error);
    }
  }
}

onReset(() => mgrCfg.forget());
