/*
 * Edits the effects of one cosmetic part on a preview doll. Choosing a type fills the part list,
 * and choosing a part loads its saved entries as PlacedEffect nodes on the doll. The array
 * effectNodes is the state that counts: the list shows it, saveData writes it, and one of its
 * members is the selection that the node controller works on. Commands therefore change the array
 * first, then refresh the list and selection, and save last.
 */
import type { Point } from '#engine/math';
import type { CPartType } from '#game/Const';
import { mgrTip } from '#game/manager/core/mgrTip';
import { type EffectEntry, entryOf, saveEffects } from '#game/manager/dress/cosmetic/effectLayout';
import { Tools } from '#zuframework/utils/Tools';
import type { ReuseList } from '#zuframework/view/list/ReuseList';
import { withPrefab } from '#zuframework/view/withPrefab';
import { PartEditor } from './PartEditor';
import { type LooseEntry, PlacedEffect } from './PlacedEffect';
import { newPartList, partIdsOfType, partRow, pickType } from './parts';
import { pickResource, type ResourceKind } from './pickResource';
import { sendEffects } from './projectCopy';
import { newRowList } from './rowList';

const DEFAULT_ORDER = 1000;

/** Places effects on a part. Whatever is changed is kept at once, and every doll drawn from then on shows it. */
export class vEditorPartEffect extends withPrefab(PartEditor, '_editor/vEditorPartEffect') {
  selectedPartType: CPartType | null = null;
  selectedPartId: number | null = null;
  /** In the order in which they are saved. */
  effectNodes: PlacedEffect[] = [];
  selectedEffectNode: PlacedEffect | null = null;
  /**
   * At most one of the two copies is set. Loading another part leaves them alone, so effects can
   * be carried from part to part.
   */
  lastCopySingleEffData: EffectEntry | null = null;
  lastCopyGroupEffDatas: EffectEntry[] | null = null;
  listPart: ReuseList<number> = null!;
  listEffect: ReuseList<PlacedEffect> = null!;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.listPart = newPartList(
      this.nodePartList,
      () => this.selectedPartId,
      (partId) => this.selectPart(partId),
    );
    this.listEffect = newRowList<PlacedEffect>(this.nodeEffectList, {
      width: 200,
      height: 50,
      text: ({ name, id }) => name || id,
      isChosen: (effect) => effect === this.selectedEffectNode,
      choose: (effect) => this.selectEffect(effect),
    });
    this.addMenu(300, [
      ['加载服装', () => this.pickPartType()],
      ['+ Particle', () => this.pickParticle()],
      ['+ Spine', () => this.pickSpine()],
      ['+ AnimNode', () => this.pickAnimNode()],
    ]);
    this.addMenu(550, [
      ['删除选中项', () => this.#delete()],
      ['克隆选中项', () => this.#clone()],
      ['复制选中项', () => this.#copy()],
      ['复制全部', () => this.#copyAll()],
      ['粘贴', () => this.#paste()],
    ]);
    this.listEffect.setDatas([]);
    this.pickPartType();
  }

  override onDestroy(): void {
    // The placed effects are released while the view is still whole, before the base class tears
    // it down.
    this.#clear();
    super.onDestroy();
  }

  // ---- the part ----

  pickPartType(): void {
    pickType(
      '选择一个分类：',
      () => true,
      (type) => this.loadPartByPartType(type),
      true,
    );
  }

  /** The part that is being edited stays. */
  loadPartByPartType(partType: CPartType): void {
    this.selectedPartType = partType;
    this.listPart.setDatas(this._getPartIdsByPartType(partType));
  }

  _getPartIdsByPartType(partType: CPartType): number[] {
    return partIdsOfType(partType);
  }

  selectPart(partId: number): void {
    // Set before the refresh, because the rows ask for it to find the green one.
    this.selectedPartId = partId;
    this.listPart.refreshActiveCells();
    this.loadData();
  }

  loadData(): void {
    // The effects of the former part have to go before effectNodes is filled anew, or nothing
    // would release them.
    this.#clear();
    const avatar = this.showPreview([this.selectedPartId!]);
    // The doll's own effects are switched off, since the editable nodes created below take their
    // place.
    avatar.setEffectEnabled(false);
    avatar.setExtraPosEnabled(false);
    avatar.refreshAll();
    const entries: LooseEntry[] = partRow(this.selectedPartId!).effectResources ?? [];
    this.effectNodes = entries.map((entry) => this.createEffectNode(entry));
    // only now that all are there: saving each of them would drop those that still have to come
    if (entries.length) this.saveData();
    this.effectNodes = Tools.sortArrayByField(this.effectNodes, 'sortNumber');
    this.#showEffects(this.effectNodes[0]);
  }

  saveData(): void {
    // The project copy is sent only when saveEffects reports success.
    if (saveEffects(this.selectedPartId, this.effectNodes)) sendEffects(this.selectedPartId!);
  }

  // ---- its effects ----

  addEffectNode(entry: LooseEntry): void {
    const effect = this.createEffectNode(entry);
    this.effectNodes.push(effect);
    this.#showEffects(effect);
    this.saveData();
  }

  /**
   * Neither lists nor saves the effect, so that loadData can create all of them before the first
   * save. The doll must already be there.
   */
  createEffectNode(entry: LooseEntry): PlacedEffect {
    return this.viewAvatar!.addChild(new PlacedEffect(entry));
  }

  /**
   * Leaves effectNodes untouched; the callers take the effect out of it themselves.
   */
  removeEffectNode(effect: PlacedEffect): void {
    effect.removeFromParent();
    effect.release();
  }

  /**
   * Null empties the controller and leaves no row green.
   */
  selectEffect(effect: PlacedEffect | null): void {
    this.selectedEffectNode = effect;
    this.nodeController.setTarget(effect);
    this.listEffect.refreshActiveCells();
  }

  pickParticle(): void {
    this.#pickResource('particle');
  }
  pickSpine(): void {
    this.#pickResource('spine');
  }
  pickAnimNode(): void {
    this.#pickResource('animNode');
  }

  /** The first one where several overlap. */
  protected override nodeToCarry(at: Point): PlacedEffect | null {
    return this.effectNodes.find(({ bg }) => Tools.isWorldLocaInNodeAR(bg, at)) ?? null;
  }

  #pickResource(kind: ResourceKind): void {
    // The type is asked for first, as the part list is empty without it. After either tip the
    // command has to be given again.
    if (!this.selectedPartType) {
      mgrTip.showMsgTip('请选择服装分类');
      this.pickPartType();
    } else if (!this.selectedPartId) {
      mgrTip.showMsgTip('请选择一个服装');
    } else {
      // An added resource starts with the order 1000, which can be changed in the controller.
      pickResource(kind, (entry) => this.addEffectNode({ ...entry, order: DEFAULT_ORDER }));
    }
  }

  #showEffects(selected: PlacedEffect | undefined): void {
    this.listEffect.setDatas(this.effectNodes);
    this.selectEffect(selected ?? null);
  }

  /**
   * The selection still points to a released node afterwards, until #showEffects sets a new one.
   */
  #clear(): void {
    for (const effect of this.effectNodes) this.removeEffectNode(effect);
    this.effectNodes = [];
  }

  // ---- commands ----

  /** The selected effect; without one a tip says so. */
  #selectedOr(refusal: string): PlacedEffect | null {
    if (!this.selectedEffectNode) mgrTip.showMsgTip(refusal);
    return this.selectedEffectNode;
  }

