/*
 * Runs the shop screen: tabs choose a kind of goods, a grid lists them, and a preview shows the
 * chosen one. Opening goes in steps, from the loaded prefab through the entrance to a delayed
 * start that builds preview and grids, and only then opens the first tab. `selectedPartType` and
 * `selectedShopId` are the shared state: the grid in use, its contents, the preview and the
 * purchase are all derived from them. A purchase or a new day lists the goods again and chooses by
 * the remembered place.
 */
import { scaleTo, sequence } from '#engine/action';
import { Const, CPartType } from '#game/Const';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrStage } from '#game/manager/dress/mgrStage';
import { goodOf } from '#game/manager/shop/goods';
import { mgrShop } from '#game/manager/shop/mgrShop';
import { vCommonTitleBarRmbGold } from '#game/view/node/main/vCommonTitleBarRmbGold';
import { vShopItemDiscount } from '#game/view/node/shop/vShopItemDiscount';
import { vShopItemNormal } from '#game/view/node/shop/vShopItemNormal';
import type { ToggleButton } from '#zuframework/component/ToggleButton';
import { Timer } from '#zuframework/utils/Timer';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import type { ReuseList } from '#zuframework/view/list/ReuseList';
import { withPrefab } from '#zuframework/view/withPrefab';
import { CELL, createGrid } from './boutique/createGrid';
import { Preview } from './boutique/Preview';

const SOUND_OPEN = 703;
const BEGIN_DELAY = 0.5;
const FIRST_TAB_DELAY = 0.3;
const FILL_DELAY = 0.01;
/** In the first stages taps count only after a moment: the tutorial speaks first. */
const LATE_TAPS = { stages: [1, 2], delay: 1 };
const PULSE = { time: 0.1, scale: 1.2 };
/** How far away the parts of the screen start; `beside` counts from the edge of the screen. */
const ENTRANCE = { wait: 1, time: 0.3, above: 500, beside: 60 };

interface ShopContext extends Context {
  /** The tab that opens first. */
  focusPartType?: CPartType;
  /** The good to show first, on its own tab. */
  focusShopId?: number;
  /** Hides special goods. */
  disableSpecialType?: boolean;
  /** Told to the tutorial. */
  bGuideFlag?: boolean;
}

/** The kinds of clothes on a tab: the shoes also have the socks. */
const categoriesOf = (tab: number): number[] => [
  tab,
  ...(mgrCfg.get('cosmetic_part_type_db', tab, 'subTypes') ?? []),
];

/** The boutique: clothes by their kind, tried on before they are bought. */
export class vShopDialog extends withPrefab(DialogBase, 'dialog/vShopDialog') {
  declare context: ShopContext;
  /**
   * 0 until the first tab is opened, which is after the listeners for purchases and new days are
   * in place.
   */
  selectedPartType: CPartType | 0 = 0;
  /**
   * 0 while nothing is chosen, as on an empty tab.
   */
  selectedShopId = 0;
  /**
   * Holds back taps on tabs and goods only. The buttons for buying and closing don't ask for it.
   */
  bEnabledPartClick = false;
  reuseListNormal!: ReuseList<number>;
  reuseListDiscount!: ReuseList<number>;

  /** Where in the list the last purchase was made: what moves up to that place is chosen next. */
  _lastBuyIndex = 0;
  /**
   * A kind without a tab here can't be the first tab. Where two tabs share a category, the earlier
   * one is taken for the focused good.
   */
  #tabs = new Map<CPartType, ToggleButton>();
  #preview!: Preview;

  /** The screen itself doesn't move, only its parts do. */
  override openDialog(): void {
    this.context.bImmediately = true;
    super.openDialog(true);
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    const { height } = this.nodePart;
    const stretch = () => {
      // Counts from the height read once at loading, so that repeated resizes don't add up. A
      // screen 200 higher than the minimum makes the node 100 higher.
      this.nodePart.height = height + (mgrDirector.height - Const.RESOLUTION_RANGE.minHeight) / 2;
    };
    this.registerListeners({ MSG_VIEW_RESIZE: stretch });
    stretch();
    this.#bindTabs();
    this.#enter();
  }

