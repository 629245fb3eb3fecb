/** So many taps on the logo let the driver of a released app choose the environment. */
export const unlockTapCount = 5;
