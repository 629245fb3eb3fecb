import type { ActionType } from 'questionpath';

const lastSteps = new Map<ActionType, Promise<unknown>>();

/**
 * Runs what starts, answers and closes the path of one kind one after the other, since the driver, the GPS and a path
 * that starts the next one may all call at any time. A step that waited for a later one of its kind would never end.
 */
export function inTurn<Result>(actionType: ActionType, step: () => Promise<Result>): Promise<Result> {
  const result = (lastSteps.get(actionType) ?? Promise.resolve()).then(step);
  lastSteps.set(
    actionType,
    result.catch(() => undefined),
  );
  return result;
}
