import { CPartType, QuestState } from '#game/Const';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrStage } from '#game/manager/dress/mgrStage';
import { mgrMerge } from '#game/manager/merge/mgrMerge';
import { mgrDailyQuest } from '#game/manager/quest/mgrDailyQuest';
import type { vHudDialog } from '../vHudDialog';

/** Tells the guides where the doors are. */
export const registerGuideNodes = (hud: vHudDialog): void => {
  for (const { name, button } of hud.doors) mgrGuide.registerGuideNode(`vHudDialog.button${name}`, button);
  mgrGuide.registerGuideNode('vHudDialog.buttonSpeed2', hud.buttonSpeed.node);
};

/** Flags for the guides: 1 while the lesson is still to come. */
const open = (bDone: boolean): number => (bDone ? 0 : 1);

const isReceived = (achId: number): boolean =>
  mgrDailyQuest.getMainQuestStatusByAchId(1, achId) === QuestState.received;

/** Offers the next lesson. Which one it is depends on how far the player has come. */
export const tryGuide = (hud: vHudDialog): void => {
  if (mgrGuide.isClosedGuide()) return;
  registerGuideNodes(hud);
  const { DRESS, SHOE } = CPartType;
  hud.sendMsg('MSG_GUIDE_POINT', {
    id: 'vHudDialog.onEnterTransitionFinish',
    stageProgress: mgrStage.getStageProgress(),
    dressLv: mgrMerge.getLevelByType(DRESS),
    // the nodes and guides of the shoes are called "hair"
    hairLv: mgrMerge.getLevelByType(SHOE),
    bGuideQuest12101Flag: open(isReceived(12101)),
    bGuideQuest24001Flag: open(mgrMerge.getBuyCount(SHOE, 1) >= 1),
    bGuideQuest20001Flag: open(isReceived(20001)),
  });
};
