declare const free: unique symbol;

/** A name that comes from data or is put together by code. The compiler checks neither it nor what goes with it. */
export type Unchecked = string & { [free]: true };
export const unchecked = (name: string): Unchecked => name as Unchecked;
