import {
  call,
  delay,
  ease,
  fadeIn,
  fadeOut,
  repeatForever,
  rotateBy,
  scaleTo,
  sequence,
} from '#engine/action';
import type { Node } from '#engine/scene/Node';
import { Const } from '#game/Const';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { VideoOffer } from '#game/manager/ad/VideoOffer';
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { type ItemId, mgrPlayer } from '#game/manager/core/mgrPlayer';

import { mgrSound, type SoundId } from '#game/manager/core/mgrSound';
import { mgrTip } from '#game/manager/core/mgrTip';
import { VIDEO_GOT_COIN_DIALOG_MORE_COIN, videoGold } from '#game/manager/core/player/bonuses';
import { Borrowed } from '#game/view/node/core/Borrowed';
import type { ScleableButton } from '#zuframework/component/ScleableButton';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';

const GOT_TITLE = '47_gongxihuode';
const BURSTS = ['result_bao1', 'result_bao2'];
/** By then the card has sprung up. */
const BURST_DELAY = 0.16;
const RAYS_TURN = 40;
/** The festive night outlasts half of the card's way out: by then the night of the next reward has come over it. */
const NIGHT = { time: 0.12, stays: 0.1, away: 0.1 };
/** Between the dialog's shadow and its card. */
const NIGHT_ORDER = -0.5;
const POP_TIME = 0.35;
const FIRST_POP = 0.24;
const NEXT_POP = 0.1;
/** Where the video button stands when a "give up" button is beside it. */
const GIVE_UP_STYLE_X = 90;

/** Grows from nothing to its present size. */
export const popIn = (node: Node, wait: number, time = POP_TIME): void => {
  const { scale } = node;
  node.scale = 0;
  node.runAction(sequence(delay(wait), scaleTo(time, scale).easing(ease.backOut())));
};

export interface GotContext extends Context {
  itemId: ItemId;
  amount: number;
  /** Only says what the item is: nothing has been received. */
  bDetail?: boolean;
  bDisableSound?: boolean;
  bDisableOpenEffect?: boolean;
  shadowOpacity?: number;
  /** Gold that is offered for a video in addition. */
  externalAdGotAmount?: number;
}

