/** The clock of the services, which can differ from that of the phone. */
export const officeClock = {
  /** Milliseconds. */
  behindPhone: 0,
  now: () => Date.now() - officeClock.behindPhone,
};
