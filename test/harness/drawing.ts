/** Stands for any drawing object that a test doesn't look at: it has every method, and none does anything. */
export const DRAWS_NOTHING: any = new Proxy({}, { get: () => () => DRAWS_NOTHING });
