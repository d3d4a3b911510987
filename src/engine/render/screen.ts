/** What all drawing objects share. */
export const screen = {
  /** Something beside the tree of nodes has changed since the last drawn frame. */
  changed: true,
  /** Device pixels for each design pixel. */
  resolution: 1,
};
