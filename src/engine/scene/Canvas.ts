import { Component } from './Component';
import { view } from './view';
import { world } from './world';

/** Keeps its node as large as the visible design; the scene's own canvas lies in the middle of it, too. */
export class Canvas extends Component {
  static override unique = true;

  override onEnable(): void {
    view.events.on('fitted', this.fit, this);
    this.fit();
  }

  override onDisable(): void {
    view.events.offOwner(this);
  }

  fit(): void {
    this.node.setContentSize(view.width, view.height);
    if (this.node.parent === world.scene) this.node.setPosition(view.width / 2, view.height / 2);
  }
}
