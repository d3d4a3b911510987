import { Const } from '#game/Const';
import { withRecord } from '#zuframework/manager/withRecord';
import { Tools } from '#zuframework/utils/Tools';
import { mgrCfg } from '../core/mgrCfg';
import { type ItemId, mgrPlayer } from '../core/mgrPlayer';
import { mgrCollection } from '../merge/mgrCollection';

const DAILY_DRAWS = 3;
const CARDS = 3;

export type CardReward = [itemId: ItemId, amount: number];

/** The player picks one of three cards, three times a day. */
export class mgrCardLottery extends withRecord('card_lottery', {
  /** Draws left today. */
  dailyCount: DAILY_DRAWS,
}) {
  static override place = 45;

  static override refreshDailyData(): void {
    this.dailyCount = DAILY_DRAWS;
    this.saveRecord();
  }

  static getRemainDailyCount(): number {
    return this.dailyCount;
  }

  /** Draws the rewards under the cards. Nothing is spent or paid yet. */
  static calcLotterRewards(): CardReward[] {
    let pool = Object.values(mgrCfg.getDb('card_lottery_db') ?? {})
      .filter(({ itemId, bOnce }) => !bOnce || mgrPlayer.getItemAmount(itemId) <= 0)
      .map(({ itemId, amount, weight }) => ({ reward: mgrCollection.giveWay([itemId, amount]), weight }));
    const rewards: CardReward[] = [];
    while (pool.length && rewards.length < CARDS) {
      const { reward } = Tools.calcWheelTarget(pool, 'weight')!;
      rewards.push(reward);
      pool = pool.filter((other) => String(other.reward) !== String(reward));
    }
    return rewards;
  }

  /** Uses up a draw, unless it is free, and grants the rewards. */
  static receiveNormalReward(rewards: readonly CardReward[], bFree = false): boolean {
    if (!bFree) {
      if (this.dailyCount <= 0) return false;
      this.dailyCount--;
      this.saveRecord();
      mgrPlayer.addItemAmount(Const.ITEM_ID_TASK_CARD_LOTTERY, 1, '抽卡成就');
    }
    for (const [itemId, amount] of rewards) mgrPlayer.addItemAmount(itemId, amount, '卡片抽奖');
    return rewards.length > 0;
  }
}
