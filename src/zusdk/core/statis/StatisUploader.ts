import { ZuEventDispatcher } from '#zusdk/events/ZuEventDispatcher';
import { ZuTools } from '#zusdk/utils/ZuTools';
import { listSetting, textSetting } from '../settings';
import { ZuConfig } from '../ZuConfig';
import { ZuConsts } from '../ZuConsts';
import { ZuStorageManager } from '../ZuStorageManager';

export interface StatisRecord {
  /** The service's id, "-" and the number of the record's type. */
  typeid: string;
  updata: string[];
}

export type StatisMode = 0 | 1;

interface CacheRecord {
  cacheItems: StatisRecord[];
  /** null once the test mode was switched off. */
  postStatvaultTestUserId?: string | null;
  postStatvaultTestMode: StatisMode;
}

/** An unreachable service must not fill the storage that the player's save needs, too. */
const MOST_KEPT = 1000;
const TEST_PREFIX = '1-';

const recordKey = (): string =>
  ZuTools.format('ZuStatisManager_record_%d', ZuTools.leadingInt(ZuConfig.get('s_sdk_statvault_game_id')));

const readRecord = (text: string | null): Partial<CacheRecord> => {
  try {
    return JSON.parse(text ?? '{}') ?? {};
  } catch {
    console.warn("the waiting statistics can't be read; they are dropped");
    return {};
  }
};

const texts = new WeakMap<StatisRecord, string>();

/** The JSON of a list. Each new record saves the whole list again, so the text of every single record is kept. */
const textOf = (records: readonly StatisRecord[]): string => {
  const list = records.map((record) => {
    const text = texts.get(record) ?? JSON.stringify(record);
    texts.set(record, text);
    return text;
  });
  return `[${list.join()}]`;
};

/** Keeps records until the statistics service has them. */
export class StatisUploader {
  /** Oldest first. */
  cacheItems: StatisRecord[] = [];
  bUploading = false;
  /** Prefix of the type ids. */
  statvaultId = '';
  /** 1: everything goes to the test service. */
  postStatvaultTestMode: StatisMode = 0;
  postStatvaultTestUserId?: string | null;

  loadRecord(): void {
    this.statvaultId = textSetting('s_sdk_statvault_server_type_id');
    const stored = readRecord(ZuStorageManager.getInstance().getStorage(recordKey()));
    const records = ZuTools.toArray<StatisRecord>(stored.cacheItems);
    this.cacheItems = records.filter((record) => record?.typeid).slice(-MOST_KEPT);
    this.postStatvaultTestUserId = stored.postStatvaultTestUserId;
    this.postStatvaultTestMode = stored.postStatvaultTestMode ? 1 : 0;
  }

  saveRecord(): void {
    const { postStatvaultTestUserId, postStatvaultTestMode } = this;
    const mode = JSON.stringify({ postStatvaultTestUserId, postStatvaultTestMode });
    const text = `{"cacheItems":${textOf(this.cacheItems)},${mode.slice(1)}`;
    ZuStorageManager.getInstance().setStorage(recordKey(), text);
  }

  onTimerLoop(): void {
    if (this.cacheItems.length) this.tryUploadToServer();
  }

  /** Keeps a record for the next upload. */
  _report(typeId: string, fields: unknown[]): void {
    const closed = listSetting('s_sdk_statvault_close_table_type_ids');
    if (closed.some((type) => typeId === `${this.statvaultId}-${type}`)) {
      console.debug('statistics: this type is closed', typeId);
      return;
    }
    const parameter = { typeid: typeId, updata: fields };
    ZuEventDispatcher.getInstance().dispatch(ZuConsts.CMD_SDK_ON_REPORT_ZUSDK_EVENT, { parameter });
    if (!this.#isRecording()) return;
    if (!fields.length) {
      console.debug('statistics: a record without fields', typeId);
      return;
    }
    for (const [i, field] of fields.entries()) fields[i] = String(field ?? '');
    this.cacheItems.push({ typeid: this.#typeIdOfMode(typeId), updata: fields as string[] });
    this.cacheItems.splice(0, this.cacheItems.length - MOST_KEPT);
    this.saveRecord();
    if (this.cacheItems.length >= ZuConsts.STATIS_UPLOAD_SINGLE_REQUEST_MAX_COUNT) this.tryUploadToServer();
  }

  /** One request at a time. What it carries stays here until the service has taken it. */
  tryUploadToServer(): void {
    if (this.bUploading || !this.cacheItems.length || !this.hasAddress()) return;
    this.bUploading = true;
    const batch = this.cacheItems.slice(0, ZuConsts.STATIS_UPLOAD_SINGLE_REQUEST_MAX_COUNT);
    this.#post(batch, (bDelivered) => {
      this.bUploading = false;
      if (!bDelivered) return;
      // by identity: the oldest may have been dropped meanwhile
      const delivered = new Set(batch);
      this.cacheItems = this.cacheItems.filter((record) => !delivered.has(record));
      this.saveRecord();
    });
  }

  /** Sends a record that can't wait. It is lost when the request fails. */
  uploadToServerRightNow(typeId: string, fields: string[]): void {
    if (this.#isRecording()) this.#post([{ typeid: this.#typeIdOfMode(typeId), updata: fields }]);
  }

  /** Whether there is a service. Without one nothing is kept: it would only fill the device. */
  hasAddress(): boolean {
    return this.#address() !== '';
  }

  #address(): string {
    return textSetting(this.postStatvaultTestMode ? 's_sdk_statvault_test_url' : 's_sdk_statvault_url');
  }

  #isRecording(): boolean {
    const bRecording = ZuConfig.get('i_sdk_statvault_mode') !== 0 && this.hasAddress();
    if (!bRecording) console.debug('statistics are switched off');
    return bRecording;
  }

  #typeIdOfMode(typeId: string): string {
    return this.postStatvaultTestMode ? typeId.replace(`${this.statvaultId}-`, TEST_PREFIX) : typeId;
  }

  #post(records: readonly StatisRecord[], done?: (bDelivered: boolean) => void): void {
    ZuTools.httpPost({
      url: this.#address(),
      postData: { updata: textOf(records) },
      timeoutMillisecond: ZuConfig.get('i_net_timeout'),
      success: () => {
        console.debug('statistics: delivered', records.length);
        done?.(true);
      },
      fail: (reason) => {
        console.debug('statistics: not delivered', records.length, reason);
        done?.(false);
      },
    });
  }
}
