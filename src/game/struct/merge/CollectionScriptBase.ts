/** What an activated collection item changes; made anew wherever it is asked. */
export class CollectionScriptBase {
  /** More by the ratio, unless the item takes something off. */
  calculate(value: number): number {
    return value * (1 + this.getRatio());
  }

  getRatio(): number {
    return 0;
  }
}
