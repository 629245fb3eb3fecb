let lastStep: Promise<unknown> = Promise.resolve();

/**
 * Runs what opens and closes activities one after the other: the driver, the GPS and a vehicle that is being linked may
 * all begin one at the same moment. A step that waits for a later one never ends.
 */
export function inActivityTurn<Result>(step: () => Promise<Result>): Promise<Result> {
  const result = lastStep.then(step);
  lastStep = result.catch(() => undefined);
  return result;
}
