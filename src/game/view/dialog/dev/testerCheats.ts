/*
 * Holds the actions behind the tester's menu as plain functions without arguments, so that each
 * can be put straight into a menu entry. Several grant items through mgrPlayer; the others report
 * shares, choose a patch channel, clear the save, unlock things or redirect debug output. The one
 * piece of state kept here is the saved `console.debug`, which showDebugLog takes and the reset
 * handler gives back.
 */
import { onReset } from '#engine/boot/reset';
import { restart } from '#engine/boot/restart';
import { storage } from '#engine/storage/storage';
import { Const } from '#game/Const';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrRecord } from '#game/manager/core/mgrRecord';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrDebug } from '#game/manager/dev/mgrDebug';
import { Timer } from '#zuframework/utils/Timer';
import { zu } from '#zuframework/utils/zu';

const REASON = { all: 'GMTest', dialog: '调试界面', suit: 'DEBUG' };
const SHARE_POINTS = [1, 2, 3, 4, 5, 6];
const SUIT = 1017;
const RESTART_TIME = 0.5;

/**
 * Both ends are included: range(902, 908) gives seven ids.
 */
const range = (first: number, last: number): number[] =>
  Array.from({ length: last - first + 1 }, (_, i) => first + i);

export const getRich = (): void => {
  // If the RMB and gold ids lie within these spans, their 999 comes on top of the large sums
  // below.
  const items = [...range(1, 15).filter((id) => id !== Const.ITEM_ID_MAX_ENERGY), ...range(902, 908)];
  for (const id of items) mgrPlayer.addItemAmount(id, 999, REASON.all);
  mgrPlayer.addItemAmount(Const.ITEM_ID_RMB, 9999999, REASON.all);
  mgrPlayer.addItemAmount(Const.ITEM_ID_GOLD, 99999999999, REASON.all);
};

export const reportShares = (): void => {
  for (const point of SHARE_POINTS) mgrStatics.statisCommonEvent(mgrStatics.SHARED, [point]);
};

export const getDiamonds = (): void => mgrPlayer.addItemAmount(Const.ITEM_ID_RMB, 10000, REASON.dialog);

export const getDuelStar = (): void => mgrPlayer.addItemAmount(Const.ITEM_ID_MIRROR_STAR, 1, REASON.dialog);

export const ownAllParts = (): void => {
  for (const partId of mgrPlayer.getUnownPartIds()) mgrPlayer.addItemAmount(partId, 1, REASON.all);
};

export const chooseTestPatch = (): void => {
  // A stored 'abc' becomes 'abc_test_patch'. Without a stored channel the key stays untouched and
  // a tip says so.
  const channel = storage.get('PATCH_CHANNEL');
  if (channel) storage.set(Const.FORCE_PATCH_CHANNEL_NAME_KEY, zu.format('%s_test_patch', channel));
  else mgrTip.showMsgTip('未找到正常PATCH CHANNEL值');
};

export const resetSave = (): void => {
  const onYes = () => {
    mgrRecord.resetRecord();
    mgrTip.showMsgTip('ojbk');
    // The delay leaves the tip on screen for a moment before the restart.
    Timer.callLater(RESTART_TIME, restart);
  };
  mgrTip.ask({ title: '警告', question: '清理存档后无法恢复，并且需要重启！！！', yes: '清理', onYes });
};

export const getSuit = (): void => {
  const suit = mgrCfg.get('suit_db', SUIT);
  if (!suit) {
    mgrTip.showMsgTip('该套装不存在哦，请检查suitId');
    return;
  }
  for (const partId of suit.displayIds) {
    // Parts she owns already are not added again, yet the tip below appears for each part, so a
    // second press shows the whole suit and adds nothing.
    if (mgrPlayer.getItemAmount(partId) < 1) mgrPlayer.addItemAmount(partId, 1, REASON.suit);
    mgrTip.addGotItemTip(partId, 1);
  }
};

export const unlockAll = (): void => {
  mgrTip.showMsgTip('show me the money!');
  mgrDebug.bUnlockAll = true;
};

let quietDebug: typeof console.debug | null = null;

/** Browsers hide what is told to `console.debug`. */
export const showDebugLog = (): void => {
  // Only the first call saves the original. A second press would otherwise save `console.log` in
  // its place, and the reset could not bring the real one back.
  quietDebug ??= console.debug;
  console.debug = console.log;
};

onReset(() => {
  if (quietDebug) console.debug = quietDebug;
  quietDebug = null;
});
