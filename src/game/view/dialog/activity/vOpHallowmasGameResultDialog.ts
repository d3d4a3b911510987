/*
 * Shows what a won game brings, box by box. The prizes for the hearts are booked on loading, so
 * the taps and animations merely reveal them. While hearts are left the player chooses the boxes;
 * after that the remaining ones open one after another, each reveal starting the next. When all
 * are open, the dialog either closes or offers a video for the prizes that no heart has paid for.
 */
import { call, fadeIn, moveTo, parallel, sequence } from '#engine/action';
import { unchecked } from '#engine/unchecked';
import { GIFT_BOXES, type GiftBox, GiftBoxes } from '#game/manager/activity/GiftBoxes';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { VideoOffer } from '#game/manager/ad/VideoOffer';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { giveItems, grantItems } from '#game/manager/core/player/grantItems';
import { Winnings } from '#game/manager/core/player/Winnings';
import { Borrowed } from '#game/view/node/core/Borrowed';
import { Timer } from '#zuframework/utils/Timer';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import type { Spine } from '#zuframework/view/node/Spine';
import { withPrefab } from '#zuframework/view/withPrefab';

declare global {
  interface Messages {
    MSG_DAILY_GAME_RESULT_FINISHED: void;
  }
}

const ALL_BOXES = 'video_free_open_hallowmas_box';
/** Statistics: a box opens by itself or by a tap (0), or a video pays for the rest (1). */
const EVENT_OPENED = 8004;
const SOUND_OPEN = 2054;
const SPINE = { scale: 2, y: -80 };
const REVEAL = 0.3;
const NEXT_BOX = 0.2;
const LAST_LOOK = 1.5;

interface ResultContext extends Context {
  remainHeart?: number;
}

