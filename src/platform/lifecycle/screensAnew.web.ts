/** A page has its screens for as long as it lives. */
export const areScreensAnew = (): boolean => false;
