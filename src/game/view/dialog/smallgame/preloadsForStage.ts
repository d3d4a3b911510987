import type { PreloadEntry } from '#game/manager/core/director/preloads';
import { gameIdEnum } from '#game/manager/smallgame/gameIdEnum';
import { TREE_KUMO_PREFAB_PATH_ARR } from './box/genRoadTrees';
import { RUNNER_MODEL } from './box/Runner';

/** What a game shows from its first moment on, besides its screen. */
export const preloadsForStage = (
  gameId: gameIdEnum,
  stage: { id: number; viewName?: string },
): PreloadEntry[] =>
  gameId === gameIdEnum.box
    ? [
        { url: `view/${stage.viewName}`, assetType: 'prefab' },
        { url: RUNNER_MODEL, assetType: 'anim3D' },
        ...TREE_KUMO_PREFAB_PATH_ARR.map(({ path }) => ({ url: path, assetType: 'prefab' }) as const),
      ]
    : [];
