import { onReset } from '#engine/boot/reset';
import type { DialogName } from '#game/registry';
import { withRecord } from '#zuframework/manager/withRecord';
import { entriesLike } from '#zuframework/utils/readRecord';
import { Tools } from '#zuframework/utils/Tools';
import { mgrCfg, type Row } from '../core/mgrCfg';
import { mgrDirector } from '../core/mgrDirector';
import { mgrGuide } from '../core/mgrGuide';
import { mgrSdk } from '../core/mgrSdk';
import * as popUps from './popUps';

type RouterRow = Row<'alert_router_db'>;

export interface Candidate extends RouterRow {
  weight: number;
  order: number;
  /** It isn't shown again for so many seconds. */
  cd: number;
}

const MOST_WEIGHT = 100;

/** Opens at most one pop-up each time the player arrives on the main screen, drawn by the weights of `alert_router_db`. */
export class mgrAlertRouter extends withRecord('alertRouter', {
  /** When each pop-up was last shown, by router id and index of its row. */
  lastAlertTimeLog: entriesLike(entriesLike(0)),
}) {
  static override place = 49;

  /** Dialogs that features want to open on the main screen. They come before all others; the last entry is the next. */
  static forceTopAlertQueue: DialogName[] = [];

  static override onLoad(): void {
    super.onLoad();
    mgrCfg.forDb('alert_router_db', (_id, rows) => {
      for (const { routerId, index, bRecordLastAlertTime } of rows)
        if (!bRecordLastAlertTime) this.setLastAlertTime(routerId, index, 0);
    });
    this.saveRecord();
  }

  static override cutTimes(): void {
    for (const times of Object.values(this.lastAlertTimeLog))
      for (const [index, time] of Object.entries(times)) times[index] = Tools.cutTime(time);
    this.saveRecord();
  }

  static getLastAlertTime(routerId: number, index: number): number {
    return this.lastAlertTimeLog[routerId]?.[index] ?? 0;
  }
  static setLastAlertTime(routerId: number, index: number, seconds: number): void {
    this.lastAlertTimeLog[routerId] ??= {};
    this.lastAlertTimeLog[routerId][index] = seconds;
  }

  static addForceTopAlertToQueue(viewName: DialogName): void {
    this.forceTopAlertQueue.unshift(viewName);
  }

  static tryAlertView(routerId: number): void {
    if (mgrGuide.isGuiding()) return;
    const forced = this.forceTopAlertQueue.pop();
    if (forced) {
      mgrDirector.openDialog(forced);
      return;
    }
    const chosen = this.#draw(this.calcRouterDatas(routerId));
    if (!chosen) return;
    this.#operation(chosen.openViewFunctionName)!();
    this.setLastAlertTime(routerId, chosen.index, Tools.time());
    this.saveRecord();
  }

  /** Draws by weight. Candidates beyond a total weight of 100 never come. */
  static #draw(candidates: readonly Candidate[]): Candidate | undefined {
    const total = candidates.reduce((sum, { weight }) => sum + weight, 0);
    if (total <= 0) return undefined;
    let left = Tools.random(1, Math.min(total, MOST_WEIGHT));
    return candidates.find(({ weight }) => {
      if (weight >= left) return true;
      left -= weight;
      return false;
    });
  }

  /** The pop-ups that may be shown now, the most important first. */
  static calcRouterDatas(routerId: number): Candidate[] {
    const rows = mgrCfg.get('alert_router_db', routerId) ?? [];
    const candidates = rows.map((row) => ({
      ...row,
      weight: mgrSdk.getCopNumberValueByKey(row.weightFromCopKey),
      order: mgrSdk.getCopNumberValueByKey(row.orderFromCopKey),
      cd: mgrSdk.getCopNumberValueByKey(row.cdFromCopKey),
    }));
    return Tools.sortArrayByField(
      candidates.filter((one) => this.#isEligible(one)),
      ['-order', 'index'],
    );
  }

  static #isEligible(candidate: Candidate): boolean {
    const { routerId, index, cd, conditionFunctionName, openViewFunctionName } = candidate;
    const warn = (what: string, name: string) =>
      console.warn(`mgrAlertRouter ${what} not found`, routerId, index, name);
    if (conditionFunctionName) {
      const condition = this.#operation(conditionFunctionName);
      if (!condition) warn('conditionFunction', conditionFunctionName);
      else if (!condition(candidate)) return false;
    }
    if (!this.#operation(openViewFunctionName)) {
      warn('openViewFunction', openViewFunctionName);
      return false;
    }
    return Tools.time() - this.getLastAlertTime(routerId, index) > cd;
  }

  /** Finds an operation by the name in a row. */
  static #operation(name: string): ((candidate?: Candidate) => unknown) | undefined {
    const found = Object.hasOwn(popUps.operations, name)
      ? popUps.operations[name as keyof typeof popUps.operations]
      : undefined;
    return found as ((candidate?: Candidate) => unknown) | undefined;
  }

  // ---- also for the developers' keys ----

  static isCanShowCollectionTip(): boolean {
    return popUps.operations.isCanShowCollectionTip();
  }
  static openShowCollectionTip(): true {
    return popUps.operations.openShowCollectionTip();
  }
}

onReset(() => {
  mgrAlertRouter.forceTopAlertQueue = [];
});
