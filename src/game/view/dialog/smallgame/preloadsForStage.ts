import type { PreloadEntry } from '#game/manager/core/director/preloads';
import { gameIdEnum } from '#game/manager/smallgame/gameIdEnum';

/** Beside the track. */
const SCENERY = ['guanmu011', 'guanmu021', 'shu011', 'shu021', 'yun1'];

/** What a game shows from its first moment on, besides its screen. */
export const preloadsForStage = (
  gameId: gameIdEnum,
  stage: { id: number; viewName?: string },
): PreloadEntry[] =>
  gameId === gameIdEnum.box
    ? [
        { url: `view/${stage.viewName}`, assetType: 'prefab' },
        { url: 'suxiaoxi', assetType: 'anim3D' },
        ...SCENERY.map((name) => ({ url: `3d/box/${name}`, assetType: 'prefab' }) as const),
      ]
    : [];
