import { chance } from '#engine/time/chance';
import type { CPartType } from '#game/Const';
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { scores, type TagId } from '#game/manager/dress/cosmetic/scores';
import { sAvatar } from '#game/manager/dress/sAvatar';
import { drawEnemyParts } from '#game/manager/duel/enemyParts';
import { beginnersBonus, isWon, sharesOf, type Totals } from '#game/manager/duel/totals';
import { listedParts } from '#game/view/dialog/dress/room/listedParts';
import { tabs, worth } from '../month/dress';

const SHOES = 17;

const pick = <T>(list: readonly T[]): T => list[Math.floor(chance() * list.length)]!;

/** Chooses one of the parts of a turn. */
type Choice = (parts: readonly Row<'cosmetic_part_db'>[], tags: readonly TagId[]) => Row<'cosmetic_part_db'>;

export const CHOICES = {
  blind: (parts) => pick(parts),
  /** She looks at the signs, then at the stars or at what she likes. */
  careful: (parts, tags) => {
    const wanted = new Set(tags.map(Number));
    const suitable = parts.filter(({ topSubjectIds }) => topSubjectIds.some((id) => wanted.has(id)));
    if (!suitable.length) return pick(parts);
    const most = Math.max(...suitable.map(({ level }) => level));
    return pick(chance() < 0.5 ? suitable.filter(({ level }) => level === most) : suitable);
  },
  expert: (parts, tags) =>
    [...parts].sort((a, b) => scores.ofPart(tags, b.id) - scores.ofPart(tags, a.id))[0]!,
} satisfies Record<string, Choice>;

export interface Outcome {
  bWon: boolean;
  /** Her part of the bar after the shoes, and at the end. */
  shares: [shoes: number, end: number];
  /** Turns in which she had nothing to choose from. */
  idle: number;
}

/** A duel in the room, turn by turn, with what she owns now. */
export const playDuel = (stageId: number, choice: Choice, bFirst = false): Outcome => {
  const tags = mgrCfg.get('stage_db', stageId).gradeIds;
  const types: CPartType[] = tabs().map(({ id }) => id);
  const wardrobe = drawEnemyParts(types, 12, bFirst);
  const [enemy, player] = [new sAvatar(), new sAvatar()];
  let offset = 0;
  let idle = 0;
  let afterShoes = 0.5;
  const totals = (): Totals => ({ enemy: worth(tags, enemy), player: worth(tags, player) + offset });
  for (const type of types) {
    const parts = listedParts(type, { banned: [], standby: {}, trialing: {} });
    const part = parts.length ? choice(parts, tags) : null;
    if (part && type === SHOES && bFirst)
      offset += beginnersBonus(totals(), Math.floor(scores.ofPart(tags, part.id)));
    enemy.fillByPartIds([pick(wardrobe[type]!).id], true);
    if (part) player.fillByPartIds([part.id], true);
    else idle++;
    if (type === SHOES) afterShoes = sharesOf(totals()).player;
  }
  return { bWon: isWon(totals()), shares: [afterShoes, sharesOf(totals()).player], idle };
};
