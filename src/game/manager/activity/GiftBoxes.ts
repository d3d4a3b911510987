import { Const } from '#game/Const';
import { Tools } from '#zuframework/utils/Tools';
import { mgrPlayer } from '../core/mgrPlayer';
import type { GrantedItem } from '../core/player/grantItems';
import { hallowmas } from './hallowmas';

export const GIFT_BOXES = [1, 2, 3] as const;
export type GiftBox = (typeof GIFT_BOXES)[number];

/** The next of the three rewards. One of them is a piece of clothing, unless the player owns all; the others are gold. */
const draw = (before: readonly GrantedItem[]): GrantedItem => {
  const { boxRewardPart1, boxRewardPart2, rewardOutput } = hallowmas.config;
  const chances = [boxRewardPart1, boxRewardPart2, 100];
  const bHadPart = before.some(({ itemId }) => itemId !== Const.ITEM_ID_GOLD);
  const bPart = !bHadPart && Tools.random(100) <= chances[before.length]!;
  const itemId = bPart ? Tools.randomGotOneArrayData(hallowmas.missingParts()) : undefined;
  if (itemId) return { itemId, amount: 1 };
  return { itemId: Const.ITEM_ID_GOLD, amount: 60 * mgrPlayer.getBascRewardGold() * rewardOutput };
};

/** The three boxes after a game: the hearts that are left open one each, a video pays for the others. */
export class GiftBoxes {
  /** Boxes whose reveal has ended. */
  openCount = 0;
  /** What came out of each opened box. */
  readonly boxDatas = new Map<GiftBox, GrantedItem>();
  /** What the hearts pay for. Rewards come in this order, whichever box is opened. */
  readonly heartRewards: readonly GrantedItem[];
  /** What a video pays for: the rest. */
  readonly adRewards: readonly GrantedItem[];

  constructor(hearts: number) {
    const rewards: GrantedItem[] = [];
    while (rewards.length < GIFT_BOXES.length) rewards.push(draw(rewards));
    this.heartRewards = rewards.slice(0, hearts);
    this.adRewards = rewards.slice(hearts);
  }

  get firstClosed(): GiftBox | undefined {
    return GIFT_BOXES.find((box) => !this.boxDatas.has(box));
  }

  get isFinished(): boolean {
    return this.openCount >= GIFT_BOXES.length;
  }

  /** How many more boxes the hearts pay for. */
  get canOpenCount(): number {
    return this.heartRewards.length - this.openCount;
  }

  /** `bFree`: a heart has paid for it. */
  open(box: GiftBox): { reward: GrantedItem; bFree: boolean } {
    const at = this.boxDatas.size;
    const reward = [...this.heartRewards, ...this.adRewards][at]!;
    this.boxDatas.set(box, reward);
    return { reward, bFree: at < this.heartRewards.length };
  }

  endReveal(): void {
    this.openCount++;
  }
}
