/*
 * Opens the suit dialogs with fixed ids, and can complete one suit at a time by giving the player
 * its missing parts.
 */
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrTip } from '#game/manager/core/mgrTip';
import type { TestGroup } from '../vTestDialog';

const SEASON_SUIT = 3001;

/** Without claiming its reward. */
const completeNextSuit = (): void => {
  // Sorted by category and then id, so repeated taps work through the suits in that order.
  const suit = mgrCfg
    .getDbAndSortByField('suit_db', ['category', 'id'])
    .find(({ id }) => !mgrPlayer.isSuitPartAllCollected(id));
  // With every suit collected there is nothing to add, and no tip appears.
  if (!suit) return;
  // Parts the player has already are left alone, so their amounts don't grow.
  for (const partId of suit.displayIds)
    if (!mgrPlayer.getItemAmount(partId)) mgrPlayer.addItemAmount(partId, 1, '测试');
  mgrTip.showMsgTip(suit.name);
};

export default {
  title: '套装',
  tests: {
    套装图鉴: () => mgrDirector.warpDialogWithSmallEffect('vSubjectSuitDressCategoryDialog'),
    集齐下一套: completeNextSuit,
    活动兑换页: () =>
      mgrDirector.warpDialogWithSmallEffect('vSubjectSuitDressExchangeDialog', { suitId: SEASON_SUIT }),
    领奖提醒: () => mgrDirector.openDialog('vSuitCategoryRewardTipDialog', { categoryId: 2 }),
    收集提醒: () => mgrDirector.openDialog('vSuitCollectionTipDialog', { suitId: SEASON_SUIT }),
    套装卡: () => mgrDirector.openDialog('vSuitPropagateCardDialog'),
  },
} satisfies TestGroup;
