/*
 * Shows the same ten thousand entries in three lists with different layouts, to try scrolling,
 * jumping and the reuse of cells. The lists share the entry objects, so a like given in one is
 * seen by the others once their cells are refreshed. Cells are created with a card or a row as
 * their item, and filled again whenever they get another entry.
 */
import type { Node } from '#engine/scene/Node';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import {
  type ReuseLayouter,
  ReuseLayouterHBox,
  ReuseLayouterVBox,
  ReuseLayouterVGrid,
} from '#zuframework/view/list/layouters';
import { listIn } from '#zuframework/view/list/listIn';
import { ReuseList } from '#zuframework/view/list/ReuseList';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';

const COUNT = 10000;
/**
 * An index, counted from 0: it belongs to entry 5000.
 */
const MIDDLE = 4999;
const ICONS = [
  '2d/sticker/part-dress',
  '2d/sticker/part-shoes',
  '2d/sticker/part-hair',
  '2d/sticker/part-wing',
  '2d/sticker/crown',
  '2d/sticker/gift-box',
  '2d/sticker/music-box',
];
const NAMES = ['奶油泡芙', '南风知我意', '橘子汽水', '软软的云', '小熊不熬夜', '十七只猫', '芝士奶盖'];

interface Entry {
  number: number;
  likes: number;
}

type CellContext = Context & { fOnClick: () => void };

class ListTestCard extends withPrefab(ViewBase, '_devtest/vListTestCard') {
  /**
   * Only narrows the type. A real field here could cover the inherited context with undefined.
   */
  declare context: CellContext;
  static override waits = ['fill'];

  fill({ number }: Entry): void {
    this.labelNumber.string = `${number}`;
    // The remainder keeps the index within the seven icons: entry 10 gets index 3, the wing.
    this.spriteIcon.loadSpriteFrame(ICONS[number % ICONS.length]!);
  }

  onTouchButtonCard(event: TouchLike): void {
    if (event.isClick()) this.context.fOnClick();
  }
}

class ListTestRow extends withPrefab(ViewBase, '_devtest/vListTestRow') {
  declare context: CellContext;
  static override waits = ['fill'];

  fill({ number, likes }: Entry): void {
    // The name follows the entry, since a row shows many of them in its life.
    this.name = `row-${number}`;
    this.labelNumber.string = `${number}`;
    this.labelName.string = NAMES[number % NAMES.length]!;
    this.labelLikes.string = `${likes}`;
    // The remainder runs from 0 to 7, so heads go from 1 to 8: entry 7 gets head 8, and entry 8
    // gets head 1.
    this.spriteHead.loadSpriteFrame(`2d/head/head_${(number % 8) + 1}`);
  }

  onTouchButtonLike(event: TouchLike): void {
    if (event.isClick()) this.context.fOnClick();
  }
}

/** Ten thousand entries as a row, a grid and a column. A tap on one adds a like, which the column shows. */
export class vListTestDialog extends withPrefab(DialogBase, '_devtest/vListTestDialog') {
  lists: ReuseList<Entry>[] = [];

  override onResourceLoaded(): void {
    // Numbers start at 1, one above the index.
    const datas = Array.from({ length: COUNT }, (_, i): Entry => ({ number: i + 1, likes: 0 }));
    const row = new ReuseLayouterHBox().setCellSize(104, 118).setGap(8).setPending(6);
    const grid = new ReuseLayouterVGrid().setCellSize(104, 118).setCols(4).setGap(16, 8).setPending(6);
    const column = new ReuseLayouterVBox().setCellSize(480, 60);
    this.lists = [
      this.#newList(this.nodeRow, row, ListTestCard),
      this.#newList(this.nodeGrid, grid, ListTestCard),
      this.#newList(this.nodeColumn, column, ListTestRow),
    ];
    // The same array goes to each list, which is what makes the likes common to them.
    for (const list of this.lists) list.setDatas(datas);
  }

  onTouchButtonHead(event: TouchLike): void {
    if (event.isClick()) for (const list of this.lists) list.scrollToHead();
  }
  onTouchButtonMiddle(event: TouchLike): void {
    if (event.isClick()) for (const list of this.lists) list.scrollToIndex(MIDDLE);
  }
  onTouchButtonTail(event: TouchLike): void {
    if (event.isClick()) for (const list of this.lists) list.scrollToTail();
  }

  #newList(
    area: Node,
    layouter: ReuseLayouter,
    Item: { with(context: CellContext): ListTestCard | ListTestRow },
  ): ReuseList<Entry> {
    const list = new ReuseList<Entry>()
      .setLayouter(layouter)
      .setCreator((cell) => {
        // The entry is looked up at the time of the tap. Holding on to the first one would give
        // the like to the wrong entry once the cell is reused.
        const fOnClick = () => {
          cell.data.likes++;
          // Each list is refreshed, as the entry may be on screen in more than one of them.
          for (const each of this.lists) each.refreshActiveCells();
        };
        // The item is made once for a cell; the setter below only changes what it shows.
        cell.item = cell.addChild(Item.with({ fOnClick }));
      })
      .setSetter((cell, entry) => cell.item.fill(entry));
    return listIn(area, list);
  }
}
