/** Waits of the BFF client, in milliseconds. */
export const bffTimes = {
  /** Doubled before every further attempt of a request: 4 s, then 8 s. */
  retryWait: 2000,
  /** Between two checks whether an absent backend is back. */
  nextTryAfter: 30_000,
  /** Pause before a request is sent again that the backend has failed on, although it is there. */
  nextTryOfFailed: 300_000,
  /**
   * A phone that changed networks can wait for an answer for ever. After this time, and the time that the body
   * needs on a slow line, the request counts as failed.
   */
  answerLimit: 120_000,
  answerLimitPerKilobyte: 500,
  /** An answer normally comes within this time. No page holds the driver up for longer. */
  normalAnswer: 5000,
  /** The office dates a report by its arrival. A report that is older than this has to name the time of the step. */
  onTime: 10_000,
};
