import type { Node } from '../../../../../engine/scene/Node';
import { ScleableButton } from '../../../../../zuframework/component/ScleableButton';
import type { Context } from '../../../../../zuframework/view/Context';
import { mgrDirector } from '../../../../manager/core/mgrDirector';
import { mgrSdk } from '../../../../manager/core/mgrSdk';
import { mgrTip } from '../../../../manager/core/mgrTip';
import type { vHudDialog } from '../vHudDialog';

/** What a button of the main screen does. Its file in `doors/` bears the button's name: Sign.ts is `CC_buttonSign`. */
export interface Door {
  open(hud: vHudDialog): void;
  /** Once, when the main screen is built: for a button whose look changes. */
  bind?(hud: vHudDialog, button: Node): void;
  /** Always, unless it says so. */
  isShown?(): boolean;
  /** A red dot while something waits; with stars, unless `bQuiet`. */
  dot?(): boolean;
  bQuiet?: boolean;
}

const doors = new Map(
  Object.entries(import.meta.glob<{ default: Door }>('./doors/*.ts', { eager: true })).map(
    ([path, { default: door }]) => [`CC_button${path.slice('./doors/'.length, -'.ts'.length)}`, door],
  ),
);

const buttonsOf = (hud: vHudDialog): ScleableButton[] =>
  hud.nodeHudUI.getComponentsInChildren(ScleableButton);

/** A button without a door leads nowhere and is not shown. */
export const bindDoors = (hud: vHudDialog): void => {
  for (const button of buttonsOf(hud)) {
    const door = doors.get(button.node.name);
    if (!door) {
      button.node.active = false;
      continue;
    }
    button.registerOnTouchCallback((event) => event.isClick() && door.open(hud));
    door.bind?.(hud, button.node);
  }
};

export const refreshDoors = (hud: vHudDialog): void => {
  for (const { node } of buttonsOf(hud)) {
    const door = doors.get(node.name);
    if (!door) continue;
    node.active = door.isShown?.() ?? true;
    const bWaiting = !!door.dot?.();
    mgrTip.setBadgeEnabled(node, bWaiting);
    mgrTip.setBadgeParticleEnabled(node, bWaiting && !door.bQuiet);
  }
};

/** Over the main screen; the host's recommendations make room for it and come back when it closes. */
export const openOverHud = (hud: vHudDialog, viewName: string, context: Context = {}): void => {
  mgrSdk.closeCrossRecommend();
  mgrDirector.warpDialogWithSmallEffect(viewName, {
    ...context,
    fOnDialogClose: () => hud._showCrossRecommend(),
  });
};
