import { Manager } from '../../../zuframework/manager/Manager';
import type { Context } from '../../../zuframework/view/Context';
import { views } from '../../registry';
import { mgrAd } from '../ad/mgrAd';
import { mgrAlu } from '../core/mgrAlu';
import { mgrCfg } from '../core/mgrCfg';
import { mgrDirector } from '../core/mgrDirector';
import { type ItemId, mgrPlayer } from '../core/mgrPlayer';
import { mgrTip } from '../core/mgrTip';

interface RouterRow {
  id: number;
  aluIds: string[];
  targets: [shopId: number, weight: number, viewName: string][];
}

/** A good that comes for a video can be offered while there is one. */
const isFitting = (shopId: number): boolean => {
  const good = mgrCfg.quietGet('shop_template_db', shopId);
  if (!good || !mgrAlu.check(good.aluId)) return false;
  return !good.adEventId || mgrAd.isAdEventHasChanceTrigger(good.adEventId);
};

export class mgrShop extends Manager {
  /** What the host can sell; prices in yuan. */
  static onReceiveSdkPayInfo(_list: readonly { payId: string; name: string; price: number }[]): void {}

  static isShopItemCanBuy(_shopId: number | string): boolean {
    return false;
  }

  /** Answers with `MSG_ITEM_BUY_SUCCESSED`. */
  static requestBuy(_shopId: number | string, _amount: number, _reason: string): void {}

  /** Takes all of them, or nothing when one is short. */
  static tryCostByItems(
    costs: readonly (readonly [itemId: ItemId, amount: number])[],
    reason: string,
  ): boolean {
    const needed = new Map<string, number>();
    for (const [itemId, amount] of costs) {
      if (!mgrCfg.quietGet('item_template_db', itemId)) return false;
      // it may stand there twice
      const all = amount + (needed.get(String(itemId)) ?? 0);
      needed.set(String(itemId), all);
      if (mgrPlayer.getItemAmount(itemId) < all) {
        this.onCostNotEnought(itemId);
        return false;
      }
    }
    for (const [itemId, amount] of costs) mgrPlayer.addItemAmount(itemId, -amount, reason);
    return true;
  }

  /** Says what is short, and offers a way to more of it. */
  static onCostNotEnought(itemId: ItemId): void {
    const name = mgrCfg.get('item_template_db', itemId, 'name');
    mgrTip.showMsgTip(`[${name}]不足`);
    this.showRouterTargetWithDialog(itemId, `${name}不足`);
  }

  /** Opens the first offer for the place that fits and whose dialog exists; chances and weights are not drawn yet. */
  static showRouterTargetWithDialog(routerId: ItemId, reason: string, context: Context = {}): boolean {
    const rows = Object.values<RouterRow>(mgrCfg.getDb('shop_router_db') ?? {});
    const row = rows.find(({ id, aluIds }) => String(id) === String(routerId) && mgrAlu.checkIds(aluIds));
    const target = row?.targets.find(([shopId, , viewName]) => !!views.get(viewName) && isFitting(shopId));
    if (!target) return false;
    const [shopId, , viewName] = target;
    mgrDirector.warpDialogWithSmallEffect(viewName, Object.assign(context, { shopId, reason }));
    return true;
  }
}
