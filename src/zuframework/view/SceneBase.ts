/*
 * Keeps a view and its prefab as large as the canvas, first on load and then at each
 * MSG_VIEW_RESIZE.
 */
import { Widget } from '#engine/ui/Widget';
import { ports } from '../ports';
import { ViewBase } from './ViewBase';

declare global {
  interface Messages {
    MSG_SCENE_LOADED: void;
    MSG_VIEW_RESIZE: void;
  }
}

/** A full-screen view that follows the canvas. */
export class SceneBase extends ViewBase {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.refreshSize();
    this.registerListeners({ MSG_VIEW_RESIZE: () => this.onMsgViewResize() });
    this.sendMsg('MSG_SCENE_LOADED');
  }

  /**
   * Needs the loaded resource, so the listener is registered only after loading. Both sizes are
   * set before the widgets are laid out.
   */
  refreshSize(): void {
    const { width, height } = ports.canvas();
    this.setContentSize(width, height);
    this.nodeResource!.setContentSize(width, height);
    Widget.updateTree(this.nodeResource!);
  }

  onMsgViewResize(): void {
    this.refreshSize();
  }
}
