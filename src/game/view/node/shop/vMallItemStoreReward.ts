/*
 * Sets the card for ten minutes of income, bought under event id 7081.
 */
import { withPrefab } from '#zuframework/view/withPrefab';
import { MallStoreRewardBase } from './MallStoreRewardBase';

export class vMallItemStoreReward extends withPrefab(MallStoreRewardBase, 'node/vMallItemStoreReward') {
  protected readonly minutes = 10;
  protected readonly eventId = 7081;
}
