/*
 * Handles what the player gives to a contestant on the pk screen. A press passes the checks for
 * tickets, videos and the daily limit, and is then paid with an item, with a video or not at all.
 * Sending books the gift and starts its effect, and the end of the effect sets off the thanks. Two
 * video offers stand beside this path: one refills the tickets, the other sends the video gift
 * once it is paid. The set of gifts under way links sending and celebrating.
 */
import { Const } from '#game/Const';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { VideoOffer } from '#game/manager/ad/VideoOffer';
import { mgrOfflinePvp } from '#game/manager/contest/mgrOfflinePvp';
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrShop } from '#game/manager/shop/mgrShop';
import { Timer } from '#zuframework/utils/Timer';
import { Tools } from '#zuframework/utils/Tools';
import type { vPvpPkDialog } from '../vPvpPkDialog';
import { playGiftEffect } from './giftEffects';

const AD_LIKE_COUNT_NAME = 'video_pvp_like_time';
const AD_PVP_VOTE_NAME = 'video_pvpvote_reward';
const TICKETS_FOR_VIDEO = 5;
/** Gifts that a contestant may get from the player each day. */
const MOST_GIFTS = 3;
const VIDEO_GIFT = 4;
const SOUND = { none: 726, small: [1511, 1512, 1513], large: [1514, 1515], given: 151 };
const EVENTS: Record<number, [number, number]> = {
  1: [100308, 7016],
  2: [100309, 7017],
  3: [100310, 7018],
  4: [100311, 7019],
};

/**
 * A price in gold is a multiple of the basic reward, rounded up: an amount of 1.5 at a reward of 3
 * gives 4.5, so 5. Other items cost the plain amount. Without an item or an amount the price is 0,
 * which #pay treats as free.
 */
const priceOf = ({ costItemId, costItemAmount }: Row<'pvp_offline_gift_db'>): number => {
  if (!costItemId || !costItemAmount) return 0;
  if (costItemId !== Const.ITEM_ID_GOLD) return costItemAmount;
  return Math.ceil(mgrPlayer.getBascRewardGold() * costItemAmount);
};

/** The player's gifts to the contestant. A gift counts at once, and the room celebrates it after its effect. */
export class Gifts {
  cdTimer: Timer | null = null;
  /** Gifts whose effects still run. */
  readonly #underWay = new Set<Row<'pvp_offline_gift_db'>>();

  readonly #tickets: VideoOffer;
  readonly #vote: VideoOffer;

