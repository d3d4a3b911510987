/*
 * Fills the collection dialog with items from the level table and reports the visit to the
 * statistics. The work is done once the resources are there, and closing gives back what was
 * borrowed.
 */
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { Borrowed } from '#game/view/node/core/Borrowed';
import { vCollectionItem } from '#game/view/node/merge/vCollectionItem';
import { Tools } from '#zuframework/utils/Tools';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';

const STAGE = '109003';
const ITEMS_IN_ROW = 3;

/** The collection: six items on two shelves. */
export class vCollectionDialog extends withPrefab(DialogBase, 'dialog/vCollectionDialog') {
  itemArr: vCollectionItem[] = [];

  readonly #borrowed = new Borrowed();

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    mgrStatics.statisCommonEvent(108004, [1]);
    mgrStatics.statisOnStageStart(STAGE, '进入藏品界面');
    mgrStatics.statisCommonEvent(mgrStatics.ENTERED, [10]);
    mgrSound.play(Tools.random(741, 742));
    // Borrowed nodes have to be returned, which onDestroy does for all of them together.
    this.#borrowed.take('animNode', '47_zhenpinscg_star', this.nodeTittle)?.play();
    const ids = Object.keys(mgrCfg.getDb('collection_item_level_db') ?? {});
    // Takes at most six ids: positions 0 to 2 go to the first shelf, 3 to 5 to the second.
    this.itemArr = ids.slice(0, 2 * ITEMS_IN_ROW).map((collectionId, i) => {
      const shelf = i < ITEMS_IN_ROW ? this.nodeItems1 : this.nodeItems2;
      return shelf.addChild(vCollectionItem.with({ collectionId }));
    });
    this.nodeMask.active = false;
  }

  override onDestroy(): void {
    super.onDestroy();
    this.#borrowed.giveAllBack();
    // The stage is started in onResourceLoaded, so a dialog destroyed before that has no stage to
    // end.
    if (this.isResourceLoaded()) mgrStatics.statisOnStageEnd(STAGE, true, '退出藏品界面');
  }
}
