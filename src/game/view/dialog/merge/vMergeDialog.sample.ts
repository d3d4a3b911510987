/*
 * Fills all five boards from one list of cell states, adds money and a nearly full purchase
 * counter, and then lets the main screen open the dress board.
 */
import { nodesNamed } from '#engine/input/reach';
import type { Node } from '#engine/scene/Node';
import { Const, CPartType } from '#game/Const';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { GIFT_IDS, mgrMerge } from '#game/manager/merge/mgrMerge';
import { Tools } from '#zuframework/utils/Tools';
import { vHudDialog } from '../main/vHudDialog';

const { DRESS, HAIR_DECO, HAND_DECO, SHOE, WING } = CPartType;
const LEVELS = { [SHOE]: 6, [DRESS]: 8, [HAND_DECO]: 5, [HAIR_DECO]: 7, [WING]: 4 };
/**
 * Entry i belongs to cell i + 1. Levels above a board's highest are cut down to it, so on the wing
 * board 5, 6 and 8 all become 4. The special gift stays on the dress board alone.
 */
const STATES = [5, 5, 3, 4, 6, 2, 2, 8, 1, GIFT_IDS.normal, 3, GIFT_IDS.special, 0, 0, 0];

/** A board in full use, opened from the main screen. */
export default () => {
  const { record } = mgrMerge;
  for (const [type, level] of Object.entries(LEVELS)) {
    record.maxLevel[type] = level;
    for (const [i, state] of STATES.entries())
      record.states[type]![i + 1] =
        state > level ? level : state === GIFT_IDS.special && Number(type) !== DRESS ? 0 : state;
  }
  // Key 12 matches the special gift, which is the twelfth entry of STATES.
  record.specialGiftInfoDict[DRESS] = { 12: { level: 4, time: Tools.time() + 60 } };
  record.type2MergePower[DRESS] = 12;
  mgrMerge.keptOutputs = null;
  mgrPlayer._setItemAmount(Const.ITEM_ID_GOLD, 1_280_000);
  mgrPlayer._setItemAmount(Const.ITEM_ID_RMB, 2480);
  const hud = nodesNamed('vHudDialog').find((node: Node) => node instanceof vHudDialog) as vHudDialog;
  return hud.mergeMove.giveWay(DRESS);
};
