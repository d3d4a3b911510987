import { mgrDirector } from '#game/manager/core/mgrDirector';
import type { PromotedGames } from '#game/manager/core/tip/promotion';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';

/** A drawer full of other games, moved by its owner. */
export class vJumpOtherGameSidebarItem extends withPrefab(ViewBase, 'node/vJumpOtherGameSidebarItem') {
  static override waits = ['setStatus', 'show'];
  declare context: Context & { fOnClickSwitch?: () => void };

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    // some hosts have no games
    this.buttonSwitch.node.active = false;
    this.registerListeners({ MSG_SDK_OPEN_JUMP_RESULT: this.onMsgSdkOpenJumpResult });
    this.nodeJump.addChild(mgrDirector.createView('vJumpOtherGameBannerItemVertical')!);
  }

  onMsgSdkOpenJumpResult({ type, jumpInfo }: PromotedGames): void {
    if (type === 'list' && jumpInfo.length) this.buttonSwitch.node.active = true;
  }

  /** A closed drawer is hidden: on a wide phone it would be seen beside the canvas. */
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
