import { withRecord } from '#zuframework/manager/withRecord';
import { Tools } from '#zuframework/utils/Tools';
import { mgrCfg, type Row } from '../core/mgrCfg';
import { mgrPlayer } from '../core/mgrPlayer';
import { mgrSdk } from '../core/mgrSdk';
import type { GrantedItem } from '../core/player/grantItems';

const DAILY_PLAYS = 3;
/** How many pieces are dealt at a time. */
const DEAL = 4;

/** The jigsaw: how often it can be played today, the picture of the running play, and the reward. */
export class mgrJigsaw extends withRecord('jigsaw', { dailyRemainCount: DAILY_PLAYS }) {
  static override place = 52;

  static jigsawId = '';
  /** Pieces that have not been dealt yet. */
  static allFragmentIds: number[] = [];
  /** All pieces in the order of the board. */
  static allRightFragmentIds: number[] = [];
  static rewardDatas: Row<'jigsaw_reward_db'>[] = [];

  static override onLoad(): void {
    super.onLoad();
    this.cleanAllFragmentIds();
  }

  /** Plays left from the day before are lost. */
  static override refreshDailyData(): void {
    this.dailyRemainCount = DAILY_PLAYS;
    this.saveRecord();
  }

  static getRemaintCount(): number {
    return this.dailyRemainCount;
  }

  static addRemaintCount(delta: number): void {
    this.dailyRemainCount += delta;
    this.saveRecord();
  }

  /** Whether it is the activity of this season. */
  static isOpEnabled(): boolean {
    return mgrSdk.getCopNumberValueByKey('s_activity_choose') === 0;
  }

  // ---- the picture of a play ----

  static caclRandomJigsawId(): string {
    const ids = Object.keys(mgrCfg.getDb('jigsaw_full_pic_db') ?? {});
    this.jigsawId = ids[Tools.random(0, ids.length - 1)]!;
    const fragmentIds: number[] = mgrCfg.get('jigsaw_full_pic_db', this.jigsawId, 'fragmentIds');
    this.allFragmentIds.push(...fragmentIds);
    this.allRightFragmentIds.push(...fragmentIds);
    return this.jigsawId;
  }

  static get4FragmentIds(): number[] {
    const rest = this.allFragmentIds;
    return Array.from({ length: DEAL }, () => rest.splice(Tools.random(0, rest.length - 1), 1)[0]!);
  }

  static getAllRightFragmentIds(): number[] {
    return this.allRightFragmentIds;
  }

  /** Makes new lists, as views may still hold those of the last play. */
  static cleanAllFragmentIds(): void {
    this.allFragmentIds = [];
    this.allRightFragmentIds = [];
  }

  // ---- the reward ----

  /** Pays at once. The screen shows the reward later, after its own animation. */
  static getReward(): GrantedItem {
    this.rewardDatas = mgrCfg.getDbAndSortByField('jigsaw_reward_db', 'id');
    const rewards: [itemId: number, amount: number][] = this.rewardDatas[0]!.rewards;
    const [itemId, amount] = rewards[Tools.random(0, rewards.length - 1)]!;
    mgrPlayer.addItemAmount(itemId, amount, '拼图奖励');
    return { itemId, amount };
  }
}
