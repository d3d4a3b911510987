import type { Mouse } from '#engine/input/mouse';
import type { Point } from '#engine/math';
import type { Node } from '#engine/scene/Node';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import type { sAvatar } from '#game/manager/dress/sAvatar';
import { DebugMenu, type DebugMenuEntry } from '#game/view/dialog/dev/DebugMenu';
import type { vAvatar } from '#game/view/node/dress/vAvatar';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import { MOUSE_EVENTS } from '../scenes/DebugMouseControlNode';
import type { EditorContext } from '../scenes/TestEditor';
import { Carry } from './Carry';
import { PartPreview } from './PartPreview';
import { vEditorNodeController } from './vEditorNodeController';

const TOOLS_MARGIN = 10;
const MENU_ROW = [200, 50, 10] as const;

/** An editor for how parts are worn: a girl to look at, columns of commands, and the transform of what is touched. */
export abstract class PartEditor extends withPrefab(ViewBase, [
  '_editor/vEditorPartEffect',
  '_editor/vEditorPartExplorer',
  '_editor/vEditorPartExtraLayout',
]) {
  declare context: EditorContext;
  nodeRoot: PartPreview | null = null;
  nodeController: vEditorNodeController = null!;
  #carry: Carry | null = null;

  abstract saveData(): void;
  /** The node that a touch at this place of the preview moves. */
  protected abstract nodeToCarry(at: Point): Node | null;

  override onResourceLoaded(): void {
    const { width, height } = mgrDirector.size;
    this.setContentSize(width, height);
    this.nodeController = vEditorNodeController.with({ onValueChanged: () => this.saveData() });
    this.nodeController.setPosition(width / 2 - TOOLS_MARGIN, 0);
    this.nodeTools.addChild(this.nodeController);
    Tools.registerTouchHandler(this.nodeContent, (event) => this.onTouchHandler(event));
    // this screen covers the work area, which would not hear the mouse
    for (const type of MOUSE_EVENTS)
      this.nodeContent.on(type, (event: Mouse) => this.context.nodeRoot.emit(type, event));
  }

  override onDestroy(): void {
    super.onDestroy();
    this.nodeRoot?.destroy();
  }

  get structAvatar(): sAvatar | null {
    return this.nodeRoot?.structAvatar ?? null;
  }
  get viewAvatar(): vAvatar | null {
    return this.nodeRoot?.viewAvatar ?? null;
  }

  /** It goes along with the finger. */
  get touchedNode(): Node | null {
    return this.#carry?.node ?? null;
  }

  /** Touches on the preview. */
  onTouchHandler(event: TouchLike): void {
    if (event.name === 'began') {
      const touched = this.nodeToCarry(event.location);
      this.#carry = touched && new Carry(touched);
      this.nodeController.setTarget(touched);
    } else if (event.name !== 'moved') {
      this.#carry = null;
    } else if (this.#carry) {
      this.#carry.follow(event);
      this.nodeController.fillTarget();
      this.saveData();
    }
  }

  /** A column of commands at the upper edge, `x` from the left one. */
  protected addMenu(x: number, entries: readonly DebugMenuEntry[]): void {
    const menu = new DebugMenu(entries, ...MENU_ROW);
    menu.setPosition(x - this.width / 2, this.height / 2);
    this.nodeTools.addChild(menu);
  }

  /** Replaces the preview. */
  protected showPreview(partIds: readonly number[]): vAvatar {
    this.#carry = null;
    this.nodeController.setTarget(null);
    this.nodeRoot?.destroy();
    this.nodeRoot = new PartPreview(partIds);
    this.context.nodeRoot.addChild(this.nodeRoot);
    return this.nodeRoot.viewAvatar;
  }
}
