/*
 * Decides whether another play may be bought, with coins or for a video; either way is enough.
 * Limits come from the config and the counts from `mgrPlayer` and `mgrAd`, so the manager has no
 * state of its own.
 */
import type { AdEventId } from '#content';
import { Manager } from '#zuframework/manager/Manager';
import { mgrAd } from '../ad/mgrAd';
import { mgrCfg } from '../core/mgrCfg';
import { type ItemId, mgrPlayer } from '../core/mgrPlayer';
import { mgrRecord } from '../core/mgrRecord';

const RECORD_KEY = 'count_buy';

/** Tells whether the player can buy more plays of something today. */
export class mgrCountBuy extends Manager {
  static override place = 28;

  static override onLoad(): void {
    super.onLoad();
    // A replaced record runs through `loadRecord` again, which writes the empty key anew.
    this.registerListeners({ MSG_RECORD_UPDATE: this.loadRecord });
    this.loadRecord();
  }

  static override loadRecord(): void {
    super.loadRecord();
    this.saveRecord();
  }

  /** The key stays empty: `mgrPlayer` counts what was bought. */
  static override saveRecord(): void {
    super.saveRecord();
    mgrRecord.setData(RECORD_KEY, {});
  }

  static canBuyPlayCount(itemId: ItemId, adEventId: AdEventId): boolean {
    return this.canBuyPlayCountUseCoin(itemId) || this.canBuyPlayCountUseAd(adEventId);
  }

  static canBuyPlayCountUseCoin(itemId: ItemId): boolean {
    const limit = mgrCfg.get('item_daily_max_buy_db', itemId);
    // An item without a row has no limit. With an amount of 3, gains of 0, 1 and 2 today still
    // allow a purchase, and 3 doesn't.
    return !limit || (limit.amount ?? 0) > mgrPlayer.getItemHistoryDailyMaxGotAmount(itemId);
  }

  static canBuyPlayCountUseAd(adEventId: AdEventId): boolean {
    return mgrAd.getAdEventRemainCount(adEventId) > 0;
  }
}
