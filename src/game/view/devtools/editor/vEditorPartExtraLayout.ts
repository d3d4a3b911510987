/*
 * Edits the offset of a sub part for the case that a certain main part is worn with it. The user
 * chooses a main type, a sub type, a main part and then a sub part; only with both parts chosen is
 * there an offset to load or save. Offsets lie in a record by main id and, within it, by sub id,
 * where -1 can take the place of either id as a default.
 */
import type { Point } from '#engine/math';
import type { CPartType } from '#game/Const';
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrCosmetic } from '#game/manager/dress/mgrCosmetic';
import type { ReuseList } from '#zuframework/view/list/ReuseList';
import { withPrefab } from '#zuframework/view/withPrefab';
import { type Offset, OffsetEditor } from './OffsetEditor';
import { newPartList, partIdsOfType, pickType } from './parts';

/** By the id of the sub part. */
type Offsets = Record<string, Offset>;

/** Stands for every part that has no entry of its own. */
const ANY = -1;

/** How far a part moves aside while a certain other one is worn. */
export class vEditorPartExtraLayout extends withPrefab(
  OffsetEditor<Offsets>,
  '_editor/vEditorPartExtraLayout',
) {
  readonly file = 'cfg/cpart/cpart_extra_layout.json';
  selectedMainPartType: CPartType | null = null;
  selectedMainPartId: number | null = null;
  listMainPart: ReuseList<number> = null!;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.listMainPart = newPartList(
      this.nodeMainPartList,
      () => this.selectedMainPartId,
      (partId) => this.selectMainPart(partId),
    );
    this.addMenu(300, [['加载服装', () => this.pickMainPartType()], ...this.commands]);
    this.addMenu(550, [
      ['设为所有子在此主的默认数据', () => this.#setDefault(this.selectedMainPartId!, ANY)],
      ['设为所有子在任何主的默认数据', () => this.#setDefault(ANY, this.selectedSubPartId!)],
    ]);
    this.pickMainPartType();
  }

  pickMainPartType(): void {
    // Only types that list sub types can be a main type.
    const isMain = (type: Row<'cosmetic_part_type_db'>) => !!type.extraLayoutSubTypes?.length;
    pickType('选择一个主分类：', isMain, (type) => this.loadMainPartType(type), false);
  }

  /** The sub types depend on the main type, so everything has to be chosen again. */
  loadMainPartType(partType: CPartType): void {
    this.selectedMainPartType = partType;
    // Both ids are cleared before the new lists appear, so isChosen is false until the user has
    // chosen again.
    this.selectedMainPartId = null;
    this.selectedSubPartId = null;
    this.listMainPart.setDatas(partIdsOfType(partType));
    const subTypes: CPartType[] = mgrCfg.get('cosmetic_part_type_db', partType, 'extraLayoutSubTypes');
    const isSub = (type: Row<'cosmetic_part_type_db'>) => subTypes.includes(type.id);
    pickType('选择一个子分类：', isSub, (type) => this.loadPartByPartType(type), false);
  }

  selectMainPart(partId: number): void {
    this.selectedMainPartId = partId;
    this.listMainPart.refreshActiveCells();
    // With a sub part already chosen, another main part loads the offset of the new pair at once.
    if (this.isChosen()) this.loadData();
  }

  override selectPart(partId: number): void {
    // A sub part is refused until a main part is chosen, because loading needs the pair.
    if (this.selectedMainPartId) super.selectPart(partId);
    else mgrTip.showMsgTip('请先选择主类部件');
  }

  isChosen(): boolean {
    return !!this.selectedMainPartId && !!this.selectedSubPartId;
  }

  wornPartIds(): number[] {
    return [this.selectedMainPartId!, this.selectedSubPartId!];
  }

  currentOffset(): Point {
    // The sub part comes first here, whereas the stored record has the main part outside.
    return mgrCosmetic.getPartExtraPosByPartIds(this.selectedSubPartId!, this.selectedMainPartId!);
  }

  saveData(): void {
    const { offset, selectedMainPartId: mainId, selectedSubPartId: subId } = this;
    const layout = this.store((mains) => set(mains, mainId!, subId!, offset));
    if (!layout) return;
    // The loaded file data is replaced before the doll is asked to move the sub part.
    mgrCfg.setFileData(this.file, layout);
    this.viewAvatar!.updatePartExtraPos(subId!);
  }

  /** The entry of the main part stays, even when it is empty. */
  forget(mains: Record<string, Offsets>): void {
    // A main part without an entry is passed over by the "?.", and deleting a missing sub id does
    // nothing.
    delete mains[this.selectedMainPartId!]?.[this.selectedSubPartId!];
  }

  #setDefault(mainId: number, subId: number): void {
    // The current offset is stored under the default key: for main part 10023 and any sub part it
    // lands in mains[10023][-1].
    this.setData((mains) => set(mains, mainId, subId, this.offset));
  }
}

const set = (mains: Record<string, Offsets>, mainId: number, subId: number, offset: Offset): void => {
  // The other sub parts of the main part are kept: { 7: a } with sub id 8 becomes { 7: a, 8:
  // offset }. A main part without an entry starts from an empty record.
  mains[mainId] = { ...mains[mainId], [subId]: offset };
};
