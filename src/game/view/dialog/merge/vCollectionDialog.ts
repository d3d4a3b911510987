import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrPool } from '#game/manager/core/mgrPool';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { vCollectionItem } from '#game/view/node/merge/vCollectionItem';
import { Tools } from '#zuframework/utils/Tools';
import { DialogBase } from '#zuframework/view/DialogBase';
import type { AnimNode } from '#zuframework/view/node/AnimNode';
import { withPrefab } from '#zuframework/view/withPrefab';

const STAGE = '109003';
const ITEMS_IN_ROW = 3;

/** The collection: six things on two shelves. */
export class vCollectionDialog extends withPrefab(DialogBase, 'dialog/vCollectionDialog') {
  itemArr: vCollectionItem[] = [];

  #stars: AnimNode | null = null;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    mgrStatics.statisCommonEvent(108004, [1]);
    mgrStatics.statisOnStageStart(STAGE, '进入藏品界面');
    mgrStatics.statisCommonEvent(47022, [10]);
    mgrSound.play(Tools.random(741, 742));
    this.#stars = mgrPool.get('animNode', '47_zhenpinscg_star');
    if (this.#stars) {
      this.nodeTittle.addChild(this.#stars);
      this.#stars.play();
    }
    const ids = Object.keys(mgrCfg.getDb('collection_item_level_db') ?? {});
    this.itemArr = ids.slice(0, 2 * ITEMS_IN_ROW).map((collectionId, i) => {
      const shelf = i < ITEMS_IN_ROW ? this.nodeItems1 : this.nodeItems2;
      return shelf.addChild(vCollectionItem.with({ collectionId }));
    });
    this.nodeMask.active = false;
  }

  override onDestroy(): void {
    super.onDestroy();
    if (!this.isResourceLoaded()) return;
    this.#stars?.removeFromParent();
    mgrPool.put(this.#stars);
    mgrStatics.statisOnStageEnd(STAGE, true, '退出藏品界面');
  }
}