/** Three gift boxes after a game. Each heart that is left opens one, a video pays for the others. */
export class vOpHallowmasGameResultDialog extends withPrefab(
  DialogBase,
  'dialog/vOpHallowmasGameResultDialog',
  { CC_buttonAdClose: 'onTouchButtonClose' },
) {
  declare context: ResultContext;
  boxes!: GiftBoxes;
  /**
   * Holds the spines taken for the boxes. They are on loan and go back in onDestroy.
   */
  readonly #borrowed = new Borrowed();
  readonly spineRef = new Map<GiftBox, Spine>();
  /** False while a box opens. */
  bCanClick = true;
  /** There is a video for the boxes that no heart has paid for. */
  #bOffered = false;

  /**
   * Prizes are won in onLoad, shown one at a time as free boxes open, and the rest are shown when
   * the dialog closes.
   */
  readonly #prizes = this.addComponent(Winnings);
  readonly #video = this.addComponent(VideoOffer, (video) => {
    video.adEventId = ALL_BOXES;
    // Paying and closing are separate steps: pay grants the prizes, onPaid then closes the dialog.
    video.pay = () => this.#payAll();
    video.onPaid = () => this.closeDialog(true);
  });

  /** What the hearts pay for is the player's from the start. Opening a box only shows it. */
  override onLoad(): void {
    super.onLoad();
    this.boxes = new GiftBoxes(this.context.remainHeart ?? 0);
    for (const reward of this.boxes.heartRewards)
      this.#prizes.win(() => giveItems([reward], '万圣节小游戏结算'));
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    this.registerListeners({ MSG_DAILY_GAME_RESULT_FINISHED: () => this.closeDialog() });
    // Asked once on loading; #finish later goes by this answer and doesn't ask again.
    this.#bOffered = mgrAd.preCheckCanTriggerAdEvent(ALL_BOXES);
    // Hidden until #finish, so the player has no button to leave with while boxes are still
    // closed.
    for (const button of [this.buttonReceiveAd, this.buttonClose, this.buttonAdClose])
      button.node.active = false;
    for (const box of GIFT_BOXES) this.#dressBox(box);
  }

  override onCloseDialogStart(): void {
    super.onCloseDialogStart();
    // Closing before every free box was opened still shows the prizes that belong to the player.
    this.#prizes.showAll();
  }

  override onDestroy(): void {
    super.onDestroy();
    this.#borrowed.giveAllBack();
    mgrStatics.tryEndStatisHallowmasSysTime();
  }

  #dressBox(box: GiftBox): void {
    const button = this[`buttonBox${box}`];
    button.registerOnTouchCallback((event) => event.isClick() && this.#onTouchBox(box));
    const spine = this.#borrowed.take('spine', `ui_hechenglihe${box}`, button.node, -1);
    // A box without its spine can still be opened, because its touch callback is already
    // registered.
    if (!spine) return;
    spine.scale = SPINE.scale;
    spine.setPosition(0, SPINE.y);
    spine.play('mov_1');
    this.spineRef.set(box, spine);
  }

  #onTouchBox(box: GiftBox): void {
    // One box at a time: taps are dropped during a reveal, while closing, and on a box that is
    // already open.
    if (!this.bCanClick || this.bClosing || this.boxes.boxDatas.has(box)) return;
    this.bCanClick = false;
    // the last one has no guide point
    if (box < GIFT_BOXES.length)
      this.sendMsg('MSG_GUIDE_POINT', { id: unchecked(`vDailyGamesResultDialog.buttonBox${box}.click`) });
    this.#open(box);
  }

  #open(box: GiftBox): void {
    mgrStatics.statisCommonEvent(EVENT_OPENED, [0]);
    // bFree tells whether a heart pays for this box. If not, the reward is on view but not yet the
    // player's.
    const { reward, bFree } = this.boxes.open(box);
    this.spineRef.get(box)?.play('mov_2', false);
    mgrSound.play(SOUND_OPEN);
    this[`nodeOwendFlag${box}`].active = bFree;
    const icon = mgrCfg.get('item_template_db', reward.itemId, 'icon');
    this[`spriteIcon${box}`].loadSpriteFrameAndKeepSize(icon);
    const node = this[`nodeReward${box}`];
    const end = () => {
      mgrTip.playParticleIn(node, 'click_xingxing1');
      // Waits for the reveal to end, so the prize isn't announced before its icon can be seen.
      // Boxes for the video have nothing booked in #prizes and are left out.
      if (bFree) this.#prizes.showNext();
      this.#endReveal();
    };
    node.runAction(sequence(parallel(fadeIn(REVEAL), moveTo(REVEAL, { x: 0, y: 50 })), call(end)));
  }

  #endReveal(): void {
    this.boxes.endReveal();
    this.bCanClick = true;
    // With two hearts, the first reveal leaves one box to choose and waits for a tap. The second
    // leaves none, so 0.2 seconds later the third box opens by itself, and its reveal leads on to
    // #finish.
    if (this.boxes.canOpenCount <= 0) Timer.callLater(NEXT_BOX, () => this.#openNext(), this);
  }

  /** Boxes that no heart pays for open by themselves; the player may have tapped the last one already. */
  #openNext(): void {
    const box = this.boxes.firstClosed;
    if (box) this.#open(box);
    else if (this.boxes.isFinished) this.#finish();
  }

  #finish(): void {
    // Hearts have paid for all boxes, so there is nothing to sell; the player gets 1.5 seconds to
    // look before the dialog closes.
    if (!this.boxes.adRewards.length) {
      Timer.callLater(LAST_LOOK, () => this.closeDialog(), this);
      return;
    }
    if (!this.#bOffered) {
      this.closeDialog(true);
      return;
    }
    this.buttonReceiveAd.node.active = true;
    this.#video.look = {
      mark: this.spriteAdFlag.node,
      button: this.buttonReceiveAd.node,
      close: this.buttonClose.node,
      giveUp: this.buttonAdClose.node,
      besideX: 90,
    };
    this.buttonClose.node.active = true;
    // Comes after look is set, since it dresses the buttons named there.
    this.#video.dress();
  }

  onTouchButtonReceiveAd(event: TouchLike): void {
    if (event.isClick() && !this.bClosing) this.#video.ask();
  }

  #payAll(): void {
    mgrStatics.statisCommonEvent(EVENT_OPENED, [1]);
    // These prizes are granted here and not through #prizes, because they become the player's just
    // when the video pays.
    grantItems(this.boxes.adRewards, '万圣节小游戏广告结算');
  }
}
