/*
 * Prepares sample data for the duel dialogs: a player with stars, points, an outfit and some wins,
 * and the context of a finished duel. Outfits are lists of picture names that are looked up in the
 * parts table, so the tables must be loaded before anything here is called.
 */
import { Const } from '#game/Const';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { sAvatar } from '#game/manager/dress/sAvatar';
import { mgrPkMirror } from '#game/manager/duel/mgrPkMirror';
import { OUTFITS } from '#game/view/dialog/dress/vResultDialog.sample';

const STARS = 18;
const POINTS = 5;
const GOLD = 1800;

export const partIdsOf = (outfit: keyof typeof OUTFITS): number[] => {
  const parts = Object.values(mgrCfg.getDb('cosmetic_part_db')!);
  // Each name is matched to a part by its full icon path, and the ids keep the order of the names.
  // A name that no part has throws here, as find then returns undefined.
  return OUTFITS[outfit].split(' ').map((name) => parts.find(({ icon }) => icon === `2d/part/${name}`)!.id);
};

/** A player with a name who has won a few duels. */
export const becomeVeteran = (): void => {
  // A name that is already set stays, so this can be called on a player in progress.
  if (!mgrPlayer.getName()) mgrPlayer.setName('苏小汐');
  mgrPlayer._setItemAmount(Const.ITEM_ID_MIRROR_STAR, STARS);
  mgrPlayer._setItemAmount(Const.ITEM_ID_PKMIRROR_REWARD_PART_POINT, POINTS);
  const avatar = new sAvatar();
  avatar.fillByPartIds(partIdsOf('good'));
  mgrPkMirror.state.currLevelWinCount = 3;
  mgrPkMirror.saveLastAvatar(avatar);
  mgrPkMirror.replacePlayerData(avatar.serializeToText(), 1, STARS);
};

/** The context that the room gives to a result. */
export const resultOf = (bSuccess: boolean, stars = mgrPkMirror.getStarNum()) => ({
  result: {
    bSuccess,
    templateLvOld: mgrPkMirror.getLevelTemplateByStar(bSuccess ? stars - 1 : stars),
    templateLvNew: mgrPkMirror.getLevelTemplateByStar(stars),
    gold: bSuccess ? [{ itemId: Const.ITEM_ID_GOLD, amount: GOLD }] : [],
  },
  enemyPartIds: partIdsOf('middling'),
  playerPartIds: partIdsOf('good'),
});