  override onOpenDialogCompleted(): void {
    super.onOpenDialogCompleted();
    Timer.callLater(BEGIN_DELAY, () => this.#begin(), this);
  }

  #bindTabs(): void {
    this.#tabs = new Map([
      [CPartType.DISCOUNT, this.toggleButtonType998],
      [CPartType.HAIR, this.toggleButtonType11],
      [CPartType.WING, this.toggleButtonType13],
      [CPartType.HAIR_DECO, this.toggleButtonType14],
      [CPartType.NECKLACE, this.toggleButtonType15],
      [CPartType.DECOR_BELT, this.toggleButtonType16],
      [CPartType.SHOE, this.toggleButtonType17],
    ]);
    for (const [type, tab] of this.#tabs)
      tab.registerOnTouchCallback((event) => event.isClick() && this.onClickPartType(type));
  }

  #enter(): void {
    const { wait, time, above } = ENTRANCE;
    // Half the screen and a bit more: with a width of 720 the info comes from 420 to the right of
    // its place, the avatar from 420 to the left.
    const beside = mgrDirector.width / 2 + ENTRANCE.beside;
    const entries = [
      ...[this.nodeTitleBar, this.nodeClose].map((node) => ({
        node,
        beginPos: { x: node.x, y: node.y + above },
        delayTime: 0.01 * Tools.random(1, 5),
      })),
      { node: this.nodeInfo, beginPos: { x: this.nodeInfo.x + beside, y: this.nodeInfo.y } },
      {
        node: this.nodeAvatarBase,
        beginPos: { x: this.nodeAvatarBase.x - beside, y: this.nodeAvatarBase.y },
      },
    ];
    // Nodes that are inactive now are left out of the entrance.
    const moving = entries.filter(({ node }) => node.active).map((entry) => ({ ...entry, dur: time }));
    mgrEffect.playMoveToActionArr(moving, wait);
  }

  #begin(): void {
    this.nodeClose.active = this.nodeUIRoot.active = this.nodeDiscountTime.active = true;
    mgrGuide.registerGuideNode('vShopDialog.nodePartType13', this.toggleButtonType13.node);
    if (!mgrGuide.isGuiding()) mgrSound.play(SOUND_OPEN);
    this.nodeTitleBar.addChild(new vCommonTitleBarRmbGold());
    // The order matters from here on: `fillShopItem` needs the preview, and `onTimerLoop` goes
    // through both grids.
    this.#preview = new Preview(this);
    this.reuseListNormal = createGrid(this, this.nodeListNormal, vShopItemNormal);
    this.reuseListDiscount = createGrid(this, this.nodeListDiscount, vShopItemDiscount);
    this.fillShopItem(true);
    this.onTimerLoop();
    // The loop first fires after a second, hence the direct call before it.
    Timer.callLoop(1, () => this.onTimerLoop(), this);
    this.registerListeners({
      MSG_ITEM_BUY_SUCCESSED: this.onMsgItemBuySuccessed,
      MSG_DAY_CHANGED: this.#onNewDay,
    });
    // The good isn't chosen here but in `#fillGrid`, which `selectPartType` puts off by another
    // `FILL_DELAY`.
    Timer.callLater(FIRST_TAB_DELAY, () => this.selectPartType(this.#firstType(), true), this);
    mgrGuide.registerGuideNode('vShopDialog.buttonClose', this.buttonClose.node);
    const { stages, delay } = LATE_TAPS;
    const enable = () => {
      this.bEnabledPartClick = true;
    };
    // In the stages listed, the flag stays false for `delay` after this point, and taps on tabs
    // only restore the pressed look.
    if (stages.includes(mgrStage.getStageProgress())) Timer.callLater(delay, enable, this);
    else enable();
    this.#guidePoint('onOpenDialogCompleted', { bGuideFlag: this.context.bGuideFlag ? 1 : 0 });
  }

  /** The tab that was asked for, if it has any goods; otherwise discounts, then the first kind that has some. */
  #firstType(): CPartType {
    const hasGoods = (type: CPartType) =>
      mgrShop.getCanbuyShopItemListByCategory(categoriesOf(type)).length > 0;
    const category = goodOf(this.context.focusShopId ?? 0)?.category ?? 0;
    const tabOfGood = [...this.#tabs.keys()].find((type) => categoriesOf(type).includes(category));
    // The default holds only if no tab was asked for: a given `focusPartType` wins over the tab of
    // `focusShopId`.
    const { focusPartType = tabOfGood } = this.context;
    if (focusPartType && this.#tabs.has(focusPartType) && hasGoods(focusPartType)) return focusPartType;
    // Kinds with an empty or zero `listOrder` are never opened by themselves, nor are those
    // without a tab.
    const kinds = mgrCfg
      .getDbAndSortByField('cosmetic_part_type_db', 'listOrder')
      .filter(({ id, listOrder }) => listOrder && this.#tabs.has(id))
      .map(({ id }) => id as CPartType);
    return [CPartType.DISCOUNT, ...kinds].find(hasGoods) ?? CPartType.DISCOUNT;
  }

  // ---- choosing ----

  onClickPartType(type: CPartType): void {
    if (!this.bEnabledPartClick) {
      // the touch has pressed the wrong tab
      this.#pressTab();
      return;
    }
    this.selectPartType(type);
    this.#guidePoint(`nodePartType${type}.click`);
  }

  onClickShopItem(shopId: number): void {
    if (!this.bEnabledPartClick) return;
    this.selectShopItem(shopId);
    this.#guidePoint(`nodePart${shopId}.click`);
  }

  selectPartType(type: CPartType, bImmediately = false): void {
    // Must be compared before the new type is stored. A second tap on the open tab only makes it
    // pulse: the list, its scroll position and the chosen good stay.
    const bChanged = type !== this.selectedPartType;
    this.selectedPartType = type;
    this.refreshPartTypeStatus();
    if (!bChanged) return;
    const bDiscount = type === CPartType.DISCOUNT;
    this.nodeDiscount.active = bDiscount;
    this.nodeNormal.active = !bDiscount;
    // `#fillGrid` reads the selected tab when it runs, not when it is put off, so after two quick
    // changes both calls fill the later tab.
    Timer.callLater(FILL_DELAY, () => this.#fillGrid(bImmediately), this);
  }

  refreshPartTypeStatus(): void {
    this.#pressTab();
    const tab = this.#tabs.get(this.selectedPartType as CPartType)?.node;
    // A pulse that is still running would change the scale together with the new one. The new one
    // ends at scale 1 wherever the old one stopped.
    tab?.stopAllActions();
    tab?.runAction(sequence(scaleTo(PULSE.time, PULSE.scale), scaleTo(PULSE.time, 1)));
  }

  #pressTab(): void {
    // Sets every tab from `selectedPartType`, which also takes back a press that the touch itself
    // has made.
    for (const [type, tab] of this.#tabs) tab.setPressStatus(type === this.selectedPartType);
  }

  selectShopItem(shopId: number, bImmediately = false): void {
    // Choosing the same good again does nothing. Whoever needs a full refresh must set
    // `selectedShopId` to 0 first, as `onMsgItemBuySuccessed` does.
    if (shopId === this.selectedShopId) return;
    this.selectedShopId = shopId;
    this.#grid.refreshActiveCells();
    this.fillShopItem(bImmediately);
  }

  fillShopItem(bImmediately = false): void {
    this.#preview.show(goodOf(this.selectedShopId) ?? null, bImmediately);
  }

  // ---- the goods of a tab ----

  get #grid(): ReuseList<number> {
    // Follows the selected tab, so `selectedPartType` must be set before the grid is filled or
    // scrolled.
    return this.selectedPartType === CPartType.DISCOUNT ? this.reuseListDiscount : this.reuseListNormal;
  }

  #listShopIds(): number[] {
    const type = this.selectedPartType;
    // Discounts keep the order in which the shop gives them, and `disableSpecialType` doesn't
    // apply to them.
    if (type === CPartType.DISCOUNT)
      return mgrShop.getCanbuyShopItemListByCategory([type]).map(({ id }) => id);
    const goods = mgrShop
      .getCanbuyShopItemListByCategory(categoriesOf(type))
      .filter(({ specialPartType }) => !(this.context.disableSpecialType && specialPartType))
      .map(({ id, order }) => ({ id, order, level: mgrCfg.get('cosmetic_part_db', id, 'level') }));
    // `order` is compared first, and `level` decides between goods of equal `order`.
    return Tools.sortArrayByField(goods, ['-order', 'level']).map(({ id }) => id);
  }

  #list(shopIds: number[]): void {
    this.#grid.setDatas(shopIds);
    // The rail is there only for a single, non-empty row. With three columns, one to three goods
    // would show it, none or four would hide it.
    this.nodeRail.active = shopIds.length > 0 && shopIds.length <= CELL.columns;
  }

  #fillGrid(bImmediately: boolean): void {
    const shopIds = this.#listShopIds();
    // With goods `[20, 30, 40]` and a focus on 40 the place is 2. A good that isn't listed gives
    // -1, which becomes 0, the head of the list. The focus is kept in the context, so coming back
    // to its tab chooses that good again.
    const place = Math.max(0, shopIds.indexOf(this.context.focusShopId ?? 0));
    // Set directly and not through `selectShopItem`, since the grid still holds the goods of the
    // previous tab. An empty tab gives 0.
    this.selectedShopId = shopIds[place] ?? 0;
    this.#list(shopIds);
    if (place) this.#grid.jumpToIndex(place);
    else this.#grid.jumpToHead();
    this.fillShopItem(bImmediately);
  }

  // ---- buying ----

  onTouchButtonBuy(event: TouchLike): void {
    if (!event.isClick()) return;
    this.#guidePoint('buttonBuy.click');
    this.onClickBuyShopItem(this.selectedShopId);
  }

  onClickBuyShopItem(shopId: number): void {
    // Must be noted before the request: once the good is bought and the list made anew, its place
    // can't be looked up any more.
    this._lastBuyIndex = Math.max(0, this.#grid.getDatas().indexOf(shopId));
    const reason = this.selectedPartType === CPartType.DISCOUNT ? '商店特惠' : '商店普通';
    mgrShop.requestBuy(shopId, 1, reason);
    this.#guidePoint(`buyButton${shopId}.click`);
  }

  /** The good has left the list, and the one that took its place is chosen. */
  onMsgItemBuySuccessed(): void {
    // No tab is open yet, so there is no list to renew; `#fillGrid` will make it.
    if (!this.selectedPartType) return;
    // Without this, a good that is still on sale at the same place would be taken for already
    // chosen, and the preview emptied on the next line would stay empty.
    this.selectedShopId = 0;
    this.fillShopItem(true);
    const shopIds = this.#listShopIds();
    this.#list(shopIds);
    if (!shopIds.length) return;
    // If the last of five goods was bought, the remembered place is 4, but only four are left, so
    // 3 is chosen.
    const place = Math.min(this._lastBuyIndex, shopIds.length - 1);
    this.selectShopItem(shopIds[place]!);
    this.#grid.scrollToIndex(place);
  }

  /** The player may be about to buy what she looks at: as long as that is sold, it stays chosen. */
  #onNewDay(): void {
    // Looks the good up in the new list, as its place may have changed overnight. If it is gone,
    // the first good is chosen.
    this._lastBuyIndex = Math.max(0, this.#listShopIds().indexOf(this.selectedShopId));
    this.onMsgItemBuySuccessed();
  }

  override onTouchButtonClose(event: TouchLike): void {
    if (!event.isClick()) return;
    this.#guidePoint('buttonClose.click');
    this.closeDialog();
  }

  onTimerLoop(): void {
    this.labelDiscountTime.string = Tools.formatTime(mgrShop.getDiscountRemainTime(), '%h:%M:%S');
    const bFree = !mgrGuide.isGuiding();
    // Checked once a second, so scrolling may come back up to a second after the tutorial ends.
    for (const grid of [this.reuseListNormal, this.reuseListDiscount]) grid.setTouchScrollEnabled(bFree);
  }

  #guidePoint(id: string, more: object = {}): void {
    // Gives ids such as `vShopDialog.buttonBuy.click`. The tutorial goes by these strings, so
    // renaming one here breaks the step that waits for it.
    this.sendMsg('MSG_GUIDE_POINT', { id: `vShopDialog.${id}`, ...more });
  }
}
