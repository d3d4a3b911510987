/*
 * Slides a strip of other games out from the left edge and back. The view's own handle and a tap
 * on the mask both end in `onClickSwitch`, which flips `bOpen`; the place, the mask and the view's
 * status all follow from that flag.
 */
import { call, ease, moveTo, sequence } from '#engine/action';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import type { vJumpOtherGameSidebarItem } from '#game/view/node/promotion/vJumpOtherGameSidebarItem';
import { Tools } from '#zuframework/utils/Tools';
import type { vHudDialog } from '../vHudDialog';

const SLIDE = { time: 0.5, distance: 110 };

/** Other games, in a drawer at the left edge. */
export class SideDrawer {
  bOpen = false;
  readonly #view: vJumpOtherGameSidebarItem;

  constructor(readonly hud: vHudDialog) {
    const context = { fOnClickSwitch: () => this.onClickSwitch() };
    this.#view = mgrDirector.createView('vJumpOtherGameSidebarItem', context)!;
    const { node } = hud.buttonJumpOtherGame2;
    // the drawer hangs in this button, and would shrink when it is pressed
    hud.buttonJumpOtherGame2.enabled = false;
    node.addChild(this.#view);
    hud.nodeSideBarMask.active = false;
    Tools.registerTouchHandler(hud.nodeSideBarMask, (event) => event.isClick() && this.onClickSwitch());
  }

  onClickSwitch(): void {
    this.bOpen = !this.bOpen;
    // A tap in the middle of a slide drops the old move together with its closing `call`, so the
    // two don't pull at the view at once.
    this.#view.stopAllActions();
    const x = this.bOpen ? SLIDE.distance : 0;
    // Also when closing: the view stays shown for the half second of the slide, and `call` hides
    // it afterwards.
    this.#view.show(true);
    this.#view.runAction(
      sequence(
        moveTo(SLIDE.time, { x, y: 0 }).easing(ease.backInOut()),
        call(() => this.#view.show(this.bOpen)),
      ),
    );
    this.hud.nodeSideBarMask.active = this.bOpen;
    this.#view.setStatus(this.bOpen);
  }
}
