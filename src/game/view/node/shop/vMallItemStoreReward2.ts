/*
 * Sets the card for sixty minutes of income, bought under event id 7082.
 */
import { withPrefab } from '#zuframework/view/withPrefab';
import { MallStoreRewardBase } from './MallStoreRewardBase';

export class vMallItemStoreReward2 extends withPrefab(MallStoreRewardBase, 'node/vMallItemStoreReward2') {
  protected readonly minutes = 60;
  protected readonly eventId = 7082;
}
