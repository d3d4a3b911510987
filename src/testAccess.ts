/** What the page offers to tests, screenshots and measurements, in development and test builds only. */
export interface TestAccess {
  /** Settles when the first screen stands. */
  ready: Promise<unknown>;
  /** Settles when all texts stand in their own fonts. */
  fonts: Promise<unknown>;
  /** Opens a view by its name; settles when it is there and its opening movement is over. */
  open(view: string, context?: object): Promise<unknown>;
  /** Where a node is on the page, in CSS pixels: the topmost active one of that name or path, or null. */
  where(node: string): { x: number; y: number; width: number; height: number } | null;
}

declare global {
  interface Window {
    __game?: TestAccess;
    /** What a measurement runs in place of the game. */
    __bench?: unknown;
  }
}
