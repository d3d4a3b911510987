import type { PreloadKind } from '../mgrDirector';

/** Something to load before a screen shows. For skeletons and anim nodes `url` is the id in their table. */
export interface PreloadEntry {
  url: string;
  assetType: PreloadKind;
}

/** Prefabs that a screen shows right after it opens, as paths below "view/". */
const PREFABS: Record<string, readonly string[]> = {
  vSignDialog: ['node/vSignItemSmall', 'node/vSignItemLarge'],
  vRoomDialog: [
    'node/vRoomListItemPart',
    'node/vRoomListItemType',
    'dialog/vGotItemDialog',
    'dialog/vGotCoinDialog',
  ],
  vDailyQuestDialog: ['node/vDailyQuestListItem'],
  vSmallGameSuitDialog: ['node/vSmallGameSuitListItem'],
  vHudRankDialog: [
    'node/vRankItemPvp',
    'node/vRankItemHumanPart',
    'node/vRankItemPkMirror',
    'dialog/vGotItemDialog',
  ],
  vPvpPkDialog: ['node/vPvpPkItemLeft', 'node/vPvpLotteryStep1Item'],
  vPkMirrorDialog: ['node/vPkMirrorLevelItem', 'dialog/vPkMirrorPreviewDialog'],
  vShopDialog: ['node/vShopItemNormal', 'node/vShopItemDiscount', 'dialog/vGotItemDialog'],
  vMallDialog: ['node/vMallItemCoin', 'node/vMallItemFreeRmb', 'node/vMallItemFreeGold'],
  vStageDialog: ['node/vStageNode', 'dialog/vPreviewDialog'],
  vStoryDialog: ['node/vStoryLeftTalk', 'node/vStoryRightTalk'],
  vMergeDialog: [
    'dialog/vLucklyGiftDialog',
    'dialog/vPromptBuyMergeLevelDialog',
    'dialog/vPromptCrazyMergeDialog',
    'node/vMergeItem',
  ],
  vSmallGameMainDialog: [
    'dialog/vSmallGamePreviewDialog',
    'dialog/vSmallGameResultDialog',
    'dialog/vSmallGameResultOpenBoxDialog',
    'dialog/vGotCoinSgameOpenBoxResultDialog',
  ],
};

const ANIM_NODES: Record<string, readonly string[]> = { vPvpPkDialog: ['47_gift_heart', '47_gift_flower'] };

const SKELETONS: Record<string, readonly string[]> = {
  vPvpPkDialog: ['ui_songlihuashu', 'cj_gengyilian', 'ui_tujifudai', 'ui_tuji'],
  vSmallGameMainDialog: ['mon_01'],
};

/** Everything that a view shows as soon as it opens, its own prefab first. */
export function getPreloadResByViewName(viewName: string): PreloadEntry[] {
  // developers' scenes and editors
  if (/^(Test|vEditor)/.test(viewName)) return [];
  const entries = (assetType: PreloadKind, urls: readonly string[] = []) =>
    urls.map((url) => ({ url, assetType }));
  const prefabs = (places: readonly string[] = []) =>
    entries(
      'prefab',
      places.map((place) => `view/${place}`),
    );
  if (!viewName.includes('Dialog')) return prefabs([`node/${viewName}`]);
  return [
    ...prefabs([`dialog/${viewName}`, ...(PREFABS[viewName] ?? [])]),
    ...entries('animNode', ANIM_NODES[viewName]),
    ...entries('spine', SKELETONS[viewName]),
  ];
}
