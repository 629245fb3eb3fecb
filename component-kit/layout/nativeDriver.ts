/** Phones can run animations outside JavaScript, browsers cannot. */
export const nativeDriver = true;
