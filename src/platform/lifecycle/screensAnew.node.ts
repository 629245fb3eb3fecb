/** In tests, screens may be drawn any number of times. */
export const areScreensAnew = (): boolean => false;
