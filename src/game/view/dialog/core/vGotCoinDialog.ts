/*
 * Shows a reward that is not clothing, its details, or an offer to get it for a video. The context
 * decides which: fill sets the buttons and the amount from it, and the small overrides hand the
 * base class the sound, the scale and the nodes for this prefab. Closing by button, by timer or
 * after asking for the video passes through closeDialog, which sends the icons to the title bar
 * before the base class closes. Whether there is anything to send is read from the state that fill
 * left on the video button.
 */
import type { AdEventId } from '#content';
import { call, delay, sequence } from '#engine/action';
import type { Node } from '#engine/scene/Node';
import { Const } from '#game/Const';
import { VideoOffer } from '#game/manager/ad/VideoOffer';
import type { Row } from '#game/manager/core/mgrCfg';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import type { ScleableButton } from '#zuframework/component/ScleableButton';
import type { TouchLike } from '#zuframework/utils/Tools';
import { withPrefab } from '#zuframework/view/withPrefab';
import { type GotContext, GotDialogBase } from './GotDialogBase';

const SOUND = 104;
const AMOUNT_OF_ONE_ICON = 1000;
/**
 * Used when several icons fly; a single one starts at full size.
 */
const SMALL_ICON = 0.4;

interface GotCoinContext extends GotContext {
  /** The reward is offered for this video, and not received yet. */
  videoedCanGotEventId?: AdEventId;
  /** Seconds after which it closes by itself. */
  autoCloseDialogDelayTime?: number;
}

/** Currencies, tickets, boxes: everything but clothes. On closing, its icons fly to the title bar. */
export class vGotCoinDialog extends withPrefab(GotDialogBase, 'dialog/vGotCoinDialog') {
  declare context: GotCoinContext;
  readonly #video = this.addComponent(VideoOffer, (video) => {
    // whoever has opened this dialog is told by a message, and pays
    video.pay = () => {};
  });

  /**
   * An event id swaps the plain close button for the video button and its own close button. The
   * result is false when the item has no row in the table.
   */
  protected override fill(item: Row<'item_template_db'> | undefined): boolean {
    const { videoedCanGotEventId = '' } = this.context;
    const bVideo = !!videoedCanGotEventId;
    this.buttonVideo.node.active = this.buttonClose2.node.active = bVideo;
    this.buttonClose.node.active = !bVideo;
    this.#video.adEventId = videoedCanGotEventId;
    this.#video.look = { mark: this.nodeAdButtonFlag };
    this.#video.dress();
    // A missing or zero amount counts as 1. In the details the label is left alone.
    if (!this.context.bDetail) this.labelAmount.string = mgrPlayer.getFineAmountStr(this.context.amount || 1);
    return !!item;
  }

  protected override getSound(): number {
    return SOUND;
  }
  protected override getBurstScale(): number {
    return 1;
  }
  protected override getFollowers(): Node[] {
    return [
      this.nodeNameBase,
      this.nodeDescBase,
      this.nodeExternalGot,
      this.buttonClose2.node,
      this.buttonVideo.node,
      this.buttonClose.node,
    ];
  }
  protected override getPlainButtons(): ScleableButton[] {
    return [this.buttonClose, this.buttonClose2, this.buttonVideo];
  }

  override onOpenDialogCompleted(): void {
    super.onOpenDialogCompleted();
    const { autoCloseDialogDelayTime: time = 0 } = this.context;
    // Zero or no time leaves the dialog open until it is closed by hand.
    if (time > 0)
      this.nodeResource!.runAction(
        sequence(
          delay(time),
          call(() => this.closeDialog(true)),
        ),
      );
  }

  override closeDialog(bImmediately = false, bFadeFirst = false): void {
    // Must come before the base class closes, while the icon still has its place on the screen.
    // The check of bClosing keeps a second call from sending the icons twice, and before loading
    // there is no icon to start from.
    if (this.isResourceLoaded() && !this.bClosing) this.#flyHome();
    super.closeDialog(bImmediately, bFadeFirst);
  }

  onTouchButtonVideo(event: TouchLike): void {
    if (!event.isClick()) return;
    this.#video.ask();
    // The video button is still active here, so closing sends no icons for a reward that has not
    // been received.
    this.closeDialog();
  }

  #flyHome(): void {
    const { itemId, amount, bDetail } = this.context;
    if (bDetail || this.buttonVideo.node.active) return;
    // 999 gives 0 and becomes 1, and 2500 gives 2; the next line limits large amounts.
    const icons = Math.floor((amount || 1) / AMOUNT_OF_ONE_ICON) || 1;
    const flyCount = Math.min(icons, Const.MAX_FLY_GOT_COUNT);
    mgrEffect.tryFlyGotItem(itemId, amount || 1, this.spriteIcon.node.toWorld({ x: 0, y: 0 }), {
      bOffsetPos: true,
      startFlyOffScale: flyCount === 1 ? 1 : SMALL_ICON,
      flyCount,
      // The number in the title bar rolls only when the flight is over, so that it changes as the
      // icons arrive.
      completedCallback: () => this.sendMsg('MSG_ROLL_TITLE_BAR_ITEM_AMOUNT', { itemId, delayTime: 0 }),
    });
  }
}
