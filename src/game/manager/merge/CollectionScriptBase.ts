/** How an activated collection item changes a number. Scripts hold nothing, so callers make a new one each time. */
export class CollectionScriptBase {
  /** Adds the ratio; items that make something cheaper take it off. */
  calculate(value: number): number {
    return value * (1 + this.getRatio());
  }

  getRatio(): number {
    return 0;
  }
}
