/*
 * Looks up members of other managers by name at run time, so a missing one yields undefined
 * instead of an exception. The entries turn that into a harmless answer, such as false.
 */
import { mgrDebug } from '../dev/mgrDebug';
import { mgrDailyQuest } from '../quest/mgrDailyQuest';
import { mgrOnline } from '../quest/mgrOnline';
import { mgrOpNcov } from '../quest/mgrOpNcov';
import { mgrSmallGameTask } from '../smallgame/mgrSmallGameTask';

const ask = (manager: object, operation: string, ...values: unknown[]): unknown => {
  const found = (manager as Record<string, unknown>)[operation];
  // apply keeps the manager as `this`. A member that is no function is returned as it is, so a
  // plain flag works too.
  return typeof found === 'function' ? found.apply(manager, values) : found;
};

const RECEIVED = 2;

/** What the main screen asks of features that are still being built. Nothing happens until they answer. */
export const coming = {
  refreshOnlineReward: (): void => void ask(mgrOnline, 'tryRefreshDailyData'),
  canReceiveHealthGift: (): boolean => ask(mgrOpNcov, 'canReceive') === true,
  isNoticeReceived: (achId: number): boolean =>
    Number(ask(mgrDailyQuest, 'getMainQuestStatusByAchId', 1, achId) ?? 0) >= RECEIVED,
  forgetSmallGameTask(): void {
    ask(mgrSmallGameTask, 'setPriorityTaskType', null);
    ask(mgrSmallGameTask, 'setPriorityTaskId', null);
  },
  hidesTopButtons: (): boolean => ask(mgrDebug, 'bHideHudTopButtons') === true,
};
