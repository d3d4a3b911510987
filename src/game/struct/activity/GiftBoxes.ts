import { Tools } from '../../../zuframework/utils/Tools';
import { Const } from '../../Const';
import { mgrPlayer } from '../../manager/core/mgrPlayer';
import type { GrantedItem } from '../../manager/core/player/grantItems';
import { hallowmas } from './hallowmas';

export const GIFTS = 3;

/** Three boxes after a game: each heart opens one, a video pays the others. */
export class GiftBoxes {
  /** Reveals that have ended. */
  openCount = 0;
  /** By box, 1 to 3, in the order of opening. */
  readonly boxDatas = new Map<number, GrantedItem>();
  /** Opened without a heart. */
  readonly adRewards: GrantedItem[] = [];

  constructor(public canOpenCount: number) {}

  get firstClosed(): number | undefined {
    return [1, 2, 3].find((box) => !this.boxDatas.has(box));
  }

  get isFinished(): boolean {
    return this.openCount >= GIFTS;
  }

  open(box: number): { reward: GrantedItem; bFree: boolean } {
    const reward = this.#draw();
    const bFree = this.canOpenCount > 0;
    this.boxDatas.set(box, reward);
    if (!bFree) this.adRewards.push(reward);
    return { reward, bFree };
  }

  endReveal(): void {
    this.openCount++;
    this.canOpenCount--;
  }

  /** At most one piece of clothing, and one for certain when something is missing. */
  #draw(): GrantedItem {
    const { boxRewardPart1, boxRewardPart2, rewardOutput } = hallowmas.config;
    const chances = [boxRewardPart1, boxRewardPart2, 100];
    const opened = [...this.boxDatas.values()];
    const draw = Tools.random(100);
    const bHadPart = opened.some(({ itemId }) => itemId !== Const.ITEM_ID_GOLD);
    const bPart = !bHadPart && draw <= chances[opened.length]!;
    const itemId = bPart ? Tools.randomGotOneArrayData(hallowmas.missingParts()) : undefined;
    if (itemId) return { itemId, amount: 1 };
    return { itemId: Const.ITEM_ID_GOLD, amount: 60 * mgrPlayer.getBascRewardGold() * rewardOutput };
  }
}
