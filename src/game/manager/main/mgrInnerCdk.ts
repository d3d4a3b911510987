/*
 * Redeems a code against a config table and keeps a count per code in the player's record.
 * receiveInnerCdk hands unknown codes to mgrSdk and stops there; a known one is checked against
 * its limit, counted, paid through #pay and then saved. The counts come from the record in onLoad,
 * so a redemption before that would count from an empty object.
 */
import { Manager } from '#zuframework/manager/Manager';
import { entriesLike, readRecord } from '#zuframework/utils/readRecord';
import { mgrCfg, type Row } from '../core/mgrCfg';
import { mgrRecord } from '../core/mgrRecord';
import { mgrSdk } from '../core/mgrSdk';
import { mgrTip } from '../core/mgrTip';
import { grantItems } from '../core/player/grantItems';

const RECORD_KEY = 'innerCdkData';

type CodeRow = Row<'inner_cdk_db'>;

/** Redeem codes that the game itself knows and pays. All other codes go to the SDK. */
export class mgrInnerCdk extends Manager {
  static override place = 47;

  /** How often each code was redeemed here. */
  static receiveCount: Record<string, number> = {};

  static override onLoad(): void {
    super.onLoad();
    this.loadRecord();
  }

  static override loadRecord(): void {
    super.loadRecord();
    this.receiveCount = readRecord(mgrRecord.getData(RECORD_KEY), entriesLike(0));
  }

  static override saveRecord(): void {
    super.saveRecord();
    mgrRecord.setData(RECORD_KEY, this.receiveCount);
  }

  static isInnerCdk(code: string): boolean {
    return !!mgrCfg.get('inner_cdk_db', code);
  }

  static receiveInnerCdk(code: string): void {
    if (!this.isInnerCdk(code)) {
      mgrSdk.useCdk(code);
      return;
    }
    const { receiveCount, rewards } = mgrCfg.get('inner_cdk_db', code);
    const count = this.receiveCount[code] ?? 0;
    // With a receiveCount of 1, the first call finds 0, stores 1 and pays; the second finds 1 and
    // only shows the tip.
    if (count && count >= receiveCount) {
      mgrTip.showMsgTip('您已经领过了');
    } else {
      this.receiveCount[code] = count + 1;
      this.#pay(rewards);
    }
    this.saveRecord();
  }

  static #pay(rewards: CodeRow['rewards']): void {
    mgrTip.showMsgTip('领取cdk成功');
    const items = rewards.map(([itemId, amount]) => ({ itemId, amount }));
    grantItems(items, 'cdk');
    this.sendMsg('MSG_SDK_USE_CDK_SUCCESSFUL', { items });
  }
}
