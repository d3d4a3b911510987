import { call, delay, sequence } from '#engine/action';
import { Const } from '#game/Const';
import { VideoOffer } from '#game/manager/ad/VideoOffer';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrTip } from '#game/manager/core/mgrTip';
import { type GrantedItem, giveItems, showGrantedItems } from '#game/manager/core/player/grantItems';
import { Borrowed } from '#game/view/node/core/Borrowed';
import type { TouchLike } from '#zuframework/utils/Tools';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import { popIn } from '../core/GotDialogBase';
import type { BonusContext } from './vSmallGameResultOpenBoxDialog';

const SOUND = 104;
const TITLE = '47_gongxihuode';
const BURSTS = ['result_bao1', 'result_bao2'];
/** Seconds until the card has popped up. */
const BURST_DELAY = 0.16;
const BESIDE_GIVE_UP_X = 90;

/**
 * The sum of what has fallen out of the monster. The player has that already and now gets the same once more, or for a video
 * twice more.
 */
export class vGotCoinSgameOpenBoxResultDialog extends withPrefab(
  DialogBase,
  'dialog/vGotCoinSgameOpenBoxResultDialog',
  { CC_buttonAdClose: 'onTouchButtonClose', CC_buttonClose2: 'onTouchButtonClose' },
) {
  declare context: BonusContext;
  readonly AD_SMALL_GAME_OPEN_BOX_RESULT = 'video_small_game_open_box_result';

  readonly #video = this.addComponent(VideoOffer, (video) => {
    video.adEventId = this.AD_SMALL_GAME_OPEN_BOX_RESULT;
    video.pay = () => this.doReceive(true) && this.#show();
  });
  /** There is a video to watch. Without one, the sum is the player's as soon as the dialog opens. */
  #bVideo = false;
  #given: readonly GrantedItem[] = [];
  #bShown = false;
  readonly #borrowed = new Borrowed();

  override openDialog(bImmediately = false): void {
    // above the tutorial's own view
    if (mgrGuide.isGuiding()) this.context.globalDialogzIndex = Const.GLOBAL_ORDER_GOT_ITEM;
    super.openDialog(bImmediately);
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    this.#offerVideo();
    if (!this.#bVideo) this.doReceive(false);
    this.#fill();
    mgrTip.addJumpOtherGameBannerItem(this.nodeResource!);
    mgrSound.play(SOUND);
    this.#celebrate();
    this.nodeMask.active = false;
  }

  override onDestroy(): void {
    this.#borrowed.giveAllBack();
    super.onDestroy();
  }

  #offerVideo(): void {
    const giveUp = this.buttonAdClose.node;
    this.#video.look = {
      mark: this.nodeAdButtonFlag,
      button: this.buttonVideo.node,
      close: this.buttonClose2.node,
      giveUp,
      besideX: BESIDE_GIVE_UP_X,
    };
    this.#bVideo = this.#video.show();
    if (this.#bVideo) this.#video.report();
    // there is no video mark beside the text, so that stands in the middle
    else this.labelButtonVideo.node.x = 0;
    const double = giveUp.active ? '双倍领取' : '双倍';
    this.labelButtonVideo.string = this.#bVideo ? double : '领取';
  }

  #fill(): void {
    const { itemId, amount } = this.context;
    const item = mgrCfg.get('item_template_db', itemId);
    if (!item) return;
    this.spriteIcon.loadSpriteFrameAndKeepSize(item.icon);
    this.labelAmount.string = amount > 1 ? mgrPlayer.getFineAmountStr(amount) : '';
    this.labelDesc.string = item.desc ?? '';
  }

  #celebrate(): void {
    this.#borrowed.take('animNode', TITLE, this.nodeGotTitle)?.play();
    popIn(this.nodePartContent, 0);
    const layer = this.nodeRoot!;
    const burst = () => {
      const { x, y } = layer.toLocal(this.nodePartContent.toWorld());
      for (const id of BURSTS) mgrTip.playParticleIn(layer, id, { x, y });
    };
    layer.runAction(sequence(delay(BURST_DELAY), call(burst)));
  }

  onTouchButtonVideo(event: TouchLike): void {
    if (!event.isClick()) return;
    if (this.#bVideo) this.#video.ask();
    else this.#show();
  }

  /** With a video at hand, closing gives the sum up. */
  override onTouchButtonClose(event: TouchLike): void {
    if (this.#bVideo) super.onTouchButtonClose(event);
    else if (event.isClick()) this.#show();
  }

  /** false: she has it already. */
  doReceive(bDouble: boolean): boolean {
    if (this.#given.length) return false;
    const { itemId, amount } = this.context;
    this.#given = giveItems([{ itemId, amount: amount * (bDouble ? 2 : 1) }], '');
    return true;
  }

  #show(): void {
    if (this.#bShown) return;
    this.#bShown = true;
    showGrantedItems(this.#given, { bOfferVideo: !this.#bVideo, onEnd: () => this.closeDialog(true) });
  }
}
