import type { AdEventId } from '#content';
import { Layout } from '#engine/ui/Layout';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { VideoOffer } from '#game/manager/ad/VideoOffer';
import { type ItemId, mgrPlayer } from '#game/manager/core/mgrPlayer';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';

/** Only one of the three callbacks runs, and only once. */
export interface MergePromptContext extends Context {
  adEventId?: AdEventId;
  /** Whether the video is offered. Without this chance decides. */
  bVideo?: boolean;
  /** The currency of the price. */
  itemId?: ItemId;
  amount: number;
  /** The player pays the price. */
  fOnClickRefused?: () => void;
  fOnClickVideo?: () => void;
  fOnClickClose?: () => void;
}

/** Where the price stands when a "give up" button takes the place of the close button. */
const GIVE_UP_PRICE = { x: 0, y: 70 };

/** Offers something for the merge board, for gold or a video. The board itself takes the gold and shows the video. */
export abstract class MergePromptBase extends withPrefab(
  DialogBase,
  ['dialog/vPromptBuyMergeLevelDialog', 'dialog/vPromptUnlockMergeSoilDialog'],
  {
    CC_button1: 'onTouchButtonPay',
    CC_button2: 'onTouchButtonVideo',
    CC_buttonAdClose: 'onTouchButtonClose',
  },
) {
  declare context: MergePromptContext;

  readonly #video = this.addComponent(VideoOffer, (video) => {
    video.adEventId = this.context.adEventId ?? '';
  });

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const { adEventId = '', itemId, amount } = this.context;
    const { bVideo = mgrAd.isAdEventHasChanceTrigger(adEventId) } = this.context;
    this.button2.node.active = bVideo;
    if (bVideo) this.#video.report();
    this.labelReward1.string = mgrPlayer.getFineAmountStr(amount);
    // not `…AndKeepSize`: the row is laid out by sizes, not by scales
    if (itemId) this.spriteItemIcon1.loadSpriteFrame(mgrPlayer.getIcon(itemId));
    const giveUp = this.buttonAdClose.node;
    this.#video.look = { mark: this.nodeAdButtonFlag, close: this.buttonClose.node, giveUp };
    this.#video.dress(bVideo);
    if (!giveUp.active) return;
    this.nodeLayoutButtons.getComponent(Layout)!.enabled = false;
    this.button1.node.setPosition(GIVE_UP_PRICE.x, GIVE_UP_PRICE.y);
  }

  onTouchButtonPay(event: TouchLike): void {
    if (event.isClick()) this.#answer(this.context.fOnClickRefused);
  }

  onTouchButtonVideo(event: TouchLike): void {
    if (event.isClick()) this.#answer(this.context.fOnClickVideo);
  }

  override onTouchButtonClose(event: TouchLike): void {
    if (event.isClick()) this.#answer(this.context.fOnClickClose);
  }

  #answer(callback?: () => void): void {
    if (this.bClosing) return;
    callback?.();
    this.closeDialog();
  }
}
