/** What an activated collection item changes; made anew wherever it is asked. */
export class CollectionScriptBase {
  calculate(value: number): number {
    return value;
  }

  getRatio(): number {
    return 0;
  }
}
