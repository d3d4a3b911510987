/*
 * Adds clothing parts and boxes to the item table, then links and reshapes the tables that refer
 * to them. The two copying steps write into the shared `item_template_db` of `mgrCfg`, and
 * `_processItemBoxDb` looks up box contents there, so it has to run after them. It also swaps the
 * box rows for a shape without level, icon and texts, which `_copyBoxToItem` still reads.
 */
import { Const } from '#game/Const';
import { Tools } from '#zuframework/utils/Tools';
import { zu } from '#zuframework/utils/zu';
import { mgrCfg } from '../mgrCfg';
import type { Table } from './CfgParser';
import type { Row, Tables } from './rows';

const BOX_ICON = '2d/icon/icon_item_box';
const BOX_SLOTS = 10;

declare module '#content' {
  interface item_template_db {
    /** Ids of the boxes whose content comes out when the item is opened. */
    data?: { rewards: number[] };
  }
  interface merge_db {
    /** {} if the part does not exist. */
    partData: cosmetic_part_db;
  }
  interface DerivedRows {
    item_box_db: ItemBoxData;
  }
}

export interface ItemBoxData {
  boxId: number;
  ratioType: number;
  triggerRatio: number;
  /** Class of a collection bonus that changes the chance. */
  triggerRatioEffectScript?: string;
  items: { ratio: number; itemId: number; minAmount: number; maxAmount: number; bNoRepeat: boolean }[];
}

/** Parts and boxes are items, too. Each gets an item row: a copy of the first one, with values of its own. */
const copyToItems = <T extends 'cosmetic_part_db' | 'item_box_db'>(
  source: T,
  id: (row: Tables[T]) => number,
  takenMessage: string,
  values: (row: Tables[T]) => Partial<Row<'item_template_db'>>,
): void => {
  const items = mgrCfg.getDb('item_template_db');
  // A missing or empty item table offers no template, and then nothing is copied.
  const template = items && Object.values(items)[0];
  if (!template) return;
  Tools.forEachMap<Tables[T]>(mgrCfg.allDbs[source], (_key, row) => {
    // An id that is taken keeps its row, and the source row is skipped with a warning. Of two
    // source rows with the same id the first one wins.
    if (items[id(row)]) {
      console.warn(zu.format(takenMessage, id(row)));
      return;
    }
    // The order of the spreads matters: what `values` returns overrides the template, while
    // columns it leaves out keep the template's value.
    items[id(row)] = {
      ...Tools.clone(template),
      id: id(row),
      name: row.name || '',
      desc: row.desc || '',
      ...values(row),
    };
  });
};

export const joinItemTables = {
  _copyPartToItem(): void {
    copyToItems(
      'cosmetic_part_db',
      (part) => part.id,
      '警告！警告！警告！ 服装表中id【%d】在物品表中已被占用！',
      (part) => ({
        level: part.level,
        flag: Const.ITEM_FLAG_PART,
        icon: part.icon,
        gotDesc: part.gotDesc || '',
        defaultAmount: part.bDefaultOwn ? 1 : 0,
        sellItemId: part.sellItemId,
        sellItemAmount: part.sellItemAmount,
      }),
    );
  },

  _copyBoxToItem(): void {
    copyToItems(
      'item_box_db',
      (box) => box.boxId,
      '警告！警告！警告！ 宝箱表中id【%d】在物品表中已被占用！',
      (box) => ({
        level: box.level || 0,
        flag: Const.ITEM_FLAG_BOX,
        data: { rewards: [box.boxId] },
        icon: box.icon || BOX_ICON,
        defaultAmount: 0,
        sellItemId: 0,
        sellItemAmount: 0,
      }),
    );
  },

  _processMergeDb(): void {
    mgrCfg.forDb('merge_db', (_key, row) => {
      // The empty object lets readers use `partData` without a null check. They can tell a missing
      // part by its missing id, as the next line does.
      row.partData = mgrCfg.get('cosmetic_part_db', row.partId) ?? ({} as Row<'cosmetic_part_db'>);
      if (!row.partData.id) console.warn(`-merge_db---no partData partId=${row.partId}`);
    });
  },

  /** Gathers the numbered columns of each box in a list. */
  _processItemBoxDb(): void {
    const boxes: Table = Object.create(null);
    Tools.forEachMap<Tables['item_box_db']>(mgrCfg.allDbs.item_box_db, (_key, row) => {
      const items: ItemBoxData['items'] = [];
      for (let n = 1; n <= BOX_SLOTS; n++) {
        const itemId = row[`itemId_${n}`]!;
        // A missing column is skipped as well, since `undefined > 0` is false. Later slots are
        // still read: with slots 1 and 3 filled the list has two entries, so a position in it is
        // not a slot number.
        if (!(itemId > 0) || !mgrCfg.get('item_template_db', itemId)) continue;
        const minAmount = row[`minAmount_${n}`];
        // The upper amount is never below the lower one: 5 and 2 become 5 to 5, while 5 and 8
        // stay.
        items.push({
          ratio: row[`ratio_${n}`],
          itemId,
          minAmount,
          maxAmount: Math.max(minAmount, row[`maxAmount_${n}`]),
          bNoRepeat: !!row[`bNoRepeat_${n}`],
        });
      }
      const { boxId, ratioType, triggerRatio, triggerRatioEffectScript } = row;
      boxes[boxId] = {
        boxId,
        ratioType,
        triggerRatio,
        triggerRatioEffectScript,
        items,
      } satisfies ItemBoxData;
    });
    // The numbered columns are gone after this. A second run would find none and leave the boxes
    // empty.
    mgrCfg.allDbs.item_box_db = boxes;
    zu.dump(boxes, 'item_box_db');
  },
};
