/*
 * Changes what the player owns and shows the outcome in tips. change makes a function for one item
 * and one amount, which may be negative, and reads the totals back from mgrPlayer after the
 * change.
 */
import { Const } from '#game/Const';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { type ItemId, mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrTip } from '#game/manager/core/mgrTip';
import type { TestGroup } from '../vTestDialog';

const REASON = '测试';

const change = (itemId: ItemId, delta: number) => () => {
  mgrPlayer.addItemAmount(itemId, delta, REASON);
  const name = mgrCfg.get('item_template_db', itemId, 'name');
  mgrTip.showMsgTip(
    `${name} ${mgrPlayer.getFineAmountStr(mgrPlayer.getItemAmount(itemId))}，今天得到 ${mgrPlayer.getItemDailyGotAmount(itemId)}，用掉 ${mgrPlayer.getItemDailyUsedAmount(itemId)}`,
  );
};

export default {
  title: '物品',
  tests: {
    '金币 +1000': change(Const.ITEM_ID_GOLD, 1000),
    '金币 -300': change(Const.ITEM_ID_GOLD, -300),
    '钻石 +10': change(Const.ITEM_ID_RMB, 10),
    再得一件服装: () => {
      // The first part whose item entry has a sellItemId. A missing table counts as empty and ends
      // in the tip below.
      const id = Object.keys(mgrCfg.getDb('cosmetic_part_db') ?? {}).find((part) =>
        mgrCfg.get('item_template_db', part, 'sellItemId'),
      );
      if (!id) {
        mgrTip.showMsgTip('还没有能兑换的服装');
        return;
      }
      mgrPlayer.addItemAmount(id, 1, REASON);
      mgrTip.addGotItemTip(id, 1);
    },
    // Asks for two pop-ups and makes no call to addItemAmount.
    两份奖励: () => {
      mgrTip.addGotItemTip(Const.ITEM_ID_GOLD, 1234567);
      mgrTip.addGotItemTip(Const.ITEM_ID_RMB, 20);
    },
    物品介绍: () => mgrTip.showItemDetailDialog(503),
  },
} satisfies TestGroup;
