/*
 * Shows the current group of notices, pays for those that are done and leads to the screens where
 * the others are done. A claim is paid at once and then flies to the purse; when the last flight
 * has landed, bNeedFill is set, and update draws everything anew as soon as the dialog is on top.
 * That redraw also looks whether the whole group can be paid. If so, the prize dialog opens, and
 * its end slides the next group in, which sets bNeedFill once more. The rows hold no rules of
 * their own about this: they report clicks through the callbacks in their context.
 */
import { call, delay, fadeIn, moveTo, sequence } from '#engine/action';
import { Const, type QuestType } from '#game/Const';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { Winnings } from '#game/manager/core/player/Winnings';
import { mgrStage } from '#game/manager/dress/mgrStage';
import { mgrAchievement } from '#game/manager/quest/mgrAchievement';
import { mgrDailyQuest } from '#game/manager/quest/mgrDailyQuest';
import { NativeAdPanel } from '#game/view/node/ad/NativeAdPanel';
import { vDailyQuestListItem } from '#game/view/node/quest/vDailyQuestListItem';
import { Timer } from '#zuframework/utils/Timer';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import { zu } from '#zuframework/utils/zu';
import { DialogBase } from '#zuframework/view/DialogBase';
import type { ReuseList } from '#zuframework/view/list/ReuseList';
import type { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import { goToTask } from './goToTask';
import { showGroupReward } from './groupReward';
import { addTaskList, enterRows, type TaskEntry } from './taskList';

const NATIVE_AD_NAME = 'native_daily_quest_dialog';
const STAGE = '109009';
const ROW_WIDTH = 520;
const VOICE = { first: 732, last: 733 };
const READY_TIME = 0.7;
const GROUP_RISE = { from: 500, time: 0.5 };
const RECOMMEND_AGAIN = 3;
const SLIDE = { wait: 0.2, time: 0.2, pause: 0.1 };

/** The notices: a group of tasks, what each pays, and what all of them pay together. */
export class vDailyQuestDialog extends withPrefab(DialogBase, 'dialog/vDailyQuestDialog') {
  /**
   * Both views are null until onResourceLoaded has run, so code that may come earlier has to ask
   * isResourceLoaded first, as update does.
   */
  titleBar: ViewBase = null!;
  listPart: ReuseList<TaskEntry> = null!;
  /** The notices have changed. They are drawn anew once nothing lies on top of them. */
  bNeedFill = false;

  readonly #presents = this.addComponent(Winnings);
  /** Rewards that still fly to the purse; the player may claim the next one meanwhile. */
  #claimsOnTheWay = 0;
  #nativeAd: NativeAdPanel | null = null;

  /**
   * The order matters: the list must exist before it is filled, and the group must be generated
   * and recounted before its rows are drawn, or they would show old counts.
   */
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    mgrStatics.statisCommonEvent(mgrStatics.ENTERED, [4]);
    mgrStatics.statisCommonEvent(100500);
    mgrStatics.statisOnStageStart(STAGE, '进入通告界面');
    this.initNativeAd();
    if (!mgrGuide.isGuiding()) mgrSound.play(Tools.random(VOICE.first, VOICE.last));
    this.titleBar = mgrDirector.createView('vCommonTitleBarRmbGold', { bHideEnergy: true })!;
    this.nodeTitleBar.addChild(this.titleBar);
    // until the dialog stands, it would be seen beside that of the main screen
    this.nodeTitleBar.opacity = 0;
    this.listPart = this.#createList();
    mgrDailyQuest.tryGenQuests();
    // some of what notices count grows without a message
    mgrAchievement.recountQuestAchievements();
    this.fillQuests();
    this.registerListeners({ MSG_DAY_CHANGED: this.fillQuests });
    this.fillPower();
    this.tryReceivePower();
    this.actionIn();
    // Invisible until the group reward has risen into place; #hideRecommend then fades it in.
    this.buttonClose.node.opacity = 0;
    this.playUIActionIn(() => this.#hideRecommend());
  }

  /**
   * Loads the invitations of stages that the notices lead to, so "go" can open them without a
   * wait. Notices that name no stage are passed over.
   */
  override onOpenDialogCompleted(): void {
    this.nodeTitleBar.runAction(fadeIn(0.1));
    for (const { id } of mgrDailyQuest.getDailyQuestArr()) {
      const stageId = mgrAchievement.getQuestAchievement(id)?.template?.guideMsgData?.msgContext?.stageId;
      if (stageId) mgrStage.preloadInvitation(stageId);
    }
  }

  initNativeAd(): void {
    this.nodeNativeAd.active = false;
    // The panel exists only when the ad event may trigger. Otherwise the field stays null and its
    // node hidden.
    if (mgrAd.isAdEventHasChanceTrigger(NATIVE_AD_NAME))
      this.#nativeAd = new NativeAdPanel(this, NATIVE_AD_NAME);
  }

  onTouchButtonNativeAdClose(event: TouchLike): void {
    if (event.isClick()) this.#nativeAd?.close();
  }

  #createList(): ReuseList<TaskEntry> {
    // Arrow functions keep "this" bound to the dialog when a row calls them.
    const context = {
      fOnClickGo: (type: QuestType, id: number) => this.onClickGo(type, id),
      fOnClickReward: (type: QuestType, id: number) => this.onClickReward(type, id),
    };
    const createRow = () => vDailyQuestListItem.with(context);
    return addTaskList(this.nodeList, ROW_WIDTH, createRow, (row, { type, id }) => row.fillById(type, id));
  }

  get #rows(): vDailyQuestListItem[] {
    return this.listPart.cells.map(({ item }) => item);
  }

  // ---- what it shows ----

  fillQuests(): void {
    // Only type and id are handed over, so a row looks up the state when it is filled. A change of
    // state is therefore not seen until the next fill.
    this.listPart.setDatas(mgrDailyQuest.getDailyQuestArr().map(({ type, id }) => ({ type, id })));
  }

  fillPower(): void {
    const received = mgrDailyQuest.getReceivedCount();
    // An empty group counts as one, which gives 0/1 instead of a division by zero.
    const total = mgrDailyQuest.getDailyQuestArr().length || 1;
    this.progressBarPower.progress = received / total;
    this.labelProcessPower.string = zu.format('%s/%s', received, total);
    showGroupReward(this);
  }

  override update(dt: number): void {
    super.update(dt);
    if (!this.isResourceLoaded()) return;
    this.nodeHorn.active = mgrGuide.isGuiding();
    this.nodeGugu.active = !this.nodeHorn.active;
    const { progress, node } = this.progressBarPower;
    // Moves the flag with the end of the bar, measured from the middle: with a width of 400,
    // progress 0.25 gives -100, 0.5 gives 0 and 1 gives 200.
    this.nodeProgressPowerFlag.x = (progress - 0.5) * node.width;
    this.nodeProgressPowerFlag.opacity = progress ? 255 : 0;
    if (this.bNeedFill && mgrDirector.isOnTop(this)) this.#refill();
  }

  #refill(): void {
    // Cleared before the work, so that a request made during it is kept for a later frame.
    // tryReceivePower goes first, as it may generate the group that the next two calls draw.
    this.bNeedFill = false;
    this.tryReceivePower();
    this.fillPower();
    this.fillQuests();
    this.registerGuideNode();
    // while a new group slides in, nothing can be touched
    this.nodeMask.active = this.nodeLayoutContent.getNumberOfRunningActions() > 0;
  }

  #payPower(): void {
    // Pays one point when the table gives zero or nothing.
    const power = mgrCfg.get('quest_power_config', 1, 'perQuestCompleteRewardNum') || 1;
    mgrPlayer.addItemAmount(Const.ITEM_ID_QUEST_POWER, power, '完成任务');
  }

  // ---- how it comes ----

  actionIn(): void {
    enterRows(this.listPart);
    // Runs after READY_TIME, when the rows have had time to enter. The guide gets its nodes before
    // the message that may make it point at them.
    const open = () => {
      const statusOf = (id: number) => mgrDailyQuest.getMainQuestStatusByAchId(1, id);
      this.registerGuideNode();
      this.sendMsg('MSG_GUIDE_POINT', {
        id: 'vDailyQuestDialog.guideGoNext',
        statusQuest12101: statusOf(12101),
        statusQuest24001: statusOf(24001),
        statusQuest20001: statusOf(20001),
      });
      this.nodeMask.active = false;
    };
    Timer.callLater(READY_TIME, open, this);
  }

  playUIActionIn(done: () => void): void {
    const { x, y } = this.nodePowerReward;
    // Starts 500 below its place and rises to it: from y - 500 to y in half a second. "done" runs
    // afterwards.
    const beginPos = { x, y: y - GROUP_RISE.from };
    const entry = { node: this.nodePowerReward, beginPos, endPos: { x, y }, dur: GROUP_RISE.time };
    mgrEffect.playMoveToActionArr([entry], 0, done);
  }

  /** Twice, as the host may show its recommendations late. */
  #hideRecommend(): void {
    mgrSdk.closeCrossRecommend();
    this.buttonClose.node.runAction(fadeIn(0.1));
    Timer.callLater(RECOMMEND_AGAIN, () => mgrSdk.closeCrossRecommend(), this);
  }

  registerGuideNode(): void {
    for (const row of this.#rows) row.registerGuideNode();
    mgrGuide.registerGuideNode('vDailyQuestDialog.nodeList', this.nodeList);
  }

  // ---- the whole group ----

  tryReceivePower(): void {
    // An empty group is replaced by force. Otherwise the prize dialog opens if the group can be
    // paid, and the slide begins when its reward has landed.
    if (!mgrDailyQuest.getDailyQuestArr().length) mgrDailyQuest.tryGenQuests(true);
    else if (mgrDailyQuest.canReceivePower())
      mgrDirector.warpDialogWithSmallEffect('vDailyReceivePowerDialog', {
        fOnLastGotTiped: () => this.#slideToNextGroup(),
      });
  }

  #slideToNextGroup(): void {
    const { x, y } = this.nodeLayoutContent;
    const { width } = mgrDirector;
    // Touches are blocked for the whole slide, so that no notice of the old group can be pressed
    // while it is being replaced.
    this.nodeMask.active = true;
    this.nodeLayoutContent.runAction(
      sequence(
        delay(SLIDE.wait),
        moveTo(SLIDE.time, { x: x - width, y }),
        call(() => {
          // The groups change while the content stands aside. With x = 0 and a width of 750 it
          // leaves to -750, jumps to 750 and comes back to 0, and the pause gives update the time
          // to draw the new rows.
          mgrDailyQuest.tryGenQuests();
          this.#payPower();
          this.bNeedFill = true;
          this.nodeLayoutContent.x = x + width;
        }),
        delay(SLIDE.pause),
        moveTo(SLIDE.time, { x, y }),
        call(() => {
          this.nodeMask.active = false;
          this.sendMsg('MSG_GUIDE_POINT', { id: 'vDailyReceivePowerDialog.fOnLastGotTiped' });
        }),
      ),
    );
  }

  // ---- one notice ----

  onClickReward(_type: QuestType, id: number): void {
    mgrStatics.statisCommonEvent(7031);
    mgrStatics.statisCommonEvent(100502);
    // Gives nothing if there is nothing to claim. Then no item, power or flight follows, but the
    // message below is still sent.
    const rewards = mgrAchievement.obtainQuestReward(id);
    if (rewards) {
      mgrPlayer.addItemAmount(Const.ITEM_ID_TASK_NOTICE_QUEST, 1, '通告完成');
      this.#payPower();
      const items = rewards.map(([itemId, amount]) => ({ itemId, amount }));
      // The rewards fly from the pictures in the row, so the row must still be in the list at this
      // point.
      const places = this.#rows.find(({ questId }) => questId === id)!.getRewardPlaces();
      // Counted before the flight starts, so that even a callback that came at once would find its
      // claim.
      this.#claimsOnTheWay++;
      this.#presents.fly(items, '每日任务奖励', places, () => this.#onRewardsSeen());
    }
    this.sendMsg('MSG_TASK_QUEST_COMPLETE');
  }

  #onRewardsSeen(): void {
    // Counts down even if the dialog is closing. With three claims in the air the first two
    // landings stop below, and just the third asks for the redraw.
    this.#claimsOnTheWay--;
    if (!this.isValid || this.bClosing || this.#claimsOnTheWay) return;
    this.sendMsg('MSG_GUIDE_POINT', { id: 'vDailyQuestDialog.rewardCompleted' });
    this.bNeedFill = true;
  }

  onClickGo(type: QuestType, id: number): void {
    mgrStatics.statisCommonEvent(7030);
    mgrStatics.statisCommonEvent(100501);
    const row = mgrAchievement.getQuestAchievement(id)?.template;
    // a dialog to go to belongs to the tasks of the day, not to notices
    if (row && !row.guideDialogData) goToTask(this, row, type);
    // Closes in any case, also when the task is unknown or leads nowhere from here.
    this.closeDialog();
  }

  override onDestroy(): void {
    super.onDestroy();
    // The stage was started in onResourceLoaded, so it is ended only if that point was reached.
    if (this.isResourceLoaded()) mgrStatics.statisOnStageEnd(STAGE, true, '退出通告界面');
  }
}