/** Shows what the player has just received, or, with `bDetail`, what an item is. */
export abstract class GotDialogBase extends withPrefab(
  DialogBase,
  ['dialog/vGotCoinDialog', 'dialog/vGotItemDialog'],
  {
    CC_buttonClose2: 'onTouchButtonClose',
    CC_buttonCloseExternal: 'onTouchButtonClose',
    CC_buttonAdClose: 'onTouchButtonClose',
  },
) {
  declare context: GotContext;
  protected readonly borrowed = new Borrowed();
  readonly #more = this.addComponent(VideoOffer, (video) => {
    video.adEventId = VIDEO_GOT_COIN_DIALOG_MORE_COIN;
    video.pay = () => this.#payMore();
    video.onPaid = () => this.closeDialog(true);
  });

  // ---- what the two kinds of items differ in ----

  /** Fills in what only this kind of item has. False: there is nothing to show. */
  protected abstract fill(item: Row<'item_template_db'> | undefined): boolean;
  protected abstract getSound(): SoundId;
  protected abstract getBurstScale(): number;
  /** Pop in one by one after the card, the buttons last. null is a pause in which something else moves. */
  protected abstract getFollowers(): (Node | null)[];
  /** Hidden while more gold is offered. */
  protected abstract getPlainButtons(): ScleableButton[];
  protected canOfferMore(): boolean {
    return true;
  }

  // ---- what others ask ----

  /** As long as a video is awaited, the dialog must not make way for the next reward. */
  isWaitingForVideo(): boolean {
    return mgrAd.isAwaitingVideo();
  }

  override getShadowOpacity(): number {
    return this.context.shadowOpacity ?? super.getShadowOpacity();
  }

  override openDialog(bImmediately = false): void {
    // above the tutorial's own view
    if (mgrGuide.isGuiding()) this.context.globalDialogzIndex = Const.GLOBAL_ORDER_GOT_ITEM;
    super.openDialog(bImmediately);
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    this.nodeContent.opacity = 255;
    this.nodeMask.active = false;
    this.nodeGotTitle.active = this.nodeRays.active = !this.context.bDetail;
    if (!this.#fillItem()) {
      this.closeDialog(true);
      return;
    }
    this.#offerMore();
    mgrTip.addJumpOtherGameBannerItem(this.nodeResource!);
    if (!this.context.bDisableSound) mgrSound.play(this.getSound());
    if (!this.context.bDisableOpenEffect) this.#celebrate();
  }

  override onCloseDialogStart(): void {
    super.onCloseDialogStart();
    this.nodeNight?.stopAllActions();
    this.nodeNight?.runAction(sequence(delay(NIGHT.stays), fadeOut(NIGHT.away)));
  }

  override onDestroy(): void {
    this.borrowed.giveAllBack();
    super.onDestroy();
  }

  // ---- more gold for a video ----

  onTouchButtonExternalGotAd(event: TouchLike): void {
    if (event.isClick()) this.#more.ask({ amount: this.context.externalAdGotAmount || 0 });
  }

  #payMore(): void {
    const gold = videoGold();
    mgrPlayer.addItemAmount(Const.ITEM_ID_GOLD, gold, '10分钟基础货币');
    mgrTip.insertGotItemTip(Const.ITEM_ID_GOLD, gold, null, { bDisableInt: true });
  }

  #offerMore(): void {
    const { bDetail, externalAdGotAmount = 0 } = this.context;
    const bOffer = externalAdGotAmount > 0 && !bDetail && this.canOfferMore();
    this.nodeExternalGot.active = bOffer;
    this.#more.look = {
      mark: this.nodeExBtnAdFlag,
      button: this.buttonExternalGotAd.node,
      close: this.buttonCloseExternal.node,
      giveUp: this.buttonAdClose.node,
      besideX: GIVE_UP_STYLE_X,
    };
    this.#more.dress(bOffer);
    if (!bOffer) return;
    for (const button of this.getPlainButtons()) button.node.active = false;
    this.labelButtonExternalGotAmount.string = mgrPlayer.getFineAmountStr(externalAdGotAmount);
  }

  #fillItem(): boolean {
    const { itemId, amount } = this.context;
    const item = mgrCfg.get('item_template_db', itemId);
    if (item?.icon) this.spriteIcon.loadSpriteFrameAndKeepSize(item.icon);
    this.spriteSlot.loadSpriteFrame(`2d/ui/slot-${item?.level || 5}`);
    this.labelAmount.string = amount > 1 ? mgrPlayer.getFineAmountStr(amount) : '';
    this.labelName.string = item?.name ?? '';
    this.labelDesc.string = item?.desc ?? '';
    return this.fill(item);
  }

  /** Rays, a burst, the card, then the rest one after another. */
  #celebrate(): void {
    this.borrowed.take('animNode', GOT_TITLE, this.nodeGotTitle)?.play();
    this.nodeRays.runAction(repeatForever(rotateBy(RAYS_TURN, -360)));
    popIn(this.nodePartContent, 0.08);
    const followers = this.getFollowers().filter((node) => !node || node.active);
    for (const [i, node] of followers.entries()) if (node) popIn(node, FIRST_POP + i * NEXT_POP);
    const layer = this.nodeRoot;
    if (!layer) return;
    // neither grows nor shrinks with the card
    layer.addChild(this.nodeNight, NIGHT_ORDER);
    this.nodeNight.runAction(fadeIn(NIGHT.time));
    const { x, y } = layer.toLocal(this.nodePartContent.toWorld({ x: 0, y: 0 }));
    const scale = this.getBurstScale();
    const burst = () => {
      for (const id of BURSTS) mgrTip.playParticleIn(layer, id, { x, y, scale });
    };
    layer.runAction(sequence(delay(BURST_DELAY), call(burst)));
  }
}
