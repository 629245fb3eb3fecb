import { questionPathLoadingStates } from '@/core/constants/questionPathLoadingStates';
import type { AppThunk } from '@/core/store/storeTypes';
import { getDbHelper } from '@/instructionset/store/getDbHelper';
import { planningDataService } from '@/planningstore/planningDataService';
import { questionPathAction } from '../state/questionPathAction';
import { answeringActions } from './answeringActions';
import { answerNotes } from './answerNotes';
import { coreActions } from './coreActions';
import { startingActions } from './startingActions';

let finishing: Promise<unknown> = Promise.resolve();

/**
 * To be awaited before the driver can choose an action or answer: one of the actions may be about to start, and one of
 * his answers about to be given.
 */
export const endOfInterruptedSteps = (): Promise<unknown> => finishing;

/**
 * At the start of the app, finishes the steps that the end of the last run has interrupted: the start of an action,
 * answers, and the way from a confirmed path to the action that it has named.
 */
export const finishInterruptedSteps = (): AppThunk<Promise<void>> => (dispatch) => {
  const work = dispatch(finish);
  finishing = work.catch(() => undefined);
  return work;
};

const finish: AppThunk<Promise<void>> = async (dispatch, getState) => {
  const { activities, registrations, owedActionId } = getState().questionPath;
  const begun = [activities, registrations].filter(
    ({ currentAction, loadingState }) =>
      currentAction && loadingState === questionPathLoadingStates.qpLoading,
  );
  const notes = await answerNotes.read();
  if (begun.length === 0 && notes.length === 0 && !owedActionId) return;

  // The store has the texts of the actions. The planning is needed because paths read it.
  if (!(await getDbHelper())) return;
  await planningDataService.initialize();
  for (const { currentAction, rootPlanningContext, startOdoMeter, currentActionTime } of begun) {
    if (!currentAction) continue;
    await dispatch(coreActions.start(currentAction, rootPlanningContext, startOdoMeter, currentActionTime));
  }
  for (const note of notes) await dispatch(answeringActions.answerAgain(note));
  if (owedActionId && getState().questionPath.owedActionId === owedActionId) {
    dispatch(questionPathAction('setNextActionId', { actionId: owedActionId }));
    const isStarted = await dispatch(startingActions.startNextAction());
    if (!isStarted) dispatch(questionPathAction('setNextActionId', {}));
  }
};
