/** The one argument of a view: its settings and callbacks. */
// biome-ignore lint/suspicious/noExplicitAny: every view reads members of its own
export type Context = Record<string, any>;
