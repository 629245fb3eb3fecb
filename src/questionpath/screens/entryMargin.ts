/** The room around the question on screen. */
export const entryMargin = 16;
