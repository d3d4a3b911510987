/*
 * Shows players of a ranking as rows and builds the scrolling list that holds them. addBoard lets
 * its caller choose the kind of row; the list creates a row for a cell and fills it through
 * fillByPlayer. Each row keeps its last PvpData, which a tap hands to the callback.
 */
import { Node } from '#engine/scene/Node';
import { isPlayer, type PvpData } from '#game/manager/contest/OfflineWeeklyRank';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { ReuseLayouterVBox } from '#zuframework/view/list/layouters';
import { listIn } from '#zuframework/view/list/listIn';
import { ReuseList } from '#zuframework/view/list/ReuseList';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';

/**
 * The negative gap makes rows overlap: each starts 70 - 10 = 60 after the one before.
 */
const ROW = { width: 480, height: 70, gap: -10 };

/** A line of the town's board: place, name and wins. */
export abstract class TownBoardRow extends withPrefab(
  ViewBase,
  ['node/vRankItemSGameResultItem', 'node/vSmallGameRankItem'],
  { CC_spriteOwn: Node },
) {
  declare context: Context & { fOnClick?: (row: PvpData | null) => void };
  static override waits = ['fillByPlayer'];
  #row: PvpData | null = null;

  /**
   * The callback has to be in the context before the prefab loads, since the button is enabled or
   * disabled just once, here.
   */
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    // a button that does nothing must not look pressed
    this.buttonBg.enabled = !!this.context.fOnClick;
  }

  fillByPlayer(row: PvpData): void {
    this.#row = row;
    this.buttonBg.node.active = true;
    this.spriteOwn.active = isPlayer(row);
    this.labelRank.string = `${row.rank || 0}`;
    this.labelName.string = row.name || '';
    this.labelScore.string = `${row.score || 0}`;
  }

  onTouchButtonBg(event: TouchLike): void {
    if (event.isClick()) this.context.fOnClick?.(this.#row);
  }
}

export const addBoard = (place: Node, createRow: () => TownBoardRow): ReuseList<PvpData> => {
  const list = new ReuseList<PvpData>()
    .setLayouter(new ReuseLayouterVBox().setCellSize(ROW.width, ROW.height).setGap(ROW.gap))
    .setCreator((cell) => {
      // The row is kept on the cell so that the setter can refill it instead of building a new
      // one.
      cell.item = cell.addChild(createRow());
    })
    .setSetter((cell, row) => cell.item.fillByPlayer(row));
  return listIn(place, list);
};
