/*
 * Draws one live room and lets it run through its states. refresh() reads the room from
 * mgrOfflinePvp, switches the nodes on or off by state, fills in what the state needs and starts
 * the one clock that belongs to it. When a clock runs out, it has the manager update the states
 * and calls refresh() again, which leads on to the next look. Clicks go to the callback in the
 * context, except on the video button, which goes through the VideoOffer.
 */
import type { Node } from '#engine/scene/Node';
import { CPartType } from '#game/Const';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { VideoOffer } from '#game/manager/ad/VideoOffer';
import { E_PLAYER_BOX_STATE, mgrOfflinePvp, type PlayerBox } from '#game/manager/contest/mgrOfflinePvp';
import type { PvpData } from '#game/manager/contest/OfflineWeeklyRank';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrStage } from '#game/manager/dress/mgrStage';
import { mgrAchievement } from '#game/manager/quest/mgrAchievement';
import { Timer } from '#zuframework/utils/Timer';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import { Sweeper } from './Sweeper';
import { showOutfit } from './showOutfit';
import { vPvpGiftUp } from './vPvpGiftUp';

const { locked, ready, showing, end, cd } = E_PLAYER_BOX_STATE;
const CLOCK = '%H:%M:%S';
const AVATAR_SCALE = 0.5;
const SUBJECT = { scale: 0.86, gap: 5 };
/** A show with more gifts than these is marked as hot. */
const HOT = 700;
const FLAG = { new: '2d/ui/pvp_box_list/icon_new', hot: '2d/ui/pvp_box_list/icon_hot' };
const GIFT_UP = { time: 1.5, height: 25 };

interface RoomContext extends Context {
  index: number;
  /**
   * Only handed back to fOnClick; what the room shows comes from its PlayerBox.
   */
  playerData: PvpData | null;
  fOnClick?: (index: number, playerData: PvpData | null) => void;
}

/**
 * Compares with rooms 1 to 6. The room meets itself there too, hence <= and not <, which also lets
 * rooms that began together all count as newest. A room that isn't found counts as 0.
 */
const isNewest = ({ beginTime }: PlayerBox): boolean =>
  [1, 2, 3, 4, 5, 6].every((index) => (mgrOfflinePvp.getBox(index)?.beginTime ?? 0) <= beginTime);

/**
 * The face is the worn part of type BODY; undefined when no such part is worn. showOutfit needs it
 * beside the text.
 */
const faceIn = ({ avatarPartIds }: PlayerBox): number | undefined =>
  avatarPartIds.find((id) => mgrCfg.get('cosmetic_part_db', id)?.type === CPartType.BODY);

/** One of the player's live rooms. It looks different in each of its states. */
export class vPvpBoxListItem extends withPrefab(ViewBase, 'node/vPvpBoxListItem') {
  static override waits = ['refresh'];
  declare context: RoomContext;
  readonly VIDEO_UNLOCK = 'video_unlock_pvp_position';

