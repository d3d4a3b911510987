/*
 * Shows one item in one of two layouts, chosen by `bExchange`. As a prize it shows the amount won
 * and offers more through `PrizeView`; as an exchange it shows the part with its theme and price,
 * and a tap buys it. The price row is found by the item's own id, so an exchange needs an item
 * that is listed in the exchange table.
 */
import { Const } from '#game/Const';
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrStage } from '#game/manager/dress/mgrStage';
import { showLevel } from '#game/view/node/core/vLevelBar';
import type { TouchLike } from '#zuframework/utils/Tools';
import { withPrefab } from '#zuframework/view/withPrefab';
import { type PrizeContext, PrizeView } from './result/PrizeView';

const CURRENCY = Const.ITEM_ID_PKMIRROR_ACTIVITY_CURRENCY;

/** A prize of the season; with `bExchange` a part that its currency buys. */
export class vPkMirrorActivityResultRewardDialog extends withPrefab(
  PrizeView,
  'dialog/vPkMirrorActivityResultRewardDialog',
  {
    CC_buttonCloseExternal: 'onTouchButtonClose',
    CC_buttonExternalGotAd: 'onTouchButtonMore',
    CC_buttonGiveUp: 'onTouchButtonClose',
  },
) {
  declare context: PrizeContext & { bExchange?: boolean };

  override onResourceLoaded(): void {
    this.showPrize();
    const { itemId, amount, adAmount, bExchange } = this.context;
    this.labelName.string = mgrCfg.get('item_template_db', itemId, 'name') || '';
    this.labelAmount.string = this.amountText(amount);
    this.nodeExchange.active = !!bExchange;
    this.nodeExternalGot.active = this.nodeGotTitle.active = !bExchange;
    if (bExchange) this.#showPart();
    else {
      this.labelExternalGotAmount.string = this.amountText(adAmount);
      this.offerMore(
        this.buttonExternalGotAd.node,
        this.labelButtonExternalGotVideo,
        this.spriteExternalGotIcon,
      );
    }
  }

  get #price(): Row<'suit_part_activity_exchange_db'> {
    return mgrCfg.get('suit_part_activity_exchange_db', this.context.itemId);
  }

  #showPart(): void {
    const { itemId } = this.context;
    const { currencyId, currencyAmount } = this.#price;
    showLevel(this.nodeLevel, itemId);
    const { topSubjectIds } = mgrCfg.get('cosmetic_part_db', itemId);
    mgrStage.addSubjectNodes(topSubjectIds, this.nodeSubject, 0.6, 4);
    // A part already owned shows that text in place of the price, without the currency icon.
    const bOwned = mgrPlayer.getItemAmount(itemId) > 0;
    this.labelCurrencyAmount.string = bOwned ? '已拥有' : `${currencyAmount}`;
    this.spriteCurrencyIcon.node.active = !bOwned;
    this.spriteCurrencyIcon.loadSpriteFrameAndKeepSize(mgrPlayer.getIcon(currencyId));
  }

  onTouchButtonExchange(event: TouchLike): void {
    // `bClosing` keeps a second tap from buying while the dialog is on its way out.
    if (!event.isClick() || this.bClosing) return;
    this.#exchange();
    // The dialog closes whether or not the purchase went through.
    this.closeDialog();
  }

  #exchange(): void {
    const { itemId } = this.context;
    const price: number = this.#price.currencyAmount;
    // Both checks come before the balance is touched. With a price of 30, a balance of 29 is
    // refused with a tip and 30 is enough; an owned part ends the method without a charge.
    if (price > mgrPlayer.getItemAmount(CURRENCY)) {
      mgrTip.showMsgTip('货币不足，无法购买');
      return;
    }
    if (mgrPlayer.getItemAmount(itemId) > 0) return;
    mgrPlayer.addItemAmount(CURRENCY, -price, '活动兑换券 兑换部件');
    mgrPlayer.addItemAmount(itemId, 1, '活动兑换券 兑换部件成功');
    mgrTip.addGotItemTip(itemId, 1);
  }
}
