/*
 * Edits the offset stored for a single part, with only that part worn on the preview. Menu and
 * commands come from the base class, while the methods here tell it what is chosen, what to wear,
 * where the offset starts and how to store or forget it.
 */
import type { Point } from '#engine/math';
import { mgrCosmetic } from '#game/manager/dress/mgrCosmetic';
import { withPrefab } from '#zuframework/view/withPrefab';
import { type Offset, OffsetEditor } from './OffsetEditor';
import { partRow, pickType } from './parts';

/** How far a part lies from its place, whatever else is worn. */
export class vEditorPartExplorer extends withPrefab(OffsetEditor<Offset>, '_editor/vEditorPartExplorer') {
  readonly file = 'cfg/cpart/cpart_offset_pos.json';

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.addMenu(300, [['加载服装', () => this.pickPartType()], ...this.commands]);
    this.pickPartType();
  }

  pickPartType(): void {
    pickType(
      '选择一个子分类：',
      () => true,
      (type) => this.loadPartByPartType(type),
      false,
    );
  }

  isChosen(): boolean {
    return !!this.selectedSubPartId;
  }

  wornPartIds(): number[] {
    return [this.selectedSubPartId!];
  }

  currentOffset(): Point {
    return mgrCosmetic.getPartOffsetPosByPartId(this.selectedSubPartId!);
  }

  saveData(): void {
    const { offset, selectedSubPartId: partId } = this;
    const layout = this.store((offsets) => {
      offsets[partId!] = offset;
    });
    // When store returns nothing, the loaded config and the doll stay as they are.
    if (!layout) return;
    // The loaded row takes the offset too, before the doll places the part again.
    partRow(partId!).resourceOffset = [offset.offsetX, offset.offsetY];
    this.viewAvatar!.updatePartOffsetPos(partId!);
  }

  forget(offsets: Record<string, Offset>): void {
    delete offsets[this.selectedSubPartId!];
  }

  protected override onForgotten(): void {
    // Empties the offset in the loaded row as well, to match the deleted entry.
    partRow(this.selectedSubPartId!).resourceOffset = [];
  }
}
