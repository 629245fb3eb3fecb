import type { ActionType } from 'questionpath';
import { steps } from '@/core/store/saving/steps';
import { takeTurns } from '@/core/utils/promises';

const turns = new Map<ActionType, ReturnType<typeof takeTurns>>();

/**
 * Runs the steps that start, answer and close the path of one kind one after the other. The driver, the GPS and a path
 * that starts the next one may call at the same time. A step must not wait for a later one of its kind, or it never
 * ends.
 */
export function inTurn<Result>(actionType: ActionType, step: () => Promise<Result>): Promise<Result> {
  const takeTurn = turns.get(actionType) ?? takeTurns();
  turns.set(actionType, takeTurn);
  return takeTurn(step);
}

/** Like `inTurn`, for a step that is saved as a whole together with its reports. The next step begins after that. */
export function stepInTurn<Result>(actionType: ActionType, step: () => Promise<Result>): Promise<Result> {
  return inTurn(actionType, () => steps.take(step));
}
