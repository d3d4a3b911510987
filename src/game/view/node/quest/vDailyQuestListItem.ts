/*
 * Shows one achievement as a notice and hands clicks on its two buttons to the owner, together
 * with type and id. fillById chooses the achievement; from then on the state messages for that id
 * fill the notice afresh. The look always comes from mgrAchievement, so the notice keeps nothing
 * but type and id. Clicks are also reported to the guide, under the names by which the buttons are
 * registered there.
 */
import { scaleTo, sequence } from '#engine/action';
import type { Point } from '#engine/math';
import { Node } from '#engine/scene/Node';
import { QuestState, QuestType } from '#game/Const';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrAchievement } from '#game/manager/quest/mgrAchievement';
import type { TouchLike } from '#zuframework/utils/Tools';
import { zu } from '#zuframework/utils/zu';
import type { Context } from '#zuframework/view/Context';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';

/**
 * Adds this view's message to the shared table of messages, so that its payload is type-checked.
 */
declare global {
  interface Messages {
    MSG_DAILY_QUEST_STATUS_CHANGED: { id: number };
  }
}

interface NoticeContext extends Context {
  fOnClickGo: (type: QuestType, id: number) => void;
  fOnClickReward: (type: QuestType, id: number) => void;
}

/** A notice: its task, how far that is done, and its two rewards. */
export class vDailyQuestListItem extends withPrefab(ViewBase, 'node/vDailyQuestListItem', {
  CC_spriteReceived: Node,
}) {
  declare context: NoticeContext;
  static override waits = ['fillById', 'tryActionRewardButton', 'registerGuideNode'];

  questType = QuestType.achievement;
  questId = 0;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    // Every notice hears the messages of all achievements and must pick out its own.
    const refill = (id: number) => id === this.questId && this.fillAchievement(id);
    this.registerListeners({
      MSG_ACHIEVEMENT_STATE_CHANGED: ({ achievementId }) => refill(achievementId),
      MSG_DAILY_QUEST_STATUS_CHANGED: ({ id }) => refill(id),
    });
  }

  /**
   * The type is only kept for the owner's callbacks; the filling goes by id alone.
   */
  fillById(type: QuestType, id: number): void {
    this.questType = type;
    this.questId = id;
    this.name = `vDailyQuestListItem${id}`;
    this.fillAchievement(id);
  }

  fillAchievement(id: number): void {
    const achievement = mgrAchievement.getQuestAchievement(id);
    // With no achievement or template the notice keeps its former look.
    if (!achievement?.template) return;
    const { count, state, template } = achievement;
    // A missing or zero maximum counts as 1, otherwise 0 / 0 would give NaN for the bar. With 3 of
    // 5 the bar stands at 0.6.
    const maxCount = achievement.maxCount || 1;
    const amounts = [count, maxCount].map((amount) => mgrPlayer.getFineAmountStr(amount));
    this.labelTitle.string = template.desc;
    this.progressBar.progress = count / maxCount;
    this.labelProgress.string = zu.format('%s/%s', ...amounts);
    // The state decides what is seen: the go button, the reward button or the received mark, never
    // two of them at once.
    this.buttonGo.node.active = state === QuestState.normal;
    this.buttonReward.node.active = state === QuestState.finished;
    // the gold follows the income: after the claim it would show another sum than was paid
    const bReceived = state === QuestState.received;
    // This one is bound as a Node, not as a component, so it has active itself.
    this.spriteReceived.active = bReceived;
    this.nodeRewardItem1.active = this.nodeRewardItem2.active = !bReceived;
    this.spriteRewardUnit1.loadSpriteFrameAndKeepSize(mgrPlayer.getIcon(template.rewardItemId1));
    this.labelRewardAmount1.string = `${template.rewardAmount1}`;
    // The second reward isn't shown as it stands in the template: calcAchGoldOut turns it into the
    // sum of gold first.
    const gold = mgrAchievement.calcAchGoldOut(template.rewardAmount2);
    this.spriteRewardUnit2.loadSpriteFrameAndKeepSize(mgrPlayer.getIcon(template.rewardItemId2));
    this.labelRewardAmount2.string = mgrPlayer.getFineAmountStr(gold);
  }

  /** Where its rewards lie on the canvas. */
  getRewardPlaces(): Point[] {
    return [this.nodeRewardItem1, this.nodeRewardItem2].map((node) => node.toWorld());
  }

  /** The button pops up once if there is something to claim. */
  tryActionRewardButton(): void {
    const { node } = this.buttonReward;
    // It ends at scale 1 after 0.4 s. The notice must be filled before, since filling decides
    // whether the button is active.
    if (node.active) node.runAction(sequence(scaleTo(0.2, 1.3), scaleTo(0.2, 1)));
  }

  /**
   * The names contain the id, so fillById has to come first; otherwise all notices would register
   * under 0.
   */
  registerGuideNode(): void {
    mgrGuide.registerGuideNode(`vDailyQuestListItem.buttonReward${this.questId}`, this.buttonReward.node);
    mgrGuide.registerGuideNode(`vDailyQuestListItem.buttonGo${this.questId}`, this.buttonGo.node);
  }

  onTouchButtonGo(event: TouchLike): void {
    if (!event.isClick()) return;
    // The guide hears of the click before the owner acts on it. The id is the registered name plus
    // '.click', so both have to change together.
    this.sendMsg('MSG_GUIDE_POINT', { id: `vDailyQuestListItem.buttonGo${this.questId}.click` });
    this.context.fOnClickGo(this.questType, this.questId);
  }

  onTouchButtonReward(event: TouchLike): void {
    if (!event.isClick()) return;
    this.sendMsg('MSG_GUIDE_POINT', { id: `vDailyQuestListItem.buttonReward${this.questId}.click` });
    this.context.fOnClickReward(this.questType, this.questId);
  }
}
