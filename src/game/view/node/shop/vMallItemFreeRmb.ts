/*
 * Supplies the texts, the ad event and a fixed gift of 10, which doesn't depend on income.
 */
import { Const } from '#game/Const';
import type { GrantedItem } from '#game/manager/core/player/grantItems';
import { withPrefab } from '#zuframework/view/withPrefab';
import { MallFreeItemBase } from './MallFreeItemBase';

const DIAMONDS = 10;

export class vMallItemFreeRmb extends withPrefab(MallFreeItemBase, 'node/vMallItemFreeRmb') {
  /**
   * The const assertion keeps adEventId a literal type, as AdEventId expects.
   */
  protected readonly look = {
    adEventId: 'video_free_rmb_name',
    name: '免费钻石',
    reason: '商城免费钻石_广告',
  } as const;

  protected override getGift(): GrantedItem {
    return { itemId: Const.ITEM_ID_RMB, amount: DIAMONDS };
  }
}
