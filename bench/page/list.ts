import { nodesNamed } from '#engine/input/reach';
import { runFrame } from '#engine/loop';
import { vListTestDialog } from '#game/view/devtools/vListTestDialog';
import '../../src/boot';
import { typical } from './moments';

const ROUNDS = 200;
/** Of a quick flick. */
const UNITS = 45;

/** Milliseconds on the main thread for a frame in which the column scrolls, and for one in which it stands. */
export const measure = async (): Promise<{ moving: number; still: number; cells: number }> => {
  await window.__game!.ready;
  await window.__game!.open('vListTestDialog');
  const dialog = nodesNamed('vListTestDialog').find((node) => node instanceof vListTestDialog)!;
  const list = dialog.lists[2]!;
  const moving: number[] = [];
  const still: number[] = [];
  const frame = (times: number[], y: number) => {
    const start = performance.now();
    list.scrollView!.scrollTo({ y });
    runFrame(1 / 60);
    times.push(performance.now() - start);
  };
  for (let round = 0; round < ROUNDS; round++) {
    const y = round * UNITS;
    frame(moving, y);
    frame(still, y);
    await new Promise((done) => setTimeout(done, 1));
  }
  return { moving: typical(moving), still: typical(still), cells: list.nodeContainer!.childrenCount };
};
