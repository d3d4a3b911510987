/*
 * Ties one offset to a translucent red handle in the preview: the handle's x and y are the offset.
 * Picking a part runs loadData, which rebuilds the preview and puts a new handle at currentOffset.
 * Subclasses say which parts are worn, where the offset lies in the layout file and when enough
 * has been chosen. Until then there is nothing to drag and the menu commands answer with a tip.
 */
import { Color, type Point } from '#engine/math';
import type { CPartType } from '#game/Const';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrTip } from '#game/manager/core/mgrTip';
import { changeProjectFile, tellOfPageCopy } from '#game/manager/dress/cosmetic/projectFile';
import type { DebugMenuEntry } from '#game/view/dialog/dev/DebugMenu';
import { LayerColor } from '#zuframework/view/LayerColor';
import type { ReuseList } from '#zuframework/view/list/ReuseList';
import { PartEditor } from './PartEditor';
import { newPartList, partIdsOfType } from './parts';

export interface Offset {
  offsetX: number;
  offsetY: number;
}

const HANDLE_SIZE = 100;
const HANDLE_COLOR = new Color(255, 0, 0, 155);

/** Moves a part by a handle that follows every touch, and saves how far the part lies from its usual place. */
export abstract class OffsetEditor<Entry> extends PartEditor {
  abstract readonly file: string;
  selectedSubPartType: CPartType | null = null;
  selectedSubPartId: number | null = null;
  /** Its position is the offset. */
  nodeSubPartHolder: LayerColor | null = null;
  listPart: ReuseList<number> = null!;
  /**
   * No change of part resets it, so an offset copied from one part can be pasted on another.
   */
  #copied: Point | null = null;

  /** Everything that an offset needs has been chosen. */
  abstract isChosen(): boolean;
  abstract wornPartIds(): number[];
  abstract currentOffset(): Point;
  abstract forget(layout: Record<string, Entry>): void;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.listPart = newPartList(
      this.nodePartList,
      () => this.selectedSubPartId,
      (partId) => this.selectPart(partId),
    );
  }

  loadPartByPartType(partType: CPartType): void {
    this.selectedSubPartType = partType;
    this.listPart.setDatas(partIdsOfType(partType));
  }

  selectPart(partId: number): void {
    // The id is set before the refresh, because the list asks for the selected part through the
    // function given to newPartList.
    this.selectedSubPartId = partId;
    this.listPart.refreshActiveCells();
    this.loadData();
  }

  loadData(): void {
    this.showPreview(this.wornPartIds()).refreshAll();
    const handle = new LayerColor(HANDLE_COLOR);
    handle.name = 'nodeSubPartHolder';
    handle.setContentSize(HANDLE_SIZE, HANDLE_SIZE);
    handle.position = this.currentOffset();
    // The handle has to come after showPreview, which destroys the former nodeRoot and sets a new
    // one.
    this.nodeRoot!.addChild(handle);
    this.nodeSubPartHolder = handle;
  }

  protected override nodeToCarry(): LayerColor | null {
    return this.isChosen() ? this.nodeSubPartHolder : null;
  }

  protected get offset(): Offset {
    const { x, y } = this.nodeSubPartHolder!;
    return { offsetX: x, offsetY: y };
  }

  /** null: nothing has changed. */
  protected store(change: (layout: Record<string, Entry>) => void): Record<string, Entry> | null {
    tellOfPageCopy();
    return this.isChosen() ? changeProjectFile(this.file, change) : null;
  }

  protected get commands(): DebugMenuEntry[] {
    return [
      ['复制选中子部件位置', () => this.#copy()],
      ['粘贴', () => this.#paste()],
      ['清除当前位置数据', () => this.#clear()],
    ];
  }

  /** Changes the file for a command of the menu, and says so. false: nothing has changed. */
  protected setData(change: (layout: Record<string, Entry>) => void): boolean {
    if (!this.isChosen()) {
      mgrTip.showMsgTip('没有可使用的数据');
      return false;
    }
    const layout = this.store(change);
    if (!layout) return false;
    // Reached only after a real change: a null from store has ended the method before this,
    // without a tip.
    mgrCfg.setFileData(this.file, layout);
    mgrTip.showMsgTip('设置成功');
    return true;
  }

  protected onForgotten(): void {}

  #clear(): void {
    // onForgotten comes before loadData, so what a subclass does there is already in effect when
    // the preview is rebuilt.
    if (!this.setData((layout) => this.forget(layout))) return;
    this.onForgotten();
    this.loadData();
  }

  #copy(): void {
    if (this.isChosen()) this.#copied = this.currentOffset();
    mgrTip.showMsgTip(this.isChosen() ? '复制成功' : '没有可以复制的');
  }

  #paste(): void {
    if (!this.#copied || !this.isChosen()) {
      mgrTip.showMsgTip('没有可以粘贴的');
      return;
    }
    // The handle moves first, since the offset getter reads its position and the transform fields
    // are filled from it.
    this.nodeSubPartHolder!.position = this.#copied;
    this.nodeController.fillTarget();
    this.saveData();
    mgrTip.showMsgTip('粘贴成功');
  }
}
