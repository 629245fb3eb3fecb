import { ActionType } from 'questionpath';
import { duties } from '@/core/duties';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { PageNavigation } from '@/core/pages/pageRegistry';
import type { AppThunk } from '@/core/store/storeTypes';
import { planningActions } from '@/planning/state/planningActions';
import { isClosedByOffice, isPlaceCompleted } from '@/planningstore/planningStatusPredicates';
import { questionPathActions } from '@/questionpath/questionPathActions';
import { closeSearch } from './closeSearch';
import { endLook } from './leaveQuestion';
import { returnFromPath } from './returnFromPath';
import { tryWaiting } from './tryWaiting';

/** Closes the page. The driver can go on with the path later. */
export function savePath(
  actionType: ActionType,
  navigation: PageNavigation | undefined,
  onCloseQp: () => void,
): AppThunk<Promise<void>> {
  return async (dispatch, getState) => {
    dispatch(closeSearch);
    dispatch(questionPathActions.setProcessing(true));
    await dispatch(endLook(actionType));
    const undone = dispatch(questionPathActions.undoRewind(actionType));
    const message = 'QuestionPath | onSaveQuestionPath | question path closed, qp progress will be saved';
    logger.info(LogFeatures.QUESTIONPATH, message);
    onCloseQp();

    const { planning } = getState();
    const { selectedPlanItem, isPlacesOfTrips, placeId, placesOfTripsId } = planning;
    const { PlanningId, PlannedActionId } = selectedPlanItem;
    // A finished place stays selected for the path that follows.
    const isDone = isPlaceCompleted(PlanningId, isPlacesOfTrips ? placesOfTripsId : placeId);
    const isAtPlace =
      actionType === ActionType.Activity &&
      PlanningId !== undefined &&
      !isDone &&
      !isClosedByOffice(planning, selectedPlanItem);
    dispatch(planningActions.setConfirmQPClickedStatus(false));
    if (isAtPlace) dispatch(planningActions.setPlaceIdStarted(PlanningId, isPlacesOfTrips, PlannedActionId));
    await tryWaiting('undoing an edit', () => undone);
    await tryWaiting('reminder of the workflow', () => duties().startWorkflowReminder());
    dispatch(returnFromPath(navigation));
    dispatch(questionPathActions.setProcessing(false));
  };
}
