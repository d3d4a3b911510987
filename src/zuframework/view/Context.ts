/** The one argument of a view: its settings and callbacks. */
export type Context = Record<string, any>;
