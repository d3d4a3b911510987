import type { Mouse } from '#engine/input/mouse';
import { Color } from '#engine/math';
import { unchecked } from '#engine/unchecked';
import { mgrCop } from '#game/manager/core/mgrCop';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrTip } from '#game/manager/core/mgrTip';
import { Tools } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import type { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import { addCross } from './cross';
import { DebugMouseControlNode } from './DebugMouseControlNode';

declare global {
  interface Messages {
    MSG_EDITOR_OPEN_EDITOR: { viewName: string };
  }
}

const TOOLS = [{ text: '部件特效', value: 'vEditorPartEffect' }];
const AXIS = { color: new Color(255, 255, 255, 31), length: 2048, width: 2, order: 10000 };
/** The work area is that many times as large as the screen, so that it can be zoomed out and moved aside. */
const ROOM = 4;

/** What an editor gets: all that it edits belongs below `nodeRoot`, its panels on itself. */
export interface EditorContext extends Context {
  editorScene: TestEditor;
  nodeRoot: DebugMouseControlNode;
}

/** The place in which editors work. */
export class TestEditor extends withPrefab(DialogBase, '_devtest/TestEditor') {
  declare context: Context & { bIgnoreEnv?: boolean };
  _nodeRoot: DebugMouseControlNode = null!;
  _editor: ViewBase | null = null;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    // editors see the usual game, whatever the server says
    mgrCop.debugProcessCopToDefaultValue();
    this.buildUi();
    this.on('mouse-up', ({ button }: Mouse) => button === 'right' && this.openMenuDialog());
    this.registerListeners({ MSG_EDITOR_OPEN_EDITOR: this.onMsgOpenEditor });
    this.openMenuDialog();
    // last, so that it lies above the tools
    this.checkEnv();
  }

  buildUi(): void {
    this._nodeRoot = new DebugMouseControlNode();
    this._nodeRoot.setContentSize(ROOM * this.width, ROOM * this.height);
    this.addChild(this._nodeRoot);
    this.#drawAxes();
  }

  openMenuDialog(): void {
    mgrTip.showPicker('选择工具：', TOOLS, (viewName) =>
      this.sendMsg('MSG_EDITOR_OPEN_EDITOR', { viewName }),
    );
  }

  onMsgOpenEditor({ viewName }: { viewName: string }): void {
    this.openEditor(viewName);
  }

  openEditor(viewName: string): void {
    this.closeEditor();
    const context: EditorContext = { editorScene: this, nodeRoot: this._nodeRoot };
    this._editor = mgrDirector.createView(unchecked(viewName), context);
    if (!this._editor) return;
    this._editor.setContentSize(this.width, this.height);
    this.addChild(this._editor);
  }

  closeEditor(): void {
    if (this._editor?.isValid) this._editor.destroy();
    this._editor = null;
    this._nodeRoot.destroyAllChildren();
    this.#drawAxes();
  }

  /** Warns in a browser: it has no files to save to, so changes stay in the page. */
  checkEnv(): boolean {
    if (this.context.bIgnoreEnv === true || !Tools.isPlatformH5()) return true;
    const onYes = () => mgrDirector.warpDialogWithEffect('vDevTestDialog');
    mgrTip.ask({ question: '请使用模拟器运行Editor。', no: '坚持使用', yes: '返回', onYes });
    return false;
  }

  #drawAxes(): void {
    const { color, length, width, order } = AXIS;
    addCross(this._nodeRoot, color, length, width, order);
  }
}
