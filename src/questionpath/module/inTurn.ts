import type { ActionType } from 'questionpath';
import { steps } from '@/core/store/saving/steps';
import { takeTurns } from '@/core/utils/promises';

const turns = new Map<ActionType, ReturnType<typeof takeTurns>>();

/**
 * Runs what starts, answers and closes the path of one kind one after the other, since the driver, the GPS and a path
 * that starts the next one may all call at any time. A step that waited for a later one of its kind would never end.
 */
export function inTurn<Result>(actionType: ActionType, step: () => Promise<Result>): Promise<Result> {
  const takeTurn = turns.get(actionType) ?? takeTurns();
  turns.set(actionType, takeTurn);
  return takeTurn(step);
}

/** The same for what is saved at once, together with what it reports. The next turn comes when that is done. */
export function stepInTurn<Result>(actionType: ActionType, step: () => Promise<Result>): Promise<Result> {
  return inTurn(actionType, () => steps.take(step));
}
