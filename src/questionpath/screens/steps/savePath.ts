import type { ActionType, EntryData } from 'questionpath';
import { duties } from '@/core/duties';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { PageNavigation } from '@/core/pages/pageRegistry';
import type { AppThunk } from '@/core/store/storeTypes';
import { planningActions } from '@/planning/state/planningActions';
import { PlanningLevels } from '@/planningstore/PlanningLevels';
import { PlanningStatus } from '@/planningstore/PlanningStatus';
import { questionPathActions } from '@/questionpath/questionPathActions';
import { getActionTypeName } from '@/questionpath/state/QuestionPathState';
import { closeSearch } from './closeSearch';
import { returnFromPath } from './returnFromPath';
import { tryWaiting } from './tryWaiting';

/** Leaves the path as it stands; the driver can go on with it later. */
export function savePath(
  actionType: ActionType,
  pendingAnswer: EntryData | undefined,
  navigation: PageNavigation,
  onCloseQp: () => void,
): AppThunk<Promise<void>> {
  return async (dispatch, getState) => {
    dispatch(closeSearch);
    dispatch(questionPathActions.setProcessing(true));
    const undone = dispatch(questionPathActions.undoRewind(actionType));
    const message = 'QuestionPath | onSaveQuestionPath | question path closed, qp progress will be saved';
    logger.info(LogFeatures.QUESTIONPATH, message);
    if (getState().questionPath[getActionTypeName(actionType)].isUserEditingQuestion) {
      dispatch(questionPathActions.setUserEditingQuestion(actionType, false));
    } else if (pendingAnswer) {
      dispatch(questionPathActions.setLastAnswer(actionType, pendingAnswer));
    }
    onCloseQp();

    const { selectedPlanItem, isPlacesOfTrips } = getState().planning;
    const { PlanningId, PlannedActionId, Status, ParentId } = selectedPlanItem;
    dispatch(planningActions.setConfirmQPClickedStatus(false));
    dispatch(planningActions.setPlaceIdStarted(PlanningId, isPlacesOfTrips, PlannedActionId));
    await tryWaiting('undoing an edit', () => undone);
    await tryWaiting('reminder of the workflow', () => duties().startWorkflowReminder());
    if (PlanningId !== undefined && isBeforeStart(Status)) {
      const { Started } = PlanningStatus;
      const start = duties().updatePlanningStatus(
        PlanningLevels.Place,
        PlanningId,
        Status,
        Started,
        ParentId,
        isPlacesOfTrips,
      );
      void tryWaiting('start of the place', () => dispatch(start));
    }
    dispatch(returnFromPath(navigation));
    dispatch(questionPathActions.setProcessing(false));
  };
}

const isBeforeStart = (status: PlanningStatus | undefined) =>
  status === PlanningStatus.NonExisting || status === PlanningStatus.ReadByDriver;
