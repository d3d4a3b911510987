/*
 * Runs the mall with its two tabs, goods in rows and clothes in a grid, which are built shortly
 * after the dialog has opened. changeTab is the centre: it sets the ways out, moves the other list
 * out of sight and fills the chosen one from mgrShop. Messages, the second-by-second clock and
 * finished videos lead back to it or straight to a refill, guided by selectedTab. A purchase
 * passes a check for sold-out goods before it goes to mgrShop.requestBuy, and the message of its
 * success comes back here. The lists exist only from #build on, so whatever fills them has to wait
 * for it.
 */
import { Node } from '#engine/scene/Node';
import { unchecked } from '#engine/unchecked';
import { type AdEventPayload, mgrAd } from '#game/manager/ad/mgrAd';
import { VideoOffer } from '#game/manager/ad/VideoOffer';
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { isSoldOut } from '#game/manager/shop/goods';
import { mgrShop } from '#game/manager/shop/mgrShop';
import { vCommonTitleBar } from '#game/view/node/main/vCommonTitleBar';
import { vMallItemGift } from '#game/view/node/shop/vMallItemGift';
import { vMallItemPart } from '#game/view/node/shop/vMallItemPart';
import { Timer } from '#zuframework/utils/Timer';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import { zu } from '#zuframework/utils/zu';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import { ListView } from '#zuframework/view/list/ListView';
import { ReuseLayouterVGrid } from '#zuframework/view/list/layouters';
import { listIn } from '#zuframework/view/list/listIn';
import { ReuseList } from '#zuframework/view/list/ReuseList';
import type { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';

declare global {
  interface Messages {
    MSG_ADV_VALID_COUNT: void;
  }
}

export const TAB_GIFT = 1;
export const TAB_PARTS = 2;
export const VIDEO_REFRESH_PART_NAME = 'video_mall_dialog_refresh_part';

const NATIVE_AD = 'ad_native_int_mall';
const LEVEL_ID = '109002';
const STARTER_PACK = 101;
/**
 * Two goods in one row stand 112 to the left and right of its middle; a pack has a row of its own,
 * which is a little lower.
 */
const GOODS = { category: 1, height: 223, packHeight: 206, gap: 8, besideX: 112 };
/** What stands below the goods needs so much room. */
const TREASURE_HEIGHT = 230;
const PARTS = { width: 150, height: 198, columns: 3, gapX: 4, gapY: 6 };
const OUT_OF_SIGHT_X = 10000;
const BESIDE_GIVE_UP_X = 90;
const FILL_DELAY = 0.1;

/** Currencies and packs on one tab, six pieces of clothing on the other. */
export class vMallDialog extends withPrefab(DialogBase, 'dialog/vMallDialog', {
  CC_buttonClose2: 'onTouchButtonClose',
  CC_toggleButtonGift: 'onTouchTabGift',
  CC_toggleButtonPart: 'onTouchTabPart',
}) {
  /**
   * Only narrows the type. Without declare, a field of this name could overwrite the context that
   * the base class holds.
   */
  declare context: Context & { focusTab?: number };
  /**
   * 0 is neither tab; it lasts until #build calls changeTab for the first time.
   */
  selectedTab = 0;
  /** The entries of the first tab as they are shown; an advertisement among them has no id. */
  shopDatas: (Pick<Row<'shop_template_db'>, 'adEventId' | 'uiViewName'> & { id?: number })[] = [];

  #goods!: ListView;
  #bAdClosed = false;
  #parts!: ReuseList<Row<'shop_template_db'>>;
  #homeX = { [TAB_GIFT]: 0, [TAB_PARTS]: 0 };

  /**
   * Paying draws new pieces before the four hours are over. The tab is then set up again, because
   * whether another refresh can be offered depends on the pieces that are left.
   */
  readonly #video = this.addComponent(VideoOffer, (video) => {
    video.adEventId = VIDEO_REFRESH_PART_NAME;
    video.pay = () => mgrShop.tryGenMallParts(true);
    video.onPaid = () => this.changeTab(this.selectedTab);
  });

  override onLoad(): void {
    super.onLoad();
    mgrSdk.closeCrossRecommend();
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    this.nodeTitleBar.addChild(vCommonTitleBar.with({ bHideEnergy: true, bSetGoldNodePos: true }));
    mgrStatics.statisCommonEvent(mgrStatics.ENTERED, [9]);
    mgrStatics.statisCommonEvent(108003, [1]);
    mgrStatics.statisOnStageStart(LEVEL_ID, '进入商城界面');
  }

  override onOpenDialogCompleted(): void {
    super.onOpenDialogCompleted();
    Timer.callLater(FILL_DELAY, () => this.#build(), this);
  }

  override onDestroy(): void {
    super.onDestroy();
    // The start is reported once the resources are loaded, so a dialog destroyed earlier must not
    // report an end.
    if (this.isResourceLoaded()) mgrStatics.statisOnStageEnd(LEVEL_ID, true, '退出商城界面');
  }

  #build(): void {
    // Has to be read before the first changeTab, which moves one of the lists to x 10000; read
    // later, that would be taken for its home.
    this.#homeX = { [TAB_GIFT]: this.nodeGift.x, [TAB_PARTS]: this.nodePart.x };
    this.#goods = listIn(this.nodeListGift, new ListView().setDirection().setGaps(GOODS.gap, GOODS.gap));
    this.#goods.on('size-changed', this.#showTreasure, this);
    this.#parts = listIn(this.nodeListPart, this.#createPartGrid());
    this.#video.look = {
      mark: this.nodeAdFlag,
      button: this.buttonVideo.node,
      close: this.buttonClose.node,
      giveUp: this.buttonClose2.node,
      besideX: BESIDE_GIVE_UP_X,
    };
    // Without a focusTab in the context, the default of changeTab opens the goods.
    this.changeTab(this.context.focusTab);
    this.nodeMask.active = false;
    // Registered after the lists are built and filled, since the handlers fill them again.
    this.registerListeners({
      MSG_DAY_CHANGED: () => this.changeTab(this.selectedTab),
      MSG_ITEM_BUY_SUCCESSED: this.onMsgItemBuySuccessed,
      MSG_AD_VIDEO_VALID_COUNT_CHANGED: this.#refillGoodsSoon,
      MSG_ADV_VALID_COUNT: this.#refillGoodsSoon,
      MSG_AD_EVENT_SUCCESSD: this.onMsgAdEventSuccessd,
    });
    Timer.callLoop(1, () => this.#refreshClock(), this);
  }

  #createPartGrid(): ReuseList<Row<'shop_template_db'>> {
    const { width, height, columns, gapX, gapY } = PARTS;
    const layouter = new ReuseLayouterVGrid().setCellSize(width, height).setCols(columns).setGap(gapX, gapY);
    // Cells are reused for other pieces, so the creator makes the view once and the setter gives
    // it its current id. For the same reason the buy callback receives the id from the cell
    // instead of remembering one.
    return new ReuseList<Row<'shop_template_db'>>()
      .setLayouter(layouter)
      .setTouchScrollEnabled(false)
      .setCreator((cell) => {
        cell.item = cell.addChild(
          vMallItemPart.with({ fOnClickBuy: (shopId: number) => this.#buyPart(shopId) }),
        );
      })
      .setSetter((cell, { id }) => cell.item.fillByShopId(id));
  }

  // ---- tabs ----

  changeTab(tab = TAB_GIFT): void {
    const bParts = tab === TAB_PARTS;
    // there is always one way out
    this.buttonClose.node.active = true;
    // Undoes what an offer on the clothes tab may have changed; show, just below, can swap the two
    // buttons again.
    this.buttonClose2.node.active = false;
    if (bParts) {
      // A refresh is offered only if it could bring a piece that isn't on show yet, and it is
      // reported only if the button really appears.
      this.buttonVideo.node.active = this.#video.show(mgrShop.hasNewMallParts());
      if (this.buttonVideo.node.active) this.#video.report();
    }
    // Must be set before #fill, which chooses the list by it.
    this.selectedTab = tab;
    this.toggleButtonGift.setPressStatus(!bParts);
    this.toggleButtonPart.setPressStatus(bParts);
    // Opacity and places are set in one go, so the lists don't lie over each other at the moment
    // they become visible.
    this.nodeGift.opacity = this.nodePart.opacity = 255;
    this.nodeGift.x = bParts ? OUT_OF_SIGHT_X : this.#homeX[TAB_GIFT];
    this.nodePart.x = bParts ? this.#homeX[TAB_PARTS] : OUT_OF_SIGHT_X;
    this.#fill();
  }

  onTouchTabGift(event: TouchLike): void {
    if (event.isClick()) this.changeTab(TAB_GIFT);
  }
  onTouchTabPart(event: TouchLike): void {
    if (event.isClick()) this.changeTab(TAB_PARTS);
  }

  #fill(): void {
    if (this.selectedTab === TAB_PARTS) this.fillPartList();
    else this.fillGiftList();
  }

  // ---- goods ----

  /** Goods for a video appear by chance, which is drawn anew each time. */
  fillGiftList(): void {
    this.shopDatas = mgrShop
      .getCanbuyShopItemListByCategory([GOODS.category])
      .filter(({ adEventId }) => !adEventId || mgrAd.isAdEventHasChanceTrigger(adEventId));
    // Once she has closed the advertisement, it stays away until the mall is opened again.
    if (!this.#bAdClosed && mgrAd.preCheckCanTriggerAdEvent(NATIVE_AD))
      this.shopDatas.unshift({ adEventId: NATIVE_AD, uiViewName: 'vMallItemNative' });

    const fOnClickClose = () => {
      this.#bAdClosed = true;
      this.fillGiftList();
    };
    // Where no view can be created, the empty array makes flatMap skip the entry, so no gap is
    // left in a row.
    const cells = this.shopDatas.flatMap(({ id, adEventId, uiViewName }) => {
      const context = { shopId: id, adEventId, fOnClickBuy: () => this.#buyGood(id!), fOnClickClose };
      return mgrDirector.createView(unchecked(uiViewName), context) ?? [];
    });
    // The rows are thrown away and made anew, so the position is put back afterwards and a refill
    // doesn't make the list jump.
    const offset = this.#goods.getScrollOffset();
    this.#goods.removeAllItems();
    const isWide = (cell: ViewBase) => cell instanceof vMallItemGift;
    const others = cells.filter((cell) => !isWide(cell));
    // Packs come first, one to a row, wherever they stood in the data. The others follow in pairs:
    // five of them make rows of 2, 2 and 1.
    for (const cell of cells.filter(isWide)) this.#goods.pushItem(this.#rowOf([cell], GOODS.packHeight));
    for (let i = 0; i < others.length; i += 2) this.#goods.pushItem(this.#rowOf(others.slice(i, i + 2)));
    this.#goods.setScrollOffset(offset);
    this.#showTreasure();
  }

  /**
   * One pack and four other goods use 206 + 8 + 2 × (223 + 8) = 676, so the list has to be at
   * least 906 high for the treasure to appear. It is worked out again when the list changes its
   * size.
   */
  #showTreasure(): void {
    const rows = this.#goods.getAllItems();
    const used = rows.reduce((sum, { height }) => sum + height + GOODS.gap, 0);
    this.nodeTreasure.active = this.#goods.height - used >= TREASURE_HEIGHT;
  }

  #rowOf(cells: ViewBase[], height = GOODS.height): Node {
    const row = new Node('row');
    row.setContentSize(this.#goods.width, height);
    for (const [i, cell] of cells.entries()) {
      row.addChild(cell);
      // A single cell keeps its own x; only a pair is moved apart.
      if (cells.length > 1) cell.x = i ? GOODS.besideX : -GOODS.besideX;
    }
    return row;
  }

  #buyGood(shopId: number): void {
    if (!this.#tellIfSoldOut(shopId)) mgrShop.requestBuy(shopId, 1, '商城货币购买');
  }

  /**
   * Tells the player when a good is sold out after all. The list isn't filled anew after each purchase, and on the merge
   * board beneath the mall machines may win what it sells.
   */
  #tellIfSoldOut(shopId: number): boolean {
    if (!isSoldOut(shopId)) return false;
    mgrTip.showMsgTip('这个已经买不了啦');
    this.#fill();
    return true;
  }

  // ---- clothes ----

  fillPartList(): void {
    const parts = mgrShop.getMallShopDatas();
    this.#parts.setDatas(parts);
    // An empty list alone doesn't mean that she owns everything: she may have bought all six while
    // others are still to come. In that case the clock stays and the text promises new clothes.
    const bAllOwned = !parts.length && !mgrShop.hasNewMallParts();
    this.labelNoPart.string = bAllOwned ? '这里的都是你的啦！' : '新衣服在路上';
    this.nodeClock.active = !bAllOwned;
    this.#showTime();
  }

  /**
   * Hands the time back as well, so that the label and the decision in #refreshClock rest on the
   * same reading.
   */
  #showTime(): number {
    const time = mgrShop.getMallPartRefreshCompleteTime();
    this.labelRefreshTime.string = zu.format('刷新时间  %s', Tools.formatTime(time, '%H:%M:%S'));
    return time;
  }

  #refreshClock(): void {
    // The order matters: on the goods tab nothing is read at all, while on the clothes tab the
    // label is brought up to date every second, even when there is nothing else to do.
    if (this.selectedTab !== TAB_PARTS || this.#showTime() > 0) return;
    mgrShop.tryGenMallParts();
    // The whole tab is set up again, not just the list, because the new pieces also decide whether
    // a video is offered.
    this.changeTab(TAB_PARTS);
  }

  /** Asks before it takes the price: a tap may only mean to look at a dress, which costs the savings of days. */
  #buyPart(shopId: number): void {
    mgrStatics.statisCommonEvent(7080);
    if (this.#tellIfSoldOut(shopId)) return;
    // Checks once more when she answers, since the dress may have become hers while the question
    // was open.
    const buy = () => {
      if (!this.#tellIfSoldOut(shopId)) mgrShop.requestBuy(shopId, 1, '商城部件购买');
    };
    const [unit, price] = mgrShop.getPrice(shopId, 1);
    // The exact amount is enough: with a price of 300, a player with 300 is asked, and one with
    // 299 skips the question.
    if (mgrPlayer.getItemAmount(unit) < price) {
      // the shop says what is missing
      buy();
      return;
    }
    const name = mgrCfg.get('shop_template_db', shopId, 'name');
    const question = `花${price}${mgrCfg.get('item_template_db', unit, 'name')}买下“${name}”吗？`;
    mgrTip.ask({ question, no: '再想想', yes: '买下', onYes: buy });
  }

  onTouchButtonVideo(event: TouchLike): void {
    if (event.isClick()) this.#video.ask();
  }

  // ---- what happens meanwhile ----

  onMsgItemBuySuccessed({ shopId }: { shopId: number | string }): void {
    // On the clothes tab every purchase takes a piece away. Among the goods only the starter pack
    // does so, and the rest of the list stays as it is. The id can arrive as a string, hence
    // Number.
    if (this.selectedTab === TAB_PARTS || Number(shopId) === STARTER_PACK) this.#fill();
  }

  /** After the last video of the day, its good leaves the list. */
  onMsgAdEventSuccessd({ adEventId }: AdEventPayload): void {
    const bListed = this.shopDatas.some((good) => good.adEventId === adEventId);
    if (bListed && mgrAd.getAdEventRemainCount(adEventId) <= 0) this.#refillGoodsSoon();
  }

  #refillGoodsSoon(): void {
    // The tab is looked up when the delay is over, as she may have changed it by then; the goods
    // are filled anyway when she comes back to them.
    const refill = () => this.selectedTab === TAB_GIFT && this.fillGiftList();
    Timer.callLater(FILL_DELAY, refill, this);
  }
}
