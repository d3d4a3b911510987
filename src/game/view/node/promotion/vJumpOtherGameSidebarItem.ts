import { mgrDirector } from '#game/manager/core/mgrDirector';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';

/** A drawer full of other games. Whoever owns it moves it. */
export class vJumpOtherGameSidebarItem extends withPrefab(ViewBase, 'node/vJumpOtherGameSidebarItem') {
  static override waits = ['setStatus', 'show'];
  declare context: Context & { fOnClickSwitch?: () => void };

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.nodeJump.addChild(mgrDirector.createView('vJumpOtherGameBannerItemVertical')!);
  }

  /** Closed, it would be seen beside the canvas of a wide phone. */
  show(bShown: boolean): void {
    this.nodeJump.opacity = bShown ? 255 : 0;
  }

  setStatus(bOpened: boolean): void {
    this.nodeSwitchOpened.active = bOpened;
    this.nodeSwitchClosed.active = !bOpened;
  }

  onTouchButtonSwitch(event: TouchLike): void {
    if (event.isClick()) this.context.fOnClickSwitch?.();
  }
}
