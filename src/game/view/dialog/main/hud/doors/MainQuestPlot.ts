/*
 * Shows the current main task and acts on it. A tap pays the reward if the task is done, and
 * otherwise opens the plot dialog, whose way on to the task's place comes back as
 * `MSG_REFRESH_PLOT`. `mgrMainQuestTask` holds all the state; the button is drawn from it anew at
 * each refresh message.
 */
import type { Node } from '#engine/scene/Node';
import { Label } from '#engine/ui/Label';
import { Sprite } from '#engine/ui/Sprite';
import { unchecked } from '#engine/unchecked';
import { Const } from '#game/Const';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { grantItems } from '#game/manager/core/player/grantItems';
import { mgrPlot } from '#game/manager/dress/mgrPlot';
import { mgrMerge } from '#game/manager/merge/mgrMerge';
import { mgrMainQuestTask } from '#game/manager/quest/mgrMainQuestTask';
import type { vHudDialog } from '#game/view/dialog/main/vHudDialog';
import type { Door } from '../Door';

declare global {
  interface Messages {
    MSG_REFRESH_PLOT: void;
  }
}

const TAPPED = 108000;
const MERGE_VIEW = 'vMergeDialog';

/** Leads to the place where the task is done. */
const goToPlace = (hud: vHudDialog): void => {
  const quest = mgrMainQuestTask.getQuest();
  // The merge board is reached by the hud's own move, not as a dialog; other names go to the
  // director. Without a quest nothing happens.
  if (quest?.jumpName === MERGE_VIEW) hud.mergeMove.gotoMerge();
  else if (quest) mgrDirector.warpDialogWithSmallEffect(unchecked(quest.jumpName));
};

/**
 * Expects a finished quest. The gold is what `mgrMerge` settles for `rewardTime`, rounded down: a
 * total of 1250.7 pays 1250. The next quest is set after the payment, and the message goes out
 * last, so listeners find the new quest.
 */
const claim = (hud: vHudDialog, rewardTime: number): void => {
  const { total } = mgrMerge.__getSettlementInfoActive(rewardTime);
  grantItems([{ itemId: Const.ITEM_ID_GOLD, amount: Math.floor(total) }], '主线任务');
  mgrMainQuestTask.addQuestId();
  hud.sendMsg('MSG_TASK_QUEST_COMPLETE');
};

const refreshMainQuestTask = (button: Node): void => {
  const quest = mgrMainQuestTask.getQuest();
  // The same condition as `isShown`, so that this and `refreshDoors` agree about the button.
  button.active = !!quest;
  if (!quest) return;
  const bDone = mgrMainQuestTask.getQuestState();
  // Finds the parts by name at any depth. The `!` below rely on these names: a renamed node would
  // throw here.
  const parts = new Map([...button.descendants()].map((node) => [node.name, node]));
  const go = parts.get('CC_labelMainQuestPlotGo')!;
  go.active = !bDone;
  go.getComponent(Label)!.string = quest.hudDesc;
  parts.get('CC_labelMainQuestPlotReward')!.active = bDone;
  parts.get('CC_spriteMainQuestPlot')!.getComponent(Sprite)!.loadSpriteFrame(quest.icon);
};

export default {
  bind(hud, button): void {
    refreshMainQuestTask(button);
    hud.registerListeners({
      ON_MSG_MAIN_QUEST_REFRESH: () => refreshMainQuestTask(button),
      MSG_REFRESH_PLOT: () => goToPlace(hud),
    });
  },
  isShown: () => !!mgrMainQuestTask.getQuest(),
  open(hud): void {
    const quest = mgrMainQuestTask.getQuest();
    if (!quest) return;
    // Asked at the tap, since the picture may be older than the quest's state.
    const bDone = mgrMainQuestTask.getQuestState();
    mgrStatics.statisCommonEvent(TAPPED, [bDone ? 1 : 0]);
    if (bDone) claim(hud, quest.rewardTime);
    else
      mgrDirector.warpDialogWithSmallEffect('vPlotDialog', { plotId: mgrPlot.getPlot(), questId: quest.id });
  },
} satisfies Door;