  constructor(readonly view: vPvpPkDialog) {
    this.#tickets = view.addComponent(VideoOffer, (video) => {
      video.adEventId = AD_LIKE_COUNT_NAME;
      video.pay = () => {
        mgrOfflinePvp.addLikeCount(TICKETS_FOR_VIDEO, '看广告');
        mgrTip.showMsgTip('可以给它打分啦');
      };
    });
    this.#vote = view.addComponent(VideoOffer, (video) => {
      video.adEventId = AD_PVP_VOTE_NAME;
      video.onPaid = () => {
        // The timer of the last pause stopped itself at its end, so a new one has to be started
        // here.
        this.showCd();
        this.#send(mgrCfg.get('pvp_offline_gift_db', VIDEO_GIFT));
      };
    });
    this.showCd();
  }

  // ---- the panel ----

  fill(): void {
    const { view } = this;
    mgrCfg.forDb('pvp_offline_gift_db', (id, gift) => {
      // The ids become part of field names below, so the table may only hold gifts 1 to 4.
      const index = Number(id) as 1 | 2 | 3 | 4;
      view[`labelGiftStar${index}`].string = `${gift.starNum || 1}`;
      view[`buttonGiftItem${index}`].registerOnTouchCallback((event) => event.isClick() && this.click(index));
      if (index !== 2 && index !== 3) return;
      view[`spriteGiftPriceUnit${index}`].loadSpriteFrameAndKeepSize(mgrPlayer.getIcon(gift.costItemId));
      view[`labelGiftPrice${index}`].string = mgrPlayer.getFineAmountStr(priceOf(gift));
    });
  }

  /** Asked for each contestant. Once the gift for a video is hidden, it stays hidden. */
  testVideoGift(): void {
    const { buttonGiftItem4, nodeBtn4Layout, nodeBtn4LayoutHead } = this.view;
    if (!mgrAd.isAdEventHasChanceTrigger(AD_PVP_VOTE_NAME)) {
      buttonGiftItem4.node.active = false;
      return;
    }
    this.#vote.report();
    if (!buttonGiftItem4.node.active || mgrSdk.getCopNumberValueByKey('ad_flag_style') !== 1) return;
    nodeBtn4Layout.active = false;
    nodeBtn4LayoutHead.active = true;
  }

  onVideosChanged(): void {
    if (mgrAd.AD_VIDEO_VALID_COUNT <= 0) this.view.buttonGiftItem4.node.active = false;
  }

  /** The contestant may get gifts again, also those for a video. */
  onNewDay(): void {
    const { buttonGiftItem4, context } = this.view;
    if (context.playerData) context.playerData = { ...context.playerData, giftCount: 0 };
    // This has to come before testVideoGift, which can hide the button but never shows it.
    buttonGiftItem4.node.active = true;
    this.testVideoGift();
    this.showPanel(false);
  }

  /** Shows the pause between two gifts for a video. */
  showCd(): void {
    const { labelCd, spriteCdShadow } = this.view;
    const tick = () => {
      const seconds = mgrAd.getAdEventRemainCd(AD_PVP_VOTE_NAME);
      spriteCdShadow.active = seconds > 0;
      // Rounded up, so the last part of a second still reads 1 and a 0 is never shown.
      if (seconds > 0) labelCd.string = `${Math.ceil(seconds)}`;
      else this.cdTimer?.stop();
    };
    // Stops the timer of an earlier call, or two of them would write to the same label.
    this.cdTimer?.stop();
    this.cdTimer = Timer.callLoop(1, tick, this.view);
    // The first tick is made by hand, so the label is right at once. Without a pause it also stops
    // the new timer again.
    tick();
  }

  showPanel(bChange: boolean): void {
    this.view.nodeGiftLayout.active = !bChange;
    this.view.nodeChange.active = bChange;
  }

  // ---- a gift ----

  click(index: 1 | 2 | 3 | 4): void {
    const [first, second] = EVENTS[index]!;
    mgrStatics.statisCommonEvent(first);
    // The guide hears of the press before the gift is tried, so a lesson goes on whatever becomes
    // of the gift.
    if (index === 1) this.view.guidePoint('buttonGiftItem1.click');
    mgrStatics.statisCommonEvent(second);
    this.#give(index);
  }

  #give(index: number): void {
    // The order of the checks decides what the player sees: no tickets and no videos for them,
    // then an offer of tickets, then a video gift that is not available, then the daily limit.
    // Nothing is paid before all have passed.
    const { context } = this.view;
    const [tickets] = mgrOfflinePvp.getLikeCount();
    if (tickets <= 0 && mgrOfflinePvp.getAdLikeCount() <= 0) {
      mgrTip.showMsgTip('投票次数不足，请稍后再试');
      mgrSound.play(SOUND.none);
      return;
    }
    mgrSound.play(Tools.randomGotOneArrayData(index <= 2 ? SOUND.small : SOUND.large)!);
    if (tickets <= 0) {
      this.#offerTickets();
      return;
    }
    if (index === VIDEO_GIFT && !mgrAd.preCheckCanTriggerAdEvent(AD_PVP_VOTE_NAME)) {
      mgrAd.tellWhyNoVideo(AD_PVP_VOTE_NAME);
      return;
    }
    const player = context.playerData;
    // A missing count is taken as 0. With 3 gifts already counted, the next press shows the panel
    // for changing the contestant.
    if ((player?.giftCount ?? 0) >= MOST_GIFTS) {
      this.showPanel(true);
      return;
    }
    this.#pay(mgrCfg.get('pvp_offline_gift_db', index));
    if (!player) return;
    // this counts even if the player could not pay
    context.playerData = { ...player, giftCount: (player.giftCount ?? 0) + 1 };
    mgrOfflinePvp.addGiftNum(player.uid);
  }

  #offerTickets(): void {
    this.#tickets.report();
    mgrDirector.warpDialogWithSmallEffect('vPromptAdDialog', {
      contentStr: '看视频免费获取点赞5次',
      btnVideoStr: '免费',
      fOnClickRefused: () => {},
      fOnClickVideo: () => this.#tickets.ask(),
    });
  }

  #pay(gift: Row<'pvp_offline_gift_db'>): void {
    // Nothing is sent yet: the gift follows from onPaid when the video has been paid.
    if (gift.bAd) {
      this.#vote.ask();
      return;
    }
    const price = priceOf(gift);
    // A price of 0 ends the condition early, so the shop is not asked about free gifts.
    if (!price || mgrShop.tryCostByItems([[gift.costItemId, price]], '周赛送礼')) this.#send(gift);
  }

  #send(row: Row<'pvp_offline_gift_db'>): void {
    // a copy, as two gifts of a kind may be under way
    const gift = { ...row };
    // Entered before the effect starts, because #celebrate ignores a gift that is not in the set.
    this.#underWay.add(gift);
    mgrPlayer.addItemAmount(Const.ITEM_ID_TASK_LIVE_GIFT, 1, '任务物品');
    this.view.requestServerPvpLike(this.view.pkItemLeft?.palyerUid ?? '', gift.starNum || 1);
    this.view.onGiftSent();
    playGiftEffect(this.view, gift, () => this.#celebrate(gift));
  }

  #celebrate(gift: Row<'pvp_offline_gift_db'>): void {
    // The delete succeeds once for each gift, so an effect that reports its end twice is
    // celebrated once.
    if (!this.#underWay.delete(gift)) return;
    // The mask is shared by all effects and stays until the last one is over.
    if (!this.#underWay.size) this.view.nodeEffectBackgroundMask.active = false;
    this.view.onMsgPvpLikeSuccess();
    mgrSound.play(SOUND.given);
    if (gift.thanksMov) this.view.pkItemLeft?.playMovs([gift.thanksMov, 'mov_1']);
  }
}