  /**
   * At most one of the two clocks runs, as refresh() stops both before it starts either.
   */
  surplusTimer: Timer | null = null;
  cdTimer: Timer | null = null;
  #sweeper: Sweeper | null = null;
  readonly #video = this.addComponent(VideoOffer, (video) => {
    video.adEventId = this.VIDEO_UNLOCK;
    // Unlocks the room named when the video was asked for, whatever the context holds by then.
    video.pay = ({ boxIndex }) => this.#unlock(boxIndex);
    video.onPaid = () => this.refresh();
  });

  override onResourceLoaded(): void {
    // The mark belongs to the prefab, so it can't be given earlier, and it has to be set before
    // refresh() calls dress().
    this.#video.look = { mark: this.spriteBtnVideoAdFlag.node };
    this.#sweeper = new Sweeper(this.nodeBroom);
    this.registerListeners({
      MSG_RECEIVE_BOX_REWARD: ({ boxId }) => this.#refreshIf(boxId),
      MSG_UNLOCK_PVP_BOX: ({ index }) => this.#refreshIf(index),
    });
    this.refresh();
  }

  override onDestroy(): void {
    super.onDestroy();
    // A clock left running would go on writing to labels of a destroyed view, and the borrowed
    // bunny would not be returned.
    this.#stopClocks();
    this.#sweeper?.leave();
  }

  #refreshIf(index: number): void {
    if (index === this.context.index) this.refresh();
  }

  // ---- how it looks ----

  refresh(index = this.context.index): void {
    // Comes before anything else, so that repeated refreshes don't pile up clocks, and none goes
    // on when the room isn't found.
    this.#stopClocks();
    const box = mgrOfflinePvp.getBox(index);
    if (!box) return;
    this.#showParts(box);
    // Before #fillLocked(), which may hide the video mark again for a room that is given away.
    this.#video.dress();
    if (box.state === locked) this.#fillLocked(index);
    else if (box.state === showing || box.state === end) this.#fillShow(box, index);
    if (box.state === cd) {
      // Has to come before the clock starts, as each of its ticks raises dust. In the other states
      // the bunny leaves.
      this.#sweeper!.come();
      this.tryStartCdTimer(index, box);
    } else this.#sweeper!.leave();
  }

  #showParts({ state }: PlayerBox): void {
    const onAir = [showing, end];
    // Each node stands beside the states in which it is active. The flag has none, so it starts
    // out hidden and #fillShow() decides about it. A new state has to be entered for each node
    // that it should show.
    const parts: [Node, E_PLAYER_BOX_STATE[]][] = [
      [this.nodeBgLocked, [locked]],
      [this.nodeBgNormal, [ready, showing, end, cd]],
      [this.labelUnlockCondition.node, [locked]],
      [this.buttonVideo.node, [locked]],
      [this.spritePersonShadow.node, [ready]],
      [this.buttonStartPvp.node, [ready]],
      [this.nodeAvatar, onAir],
      [this.nodeAmount, onAir],
      [this.nodeSubject, onAir],
      [this.nodeSurplusTime, onAir],
      [this.nodeAddAmount, [showing]],
      [this.labelShowing.node, [showing]],
      [this.spriteEnd.node, [end]],
      [this.buttonReceive.node, [end]],
      [this.nodeBroom, [cd]],
      [this.labelCdTime.node, [cd]],
      [this.spriteFlag.node, []],
    ];
    for (const [node, states] of parts) node.active = states.includes(state);
  }

  #fillLocked(index: number): void {
    const { bAd, unlockAchievementId } = mgrCfg.get('pvp_avatar_box_db', index);
    const goal = unlockAchievementId ? mgrAchievement.getAchievement(unlockAchievementId) : null;
    this.labelUnlockCondition.string = bAd ? '看视频解锁' : goal?.template?.desc || '';
    // #showParts() has switched the button on for any locked room; rooms without a video lose it
    // here.
    this.buttonVideo.node.active = !!bAd;
    // Past this line the room has a video but videos are not allowed, so it is offered free. The
    // text set above is replaced, and the label moves to x 0 as the mark beside it goes.
    if (!bAd || mgrAd.isVideoAllowed(this.VIDEO_UNLOCK)) return;
    this.labelUnlockCondition.string = '这间送给你！';
    this.labelVideo.string = '免费解锁';
    this.labelVideo.node.x = 0;
    this.spriteBtnVideoAdFlag.node.active = false;
  }

  #fillShow(box: PlayerBox, index: number): void {
    const gifts = mgrOfflinePvp.calcBoxCurrScore(index);
    // An ended show can only be hot, a running one only new. With 701 gifts the hot flag shows,
    // with 700 it doesn't.
    const flag = box.state === end ? gifts > HOT && FLAG.hot : isNewest(box) && FLAG.new;
    this.spriteFlag.node.active = !!flag;
    if (flag) this.spriteFlag.loadSpriteFrame(flag);
    // No owner is given, so a doll already here is redrawn only when its face or clothes change.
    showOutfit(this.nodeAvatar, { data: box.avatarText, faceId: faceIn(box) }, AVATAR_SCALE);
    // The subject is built anew at each refresh, so the old one has to go first or they would lie
    // on top of each other.
    this.nodeSubject.removeAllChildren();
    const subject = mgrCfg.get('pvp_offline_subject_db', mgrOfflinePvp.findSubjectIdBySubject(box.subject));
    mgrStage.addStageSubject(subject.stageId, this.nodeSubject, SUBJECT.scale, SUBJECT.gap);
    // The '0' of a running show also tells #countGifts() that nothing has been counted yet.
    this.labelAmount.string = box.state === end ? `${gifts}` : '0';
    this.labelSurplusTime.string = '00:00';
    if (box.state === showing) this.tryStartSurplustTimer(index);
  }

  // ---- clocks ----

  #stopClocks(): void {
    this.surplusTimer?.stop();
    this.cdTimer?.stop();
    this.surplusTimer = this.cdTimer = null;
  }

  tryStartSurplustTimer(index: number): void {
    const showTime = () => {
      const left = mgrOfflinePvp.getSurplusLiveTime(index);
      this.labelSurplusTime.string = Tools.formatTime(left, CLOCK);
      return left;
    };
    // Fills the label now, without waiting for the first tick.
    showTime();
    this.surplusTimer = Timer.callLoop(
      1,
      () => {
        const left = showTime();
        // skips some seconds, as gifts don't come regularly
        if (Tools.random(100) >= 20) this.#countGifts(index);
        if (left > 0) return;
        // The order matters: refresh() picks the look by the state that the manager has just
        // updated. It also stops this very clock.
        mgrOfflinePvp.refreshBoxState();
        mgrOfflinePvp.refreshPlayerData();
        this.refresh(index);
      },
      this,
    );
  }

  #countGifts(index: number): void {
    const gifts = mgrOfflinePvp.calcBoxCurrScore(index);
    // At the first count the label reads '0', so gifts stands in for it and more is 0: gifts from
    // before don't rise as new. Later, a label of 120 and 135 gifts give 15.
    const more = gifts - (Number(this.labelAmount.string) || gifts);
    this.labelAmount.string = `${gifts}`;
    if (more <= 0) return;
    // A number still rising is removed, so that two never overlap.
    this.nodeAddAmount.destroyAllChildren();
    const giftUp = this.nodeAddAmount.addChild(vPvpGiftUp.with({ count: more }));
    mgrEffect.easeUpFlutter(giftUp, () => giftUp.destroy(), GIFT_UP.time, GIFT_UP.height);
  }

  tryStartCdTimer(index: number, box: PlayerBox): void {
    const showTime = () => {
      // Counts down to the nextBeginTime of the box given at the start, and does not ask the
      // manager at each tick.
      const left = box.nextBeginTime - Tools.time();
      this.labelCdTime.string = Tools.formatTime(left, CLOCK);
      return left;
    };
    showTime();
    this.cdTimer = Timer.callLoop(
      1,
      () => {
        this.#sweeper!.raiseDust();
        if (showTime() > 0) return;
        // As with the other clock, the state has to move on before refresh() reads it.
        mgrOfflinePvp.refreshBoxState();
        this.refresh(index);
      },
      this,
    );
  }

  // ---- what can be done ----

  /** False when the room was unlocked already. */
  #unlock(index: number): boolean {
    // Looked up at the time of payment, as the room may have been opened in some other way since
    // the video was asked for.
    if (mgrOfflinePvp.isBoxUnlocked(index)) return false;
    mgrOfflinePvp.unlockBox(index);
    mgrTip.showMsgTip('解锁成功');
    return true;
  }

  onTouchButtonStartPvp(event: TouchLike): void {
    if (!event.isClick()) return;
    mgrStatics.statisCommonEvent(100306);
    this.#tell();
  }

  onTouchButtonReceive(event: TouchLike): void {
    if (!event.isClick()) return;
    // Hidden before the callback runs, so that a second tap can't claim the same reward. A refresh
    // in the state end brings it back.
    this.buttonReceive.node.active = false;
    this.#tell();
  }

  onTouchButtonVideo(event: TouchLike): void {
    if (event.isClick()) this.#video.askOrGive({ boxIndex: this.context.index });
  }

  #tell(): void {
    const { fOnClick, index, playerData } = this.context;
    fOnClick?.(index, playerData);
  }
}
