/*
 * Binds ShopItemBase to its plain prefab and adds nothing more.
 */
import { withPrefab } from '#zuframework/view/withPrefab';
import { ShopItemBase } from './ShopItemBase';

export class vShopItemNormal extends withPrefab(ShopItemBase, 'node/vShopItemNormal') {}
