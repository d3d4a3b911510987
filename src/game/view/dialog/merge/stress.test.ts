/*
 * Plays the merge screen at random and checks that what is drawn still agrees with the board. Each
 * of the 40 runs makes 250 seeded moves with uneven waits and closes pop-ups now and then. A quiet
 * phase follows, in which dialogs are closed and animations end, and only then are items, cells
 * and modes compared.
 */
import { expect, test, vi } from 'vitest';
import { advance, drag, startGame, tap } from '../../../../../test/harness/game';
import { seededChance } from '../../../../engine/time/scripted';
import { mgrAd } from '../../../manager/ad/mgrAd';
import { mgrDirector } from '../../../manager/core/mgrDirector';
import { mgrPlayer } from '../../../manager/core/mgrPlayer';
import { mgrMerge } from '../../../manager/merge/mgrMerge';
import type { vMergeDialog } from './vMergeDialog';

/**
 * Searches the running scene anew at each call, because dialogs come and go, and gives undefined
 * when there is none.
 */
const find = (n: string): any =>
  [...mgrDirector.getRunningSceneCanvas().descendants()].find((x) => x.name === n);
test.each(Array.from({ length: 40 }, (_, i) => i * 2))(
  'consistent %i',
  async (seed) => {
    // The choices of the loop all draw from this one sequence, so a failing seed can be replayed.
    // An added or removed draw changes every later move of the run.
    const chance = seededChance(seed + 50);
    const n = (k: number) => Math.floor(chance() * k);
    await startGame({ income: true });
    await advance(3);
    mgrPlayer.addItemAmount(2, 1e14);
    mgrPlayer.addItemAmount(36, 3);
    mgrPlayer.bAutoInstallPoped = true;
    const no = vi.spyOn(mgrAd, 'preCheckCanTriggerAdEvent').mockReturnValue(seed % 2 === 0);
    find('vHudDialog').mergeMove.gotoMerge(12);
    await advance(2);
    const s: vMergeDialog = find('vMergeDialog');
    const closeAll = async () => {
      for (const name of [
        'vGotMergedItemDialog',
        'vPromptCrazyMergeResultDialog',
        'vPromptBuyMergeLevelDialog',
        'vPromptUnlockMergeSoilDialog',
        'vLucklyGiftDialog',
        'vGotCoinDialog',
      ]) {
        const d = find(name);
        if (d && !d.bClosing) d.closeDialog();
      }
      // This dialog needs an answer as well: its first callback is called before it is closed.
      const c = find('vPromptCrazyMergeDialog');
      if (c && !c.bClosing) {
        c.context.callbacks[0]();
        c.closeDialog();
      }
    };
    for (let i = 0; i < 250; i++) {
      const at = (c: number) => s.cells.node(c).toWorld();
      // One draw picks the move by rising limits: 45% drag between cells, 35% buy, 4% toggle
      // automatic merging, 3% change tabs, 3% drag to a fixed point, 2% tap the upgrade and 1%
      // raise the highest level. The remaining 7% only wait.
      const r = chance();
      if (r < 0.45) await drag(at(1 + n(15)), at(1 + n(15)), chance() * 0.2);
      else if (r < 0.8) await tap(s.buttonBuy.node.toWorld());
      else if (r < 0.84) await tap(s.buttonAutoMerge.node.toWorld());
      else if (r < 0.87) s.tabs.choose(([12, 13, 14, 17, 20] as const)[n(5)]!);
      else if (r < 0.9) await drag(at(1 + n(15)), { x: 288, y: 700 });
      else if (r < 0.92) await tap(s.buttonUpgradeBuyLevel.node.toWorld());
      else if (r < 0.93) mgrMerge.record.maxLevel[12]!++;
      // A wait of 0 lets the next move fall into an animation that is still running.
      await advance([0, 0.05, 0.2, 0.5][n(4)]!);
      if (chance() < 0.3) await closeAll();
    }
    // Closing is repeated each second, since a dialog may open while the last moves play out.
    for (let i = 0; i < 70; i++) {
      await closeAll();
      await advance(1);
    }
    // Collects the values of every item that is off, so that a failure shows them all at once.
    const bad = [];
    for (const item of s.items.items) {
      const c = item.index;
      const home = s.items.placeOf(c);
      const ok =
        item.level === mgrMerge.getLevelByTypeIndex(s.board.type, c) &&
        Math.abs(item.x - home.x) < 0.01 &&
        Math.abs(item.y - home.y) < 0.01 &&
        Math.abs(item.scale - 1) < 0.01 &&
        item.opacity === 255 &&
        Math.abs(item.angle) < 0.01 &&
        item.pressScale === 1 &&
        !s.board.isMergeDisabled(c);
      if (!ok)
        bad.push([
          c,
          item.level,
          mgrMerge.getLevelByTypeIndex(s.board.type, c),
          item.x - home.x,
          item.y - home.y,
          item.scale,
          item.opacity,
          item.angle,
          s.board.isMergeDisabled(c),
        ]);
    }
    no.mockRestore();
    // 15 items with 15 different cells mean that no cell is empty or drawn twice.
    expect([
      bad,
      s.items.items.length,
      new Set(s.items.items.map((i) => i.index)).size,
      s.board.isMerging,
      s.autoMerge.isOn,
      s.autoMerge.pauses.isPaused,
      s.crazy.pauses.isPaused,
      s.crazy.isCrazyModing,
      s.crazy.layout.bOn,
    ]).toEqual([[], 15, 15, false, false, false, false, false, false]);
  },
  60000,
);
