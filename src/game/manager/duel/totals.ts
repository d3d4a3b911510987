import { Tools } from '#zuframework/utils/Tools';

/** What both outfits are worth for the theme. */
export interface Totals {
  enemy: number;
  player: number;
}

/** How far the marker between the two shares may go from the middle, in lengths of the bar. */
const FARTHEST_SPLIT = 0.3;
const LEAD = { min: 200, max: 300 };

/** Shares of the bar; whoever has more than half wins. */
export const sharesOf = ({ enemy, player }: Totals): Totals => {
  const share = enemy || player ? enemy / Math.max(enemy + player, 1) : 0.5;
  return { enemy: share, player: 1 - share };
};

export const isWon = (totals: Totals): boolean => {
  const { enemy, player } = sharesOf(totals);
  return player > enemy;
};

/** Where the marker stands, from the middle. */
export const splitOf = (totals: Totals): number =>
  Math.min(FARTHEST_SPLIT, Math.max(-FARTHEST_SPLIT, sharesOf(totals).enemy - 0.5));

/** Lets a player who has never won take the lead with this part. `before`: the totals before the turn. */
export const beginnersBonus = (before: Totals, partScore: number): number => {
  const gap = before.enemy + partScore - before.player;
  return gap > 0 ? gap + Tools.random(LEAD.min, LEAD.max) : 0;
};
