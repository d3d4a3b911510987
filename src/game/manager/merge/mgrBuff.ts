import { withRecord } from '#zuframework/manager/withRecord';
import { entriesLike } from '#zuframework/utils/readRecord';
import { mgrCfg } from '../core/mgrCfg';
import type { ById } from '../core/player/record';

declare global {
  interface Messages {
    MSG_ACTIVE_BUFF: { buffId: number | string; active?: unknown };
  }
}

/** By the `fun` of a row in `buff_type_db`. */
const calculations: ById<(par1: number) => number> = {
  _calc1: (par1) => par1,
};

/** Lasting bonuses on the income of the merge boards. */
export class mgrBuff extends withRecord('buff', { buffIds: entriesLike(true) }) {
  static override place = 33;

  static override onLoad(): void {
    super.onLoad();
    this.registerListeners({ MSG_ACTIVE_BUFF: this.onMsgActiveBuff });
  }

  /** What all active buffs add to the income: 0.1 means 10 percent more. */
  static calcOutput(): number {
    return Object.keys(this.buffIds)
      .filter((id) => this.isBuffActive(id))
      .reduce((sum, id) => sum + this.calcOutputByBuffId(id), 0);
  }

  /** 0 if the calculation is unknown. */
  static calcOutputByBuffId(id: number | string): number {
    const { type, par1 } = mgrCfg.get('buff_db', id) ?? {};
    const fun = type && mgrCfg.get('buff_type_db', type, 'fun');
    return (Object.hasOwn(calculations, fun) && calculations[fun]!(par1)) || 0;
  }

  static isBuffActive(id: number | string): boolean {
    return !!this.buffIds[id];
  }

  static onMsgActiveBuff({ buffId, active }: { buffId: number | string; active?: unknown }): void {
    this.buffIds[buffId] = !!active;
    this.saveRecord();
  }
}
