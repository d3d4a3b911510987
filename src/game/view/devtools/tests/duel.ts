/*
 * Opens the dialogs of the duel with made-up results, and shows two of its smaller views on a
 * plain layer. Most entries go through open, which takes the context as a function and calls it at
 * the tap. That delay matters, since some of these functions also change what the player owns, and
 * this must happen just before the dialog appears and not at import.
 */
import { unchecked } from '#engine/unchecked';
import { Const } from '#game/Const';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrPkMirror } from '#game/manager/duel/mgrPkMirror';
import type { ContextOf, DialogName } from '#game/registry';
import { partIdsOf, resultOf } from '#game/view/dialog/duel/samples/duellist';
import { vPkMirrorEnemyRoomListItemPart } from '#game/view/node/duel/vPkMirrorEnemyRoomListItemPart';
import { vPkMirrorPkItem } from '#game/view/node/duel/vPkMirrorPkItem';
import type { TestGroup } from '../vTestDialog';
import { LIGHT, openLayer } from './layer';

const open =
  <K extends DialogName>(name: K, context: () => ContextOf<K>) =>
  () =>
    mgrDirector.warpDialogWithSmallEffect(unchecked(name), context());

/** With so many stars after the duel. */
const seasonResult = (bWon: boolean, stars: number) =>
  open('vPkMirrorActivityResultDialog', () => {
    // Sets the amount outright, so repeated taps don't add up, and does so before the dialog is
    // opened.
    mgrPlayer._setItemAmount(Const.ITEM_ID_MIRROR_STAR, stars);
    return resultOf(bWon);
  });

const exchange = () => {
  // Adds 500 more at each opening, so there is something to pay with.
  mgrPlayer.addItemAmount(Const.ITEM_ID_PKMIRROR_ACTIVITY_CURRENCY, 500, '测试');
  // Object.keys gives strings, hence Number. Whole-number keys come in rising order, so this is
  // the lowest id in the table.
  const itemId = Number(Object.keys(mgrCfg.getDb('suit_part_activity_exchange_db')!)[0]);
  return { itemId, amount: 1, bExchange: true };
};

const duellist = (): void => {
  const layer = openLayer(LIGHT);
  const player = mgrPkMirror.getPkTarget();
  // Without a target the layer shows just the part below.
  if (player) layer.addChild(vPkMirrorPkItem.with({ player, bEnemy: true }));
  const cell = new vPkMirrorEnemyRoomListItemPart();
  cell.setPosition(0, -400);
  layer.addChild(cell);
  cell.fillByPartId(partIdsOf('good')[1]!);
};

export default {
  title: '镜像对决',
  tests: {
    大厅: () => mgrDirector.warpDialogWithEffect('vPkMirrorDialog'),
    决斗赢了: open('vPkMirrorResultDialog', () => resultOf(true)),
    决斗输了: open('vPkMirrorResultDialog', () => resultOf(false)),
    活动大厅: () => mgrDirector.warpDialogWithEffect('vPkMirrorActivityDialog'),
    活动赢了: seasonResult(true, 8),
    活动升到顶: seasonResult(true, 35),
    活动输了: seasonResult(false, 8),
    '活动输了，会降级': seasonResult(false, 18),
    活动部件兑换: open('vPkMirrorActivityResultRewardDialog', exchange),
    分享录屏: open('vPkMirrorShareDialog', () => ({ ...resultOf(true), level: 4, bLvUp: true })),
    一位对手: duellist,
  },
} satisfies TestGroup;
