import { Const } from '#game/Const';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import type { GrantedItem } from '#game/manager/core/player/grantItems';
import { Tools } from '#zuframework/utils/Tools';
import { hallowmas } from './hallowmas';

export const GIFTS = 3;

/** At most one piece of clothing, and one for certain when something is missing. */
const draw = (before: readonly GrantedItem[]): GrantedItem => {
  const { boxRewardPart1, boxRewardPart2, rewardOutput } = hallowmas.config;
  const chances = [boxRewardPart1, boxRewardPart2, 100];
  const bHadPart = before.some(({ itemId }) => itemId !== Const.ITEM_ID_GOLD);
  const bPart = !bHadPart && Tools.random(100) <= chances[before.length]!;
  const itemId = bPart ? Tools.randomGotOneArrayData(hallowmas.missingParts()) : undefined;
  if (itemId) return { itemId, amount: 1 };
  return { itemId: Const.ITEM_ID_GOLD, amount: 60 * mgrPlayer.getBascRewardGold() * rewardOutput };
};

/** Three boxes after a game: each heart opens one, a video pays the others. */
export class GiftBoxes {
  /** Reveals that have ended. */
  openCount = 0;
  /** By box, 1 to 3. */
  readonly boxDatas = new Map<number, GrantedItem>();
  /** Those that hearts pay, in the order of opening, whichever box she takes. */
  readonly heartRewards: readonly GrantedItem[];
  readonly adRewards: readonly GrantedItem[];

  constructor(hearts: number) {
    const rewards: GrantedItem[] = [];
    while (rewards.length < GIFTS) rewards.push(draw(rewards));
    this.heartRewards = rewards.slice(0, hearts);
    this.adRewards = rewards.slice(hearts);
  }

  get firstClosed(): number | undefined {
    return [1, 2, 3].find((box) => !this.boxDatas.has(box));
  }

  get isFinished(): boolean {
    return this.openCount >= GIFTS;
  }

  /** So many the hearts still pay. */
  get canOpenCount(): number {
    return this.heartRewards.length - this.openCount;
  }

  open(box: number): { reward: GrantedItem; bFree: boolean } {
    const at = this.boxDatas.size;
    const reward = [...this.heartRewards, ...this.adRewards][at]!;
    this.boxDatas.set(box, reward);
    return { reward, bFree: at < this.heartRewards.length };
  }

  endReveal(): void {
    this.openCount++;
  }
}
