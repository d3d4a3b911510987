/*
 * Draws a card for the room whose index is in the context. refresh() asks mgrOfflinePvp about the
 * room and picks one of three looks: locked, open but empty, or dressed; #fillLock() adds the
 * details of the first. Messages about a selection or an unlocked room keep the card up to date,
 * and a click only reports the index to the callback.
 */
import type { AdEventId } from '#content';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrOfflinePvp } from '#game/manager/contest/mgrOfflinePvp';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrAchievement } from '#game/manager/quest/mgrAchievement';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import { showAvatar } from '../dress/showAvatar';

const AVATAR_SCALE = 0.45;

/** The price of a room, in gold. */
export const unlockPrice = (index: number): number =>
  Math.ceil(mgrPlayer.getBascRewardGold() * (mgrCfg.get('pvp_avatar_box_db', index).costGoldBaseFactor || 0));

interface BoxContext extends Context {
  index: number;
  /** The score of the outfit in the room. */
  score: number;
  adEventId: AdEventId;
  fOnClick?: (index: number) => void;
}

/** A room that can be chosen, with the outfit shown there, or with what unlocks it. */
export class vPvpBoxItem extends withPrefab(ViewBase, 'node/vPvpBoxItem') {
  declare context: BoxContext;

  override onResourceLoaded(): void {
    this.registerListeners({
      MSG_ON_SELECT_PVP_BOX: ({ index }) => {
        // Each card hears about each selection, so the one chosen before switches its own mark
        // off.
        this.nodeSelected.active = index === this.context.index;
      },
      MSG_UNLOCK_PVP_BOX: ({ index }) => index === this.context.index && this.refresh(),
    });
    this.refresh();
  }

  refresh(): void {
    const { index, score } = this.context;
    const partIds = mgrOfflinePvp.getAvatarUsedPartIdsByIndex(index) ?? [];
    const bOpen = mgrOfflinePvp.isBoxUnlocked(index);
    const bDressed = bOpen && partIds.length > 0;
    // Just one of these three nodes is active: the lock, the plus for an open empty room, or the
    // avatar.
    this.nodeLock.active = !bOpen;
    this.nodeAdd.active = bOpen && !bDressed;
    this.nodeAvatar.active = bDressed;
    // The score comes from the context and not from the manager, so whoever changes the outfit has
    // to update it there before calling refresh().
    this.labelScore.string = bDressed ? `+${score || 0}` : '';
    if (bDressed) showAvatar(this.nodeAvatar, partIds, { scale: AVATAR_SCALE, bDisableSpine: true });
    if (!bOpen) this.#fillLock();
  }

  /** Shows what unlocks the room: a video, a goal or gold. */
  #fillLock(): void {
    const { adEventId, index } = this.context;
    // A video goes before a goal, and a goal before gold, so at most one of them shows. A video
    // room whose event has no chance to trigger shows none.
    const { bAd, costGoldBaseFactor, unlockAchievementId } = mgrCfg.get('pvp_avatar_box_db', index);
    this.nodeUnlockVideo.active = !!bAd && mgrAd.isAdEventHasChanceTrigger(adEventId);
    // Reported at each refresh that shows the video button, so more refreshes mean more reports.
    if (this.nodeUnlockVideo.active) mgrStatics.statisVideoPointEvent(adEventId, 1);
    const bGoal = !bAd && !!unlockAchievementId;
    // The fallback text appears when the goal can't be found or has no description.
    this.labelUnlockCondition.string = bGoal
      ? mgrAchievement.getAchievement(unlockAchievementId)?.template?.desc || '未知数据'
      : '';
    this.nodeUnlockGold.active = !bAd && !bGoal && !!costGoldBaseFactor;
    if (this.nodeUnlockGold.active)
      this.labelUnlockPrice.string = mgrPlayer.getFineAmountStr(unlockPrice(index));
  }

  onTouchButtonBox(event: TouchLike): void {
    if (event.isClick()) this.context.fOnClick?.(this.context.index);
  }
}
