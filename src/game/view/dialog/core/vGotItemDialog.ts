/*
 * Shows a piece of clothing, either as something just received or as details that the player asked
 * for. fill decides between the two from bDetail: a received piece is new or is exchanged for its
 * price with an animation, while details may offer a purchase, a video or a way to the place where
 * it is won. The decisions are kept in two private flags that getSound and canOfferMore read, so
 * these give the right answer only after fill. Buying goes through mgrShop and closes the dialog
 * by message; a jump closes it first and then leads to the main screen and the target.
 */
import type { AdEventId } from '#content';
import { call, delay, moveBy, parallel, scaleTo, sequence } from '#engine/action';
import { Node } from '#engine/scene/Node';
import { Label } from '#engine/ui/Label';
import { LabelOutline } from '#engine/ui/LabelOutline';
import { unchecked } from '#engine/unchecked';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { VideoOffer } from '#game/manager/ad/VideoOffer';
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrStage } from '#game/manager/dress/mgrStage';
import { isPlaceOpen } from '#game/manager/main/places';
import { mgrShop } from '#game/manager/shop/mgrShop';
import { showLevel } from '#game/view/node/core/vLevelBar';
import type { ScleableButton } from '#zuframework/component/ScleableButton';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import { zu } from '#zuframework/utils/zu';
import { withPrefab } from '#zuframework/view/withPrefab';
import { type GotContext, GotDialogBase, popIn } from './GotDialogBase';

const SOUND_NEW = 103;
const SOUND_EXCHANGED = 721;
const GLOW = '47_wupin_guang';
const TAG = { scale: 0.6, gap: 4 };
const TAG_NAME = { fontSize: 22, y: -33 };
/**
 * These four go to popIn, star by star and tag by tag: the third star gets 0.34 + 2 × 0.06 = 0.46,
 * about when the first tag begins at 0.45.
 */
const FIRST_STAR = 0.34;
const NEXT_STAR = 0.06;
const FIRST_TAG = 0.45;
const NEXT_TAG = 0.08;
/**
 * Seconds and distance of the exchange. It has two halves of 0.3 after the wait, so it runs from
 * 1.5 to 2.1.
 */
const EXCHANGE = { wait: 1.5, time: 0.3, distance: 50 };
/** Where the close button stands beside the button that buys. */
const BESIDE_PURCHASE_X = -126;
const BUY_REASON = '点击_获得物品界面';
/** The tab of the mall with clothes. */
const MALL_CLOTHES = 2;

interface GotItemContext extends GotContext {
  /** The player had it already and got its price instead. Without this the dialog finds out itself. */
  bSold?: boolean;
  /** The screen where the item can be won: a button leads there. */
  showJump?: string;
  /** It can be bought here, or had for the video `videoBuyEventId`. */
  bCanBuy?: boolean;
  /**
   * Takes effect only with bCanBuy, goods in the shop and a chance left for this event; otherwise
   * the plain buy button is shown.
   */
  videoBuyEventId?: AdEventId;
  /**
   * Replaces the text of the video button; without it the button keeps the text it has.
   */
  videoBuyButtonStr?: string;
}

