/** The time that the services go by. Not every phone agrees with it. */
export const officeClock = {
  /** Milliseconds. */
  behindPhone: 0,
  now: () => Date.now() - officeClock.behindPhone,
};
