/*
 * Shows the ranking of the week, with the first three on a podium and the others in a list, and
 * lets the player collect the reward for the next goal of wins. fillData() runs on loading and
 * again when the day changes, and ends by refreshing the goal. The goal's id is stored there, and
 * a tap looks the goal up again by it to choose between a hint and the payment. Plain and doubled
 * rewards go through the same method and are followed by another refresh.
 */
import { Widget } from '#engine/ui/Widget';
import { Const, QuestState } from '#game/Const';
import { VideoOffer } from '#game/manager/ad/VideoOffer';
import type { PvpData } from '#game/manager/contest/OfflineWeeklyRank';
import { mgrTip } from '#game/manager/core/mgrTip';
import { grantItems } from '#game/manager/core/player/grantItems';
import { mgrAchievement } from '#game/manager/quest/mgrAchievement';
import { mgrOfflineSGGame } from '#game/manager/smallgame/mgrOfflineSGGame';
import { mgrSGameStore } from '#game/manager/smallgame/mgrSGameStore';
import { showHead } from '#game/view/node/contest/showHead';
import { addBoard } from '#game/view/node/smallgame/TownBoardRow';
import { vSmallGameRankItem } from '#game/view/node/smallgame/vSmallGameRankItem';
import type { TouchLike } from '#zuframework/utils/Tools';
import { DialogBase } from '#zuframework/view/DialogBase';
import type { ReuseList } from '#zuframework/view/list/ReuseList';
import { withPrefab } from '#zuframework/view/withPrefab';
import { offerDouble } from '../ad/offerDouble';

/**
 * The numbers are places, not indexes, and are built into node names such as nodeRankHuman1. The
 * length also decides where the list begins.
 */
const PODIUM = [1, 2, 3] as const;
const UNKNOWN_NAME = '神秘小汐';
const DOT = { x: -38, y: -32 };

/** The week's best players of the small games, and what the player's own wins have earned. */
export class vSmallGameRankDialog extends withPrefab(DialogBase, 'dialog/vSmallGameRankDialog') {
  readonly AD_VIDEO_NAME = 'video_double_sgame_rank_double_reward';
  /** The next goal that has a reward; 0 if there is none. */
  currRewardAchievementId = 0;
  listRank: ReuseList<PvpData> = null!;

  readonly #video = this.addComponent(VideoOffer, (video) => {
    video.adEventId = this.AD_VIDEO_NAME;
    // The id comes with the offer, not from the field, so the video pays for the goal that was
    // tapped even if the field has changed meanwhile.
    video.pay = ({ achievementId }) => this.doReceivePowerReward(true, achievementId);
    video.onPaid = () => this.refreshRankReward();
  });

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    Widget.updateTree(this);
    // the three best can only be looked at
    for (const place of PODIUM) this[`buttonTopHuman${place}`].enabled = false;
    // The list has to exist before fillData(), which hands it its rows.
    this.listRank = addBoard(this.nodeRankList, () => new vSmallGameRankItem());
    this.fillData();
    this.registerListeners({ MSG_DAY_CHANGED: this.fillData });
    this.nodeMask.active = false;
  }

  override update(): void {
    if (!this.isResourceLoaded()) return;
    // Asked anew in every update, so the badge appears or goes without a refresh of the dialog.
    const bClaimable = mgrSGameStore.getRankCurrentAchievement()?.state === QuestState.finished;
    mgrTip.setBadgeEnabled(this.buttonRewardRank.node, bClaimable, DOT.x, DOT.y);
  }

  fillData(): void {
    // The player's own result is updated first, because the rows read next should contain it.
    mgrOfflineSGGame.updatePlayerSGGame();
    const rows = mgrOfflineSGGame.getPvpDatas(Const.MAX_RANK_ITEM_COUNT);
    // With ten rows, three fill the podium and seven go to the list. With two, the third place is
    // hidden and the list stays empty.
    for (const place of PODIUM) this[`nodeRankHuman${place}`].active = rows.length >= place;
    for (const row of rows.slice(0, PODIUM.length)) this.fillPartAvatar(row);
    this.listRank.setDatas(rows.slice(PODIUM.length));
    this.refreshRankReward();
  }

  fillPartAvatar({ rank, name, score, params }: PvpData): void {
    // The rank chooses the nodes, and a missing or zero rank counts as first. The cast holds only
    // for ranks 1 to 3, so only podium rows may come here.
    const place = (rank || 1) as (typeof PODIUM)[number];
    showHead(this[`spriteHumanAvatrIcon${place}`], params?.headIconIndex);
    this[`labelHumanAvatrName${place}`].string = name || UNKNOWN_NAME;
    // A score of zero is shown as TOP.
    this[`labelHumanAvatrPartCount${place}`].string = score ? `${score}` : 'TOP';
  }

  // ---- the next goal ----

  refreshRankReward(): void {
    const own = mgrOfflineSGGame.getPlayerData();
    // A player without data, or ranked beyond the size of the board, counts as not listed.
    const bListed = !!own && own.rank <= Const.MAX_RANK_ITEM_COUNT;
    const goal = mgrSGameStore.getRankCurrentAchievement();
    this.labelMyRank.string = bListed ? `当前次数:${own.score}` : '未上榜';
    // Without a goal the line falls back to 99 wins and a reward of 0.
    this.labelRewardRank.string = `胜利${goal?.maxCount || 99}次 奖励:`;
    this.labelRewardCount.string = `${goal?.template?.rewardAmount1 ?? 0}`;
    this.currRewardAchievementId = goal?.id ?? 0;
  }

  onTouchButtonRewardRank(event: TouchLike): void {
    if (!event.isClick()) return;
    // Kept in a local, so the callback below pays for this goal even if a refresh changes the
    // field first.
    const achievementId = this.currRewardAchievementId;
    const goal = mgrAchievement.getAchievement(achievementId);
    if (!goal) mgrTip.showMsgTip('再努力一下吧');
    // all wins count for the goal, but the line beside it only tells those of the season
    else if (goal.state === QuestState.normal)
      mgrTip.showMsgTip(`再赢${goal.maxCount - goal.count}局就能领啦`);
    else if (goal.state === QuestState.received) mgrTip.showMsgTip('已经领取过啦');
    else
      offerDouble(this.#video, { achievementId }, () => {
        this.doReceivePowerReward(false, achievementId);
        this.refreshRankReward();
      });
  }

  /** false: the goal has paid already. */
  doReceivePowerReward(bDouble: boolean, achievementId = this.currRewardAchievementId): boolean {
    // An empty answer becomes an empty list: nothing is granted and the result is false.
    const rewards = mgrAchievement.obtainReward(achievementId, '') ?? [];
    // Doubling applies to each item: amounts of 5 and 20 become 10 and 40.
    const items = rewards.map(([itemId, amount]) => ({ itemId, amount: bDouble ? amount * 2 : amount }));
    // A reward that a video has doubled doesn't offer another video.
    grantItems(items, '', { bOfferVideo: !bDouble });
    return items.length > 0;
  }
}
