declare const free: unique symbol;

/** A name that data chooses, or that is put together: nobody checks it, nor what goes with it. */
export type Unchecked = string & { [free]: true };
export const unchecked = (name: string): Unchecked => name as Unchecked;
