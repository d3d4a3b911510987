import { Const } from '../../../Const';

export default () => ({ itemId: Const.ITEM_ID_GOLD, amount: 18 });
