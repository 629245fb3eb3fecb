import { useCallback, useState } from 'react';
import { useSelector, useStore } from 'react-redux';
import type { RootState } from '@/core/store/storeTypes';
import { hasOpenWorkflow, isHeldBack, selectIsDriving } from '../actionRules';
import type { ActionUpdateFrom } from '../data/scheduleConstants';
import {
  ILegStatus,
  isWorkflowMissing,
  type ScheduleAction,
  type ScheduleLeg,
  type ScheduleMission,
} from '../data/scheduleRecords';
import { type SelectedAction, selectAction, useActionFeedback } from './useActionFeedback';

const { CREATED, PENDING } = ILegStatus;

/** What the buttons of a leg's actions need, on the leg's page as on an action's own. */
export function useActionButtons(leg: ScheduleLeg, from: ActionUpdateFrom) {
  const store = useStore<RootState>();
  const isDriving = useSelector(selectIsDriving);
  const isLoading = useSelector(({ schedule }: RootState) => schedule.updateFeedbackApiState.isLoading);
  const stored = useSelector(({ schedule }: RootState) => schedule.workflows.alreadyStoredWorkflow);
  const connectionState = useSelector(({ bffReducer }: RootState) => bffReducer.connectionState);
  const unopenedId = useSelector(({ schedule }: RootState) => schedule.workflows.unopenedActionId);
  const stuckId = useSelector(({ schedule }: RootState) => schedule.workflows.stuckActionId);
  const [selected, setSelected] = useState<SelectedAction | null>(null);
  const { checkActionStatus, confirmationDialog, setDialogOpen, showPlaceInMap } = useActionFeedback(
    selected,
    from,
  );

  const unselect = useCallback(() => setSelected(null), []);
  const select = (
    mission: ScheduleMission,
    action: ScheduleAction,
    purpose?: 'forResume' | 'forResumeSendRequest',
  ) => setSelected(selectAction(store.getState(), leg, mission, action, purpose));

  const isToResume = (action: ScheduleAction) => hasOpenWorkflow(action, unopenedId);
  return {
    isDriving,
    isLoading,
    checkActionStatus,
    confirmationDialog,
    showPlaceInMap,
    select,
    unselect,
    /** Asks the driver whether to start or finish it. */
    ask(mission: ScheduleMission, action: ScheduleAction) {
      select(mission, action);
      setDialogOpen(true);
    },
    waitsForWorkflow: ({ status, workflowId }: ScheduleAction) =>
      leg.status === PENDING && status === CREATED && isWorkflowMissing(workflowId, stored),
    /** Its workflow has to be completed first. */
    isToResume,
    /** The button is off for another reason than that it is not the action's turn. */
    isOff: (action: ScheduleAction) =>
      isDriving ||
      isLoading ||
      (isToResume(action) && action.id !== stuckId) ||
      isHeldBack(leg, action, connectionState),
  };
}
