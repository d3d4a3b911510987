import type { Node } from '../../../../../engine/scene/Node';
import { unchecked } from '../../../../../engine/unchecked';
import { ScleableButton } from '../../../../../zuframework/component/ScleableButton';
import { mgrDirector } from '../../../../manager/core/mgrDirector';
import { mgrSdk } from '../../../../manager/core/mgrSdk';
import { mgrTip } from '../../../../manager/core/mgrTip';
import type { DialogName, Told } from '../../../../registry';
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

export type BoundDoors = ReadonlyMap<Node, Door>;

/** A button without a door leads nowhere and is not shown. */
export const bindDoors = (hud: vHudDialog): BoundDoors => {
  const bound = new Map<Node, Door>();
  for (const button of hud.nodeHudUI.getComponentsInChildren(ScleableButton)) {
    const { node } = button;
    const door = doors.get(node.name);
    node.active = !!door;
    if (!door) continue;
    bound.set(node, door);
    button.registerOnTouchCallback((event) => event.isClick() && door.open(hud));
    door.bind?.(hud, node);
  }
  return bound;
};

const isOpen = (door: Door): boolean => door.isShown?.() ?? true;

export const refreshDoors = (bound: BoundDoors): void => {
  for (const [node, door] of bound) {
    node.active = isOpen(door);
    const bWaiting = !!door.dot?.();
    mgrTip.setBadgeEnabled(node, bWaiting);
    mgrTip.setBadgeParticleEnabled(node, bWaiting && !door.bQuiet);
  }
};

/** Over the main screen; the host's recommendations make room for it and come back when it closes. */
export const openOverHud = <K extends DialogName>(
  hud: vHudDialog,
  viewName: K,
  ...[context]: Told<K>
): void => {
  mgrSdk.closeCrossRecommend();
  const fOnDialogClose = () => {
    context?.fOnDialogClose?.();
    hud._showCrossRecommend();
  };
  mgrDirector.warpDialogWithSmallEffect(unchecked(viewName), { ...context, fOnDialogClose });
};
