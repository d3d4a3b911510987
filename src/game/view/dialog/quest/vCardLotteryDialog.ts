/*
 * Runs a card game as a chain of phases, from three open cards through the shuffle and the pick to
 * an offer of a video. The rewards belong to the cards from the start, so the shuffle moves
 * holders about without changing what a card pays. Prizes are paid as soon as they are won, while
 * `Winnings` shows them later or when the dialog closes. Touches on the cards are blocked except
 * while the game waits for a pick.
 */
import { call, delay, jumpTo, repeat, sequence } from '#engine/action';
import type { Point } from '#engine/math';
import type { Node } from '#engine/scene/Node';
import { type AdEventPayload, mgrAd } from '#game/manager/ad/mgrAd';
import { VideoOffer } from '#game/manager/ad/VideoOffer';
import { mgrChannel } from '#game/manager/core/mgrChannel';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { Winnings } from '#game/manager/core/player/Winnings';
import { type CardReward, mgrCardLottery } from '#game/manager/quest/mgrCardLottery';
import { vCardLotteryItem } from '#game/view/node/quest/vCardLotteryItem';
import type { ScleableButton } from '#zuframework/component/ScleableButton';
import { Timer } from '#zuframework/utils/Timer';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import { FSMDialogBase } from '#zuframework/view/FSMDialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';

export const AD_VIDEO_CARD_LOTTERY_REWARD = 'video_card_lottery_reward';

/**
 * The names are part of the code: `onResourceLoaded` builds the method `onEnter` plus name for
 * each phase. A numeric enum also lists its numbers as keys, so the loop there keeps only entries
 * with a numeric value.
 */
enum Phase {
  Idle = 1,
  ShowReward,
  MoveCard,
  WaitLottery,
  NormalReward,
  WaitAd,
  AdReward,
  Finish,
}

const LEVEL_ID = '109000';
const SWAPS = { least: 5, most: 8 };
/**
 * One swap takes 0.17 s. A jump of 0.1 s starts after the first pause and normally lands 0.07 s
 * before the next one.
 */
const SWAP_PAUSE = { before: 0.15, after: 0.02 };
const JUMP = { time: 0.1, height: 50 };
const REVEAL_TIME = 1;
const SOUND_TURN = 2063;

