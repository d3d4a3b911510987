import { ZuConsts } from './ZuConsts';

/** Requests whose answer the player waits for, each with the command that answers it. */
const AWAITED = new Map<string, string>([
  [ZuConsts.CMD_OPEN_ADV, ZuConsts.CMD_OPEN_ADV_RESULT],
  [ZuConsts.CMD_OPEN_PAY, ZuConsts.CMD_PAY_RESULT],
  [ZuConsts.CMD_OPEN_SHARE, ZuConsts.CMD_SHARE_RESULT],
  [ZuConsts.CMD_SHARE_GAME_VIDEO, ZuConsts.CMD_SHARE_GAME_VIDEO_RESULT],
  [ZuConsts.CMD_USE_CDKEY, ZuConsts.CMD_USE_CDKEY_RESULT],
  [ZuConsts.CMD_JUMP_OTHER_GAME, ZuConsts.CMD_JUMP_OTHER_GAME_RESULT],
]);

type Refusal = {
  cmd: string;
  data: { code: 0; msg: string; bNobody: true; advId?: unknown; payId?: unknown; userData?: unknown };
};

/** The answer to a request that no module has taken; null when nobody waits for one. */
export const refusalOf = (request: string, data: unknown): Refusal | null => {
  const cmd = AWAITED.get(request);
  if (!cmd) return null;
  const { advId, payId, userData } = (data ?? {}) as Record<string, unknown>;
  return { cmd, data: { code: 0, msg: '无模块响应', bNobody: true, advId, payId, userData } };
};