/** Clothes. A piece that the player has already turns into its price. */
export class vGotItemDialog extends withPrefab(GotDialogBase, 'dialog/vGotItemDialog', {
  CC_buttonVideoNormal: 'onTouchButtonBuy',
}) {
  declare context: GotItemContext;
  readonly #video = this.addComponent(VideoOffer, (video) => {
    // whoever has opened this dialog is told by a message, and pays
    video.pay = () => {};
  });
  /**
   * Set by fill; true when the piece turns into its price, which also selects the sound.
   */
  #bExchanged = false;
  /**
   * True only while the details offer the piece for sale; it then rules out the offer of more.
   */
  #bOffersPurchase = false;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.registerListeners({ MSG_ITEM_BUY_SUCCESSED: this.onMsgItemBuySuccessed });
  }

  override onOpenDialogCompleted(): void {
    super.onOpenDialogCompleted();
    // The node is registered before the point is reported, so that a lesson step which starts on
    // the message can find it.
    mgrGuide.registerGuideNode('vGotItemDialog.nodeGuide', this.nodeGuide);
    this.sendMsg('MSG_GUIDE_POINT', { id: 'vGotItemDialog.onOpenDialogCompleted' });
  }

  protected override fill(item: Row<'item_template_db'> | undefined): boolean {
    const { itemId, bDetail, showJump } = this.context;
    // A place that is not open yet gets no button, and the dialog then has its plain close button.
    const bLeads = !!showJump && isPlaceOpen(showJump);
    this.buttonClose2.node.active = this.buttonJumpDialog.node.active = bLeads;
    this.buttonClose.node.active = !bLeads;
    this.labelGetDesc.string = item?.gotDesc ?? '';
    // where to get it is told only to those who ask: something just received may come from elsewhere
    this.nodeGetDescBase.active = !!bDetail && !!item?.gotDesc;
    this.#showLevel();
    this.#showTags(mgrCfg.get('cosmetic_part_db', itemId, 'topSubjectIds'));

    // Without an item and an amount to exchange for, a piece is never treated as a duplicate, so
    // it carries the new flag even when the player had it.
    const bSellable = !!item?.id && !!item.sellItemId && !!item.sellItemAmount;
    // A given bSold wins, also when it is false; only without one does the displayed mark decide.
    // This has to be read before the mark is set further down, or every first piece would count as
    // a duplicate.
    this.#bExchanged = !bDetail && bSellable && (this.context.bSold ?? mgrPlayer.isDisplayedGotItem(itemId));
    this.spriteOwnFlag.node.active = this.nodeExchange.active = this.#bExchanged;
    this.nodeNewFlag.active = !bDetail && !this.#bExchanged;
    this.nodeExchangedCoin.active = false;
    if (this.#bExchanged) this.#exchange(item!);
    if (bDetail) {
      this.#offerPurchase();
    } else {
      const glow = new Node('glow');
      // As a child of the icon's node the glow shrinks away with the piece in an exchange; -1 puts
      // it behind the icon.
      this.nodeIconContent.addChild(glow, -1);
      this.borrowed.take('animNode', GLOW, glow)?.play();
      // Only a received piece is marked. Details leave the mark alone, so the piece can still be
      // new later.
      mgrPlayer.markDisplayedGotItem(itemId);
    }
    // True even without a row for the item, unlike in vGotCoinDialog.
    return true;
  }

  protected override getSound(): number {
    return this.#bExchanged ? SOUND_EXCHANGED : SOUND_NEW;
  }
  protected override getBurstScale(): number {
    return 1.2;
  }
  protected override getFollowers(): (Node | null)[] {
    return [
      this.nodeNameBase,
      this.nodeExchange,
      this.nodeDescBase,
      this.nodeGetDescBase,
      null,
      this.nodeExternalGot,
      this.buttonClose2.node,
      this.buttonJumpDialog.node,
      this.buttonClose.node,
    ];
  }
  protected override getPlainButtons(): ScleableButton[] {
    return [this.buttonClose];
  }
  /**
   * A purchase and the offer of more are not shown together.
   */
  protected override canOfferMore(): boolean {
    return !this.#bOffersPurchase;
  }

  #showLevel(): void {
    const bar = showLevel(this.nodeLevel, this.context.itemId);
    // The level itself is shown in any case; only the popping in of the stars is left out.
    if (this.context.bDisableOpenEffect) return;
    for (const [i, { node }] of bar.levelSprites.entries()) popIn(node, FIRST_STAR + i * NEXT_STAR);
  }

  #showTags(ids?: number[]): void {
    // A piece without subjects gives no tags, and the loop is then skipped.
    const tags = mgrStage.addSubjectNodes(ids, this.nodeSubject, TAG.scale, TAG.gap) ?? [];
    for (const [i, tag] of tags.entries()) {
      const name = new Node('name');
      Object.assign(name.addComponent(Label), { font: 'title', fontSize: TAG_NAME.fontSize });
      name.getComponent(Label)!.string = tag.name;
      Object.assign(name.addComponent(LabelOutline), { color: '#8A3A78', width: 6 });
      name.setPosition(0, TAG_NAME.y);
      // undoes the scale of the tag, so that the font has its own size
      name.scale = 1 / (TAG.scale * this.nodeSubject.scale);
      tag.addChild(name);
      if (!this.context.bDisableOpenEffect) popIn(tag, FIRST_TAG + i * NEXT_TAG);
    }
  }

  // ---- what was there already ----

  #exchange({ sellItemId, sellItemAmount }: Row<'item_template_db'>): void {
    const icon = mgrPlayer.getIcon(sellItemId);
    const amount = zu.format(' ×%d', sellItemAmount);
    this.spriteExchangeIcon.loadSpriteFrameAndKeepSize(icon);
    this.labelExchangeAmount.string = amount;
    // The line is centred after both texts are set, because their widths depend on them.
    const line = [this.labelExchangeTitle, this.spriteExchangeIcon, this.labelExchangeAmount];
    Tools.layoutNodesHorizonCenter(
      line.map(({ node }) => node),
      2,
    );
    this.spriteExchangedCoinIcon.loadSpriteFrameAndKeepSize(icon);
    this.labelExchangedCoinName.string = mgrCfg.get('item_template_db', sellItemId, 'name') ?? '';
    this.labelExchangedCoinAmount.string = amount;
    this.#playExchange();
  }

  /** The piece of clothing shrinks away while its price grows in its place. */
  #playExchange(): void {
    const { wait, time, distance } = EXCHANGE;
    // Moves a node aside and back while it scales in two halves. The piece goes 50 to the left at
    // scale 0.5 and returns at 0; the price goes 50 to the right at 0.5 and returns at 1. Halfway
    // they are 100 apart, so they seem to change places. Both moves are relative and cancel out,
    // so each node ends where it began.
    const pass = (node: Node, dx: number, half: number, end: number) =>
      node.runAction(
        sequence(
          delay(wait),
          parallel(scaleTo(time, half), moveBy(time, { x: dx, y: 0 })),
          parallel(scaleTo(time, end), moveBy(time, { x: -dx, y: 0 })),
        ),
      );
    this.nodeExchangedCoin.active = true;
    // Has to be 0 before the action starts, since scaleTo begins at the scale it finds.
    this.nodeExchangedCoin.scale = 0;
    pass(this.nodeIconContent, -distance, 0.5, 0);
    pass(this.nodeExchangedCoin, distance, 0.5, 1);
    // Fires at 1.5 + 0.3 = 1.8 seconds, the turning point where both are at half size.
    this.nodePartContent.runAction(sequence(delay(wait + time), call(mgrTip.sparkle)));
  }

  // ---- to buy it, to win it ----

  #offerPurchase(): void {
    const { itemId, bCanBuy, videoBuyEventId = '', videoBuyButtonStr } = this.context;
    // Falsy when buying is not allowed, when the player owns the piece, or when the shop has no
    // row for it. Otherwise it is the row with the price.
    const goods = bCanBuy && mgrPlayer.getItemAmount(itemId) <= 0 && mgrCfg.get('shop_template_db', itemId);
    this.#bOffersPurchase = !!goods;
    // When a video is possible it takes the place of the plain buy button; the two are never shown
    // together.
    const bVideo = !!goods && !!videoBuyEventId && mgrAd.isAdEventHasChanceTrigger(videoBuyEventId);
    for (const [node, bShown] of [
      [this.nodeBuy, !!goods && !bVideo],
      [this.nodeBuyVideo, bVideo],
    ] as const) {
      node.active = bShown;
      node.opacity = bShown ? 255 : 0;
    }
    this.#video.adEventId = videoBuyEventId;
    this.#video.look = { mark: this.nodeAdBtnFlag };
    this.#video.dress();
    if (!goods) return;
    // Makes room for the purchase; without goods the button stays where it is.
    this.buttonClose.node.x = BESIDE_PURCHASE_X;
    if (videoBuyButtonStr) this.labelButtonVideo.string = videoBuyButtonStr;
    // The price is written on both layouts, because the one with the video also has a button that
    // buys normally.
    for (const label of [this.labelBuyPrice, this.labelVideoNormalPrice])
      label.string = mgrPlayer.getFineAmountStr(goods.price);
    for (const unit of [this.spritePriceUnit, this.spritePriceUnitVideoNormal])
      unit.loadSpriteFrameAndKeepSize(mgrPlayer.getIcon(goods.priceUnit));
  }

  onTouchButtonBuy(event: TouchLike): void {
    // Does not close the dialog: that waits for the message of success, so a purchase that fails
    // leaves it open.
    if (event.isClick()) mgrShop.requestBuy(this.context.itemId, 1, BUY_REASON);
  }

  onTouchButtonVideoAd(event: TouchLike): void {
    if (!event.isClick()) return;
    this.#video.ask();
    this.closeDialog();
  }

  onMsgItemBuySuccessed({ shopId }: { shopId: number | string }): void {
    // The message reports every purchase, so the id is compared, as numbers because it may come as
    // a string. A pop-up for a received piece stays open even if the id matches.
    if (this.context.bDetail && Number(shopId) === Number(this.context.itemId)) this.closeDialog(true);
  }

  onTouchButtonJumpDialog(event: TouchLike): void {
    if (!event.isClick()) return;
    const { itemId, showJump = '' } = this.context;
    this.closeDialog();
    // the merge board opens for this kind of clothes
    if (showJump === 'vMergeDialog')
      mgrTip.getJumpDialog(showJump, { showType: mgrCfg.get('cosmetic_part_db', itemId, 'type') });
    else if (showJump === 'vMallDialog') mgrTip.getJumpDialog(showJump, { focusTab: MALL_CLOTHES });
    else if (showJump === 'vShopDialog') mgrTip.getJumpDialog(showJump, { focusShopId: Number(itemId) });
    else mgrTip.getJumpDialog(unchecked(showJump));
    // Comes after the jump has been requested, and for every target: the main screen is opened
    // along with the dialog that was asked for.
    mgrDirector.goHome();
  }
}
