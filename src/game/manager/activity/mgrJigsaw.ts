import { withRecord } from '#zuframework/manager/withRecord';
import { Tools } from '#zuframework/utils/Tools';
import { mgrCfg, type Row } from '../core/mgrCfg';
import { mgrPlayer } from '../core/mgrPlayer';
import { mgrSdk } from '../core/mgrSdk';
import type { GrantedItem } from '../core/player/grantItems';

const DAILY_PLAYS = 3;
const DEAL = 4;

/** The plays of the day, the picture of the running play with its pieces, and what a solved one pays. */
export class mgrJigsaw extends withRecord('jigsaw', { dailyRemainCount: DAILY_PLAYS }) {
  static override place = 52;

  static jigsawId = '';
  /** Not dealt yet. */
  static allFragmentIds: number[] = [];
  /** In board order. */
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

  static getAllFragmentIds(): number[] {
    return this.allFragmentIds;
  }
  static getAllRightFragmentIds(): number[] {
    return this.allRightFragmentIds;
  }

  /** New lists: those of a play that is over stay what they were. */
  static cleanAllFragmentIds(): void {
    this.allFragmentIds = [];
    this.allRightFragmentIds = [];
  }

  // ---- its reward ----

  /** Pays at once; the screen shows what it was when its own show is over. */
  static getReward(): GrantedItem {
    this.rewardDatas = mgrCfg.getDbAndSortByField('jigsaw_reward_db', 'id');
    const rewards: [itemId: number, amount: number][] = this.rewardDatas[0]!.rewards;
    const [itemId, amount] = rewards[Tools.random(0, rewards.length - 1)]!;
    mgrPlayer.addItemAmount(itemId, amount, '拼图奖励');
    return { itemId, amount };
  }
}
