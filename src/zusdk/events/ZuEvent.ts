type Any = any;

/** One dispatch on the command bus. */
export class ZuEvent<Data = Any> {
  bPropagationStoped = false;
  returnValue: Any = null;

  constructor(
    readonly type: string,
    readonly data: Data = null as Data,
  ) {}

  stopImmediatePropagation(): void {
    this.bPropagationStoped = true;
  }

  isPropagationStoped(): boolean {
    return this.bPropagationStoped;
  }

  /** Answers the dispatcher. Nobody else is asked then, unless `bKeepGoing`. */
  setReturnValue(value: Any, bKeepGoing = false): void {
    if (value === null || value === undefined) return;
    this.returnValue = value;
    if (!bKeepGoing) this.stopImmediatePropagation();
  }

  getReturnValue(): Any {
    return this.returnValue;
  }

  /** Adds to the list that all listeners build together. */
  collect(items: readonly unknown[]): void {
    this.setReturnValue([...(this.returnValue ?? []), ...items], true);
  }
}
