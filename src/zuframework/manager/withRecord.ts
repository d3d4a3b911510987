import { ports } from '../ports';
import { readRecord } from '../utils/readRecord';
import { Manager } from './Manager';

type Names<Fields> = { readonly [K in keyof Fields]?: string };

/**
 * The base of a manager that saves something: each of the defaults is a field of it, whose value comes from the save when
 * that has one of the same type. `names` tells those that are called otherwise in the save.
 */
export const withRecord = <Fields extends object>(
  key: string,
  defaults: Fields,
  names: Names<Fields> = {},
): typeof Manager & { recordKey: string; beginRecord(): void } & Fields => {
  const fields = Object.keys(defaults) as (keyof Fields & string)[];
  const nameOf = (field: keyof Fields & string): string => names[field] ?? field;
  const stored = Object.fromEntries(fields.map((field) => [nameOf(field), defaults[field]]));

  const read = (saved?: unknown): Fields => {
    const record = readRecord(saved, stored);
    return Object.fromEntries(fields.map((field) => [field, record[nameOf(field)]])) as Fields;
  };

  class Recorded extends Manager {
    static recordKey = key;

    static override onLoad(): void {
      super.onLoad();
      const isTwin = (other: typeof Manager) =>
        other !== this && (other as typeof Recorded).recordKey === this.recordKey;
      const twin = Manager._managerInstances.find(isTwin);
      if (twin) throw new Error(`two managers save under '${this.recordKey}': ${this.name} and ${twin.name}`);
      this.loadRecord();
    }

    static override loadRecord(): void {
      super.loadRecord();
      Object.assign(this, read(ports.getRecord(this.recordKey)));
    }

    /** All its defaults again, as on a new game. */
    static beginRecord(): void {
      Object.assign(this, read());
    }

    static override saveRecord(): void {
      super.saveRecord();
      const own = this as unknown as Fields;
      ports.setRecord(this.recordKey, Object.fromEntries(fields.map((field) => [nameOf(field), own[field]])));
    }
  }
  return Object.assign(Recorded, read());
};
