/** A page keeps its screens as long as it is open. */
export const areScreensAnew = (): boolean => false;
