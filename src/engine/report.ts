/** Runs a hook of somebody else's code. An error is logged and the program goes on. */
export const guard = (where: string, fn: () => void): void => {
  try {
    fn();
  } catch (error) {
    console.error(`${where}:`, error);
  }
};
