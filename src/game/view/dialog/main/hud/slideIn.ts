import { fadeIn } from '#engine/action';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import { mgrDebug } from '#game/manager/dev/mgrDebug';
import type { vHudDialog } from '../vHudDialog';

/**
 * The interface slides in from all sides, to where it stands now; `sooner` by so many seconds. Below the fading splash the
 * upper side stands already, so that a first tap finds it.
 */
export const slideIn = (hud: vHudDialog, sooner = 0): void => {
  const purse = hud.nodeTitleBar;
  const top = [purse, hud.buttonSetting.node];
  const left = [hud.nodeLeftToRightTop2Content, hud.buttonMainQuestPlot.node];
  const right = [hud.nodeRightTopContent, hud.buttonSpeed.node];
  if (!hud.context.bFromSplash) {
    const onDone = () => purse.runAction(fadeIn(0.1));
    mgrEffect.playComebackTogetherAction(top, { dy: 600, wait: 0.5, onDone });
    // not from above, where the doors at its foot would be seen waiting
    mgrEffect.playComebackTogetherAction(left, { dx: -300, wait: 0.5 });
  }
  // the dialog that opens meanwhile may have a purse, too: only one of them is seen moving
  if (hud.context.gotoNextDialogName) purse.opacity = 0;
  mgrEffect.playComebackTogetherAction([hud.nodeSunContent], { dy: -260, wait: 0.5 - sooner });
  mgrEffect.playComebackTogetherAction(right, { dx: 300, wait: 0.8 - sooner });
  if (!mgrDebug.bHideHudTopButtons) return;
  const groups = [hud.nodeLeftToRightTopContent, hud.nodeLeftToRightTop2Content, hud.nodeRightTopContent];
  for (const group of groups) group.opacity = 0;
};
