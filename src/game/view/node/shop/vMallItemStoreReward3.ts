/*
 * Sets the card for 130 minutes of income, bought under event id 7083.
 */
import { withPrefab } from '#zuframework/view/withPrefab';
import { MallStoreRewardBase } from './MallStoreRewardBase';

export class vMallItemStoreReward3 extends withPrefab(MallStoreRewardBase, 'node/vMallItemStoreReward3') {
  protected readonly minutes = 130;
  protected readonly eventId = 7083;
}
