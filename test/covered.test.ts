/*
 * Checks that countdowns stand still while something covers them, and go on afterwards. Each entry
 * of `CLOCKS` knows how to begin and how to read what is left; each entry of `COVERS` knows how to
 * come and go. The test at the end combines every clock with every cover, so a new entry in either
 * table is tested against the whole other one.
 */
import { describe, expect, test } from 'vitest';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrPkMirror } from '#game/manager/duel/mgrPkMirror';
import { closeHostAd, openHostAd } from './harness/ads';
import { room } from './harness/duel';
import { advance, dialogNamed, isShown, openDialog, press, startGame, tap, textOf } from './harness/game';
import { mergeScreen } from './harness/mergeBoard';
import { seeRewards, until } from './harness/player';

/**
 * Opens a small game and taps it only after its dialog has finished setting up and another second
 * has passed.
 */
const town = async (name: 'vSmallGameBoxDialog' | 'vSmallGameGourdDialog', gameId: number) => {
  mgrDirector.warpDialogWithEffect(name, { gameId, stageId: 1 });
  await until(() => dialogNamed(name)?.bInitCompleted);
  await advance(1);
  await tap({ x: 288, y: 400 });
};

/** How each begins, and what runs out in it. */
const CLOCKS: Record<string, [begin: () => Promise<unknown>, left: () => unknown]> = {
  run: [() => town('vSmallGameBoxDialog', 2), () => dialogNamed('vSmallGameBoxDialog').leftTime],
  skewers: [() => town('vSmallGameGourdDialog', 1), () => dialogNamed('vSmallGameGourdDialog').game.leftTime],
  jigsaw: [
    async () => {
      await openDialog('vJigsawDialog');
      await press('vJigsawDialog/CC_buttonStart');
    },
    () => dialogNamed('vJigsawDialog').countDownTimer1.remainTime,
  ],
  pumpkins: [
    async () => {
      await openDialog('vOpHallowmasDialog');
      // Set directly, so the hunt runs without going through any opening steps.
      dialogNamed('vOpHallowmasDialog').bStart = true;
    },
    () => {
      // Three values at once: time, hearts and the things on the field must all stay the same
      // beneath a cover, while a change in one of them is enough to show that the hunt goes on.
      const { hunt, datas } = dialogNamed('vOpHallowmasDialog');
      return [hunt.remainTime, hunt.remainHeart, datas.size];
    },
  ],
  duel: [
    async () => {
      mgrDirector.warpDialogWithEffect('vPkMirrorRoomDialog', {
        target: mgrPkMirror.getPkTarget()!,
        stageId: 2041,
      });
      // The room appears before its duel is open, and the turn's time can only be read from the
      // duel.
      await until(() => room()?.duel?.isOpen);
    },
    () => room().duel.currTurnLeftTime,
  ],
  'auto merge': [
    async () => {
      await openDialog('vMergeDialog');
      await advance(2);
      mergeScreen().autoMerge.tryStartAutoMerge();
    },
    () => mergeScreen().autoMerge.autoMergeRemainTime,
  ],
  monster: [
    async () => {
      await openDialog('vSmallGameResultOpenBoxDialog', { itemId: 1, amount: 1, hits: 99 });
      await advance(2);
      await tap('vSmallGameResultOpenBoxDialog/CC_buttonReceive');
    },
    () => dialogNamed('vSmallGameResultOpenBoxDialog').leftBackCount,
  ],
  'an offer': [
    () => openDialog('vOpHallowmasGameRestartDialog'),
    () => textOf('vOpHallowmasGameRestartDialog/CC_labelTime'),
  ],
};

/** What may lie over them, and how it goes away. */
const COVERS: Record<string, [come: () => unknown, go: () => unknown]> = {
  'a reward that comes late': [
    async () => {
      mgrTip.addGotItemTip(1, 5);
      await advance(0.5);
      // Without this check a cover that failed to appear would be noticed only indirectly, as a
      // clock that did not stop.
      expect(isShown('vGotCoinDialog')).toBe(true);
    },
    seeRewards,
  ],
  "the host's own ad": [openHostAd, () => closeHostAd()],
};

describe.each(Object.entries(COVERS))('no time passes beneath %s:', (_cover, [come, go]) => {
  test.each(Object.entries(CLOCKS))('%s', async (_, [begin, left]) => {
    await startGame({ income: true });
    mgrPlayer.setName('小汐');
    await advance(3);
    await begin();
    // Lets the clock run a little first, so that the cover interrupts something already under way.
    await advance(1.5);
    await come();
    // Read only once the cover lies there, so time that passes while it arrives does not count.
    // Compared by content, as some clocks return a new array on each reading.
    const before = left();
    await advance(12);
    expect(left()).toEqual(before);
    await go();
    await advance(2);
    // The counterpart of the check above: a clock that had never started, or had already run out,
    // would also have stood still, but would not change now.
    expect(left()).not.toEqual(before);
  });
});
