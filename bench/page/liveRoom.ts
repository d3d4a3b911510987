/*
 * Takes the live room through three moments that build on each other: chat alone, chat under a
 * bouquet, and chat with balloons. Item amounts are set before the gifts are clicked, and each
 * measurement waits for a sign in the room that its effect has begun.
 */
import { nodesNamed } from '#engine/input/reach';
import { Const } from '#game/Const';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import type { vPvpPkDialog } from '#game/view/dialog/contest/vPvpPkDialog';
import '../../src/boot';
import { frameTime, until } from './moments';

const ROUNDS = 120;
/** Frames between two comments: many more than in play. */
const CHAT = 30;

const room = () => nodesNamed('vPvpPkDialog').at(-1) as vPvpPkDialog | undefined;

/** While the room chats. */
const chatting = (): Promise<number> =>
  frameTime((round) => {
    // In 120 frames this is true for 0, 30, 60 and 90, so each measurement adds four comments.
    if (round % CHAT === 0) room()!.comments.addComment('好看到我妈喊吃饭都没听见', false);
  }, ROUNDS);

/** She presents herself, gets a bouquet, and balloons fly. */
export const measure = async () => {
  await window.__game!.ready;
  mgrPlayer.setName('小汐');
  mgrDirector.warpDialogWithEffect('vPvpPkDialog');
  await until(() => room()?.bShowComment);
  const chat = await chatting();
  mgrPlayer._setItemAmount(Const.ITEM_ID_GOLD, 1e9);
  room()!.gifts.click(3);
  // Waits for the full opacity, so the fading in isn't part of the figure.
  await until(() => room()!.nodeEffectBackgroundMask.opacity === 255);
  const bouquet = await chatting();
  mgrPlayer._setItemAmount(Const.ITEM_ID_PVP_REWARD_CURR_NUM, 9);
  room()!.gifts.click(1);
  await until(() => room()!.lotteryUIShowingStep);
  return { chat, bouquet, balloons: await chatting() };
};
