import { CPartType, QuestState } from '#game/Const';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrStage } from '#game/manager/dress/mgrStage';
import { mgrMerge } from '#game/manager/merge/mgrMerge';
import { mgrDailyQuest } from '#game/manager/quest/mgrDailyQuest';
import type { vHudDialog } from '../vHudDialog';

/** Hidden ones are forgotten. */
export const registerGuideNodes = (hud: vHudDialog): void => {
  for (const { name, button } of hud.doors) mgrGuide.registerGuideNode(`vHudDialog.button${name}`, button);
  mgrGuide.registerGuideNode('vHudDialog.buttonSpeed2', hud.buttonSpeed.node);
};

/** 1 while there is something to show her. */
const open = (bDone: boolean): number => (bDone ? 0 : 1);

const isReceived = (achId: number): boolean =>
  mgrDailyQuest.getMainQuestStatusByAchId(1, achId) === QuestState.received;

/** With how far she has come, on which the guides depend. */
export const tryGuide = (hud: vHudDialog): void => {
  if (mgrGuide.isClosedGuide()) return;
  registerGuideNodes(hud);
  const { DRESS, SHOE } = CPartType;
  hud.sendMsg('MSG_GUIDE_POINT', {
    id: 'vHudDialog.onEnterTransitionFinish',
    stageProgress: mgrStage.getStageProgress(),
    dressLv: mgrMerge.getLevelByType(DRESS),
    // the main screen's hair stands for the shoes
    hairLv: mgrMerge.getLevelByType(SHOE),
    bGuideQuest12101Flag: open(isReceived(12101)),
    bGuideQuest24001Flag: open(mgrMerge.getBuyCount(SHOE, 1) >= 1),
    bGuideQuest20001Flag: open(isReceived(20001)),
  });
};
