/*
 * Decides whether the player can get the reward for the tip, and grants it. A claim needs the
 * remote switch to be on, none taken today, and a total below the configured limit.
 */
import { withRecord } from '#zuframework/manager/withRecord';
import { Tools } from '#zuframework/utils/Tools';
import { mgrCfg } from '../core/mgrCfg';
import { type ItemId, mgrPlayer } from '../core/mgrPlayer';
import { mgrSdk } from '../core/mgrSdk';
import { mgrTip } from '../core/mgrTip';

const CONFIG_ID = 1;

/** The health tip. Once a day the player gets a small reward for reading it to the end. */
export class mgrOpNcov extends withRecord('op_ncov', {
  /** When today's reward was taken; 0 before that. */
  lastReceivedTime: 0,
  receivedCount: 0,
}) {
  static override place = 35;

  /**
   * Only the time is cleared; receivedCount goes on over the days, so the limit is for all claims
   * together.
   */
  static override refreshDailyData(): void {
    this.lastReceivedTime = 0;
    this.saveRecord();
  }

  static isEnabled(): boolean {
    return mgrSdk.getCopNumberValueByKey('b_ncov_tip') === 1;
  }

  static canReceive(): boolean {
    if (this.lastReceivedTime || !this.isEnabled()) return false;
    // Without a configured limit the maximum is 0, and nothing can be claimed.
    return this.receivedCount < (mgrCfg.get('op_ncov_module_config_db', CONFIG_ID, 'maxReceivedCount') || 0);
  }

  static getRewards(): [itemId: ItemId, amount: number][] {
    return mgrCfg.get('op_ncov_module_config_db', CONFIG_ID, 'rewards') ?? [];
  }

  static tryReceive(): void {
    if (!this.canReceive()) return;
    const rewards = this.getRewards();
    for (const [itemId, amount] of rewards) mgrPlayer.addItemAmount(itemId, amount, '防疫提示奖励');
    // With no rewards configured the tip is left out, but the claim still uses up the day and
    // counts towards the limit.
    if (rewards.length)
      mgrTip.addGotItemTipGroup(
        rewards.map(([itemId, amount]) => ({ itemId, amount, amountSteps: [[amount, 0]] })),
      );
    this.lastReceivedTime = Tools.time();
    this.receivedCount++;
    this.saveRecord();
  }
}
