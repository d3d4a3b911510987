/*
 * Opens the contest list in the running game and scrolls it down and up again by hand-driven
 * frames. Each frame's time goes to one of two lists, depending on whether the row cells changed
 * during it, so that rare costly frames don't hide among the cheap ones.
 */
import { nodesNamed } from '#engine/input/reach';
import { runFrame } from '#engine/loop';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import type { vPvpListDialog } from '#game/view/dialog/contest/vPvpListDialog';
import { vAvatar } from '#game/view/node/dress/vAvatar';
import '../../src/boot';
import { pause, typical } from './moments';

const ROUNDS = 480;
/** Of a quick flick. */
const UNITS = 15;

/** Milliseconds on the main thread for a frame in which the cards scroll, and for one in which a row gets new clothes. */
export const measure = async (): Promise<{ moving: number; dressing: number; dolls: number }> => {
  await window.__game!.ready;
  mgrPlayer.setName('小汐');
  await window.__game!.open('vPvpListDialog');
  const dialog = nodesNamed('vPvpListDialog').at(-1) as vPvpListDialog;
  while (!dialog.listPvpRank) await pause(50);
  await pause(4000);
  const list = dialog.listPvpRank;
  const { range } = list.scrollView!;
  const moving: number[] = [];
  const dressing: number[] = [];
  for (let round = 0; round < ROUNDS; round++) {
    const { cells } = list;
    const start = performance.now();
    // Runs to the end and back without a jump: with a range of 1000, a way of 1200 gives 2000 -
    // 1200 = 800.
    const way = (round * UNITS) % (2 * range.y);
    list.scrollView!.scrollTo({ y: Math.min(way, 2 * range.y - way) });
    runFrame(1 / 60);
    // Compares the array itself, not its contents: a frame counts as dressing when the list has
    // put a new array in place.
    const times = list.cells === cells ? moving : dressing;
    times.push(performance.now() - start);
    await pause(1);
  }
  // Counts after the last round, and only dolls that are active in the scene, so hidden ones don't
  // help to reach the number.
  const dolls = [...list.descendants()].filter(
    (node) => node instanceof vAvatar && node.activeInScene,
  ).length;
  return { moving: typical(moving), dressing: typical(dressing), dolls };
};
