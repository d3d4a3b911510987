/** Runs a callback; an error in it is logged and the program continues. */
export const guard = (where: string, fn: () => void): void => {
  try {
    fn();
  } catch (error) {
    console.error(`${where}:`, error);
  }
};
