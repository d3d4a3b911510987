import { nodesNamed } from '#engine/input/reach';
import { runFrame } from '#engine/loop';
import { Const } from '#game/Const';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import type { vPvpPkDialog } from '#game/view/dialog/contest/vPvpPkDialog';
import '../../src/boot';

const ROUNDS = 120;
/** Frames between two comments: many more than in play. */
const CHAT = 30;

const pause = (ms: number) => new Promise((done) => setTimeout(done, ms));
const room = () => nodesNamed('vPvpPkDialog').at(-1) as vPvpPkDialog | undefined;

const until = async (test: () => unknown): Promise<void> => {
  while (!test()) await pause(50);
};

/** Milliseconds for a frame; other programs make single ones slower, never faster. */
const typical = async (): Promise<number> => {
  const times: number[] = [];
  for (let round = 0; round < ROUNDS; round++) {
    const start = performance.now();
    if (round % CHAT === 0) room()!.comments.addComment('好看到我妈喊吃饭都没听见', false);
    runFrame(1 / 60);
    times.push(performance.now() - start);
    await pause(1);
  }
  return times.sort((a, b) => a - b)[ROUNDS >> 2]!;
};

/** She presents herself, gets a bouquet, and balloons fly. */
export const measure = async () => {
  await window.__game!.ready;
  mgrPlayer.setName('小汐');
  mgrDirector.warpDialogWithEffect('vPvpPkDialog');
  await until(() => room()?.bShowComment);
  const chat = await typical();
  mgrPlayer._setItemAmount(Const.ITEM_ID_GOLD, 1e9);
  room()!.gifts.click(3);
  await until(() => room()!.nodeEffectBackgroundMask.opacity === 255);
  const bouquet = await typical();
  mgrPlayer._setItemAmount(Const.ITEM_ID_PVP_REWARD_CURR_NUM, 9);
  room()!.gifts.click(1);
  await until(() => room()!.lotteryUIShowingStep);
  return { chat, bouquet, balloons: await typical() };
};
