type Row<T> = Map<number, T>;

/** A sparse table of values by whole x and y. */
export class Grid<T = unknown> {
  rows = new Map<number, Row<T | null> | null>();

  /** Whether that changed the cell. */
  setValue(x: number, y: number, value: T | null = null): boolean {
    let row = this.rows.get(y);
    if (!row) this.rows.set(y, (row = new Map()));
    const before = row.get(x);
    row.set(x, value);
    // biome-ignore lint/suspicious/noDoubleEquals: "5" and 5 count as the same, and so do null and nothing
    return before != value;
  }

  /** null without the row, undefined for a cell that was never set. */
  getValue(x: number, y: number): T | null | undefined {
    const row = this.rows.get(y);
    return row ? row.get(x) : null;
  }

  removeRos(y: number): void {
    this.rows.set(y, null);
  }

  clear(): void {
    this.rows.clear();
  }

  calcNums(value: T): number {
    return this.#cellsWith(value).length;
  }

  calcIntersectionNums(other: Grid<T>, value: T): number {
    return this.#cellsWith(value).filter(([x, y]) => other.getValue(x, y) === value).length;
  }

  /** "x|y|width|bits", the first line of bits being the lowest; every "1" sets its cell. */
  fillBySerializeText(text: string, value = true as T): void {
    const fields = text.split('|');
    if (fields.length < 4) return;
    const [x0, y0, width] = fields.map((field) => Number.parseInt(field, 10) || 0) as [
      number,
      number,
      number,
    ];
    const bits = fields[3]!;
    if (width <= 0 || bits.length % width) return;
    for (let i = 0; i < bits.length; i++)
      if (bits[i] === '1') this.setValue(x0 + (i % width), y0 + Math.floor(i / width), value);
  }

  /** Logs "1" where the value stands, the highest line first. */
  debugDump(value: T): void {
    const ys = [...this.rows].filter(([, row]) => row?.size).map(([y]) => y);
    const xs = [...this.rows.values()].flatMap((row) => [...(row?.keys() ?? [])]);
    if (!xs.length) return;
    const [left, right] = [Math.min(...xs), Math.max(...xs)];
    for (let y = Math.max(...ys); y >= Math.min(...ys); y--) {
      let line = '';
      for (let x = left; x <= right; x++) line += this.getValue(x, y) === value ? '1' : '0';
      console.log(line);
    }
  }

  #cellsWith(value: T): [x: number, y: number][] {
    return [...this.rows].flatMap(([y, row]) =>
      [...(row ?? [])].filter(([, v]) => v === value).map(([x]): [number, number] => [x, y]),
    );
  }
}
