import { Const } from '#game/Const';
import { withRecord } from '#zuframework/manager/withRecord';
import { entriesLike } from '#zuframework/utils/readRecord';
import { mgrCfg, type Row } from '../core/mgrCfg';
import { type ItemId, mgrPlayer } from '../core/mgrPlayer';
import { mgrDebug } from '../dev/mgrDebug';
import { mgrShop } from '../shop/mgrShop';

/** Level 0 means not active yet. `ratio` is the bonus in percent. The next level is paid with pieces of the item itself. */
export type CollectionLevelRow = Row<'collection_item_level_db'>;

/** Diamonds. */
const FOR_NO_PIECE = 5;

/** Collection items, which are found piece by piece. An active one gives a lasting bonus that grows with its level. */
export class mgrCollection extends withRecord('item_collection', { collectionLvDict: entriesLike(0) }) {
  static override place = 42;

  static getCollectionCurrLv(id: ItemId): number {
    const level = this.collectionLvDict[id] ?? 0;
    return mgrDebug.isDefaultOwnAllPart ? Math.max(1, level) : level;
  }

  static getCollectionCurrLvTempalte(id: ItemId): CollectionLevelRow | undefined {
    return mgrCfg.get('collection_item_level_db', id, this.getCollectionCurrLv(id));
  }

  static getCollectionNextLvTempalte(id: ItemId): CollectionLevelRow | undefined {
    return mgrCfg.get('collection_item_level_db', id, this.getCollectionCurrLv(id) + 1);
  }

  /** The bonus at its level, in percent. */
  static getCollectionCurrLvRatio(id: ItemId): number {
    return this.getCollectionCurrLvTempalte(id)?.ratio ?? 0;
  }

  static canUpgrade(id: ItemId): { bCan: boolean; tipStr?: string } {
    if (!this.getCollectionNextLvTempalte(id)) return { bCan: false, tipStr: '已经是最高级啦' };
    const cost = this.getCollectionCurrLvTempalte(id)?.upgradeCostItemAmount ?? 0;
    return mgrPlayer.getItemAmount(id) < cost ? { bCan: false, tipStr: '数量不足' } : { bCan: true };
  }

  /** The pieces that an item still takes to its highest level, besides those that she has. */
  static countMissing(id: ItemId): number {
    const levels = Object.values(mgrCfg.getDb('collection_item_level_db')![id]!);
    const costs = levels.slice(this.getCollectionCurrLv(id)).map((row) => row.upgradeCostItemAmount);
    return costs.reduce((a, b) => a + b, 0) - mgrPlayer.getItemAmount(id);
  }

  /** The item that lacks most pieces; none once there are enough for all. */
  static getScarcestItem(): number | undefined {
    const missing = Object.keys(mgrCfg.getDb('collection_item_level_db') ?? {}).map((id) => ({
      id: Number(id),
      count: this.countMissing(id),
    }));
    return missing.sort((a, b) => b.count - a.count).find(({ count }) => count > 0)?.id;
  }

  /** A piece that can't be used any more gives way to the one that is lacked most, in the end to diamonds. */
  static giveWay([itemId, amount]: [itemId: number, amount: number]): [itemId: number, amount: number] {
    const bPiece = mgrPlayer.getFlag(itemId) === Const.ITEM_FLAG_COLLECTION;
    if (!bPiece || this.countMissing(itemId) > 0) return [itemId, amount];
    const scarcest = this.getScarcestItem();
    return scarcest ? [scarcest, amount] : [Const.ITEM_ID_RMB, FOR_NO_PIECE];
  }

  /** Activates the item, or raises its level. */
  static upgrade(id: ItemId, bFree = false): boolean {
    if (!this.canUpgrade(id).bCan) return false;
    const cost = this.getCollectionCurrLvTempalte(id)?.upgradeCostItemAmount ?? 0;
    if (!bFree && !mgrShop.tryCostByItems([[id, cost]], '升级消耗')) return false;
    this.collectionLvDict[id] = this.getCollectionCurrLv(id) + 1;
    this.saveRecord();
    return true;
  }

  /** Whether an item can be activated or raised now. */
  static isContainBadge(): boolean {
    return Object.keys(mgrCfg.getDb('collection_item_level_db') ?? {}).some((id) => this.canUpgrade(id).bCan);
  }

  static tryRefreshDailyData(): void {}
}
