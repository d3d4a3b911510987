import {
  call,
  delay,
  ease,
  fadeOut,
  fadeTo,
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
import { mgrPool } from '#game/manager/core/mgrPool';
import { mgrSound, type SoundId } from '#game/manager/core/mgrSound';
import { mgrTip } from '#game/manager/core/mgrTip';
import { VIDEO_GOT_COIN_DIALOG_MORE_COIN, videoGold } from '#game/manager/core/player/bonuses';
import type { ScleableButton } from '#zuframework/component/ScleableButton';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';

const GOT_TITLE = '47_gongxihuode';
const BURSTS = ['result_bao1', 'result_bao2'];
/** The card has sprung up. */
const BURST_DELAY = 0.16;
const RAYS_TURN = 40;
/** A soft violet covers the room as soon as the dialog does. */
const SHADE = { wait: 0.2, time: 0.25, overScreen: 190, overDialog: 225, away: 0.08 };
const POP_TIME = 0.35;
const FIRST_POP = 0.24;
const NEXT_POP = 0.1;
/** Where the video button makes room for the one that gives up. */
const GIVE_UP_STYLE_X = 90;

/** Grows from nothing to the size that it has. */
export const popIn = (node: Node, wait: number, time = POP_TIME): void => {
  const { scale } = node;
  node.scale = 0;
  node.runAction(sequence(delay(wait), scaleTo(time, scale).easing(ease.backOut())));
};

export interface GotContext extends Context {
  itemId: ItemId;
  amount: number;
  /** What an item is, not that it has just come. */
  bDetail?: boolean;
  bDisableSound?: boolean;
  bDisableOpenEffect?: boolean;
  shadowOpacity?: number;
  /** Gold for a video. */
  externalAdGotAmount?: number;
}

/** What the player has just received, or, with `bDetail`, what an item is. */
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
  #pooled: Node[] = [];
  readonly #more = this.addComponent(VideoOffer, (video) => {
    video.adEventId = VIDEO_GOT_COIN_DIALOG_MORE_COIN;
    video.pay = () => this.#payMore();
    video.onPaid = () => this.closeDialog(true);
  });

  // ---- what the two kinds of items differ in ----

  /** false: there is nothing to show. */
  protected abstract fill(item: Row<'item_template_db'> | undefined): boolean;
  protected abstract getSound(): SoundId;
  protected abstract getBurstScale(): number;
  /** What comes after the card, one after the other, the buttons last; null leaves time for what moves by itself. */
  protected abstract getFollowers(): (Node | null)[];
  /** The buttons that the offer of more gold takes the place of. */
  protected abstract getPlainButtons(): ScleableButton[];
  protected canOfferMore(): boolean {
    return true;
  }

  // ---- what others ask ----

  getItemId(): ItemId {
    return this.context.itemId;
  }

  getIconUIData(): { worldPos: { x: number; y: number }; scale: number } | undefined {
    if (!this.isResourceLoaded()) return undefined;
    const { node } = this.spriteIcon;
    return { worldPos: node.toWorld({ x: 0, y: 0 }), scale: node.scale };
  }

  /** It must not make room for another reward now. */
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
    this.nodeShade?.stopAllActions();
    this.nodeShade?.runAction(fadeOut(SHADE.away));
  }

  override onDestroy(): void {
    for (const node of this.#pooled) {
      node.removeFromParent();
      mgrPool.put(node);
    }
    super.onDestroy();
  }

  /** Goes back to its pool with the dialog. */
  protected playPooled(id: string, parent: Node): void {
    const effect = mgrPool.get('animNode', id);
    if (!effect) return;
    this.#pooled.push(effect);
    parent.addChild(effect);
    effect.play();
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
    this.labelButtonExternalGotAmount.string = mgrPlayer.getItemAmountStr(externalAdGotAmount);
  }

  #fillItem(): boolean {
    const { itemId, amount } = this.context;
    const item = mgrCfg.get('item_template_db', itemId);
    if (item?.icon) this.spriteIcon.loadSpriteFrameAndKeepSize(item.icon);
    this.spriteSlot.loadSpriteFrame(`2d/ui/slot-${item?.level || 5}`);
    this.labelAmount.string = amount > 1 ? mgrPlayer.getItemAmountStr(amount) : '';
    this.labelName.string = item?.name ?? '';
    this.labelDesc.string = item?.desc ?? '';
    return this.fill(item);
  }

  /** Rays, a burst, the card, then the rest one after another. */
  #celebrate(): void {
    this.playPooled(GOT_TITLE, this.nodeGotTitle);
    this.nodeRays.runAction(repeatForever(rotateBy(RAYS_TURN, -360)));
    // a screen, this card: whatever else is open must not shine through its text
    const shade = DialogBase.GLOBAL_DIALOG_COUNT > 2 ? SHADE.overDialog : SHADE.overScreen;
    this.nodeShade.runAction(sequence(delay(SHADE.wait), fadeTo(SHADE.time, shade)));
    popIn(this.nodePartContent, 0.08);
    const followers = this.getFollowers().filter((node) => !node || node.active);
    for (const [i, node] of followers.entries()) if (node) popIn(node, FIRST_POP + i * NEXT_POP);
    const layer = this.nodeRoot;
    if (!layer) return;
    const { x, y } = layer.toLocal(this.nodePartContent.toWorld({ x: 0, y: 0 }));
    const scale = this.getBurstScale();
    const burst = () => {
      for (const id of BURSTS) mgrTip.playParticleOnce(id, x, y, scale, scale, 0, layer);
    };
    layer.runAction(sequence(delay(BURST_DELAY), call(burst)));
  }
}