/** Three cards are shown, turned over and shuffled. The player wins the one that she picks, and the others for a video. */
export class vCardLotteryDialog extends withPrefab(FSMDialogBase, 'dialog/vCardLotteryDialog', {
  CC_buttonCancel: 'onTouchButtonClose',
  CC_buttonClose: 'onTouchButtonTopClose',
}) {
  rewards: CardReward[] = [];
  cards: vCardLotteryItem[] = [];
  /** The card that was picked; -1 before. */
  normalRewardIndex = -1;

  /** One for each card. It moves, the card within it turns. */
  #holders: Node[] = [];
  /**
   * Read once while the cards lie still, and never changed. `#slots` points into it, so a jump has
   * an exact target.
   */
  #places: Point[] = [];
  /** For each card the index of the place where it lies by now. */
  #slots: number[] = [];

  readonly #prizes = this.addComponent(Winnings);
  /**
   * `pay` hands out the rewards, while the phase changes in `onPaid`.
   */
  readonly #video = this.addComponent(VideoOffer, (video) => {
    video.adEventId = AD_VIDEO_CARD_LOTTERY_REWARD;
    video.pay = () => this.#payOthers();
    video.onPaid = () => this.setNextState(Phase.AdReward);
  });

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.#video.look = { mark: this.spriteAdIcon.node };
    this.#holders = [this.nodeCard1, this.nodeCard2, this.nodeCard3];
    this.#places = this.#holders.map(({ x, y }) => ({ x, y }));
    this.#slots = [0, 1, 2];
    // Drawn before anything moves. The index of a reward is that of its card, not of the place
    // where the card lies later.
    this.rewards = mgrCardLottery.calcLotterRewards();
    this.cards = this.rewards.map((data, i) =>
      this.#holders[i]!.addChild(vCardLotteryItem.with({ data, fOnClick: () => this.pick(i) })),
    );
    // onEnterIdle, onEnterShowReward and so on
    for (const [name, phase] of Object.entries(Phase))
      if (typeof phase === 'number') this.registerState(phase, `onEnter${name}`);
    this.setNextState(Phase.Idle);
    this.registerListeners({ MSG_AD_EVENT_FAILD: this.onMsgAdEventFaild });
    mgrStatics.statisOnStageStart(LEVEL_ID, '进入主界面翻牌');
  }

  override onCloseDialogStart(): void {
    super.onCloseDialogStart();
    // A player may leave after the pick but before her card is shown. The prize is paid by then
    // and appears here.
    this.#prizes.showAll();
  }

  override onDestroy(): void {
    super.onDestroy();
    // Without cards the start was never reported, so no end is reported either.
    if (this.cards.length) mgrStatics.statisOnStageEnd(LEVEL_ID, true, '主界面翻牌结束');
  }

  #showButtons(...shown: ScleableButton[]): void {
    for (const button of [this.buttonStart, this.buttonVideo, this.buttonCancel])
      button.node.active = shown.includes(button);
  }

  /** All together, with one sound. */
  #turn(cards: readonly vCardLotteryItem[], bFaceUp: boolean, onDone?: () => void): void {
    mgrSound.play(SOUND_TURN);
    // `onDone` goes to each card and would run once for each. It is passed only where a single
    // card is turned.
    for (const card of cards) card.flip(bFaceUp, onDone);
  }

  onEnterIdle(): void {
    this.nodeBlockTouch.active = true;
    this.#showButtons(this.buttonStart);
    this.#turn(this.cards, true);
    this.#video.dress();
  }

  onEnterShowReward(): void {
    this.#showButtons();
    this.setNextState(Phase.MoveCard);
  }

  onEnterMoveCard(): void {
    this.#turn(this.cards, false);
    const swap = sequence(
      delay(SWAP_PAUSE.before),
      call(() => this.#swap()),
      delay(SWAP_PAUSE.after),
    );
    this.runAction(
      sequence(
        repeat(swap, Tools.random(SWAPS.least, SWAPS.most)),
        call(() => this.setNextState(Phase.WaitLottery)),
      ),
    );
  }

  /** Two of the three cards change places. Each jumps to its new place, even if the jump before was cut short. */
  #swap(): void {
    // If card 0 stays, slots 0, 1, 2 become 0, 2, 1: card 1 jumps to place 2 and card 2 to place
    // 1. The opposite heights let them pass each other.
    const slots = this.#slots;
    const still = Tools.random(0, 2);
    const [a, b] = [0, 1, 2].filter((card) => card !== still) as [number, number];
    [slots[a], slots[b]] = [slots[b]!, slots[a]!];
    this.#jump(a, JUMP.height);
    this.#jump(b, -JUMP.height);
  }

  #jump(card: number, height: number): void {
    const holder = this.#holders[card]!;
    // With slow frames the jump before may still run. It is stopped, and the new one aims at a
    // stored place, so no error adds up.
    holder.stopAllActions();
    holder.runAction(jumpTo(JUMP.time, this.#places[this.#slots[card]!]!, height));
  }

  onEnterWaitLottery(): void {
    this.nodeBlockTouch.active = false;
  }

  pick(index: number): void {
    // Only the first pick in the waiting phase counts; a second tap would pay another card.
    if (this.bClosing || this.getState() !== Phase.WaitLottery || this.normalRewardIndex >= 0) return;
    this.normalRewardIndex = index;
    const [itemId, amount] = this.rewards[index]!;
    // Paid before the card turns, so leaving during the animation costs nothing. This is also
    // where the draw of the day is used up.
    this.#prizes.win(() => {
      mgrCardLottery.receiveNormalReward([[itemId, amount]]);
      return [{ itemId, amount }];
    });
    this.setNextState(Phase.NormalReward);
  }

  onEnterNormalReward(): void {
    this.nodeBlockTouch.active = true;
    const picked = this.cards[this.normalRewardIndex]!;
    const others = this.cards.filter((card) => card !== picked);
    // The others open only after the picked card has turned. The wait of one second starts
    // together with their turn.
    this.#turn([picked], true, () => {
      this.#turn(others, true);
      Timer.callLater(REVEAL_TIME, () => this.#showPicked(), this);
    });
  }

  #showPicked(): void {
    this.#prizes.showNext();
    this.cards[this.normalRewardIndex]!.markReceived();
    this.setNextState(Phase.WaitAd);
  }

  #payOthers(): void {
    const others = this.rewards.filter((_, i) => i !== this.normalRewardIndex);
    // The flag marks the rewards of the video, which take no draw from the daily count.
    mgrCardLottery.receiveNormalReward(others, true);
    for (const reward of others) mgrTip.addGotItemTip(...reward);
  }

  onEnterWaitAd(): void {
    // With no video to offer, only the button that ends the game is put up.
    if (!this.#video.show()) {
      this.onEnterFinish();
      return;
    }
    this.labelButtonCancel.string = '放弃';
    this.#showButtons(this.buttonCancel, this.buttonVideo);
    // Some channels want the upper close button gone during the offer. Cancel still leads out.
    if (mgrChannel.isAdCloseBtn()) this.buttonClose.node.active = false;
  }

  /** No video could be had. After one that the player has broken off she may ask again. */
  onMsgAdEventFaild({ adEventId }: AdEventPayload): void {
    // The phase is checked because the message concerns this dialog only while its offer stands.
    if (adEventId === AD_VIDEO_CARD_LOTTERY_REWARD && this.getState() === Phase.WaitAd)
      this.setNextState(Phase.Finish);
  }

  onEnterAdReward(): void {
    for (const card of this.cards) card.markReceived();
    this.setNextState(Phase.Finish);
  }

  onEnterFinish(): void {
    this.labelButtonCancel.string = '确定';
    this.#showButtons(this.buttonCancel);
  }

  onTouchButtonStart(event: TouchLike): void {
    if (!event.isClick() || this.getState() !== Phase.Idle) return;
    mgrStatics.statisCommonEvent(104001);
    // Only looks whether a draw is left. Closing the dialog before a pick uses none up.
    if (mgrCardLottery.getRemainDailyCount() > 0) this.setNextState(Phase.ShowReward);
    else mgrTip.showMsgTip('今日次数不足');
  }

  onTouchButtonVideo(event: TouchLike): void {
    if (!event.isClick() || this.bClosing) return;
    if (mgrAd.preCheckCanTriggerAdEvent(AD_VIDEO_CARD_LOTTERY_REWARD)) this.#video.ask();
    else mgrAd.tellWhyNoVideo(AD_VIDEO_CARD_LOTTERY_REWARD);
  }

  onTouchButtonTopClose(event: TouchLike): void {
    if (!event.isClick()) return;
    // Closing is refused only while the cards are shown and shuffled.
    if ([Phase.ShowReward, Phase.MoveCard].includes(this.getState())) mgrTip.showMsgTip('先等等~');
    else this.closeDialog();
  }
}
