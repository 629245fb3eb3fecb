/** A test file may draw as many as it likes. */
export const areScreensAnew = (): boolean => false;
