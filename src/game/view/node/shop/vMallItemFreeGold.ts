/*
 * Supplies the texts, the ad event and the gift of gold for a free card.
 */
import { Const } from '#game/Const';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import type { GrantedItem } from '#game/manager/core/player/grantItems';
import { withPrefab } from '#zuframework/view/withPrefab';
import { MallFreeItemBase } from './MallFreeItemBase';

const MINUTES = 15;

export class vMallItemFreeGold extends withPrefab(MallFreeItemBase, 'node/vMallItemFreeGold') {
  protected readonly look = {
    adEventId: 'video_free_gold_name',
    name: '免费金币',
    reason: '商城免费金币_广告',
  } as const;

  protected override getGift(): GrantedItem {
    // 15 minutes of income: at a rate of 5 the gift is 60 * 15 * 5 = 4500.
    return { itemId: Const.ITEM_ID_GOLD, amount: 60 * MINUTES * mgrPlayer.getBascRewardGold() };
  }
}
