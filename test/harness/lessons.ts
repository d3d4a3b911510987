import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { advance, startGame } from './game';

/** Where a lesson that waits for any tap can be tapped away. */
export const ANYWHERE = { x: 288, y: 700 };

/** Starts a player who has had all lessons before this one. */
export const playUpTo = async (lesson: number): Promise<void> => {
  await startGame({ guide: true });
  mgrGuide.cancelGuide();
  for (let id = 1; id < lesson; id++) mgrGuide.completedGuideIds.add(id);
  mgrPlayer._playerName = '小汐';
  await advance(3);
};

/** The number of the current lesson, and whether it shows. */
export const lesson = (): [string | null, boolean] => [mgrGuide.activeGuideId, !!mgrGuide.guideView];