  #delete(): void {
    const effect = this.#selectedOr('没有可以删除的');
    if (!effect) return;
    const at = this.effectNodes.indexOf(effect);
    this.removeEffectNode(effect);
    this.effectNodes.splice(at, 1);
    // The follower has moved up to the same index and is selected next. After deleting index 2 of
    // three, nothing is there, so the new last one at index 1 is taken; an empty array selects
    // nothing.
    this.#showEffects(this.effectNodes[at] ?? this.effectNodes.at(-1));
    this.saveData();
  }

  #clone(): void {
    const effect = this.#selectedOr('没有可以克隆的');
    // The copy is made from the effect's current entry, goes to the end and becomes the selection.
    if (effect) this.addEffectNode(entryOf(effect));
  }

  #copy(): void {
    const effect = this.#selectedOr('没有可以复制的');
    if (effect) this.#keepCopy(entryOf(effect), null);
  }

  #copyAll(): void {
    this.#keepCopy(null, this.effectNodes.map(entryOf));
  }

  /**
   * Setting both at once makes a new copy replace the old one, whichever kind that was.
   */
  #keepCopy(single: EffectEntry | null, group: EffectEntry[] | null): void {
    this.lastCopySingleEffData = single;
    this.lastCopyGroupEffDatas = group;
    mgrTip.showMsgTip('复制成功');
  }

  #paste(): void {
    const entries = this.lastCopySingleEffData ? [this.lastCopySingleEffData] : this.lastCopyGroupEffDatas;
    if (!entries) {
      mgrTip.showMsgTip('没有可以粘贴的');
      return;
    }
    // Each entry is added, selected and saved in turn, so the last one ends up selected.
    for (const entry of entries) this.addEffectNode(entry);
    mgrTip.showMsgTip('粘贴成功');
  }
}
