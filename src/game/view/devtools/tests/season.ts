/*
 * Switches the season value over, then goes to the main screen.
 */
import { mgrCop } from '#game/manager/core/mgrCop';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import type { TestGroup } from '../vTestDialog';

const SEASON = 's_activity_choose';

export default {
  title: '限时活动',
  tests: {
    拼图换成万圣节或换回: () => {
      // 0 becomes 1, and 1 becomes 0.
      mgrCop.changeCopValueDebug(SEASON, 1 - mgrCop.getNumberValue(SEASON));
      mgrDirector.goHome();
    },
  },
} satisfies TestGroup;
