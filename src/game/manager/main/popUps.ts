/*
 * Pairs conditions with openings for the main screen's pop-ups, so that a caller can ask whether
 * one is due and then open it. The conditions read the state of other managers and change nothing
 * themselves. Most openings go through popUp, which loads the prefab first; the offline and PvP
 * rewards use the warp functions of mgrDirector instead. Some openings rely on their condition
 * having just held, so the condition has to be asked first.
 */
import { Const } from '#game/Const';
import type { Told } from '#game/registry';
import { Tools } from '#zuframework/utils/Tools';
import { mgrConcert } from '../activity/mgrConcert';
import { E_PLAYER_BOX_STATE, mgrOfflinePvp } from '../contest/mgrOfflinePvp';
import { mgrCfg, type Row } from '../core/mgrCfg';
import { mgrCop } from '../core/mgrCop';
import { mgrDirector } from '../core/mgrDirector';
import { mgrGuide } from '../core/mgrGuide';
import { mgrPlayer } from '../core/mgrPlayer';
import { mgrSdk } from '../core/mgrSdk';
import { mgrTip } from '../core/mgrTip';
import { mgrMerge } from '../merge/mgrMerge';
import { mgrOpNcov } from '../quest/mgrOpNcov';
import { mgrShop } from '../shop/mgrShop';
import { isPlaceOpen } from './places';

/** The guide that explains suits. */
const SUITS_EXPLAINED = 56;

/** The dialog that each opening operation shows. */
const VIEWS = {
  openOfflineReward: 'vOfflineRewardDialog',
  openConcertPoster: 'vConcertPosterDialog',
  openBirthday: 'vBirthdayGiftDialog',
  openOpNcovTip: 'vOpNcovTipDialog',
  openPvpRewardTip: 'vPvpBoxListDialog',
  openSuitCategoryRewardTip: 'vSuitCategoryRewardTipDialog',
  openShowCollectionTip: 'vSuitCollectionTipDialog',
  openSuitPropagate: 'vSuitPropagateCardDialog',
} as const;

type PopUpName = (typeof VIEWS)[keyof typeof VIEWS];

const cop = (key: string): number => mgrSdk.getCopNumberValueByKey(key);

const categoriesToClaim = () =>
  Object.values(mgrCfg.getDb('suit_category_db') ?? {}).filter(({ id }) =>
    mgrPlayer.hasSuitCanRewardByCategory(id),
  );

const incompleteSuits = () =>
  Object.values(mgrCfg.getDb('suit_db') ?? {}).filter(({ id }) => !mgrPlayer.isSuitPartAllCollected(id));

/** Whether there is a screen where the player can win the part. */
const canBeWon = (partId: number): boolean => {
  // A part without a jump view can't be won, while a view that has no switch in places counts as
  // open.
  const place = mgrCfg.get('cosmetic_part_db', partId)?.gotJumpViewName;
  return !!place && isPlaceOpen(place);
};

/** Whether the player has the whole suit that a card promotes. */
const isCanShowTip = ({ suitid }: Row<'suit_propagate_db'>): boolean => {
  // A suit without a row or parts counts as owned, because every is true for an empty list, so its
  // card gives no reason to show the pop-up.
  const parts: number[] = mgrCfg.get('suit_db', suitid)?.displayIds ?? [];
  return parts.every((id) => mgrPlayer.getItemAmount(id) > 0);
};

/**
 * Opens a pop-up. If it has to be loaded first, it only opens when the player is still on the main screen and does nothing
 * else: she has not asked for it.
 */
const popUp = <K extends PopUpName>(viewName: K, ...context: Told<K>): void => {
  // Still false if preloadRes calls back before it returns, and the dialog then opens without a
  // check. A later callback finds it true and has to pass isFree.
  let bLate = false;
  const isFree = () => mgrDirector.topDialog()?.name === mgrDirector.HOME && !mgrGuide.isGuiding();
  mgrDirector.preloadRes(`view/dialog/${viewName}`, 'prefab', () => {
    if (!bLate || isFree()) mgrDirector.openDialog(viewName, ...context);
  });
  bLate = true;
};

/** The conditions and openings that the rows of `alert_router_db` name. */
export const operations = {
  isCanShowOfflineReward: (): boolean => (mgrMerge.offlineRewardData?.total ?? 0) > 0,
  openOfflineReward(): void {
    // The waiting gold is handed out once, so a second call without new gold would get null and
    // fail here. returnOfflineReward makes what is still unpaid wait again when the dialog closes.
    const { amount, time } = mgrMerge.tryGetOfflineRewardData()!;
    const fOnDialogClose = mgrMerge.returnOfflineReward;
    mgrDirector.warpDialogWithSmallEffect(VIEWS.openOfflineReward, { amount, time, fOnDialogClose });
  },

  isCanShowConcertPoster: (): boolean => mgrConcert.isOpen() && !mgrGuide.isGuiding(),
  openConcertPoster: (): void => popUp(VIEWS.openConcertPoster),

  isCanShowBirthday(): boolean {
    const now = Tools.time();
    // Both ends of the period are included.
    const bNow = now >= cop('b_op_birthday_gift_begin_time') && now <= cop('b_op_birthday_gift_end_time');
    return bNow && mgrShop.isShopItemCanBuy(Const.BIRTHDAY_SHOP_ID);
  },
  openBirthday: (): void => popUp(VIEWS.openBirthday),

  isCanShowOpNcovTip: (): boolean => mgrOpNcov.canReceive(),
  openOpNcovTip: (): void => popUp(VIEWS.openOpNcovTip),

  isCanShowPvpRewardTip: (): boolean =>
    Object.values(mgrOfflinePvp.state.playerBoxes).some(({ state }) => state === E_PLAYER_BOX_STATE.end),
  openPvpRewardTip(): void {
    const onYes = () => mgrDirector.warpDialogWithEffect(VIEWS.openPvpRewardTip);
    mgrTip.ask({ question: '我的直播收获了奖励，前往领取', yes: '前往', onYes });
  },

  isCanShowSuitCategoryRewardTip: (): boolean =>
    mgrGuide.isGuided(SUITS_EXPLAINED) && categoriesToClaim().length > 0,
  openSuitCategoryRewardTip(): void {
    // The assertion holds only while some category is left to claim, which
    // isCanShowSuitCategoryRewardTip checks.
    const categoryId = Tools.randomGotOneArrayData(categoriesToClaim())!.id;
    popUp(VIEWS.openSuitCategoryRewardTip, { categoryId });
  },

  isCanShowCollectionTip: (): boolean => mgrGuide.isGuided(SUITS_EXPLAINED) && incompleteSuits().length > 0,
  /** Shows an incomplete suit whose parts can all be won. */
  openShowCollectionTip(): true {
    // The condition doesn't look at where parts are won, so this list can be empty. Then nothing
    // opens, but the result is still true.
    const suits = incompleteSuits().filter(({ displayIds }) => displayIds.every(canBeWon));
    const suit = Tools.randomGotOneArrayData(suits);
    if (suit) popUp(VIEWS.openShowCollectionTip, { suitId: suit.id });
    return true;
  },

  // One card with an incomplete suit is enough; without the table the result is false.
  isCanShowSuitPropagate: (): boolean =>
    mgrCop.getBooleanValue('b_shit_propagate') &&
    !mgrGuide.isGuiding() &&
    !!mgrCfg.getDb('suit_propagate_db')?.some((card) => !isCanShowTip(card)),
  openSuitPropagate: (): void => popUp(VIEWS.openSuitPropagate),
};
