/*
 * Simulates the promotion of other games: one request draws a list of them, another jumps to one
 * and may pay a reward. Both work from the channel's jumpInfo, but the list handed out is drawn
 * from a clone, while a jump uses the channel's own entry. The mark for a received reward is set
 * on that entry, so it is still there at the next jump.
 */
import type { Requests } from '#zusdk/core/commands';
import type { JumpGame } from '#zusdk/core/ZuChannelInfo';
import { ZuConfig } from '#zusdk/core/ZuConfig';
import { ZuConsts } from '#zusdk/core/ZuConsts';
import { ZuSdkManager } from '#zusdk/core/ZuSdkManager';
import { ZuTools } from '#zusdk/utils/ZuTools';
import type { ZuModuleZusdkDemo } from './ZuModuleZusdkDemo';

const sdk = () => ZuSdkManager.getInstance();

/** Draws as many different games as are wanted and keeps their order. A single one comes from the head of the list. */
const draw = (games: readonly JumpGame[], type: unknown, wanted: unknown): JumpGame[] => {
  const bSingle = type === 'single';
  // A configured length of 3 draws the single game from the first three. Zero, or a value that is
  // no number, falls back to the whole list.
  const head = (bSingle && Number(ZuConfig.get('i_sdk_jump_single_random_length'))) || games.length;
  // At least 1, because a negative end would make slice count from the back of the list.
  const pool = games.slice(0, Math.max(1, head));
  const count = bSingle ? 1 : Math.floor(Number(wanted ?? 0));
  // The negated test also catches NaN, so an unusable count returns the whole pool. Stopping at
  // the pool's length keeps the loop below from running out of games.
  if (!(count > 0) || count >= pool.length) return pool;
  const drawn = new Set<JumpGame>();
  while (drawn.size < count) {
    const rest = pool.filter((game) => !drawn.has(game));
    drawn.add(rest[ZuTools.random(0, rest.length - 1)]!);
  }
  // Filters the pool instead of returning the set, which is in drawing order: seventh then second
  // comes out as second, seventh.
  return pool.filter((game) => drawn.has(game));
};

export const openJump = (
  demo: ZuModuleZusdkDemo,
  { type, userData, count }: Requests['/c/openJump'],
): void => {
  const { channelInfo } = sdk();
  if (!channelInfo.isSupportJumpList) {
    sdk().response(ZuConsts.CMD_OPEN_JUMP_RESULT, { code: 0, msg: 'isSupportJumpList false' });
    return;
  }
  const drawn = draw(ZuTools.clone(channelInfo.jumpInfo), type, count);
  const bOk = demo._confirm('模拟打开互推成功 确定（成功） 取消（失败）');
  const result = bOk ? { code: 1, msg: '模拟成功' } : { code: 0, msg: '模拟失败' };
  // A failed opening sends an empty list, although the games have been drawn by then.
  const data = { ...result, type, userData, jumpInfo: bOk ? drawn : [] };
  sdk().response(ZuConsts.CMD_OPEN_JUMP_RESULT, data);
};

/** A number stands for the text that reads as the same number. */
const isIndex = (index: string, asked: unknown): boolean =>
  typeof asked === 'number' ? Number(index) === asked : index === asked;

export const jumpOtherGame = (
  demo: ZuModuleZusdkDemo,
  { gameIndex, type, userData }: Requests['/c/jumpOtherGame'],
): void => {
  // The number 1 finds "01", but the text "1" does not. "04v2" reads as NaN and is found only by
  // its full text.
  const game = sdk().channelInfo.jumpInfo.find(({ index }) => isIndex(index, gameIndex));
  if (!game) {
    const data = { code: 0, msg: 'gameIndex错误，互推游戏未找到', userData };
    sdk().response(ZuConsts.CMD_JUMP_OTHER_GAME_RESULT, data);
    return;
  }
  const question = '模拟跳转游戏 确定（成功） 取消（失败）';
  // The reward has its own response, sent after the successful answer to the jump.
  if (demo.answer(question, ZuConsts.CMD_JUMP_OTHER_GAME_RESULT, { userData }) && type === 'reward')
    reward(demo, game, userData);
};

const reward = (demo: ZuModuleZusdkDemo, game: JumpGame, userData: string): void => {
  const answer = (code: number, msg: string, rewards: JumpGame['rewards']) =>
    sdk().response(ZuConsts.CMD_JUMP_OTHER_GAME_REWARD_RESULT, { code, msg, userData, rewards });
  // Only a setting that converts to 0 limits each game to one reward.
  const bEveryTime = Number(ZuConfig.get('i_sdk_weixin_jump_game_reward_type')) !== 0;
  // An unfinished jump is turned down before bReceived is touched, so the reward can still be
  // earned later.
  if (!demo._confirm('模拟跳转成功 确定（发奖） 取消（不发奖）')) answer(0, '模拟：跳转未完成，不能发奖', []);
  else if (game.bReceived && !bEveryTime) answer(0, '已领取', []);
  else {
    game.bReceived = true;
    answer(1, '模拟成功', game.rewards);
  }
};
