/*
 * Shows the rows of `anim_node_db` in a list and plays the one that is chosen. A click stores the
 * id, refreshes the visible cells so that the highlight moves, and hands a pooled node to the
 * preview, where it plays and logs its events.
 */
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrPool } from '#game/manager/core/mgrPool';
import type { ReuseList } from '#zuframework/view/list/ReuseList';
import { withPrefab } from '#zuframework/view/withPrefab';
import { newRowList } from '../editor/rowList';
import { PreviewScene } from './PreviewScene';
import { ROW_HEIGHT, rowsOf, rowText, type TestRow } from './rows';

/** Clips and the effects built from them. */
export class TestAnimNode extends withPrefab(PreviewScene, '_devtest/TestAnimNode') {
  selectedAnimId: string | number | null = null;
  #list: ReuseList<TestRow> = null!;

  buildUi(): void {
    this.#list = newRowList(this.layoutList, {
      width: this.layoutList.width,
      height: ROW_HEIGHT,
      text: rowText,
      isChosen: ({ id }) => id === this.selectedAnimId,
      choose: ({ id }) => this.onSelectAnimId(id),
    }).setDatas(rowsOf('anim_node_db'));
  }

  onSelectAnimId(id: string | number): void {
    this.selectedAnimId = id;
    // The new id has to be stored before this, as `isChosen` compares each row with it.
    this.#list.refreshActiveCells();
    const node = mgrPool.get('animNode', String(id));
    // `id` comes after the spread, so the table's key wins over a column of that name.
    this.showPreview({ ...mgrCfg.get('anim_node_db', id), id }, node);
    node?.registerEventCallback((event) => console.log('animNode', id, event.name, event.clipName));
    node?.play();
  }
}
