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
    /** The boxes that open with it. */
    data?: { rewards: number[] };
  }
  interface merge_db {
    /** Empty where there is no such part. */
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
  /** A class that changes the chance, when there is one. */
  triggerRatioEffectScript?: string;
  items: { ratio: number; itemId: number; minAmount: number; maxAmount: number; bNoRepeat: boolean }[];
}

/** Parts and boxes are items, too: each gets a copy of the first item row with its own values. */
const copyToItems = <T extends 'cosmetic_part_db' | 'item_box_db'>(
  source: T,
  id: (row: Tables[T]) => number,
  taken: string,
  values: (row: Tables[T]) => Partial<Row<'item_template_db'>>,
): void => {
  const items = mgrCfg.getDb('item_template_db');
  const template = items && Object.values(items)[0];
  if (!template) return;
  Tools.forEachMap<Tables[T]>(mgrCfg.allDbs[source], (_key, row) => {
    if (items[id(row)]) {
      console.log(zu.format(taken, id(row)));
      return;
    }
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
    const taken = '警告！警告！警告！ 服装表中id【%d】在物品表中已被占用！';
    copyToItems(
      'cosmetic_part_db',
      (part) => part.id,
      taken,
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
    const taken = '警告！警告！警告！ 宝箱表中id【%d】在物品表中已被占用！';
    copyToItems(
      'item_box_db',
      (box) => box.boxId,
      taken,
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
      row.partData = mgrCfg.get('cosmetic_part_db', row.partId) ?? ({} as Row<'cosmetic_part_db'>);
      if (!row.partData.id) console.log(`-merge_db---no partData partId=${row.partId}`);
    });
  },

  _processItemBoxDb(): void {
    const boxes: Table = Object.create(null);
    Tools.forEachMap<Tables['item_box_db']>(mgrCfg.allDbs.item_box_db, (_key, row) => {
      const items: ItemBoxData['items'] = [];
      for (let n = 1; n <= BOX_SLOTS; n++) {
        const itemId = row[`itemId_${n}`]!;
        if (!(itemId > 0) || !mgrCfg.get('item_template_db', itemId)) continue;
        const minAmount = row[`minAmount_${n}`];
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
    mgrCfg.allDbs.item_box_db = boxes;
    zu.dump(boxes, 'item_box_db');
  },
};
