/*
 * Hands out rewards and shows the pop-ups that go with them. grant is the usual path: it books the
 * amount with mgrPlayer and then asks mgrTip for a pop-up, two separate steps. Some tests use the
 * tip alone, to look at the order of pop-ups without booking anything themselves.
 */
import { Const } from '#game/Const';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import type { TestGroup } from '../vTestDialog';
import { DARK, openLayer } from './layer';

const REASON = '测试';
const SURPRISE_BOX = 100401;
const SUIT = 4001;
const SIGN_REWARD = 2000;

const grant = (itemId: number, amount: number, externalAdGotAmount = 0, bDisableInt = false): void => {
  // The two extra values go to the pop-up alone; the amount booked here is the plain one.
  mgrPlayer.addItemAmount(itemId, amount, REASON);
  mgrTip.addGotItemTip(itemId, amount, null, { externalAdGotAmount, bDisableInt });
};

const openBox = (boxId: number): void => {
  // bDisableInt is false for the first item and true for those after it: three items give false,
  // true, true.
  for (const [i, [itemId, amount]] of mgrPlayer.openItemBox(boxId).entries()) grant(itemId, amount, 0, i > 0);
};

/** Tap an icon to read about it, anything else to close. */
const showBox = (boxId: number): void => {
  const layer = openLayer(DARK);
  for (const [i, [itemId, , most]] of mgrPlayer.getBoxItems(boxId).entries()) {
    const icon = mgrDirector.createView('vItemIcon', {
      bShowName: true,
      bShowLevel: true,
      autoShowDetailContext: {},
    })!;
    // Keeps a tap on the icon from reaching the layer, which would close.
    icon.swallowsTouches = true;
    // Three to a row: icon 4 lands in the middle of the second row, at (0, -80).
    icon.setPosition(-160 + 160 * (i % 3), 120 - 200 * Math.floor(i / 3));
    layer.addChild(icon);
    icon.fillByItemId(itemId, most);
  }
};

export default {
  title: '奖励',
  tests: {
    打开惊喜礼盒: () => openBox(SURPRISE_BOX),
    看看礼盒里有什么: () => showBox(SURPRISE_BOX),
    签到: () => {
      mgrStatics.statisCommonEvent(REASON, ['签到']);
      grant(Const.ITEM_ID_GOLD, SIGN_REWARD);
    },
    领取套装奖励: () => {
      // Adds the parts still missing, so the suit is complete when its reward is asked for.
      for (const partId of mgrCfg.get('suit_db', SUIT, 'displayIds'))
        if (!mgrPlayer.getItemAmount(partId)) mgrPlayer.addItemAmount(partId, 1, REASON);
      const { itemId, amount, tip } = mgrPlayer.tryRewardSuit(SUIT);
      mgrTip.showMsgTip(tip);
      // The tip is shown in any case, but there may be no item to grant.
      if (itemId && amount) grant(Number(itemId), amount);
    },
    看视频还有额外奖励: () => grant(Const.ITEM_ID_GOLD, 500, 6000),
    两队奖励一起来: () => {
      mgrTip.addGotItemTip(Const.ITEM_ID_GOLD, 100);
      mgrTip.addGotItemTip(Const.ITEM_ID_ENERGY, 5);
      mgrTip.addGotItemTipGroup([
        { itemId: Const.ITEM_ID_RMB, amount: 10 },
        { itemId: 503, amount: 1 },
      ]);
    },
    用掉五点体力: () => mgrPlayer.addItemAmount(Const.ITEM_ID_ENERGY, -5, REASON),
  },
} satisfies TestGroup;
