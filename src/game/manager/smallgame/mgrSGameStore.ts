import { Manager } from '../../../zuframework/manager/Manager';
import { mgrRecord } from '../core/mgrRecord';

const RECORD_KEY = 'sg_store';

/** What the small games have in common: the wins of the week. */
export class mgrSGameStore extends Manager {
  static successedCount = 0;

  static override onLoad(): void {
    super.onLoad();
    this.loadRecord();
  }

  static override loadRecord(): void {
    this.successedCount = mgrRecord.getData(RECORD_KEY)?.successedCount ?? 0;
  }

  static override saveRecord(): void {
    mgrRecord.setData(RECORD_KEY, { successedCount: this.successedCount });
  }

  /** The suits that keep shop in a game's building. */
  static getDressedSuitInfoArr(_gameId: number): { suitId: number; index: number }[] {
    return [];
  }

  static getSuccessCount(): number {
    return this.successedCount;
  }
  static addSuccessCount(n: number): void {
    this.successedCount += n;
    this.saveRecord();
  }
  static resetSuccessCount(): void {
    this.successedCount = 0;
    this.saveRecord();
  }
}
