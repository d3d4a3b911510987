import type { Node } from '#engine/scene/Node';
import { view as glass } from '#engine/scene/view';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import type { ShopItemBase } from '#game/view/node/shop/ShopItemBase';
import { ReuseLayouterVGrid } from '#zuframework/view/list/layouters';
import { type ReuseCell, ReuseList } from '#zuframework/view/list/ReuseList';
import type { vShopDialog } from '../vShopDialog';

export const CELL = { width: 128, height: 168, columns: 4, gap: 6 };

/** The tutorial finds a cell by the good in it, so a cell that is reused for another good changes its name there. */
const nameForGuide = (cell: ReuseCell<number>, shopId: number): void => {
  const name = `vShopDialog.nodePart${shopId}`;
  const older = cell.guideName;
  if (older && older !== name && mgrGuide.getGuideNode(older) === cell) mgrGuide.unregisterGuideNode(older);
  cell.guideName = name;
  mgrGuide.registerGuideNode(name, cell);
};

/** A grid of goods, whose data are their ids. It goes on to the edge of the glass, from where its last row can be pulled up. */
export const createGrid = (
  view: vShopDialog,
  area: Node,
  Item: new (context: object) => ShopItemBase,
): ReuseList<number> => {
  const { width, height, columns, gap } = CELL;
  const context = {
    fOnClick: (shopId: number) => view.onClickShopItem(shopId),
    fOnClickBuy: (shopId: number) => view.onClickBuyShopItem(shopId),
  };
  const layouter = new ReuseLayouterVGrid().setCellSize(width, height).setCols(columns).setGap(gap, gap);
  const list = new ReuseList<number>()
    .setLayouter(layouter)
    .setCreator((cell) => {
      cell.item = cell.addChild(new Item(context));
    })
    .setSetter((cell, shopId) => {
      cell.item.fillByShopId(shopId);
      cell.item.setSelected(shopId === view.selectedShopId);
      nameForGuide(cell, shopId);
    });
  const fit = () => {
    const { bottom } = glass.beyond;
    layouter.setTail(bottom);
    list.y = -bottom / 2;
    list.setContentSize(area.width, area.height + bottom);
  };
  area.addChild(list);
  area.on('size-changed', fit);
  glass.events.on('fitted', fit, view);
  fit();
  return list;
};
