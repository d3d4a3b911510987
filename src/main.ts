import { Component } from './engine/scene/Component';
import type { Node } from './engine/scene/Node';
import { registerComponents } from './engine/scene/registry';
import { view } from './engine/scene/view';
import { world } from './engine/scene/world';
import { Const } from './game/Const';
import { mgrDirector } from './game/manager/core/mgrDirector';
import { Tools } from './zuframework/utils/Tools';

/** Sits on the scene's "Canvas": fits it to the screen and opens the loading screen. */
export class main extends Component {
  RESOLUTION_RANGE = Const.RESOLUTION_RANGE;

  override onLoad(): void {
    this.refreshSceneSize();
    // the director hears this, too, but only once it has loaded: the phone may be turned before
    view.events.on('resize', () => this.refreshSceneSize(), this);
  }

  override start(): void {
    mgrDirector.createView('vLoadingDialog')!.openDialog(true);
  }

  refreshSceneSize(scene: Node | null = world.scene): void {
    mgrDirector.refreshSceneSize(scene);
  }

  booleanArrayToFlagsNumber(flags: boolean[]): number {
    return Tools.booleanArrayToFlagsNumber(flags);
  }

  override onDestroy(): void {
    view.events.offOwner(this);
  }
}

registerComponents({ main });
