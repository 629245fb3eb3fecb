import type { ActionType, PlanningContextProxy, QuestionPathTraverser } from 'questionpath';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { getDbHelper } from '@/instructionset/store/getDbHelper';
import { QuestionPathModule } from '../module/QuestionPathModule';
import { questionPathAction } from '../state/questionPathAction';

/** The running path of the kind, built again after a restart. Logs a failure and then gives nothing. */
export async function getTraverser(
  actionType: ActionType,
  dispatch: AppDispatch,
  getState: () => RootState,
  qpId?: number,
  isNewQp?: boolean,
  planningContext?: PlanningContextProxy,
): Promise<QuestionPathTraverser | undefined> {
  let traverser: QuestionPathTraverser | undefined;
  try {
    const db = await getDbHelper();
    traverser = await QuestionPathModule.getTraverser(
      actionType,
      dispatch,
      getState,
      isNewQp,
      qpId,
      db,
      planningContext,
    );
    dispatch(
      questionPathAction('setQpPlanningContext', {
        actionType,
        planningContext: traverser?.getPlanningContext(),
      }),
    );
  } catch (error) {
    logger.error(
      LogFeatures.QUESTIONPATH,
      'QuestionPathActions | getTraverser - error while creating traverser: ',
      error,
    );
  }
  return traverser;
}

/** A path that was interrupted before its first answer has nothing to be rebuilt from: it begins again. */
export async function beginAfterRestart(
  traverser: QuestionPathTraverser,
  startTime: Date | undefined,
): Promise<void> {
  if (traverser.getFeedbackArray()) return;
  await traverser.startAsync(startTime?.getTime() ?? Date.now());
}
