import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { useEffect, useEffectEvent, useState } from 'react';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { getActivityStartTime } from '@/activities/history/getActivityStartTime';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { PageNames } from '@/core/pages/PageNames';
import { selectIsOffline } from '@/core/store/selectors';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { platformKind } from '@/platform/device/platformKind';
import { openLink } from '@/platform/otherapps/links';
import { ILocationValidity } from '@/questionpath/reports/questionPathSenderV2';
import {
  checkActionStatus,
  isFinished,
  offlineTimeNow,
  selectAssetId,
  selectDriverId,
  selectIsDriving,
  selectIsOpenLegOver,
} from '../actionRules';
import { ActionUpdateFrom, UpdateFeedbackAPIUpdateType } from '../data/scheduleConstants';
import {
  actionsOf,
  ILegStatus,
  type ScheduleAction,
  type ScheduleLeg,
  type ScheduleMission,
  type SchedulePlace,
} from '../data/scheduleRecords';
import { isSameStep } from '../ownSteps';
import { displayNameOf } from '../scheduleTexts';
import { type ActionUpdate, scheduleActions } from '../state/scheduleActions';
import { scheduleActionThunks } from '../state/scheduleActionThunks';
import { startWorkflow, type WorkflowOfAction } from '../state/startWorkflow';
import { alertNoPosition, FeedbackDialog, useEndOfWaiting } from './feedbackParts';
import { useReturnTo } from './useScheduleLookup';

const { CREATED, PENDING, FINISHED } = ILegStatus;

/** An action as it was when the driver pressed its button. Each press makes a new object. */
export interface SelectedAction extends ActionUpdate, WorkflowOfAction {
  instanceId: string;
  /** Whether all other actions of the leg are done. */
  isLastActionUpdate: boolean;
  offlineTime: string | null;
  /** Opens the workflow again, without the dialog. */
  forResume?: boolean;
  /** Finishes the action, without the dialog. */
  forResumeSendRequest?: boolean;
}

export function selectAction(
  state: RootState,
  leg: ScheduleLeg,
  mission: ScheduleMission,
  action: ScheduleAction,
  purpose?: 'forResume' | 'forResumeSendRequest',
): SelectedAction {
  return {
    legId: leg.id,
    missionId: mission.id,
    actionId: action.id,
    instanceId: action.instanceId,
    activityName: displayNameOf(action),
    status: purpose ? PENDING : action.status,
    isLastActionUpdate: actionsOf(leg.missions).every((one) => one === action || isFinished(one)),
    isOffline: selectIsOffline(state),
    offlineTime: offlineTimeNow(state),
    workflowId: action.workflowId ?? '',
    ...(purpose && { [purpose]: true }),
  };
}

/**
 * Starts, resumes and finishes the selected action. The leg's page stays open beneath the action's, so this can run
 * twice.
 */
export function useActionFeedback(
  selectedAction: SelectedAction | null,
  actionFeedbackFrom: ActionUpdateFrom,
) {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const store = useStore<RootState>();
  const returnTo = useReturnTo();
  const [isDialogOpen, setDialogOpen] = useState(false);
  const isOnActionPage = actionFeedbackFrom === ActionUpdateFrom.ACTION_PAGE;
  const isStart = selectedAction?.status === CREATED;

  function onHandleStartFinishAction() {
    const state = store.getState();
    const { overviewLeg: leg, location } = state.schedule;
    if (!selectedAction || !leg) return;
    if (!location.x || !location.y) return alertNoPosition();
    // The network may have gone while the dialog was open.
    const time = getActivityStartTime(selectedAction.offlineTime ?? offlineTimeNow(state));
    void dispatch(
      scheduleActionThunks.updateTripActionFeedback(
        leg.tripId,
        leg.id,
        selectDriverId(state),
        selectAssetId(state),
        selectedAction.missionId,
        selectedAction.instanceId,
        isStart ? PENDING : FINISHED,
        { ...location, validity: ILocationValidity.VALID },
        Boolean(time),
        actionFeedbackFrom,
        time,
      ),
    );
    if (selectedAction.forResumeSendRequest)
      dispatch(scheduleActions.setToResumeWorkflowAction(PENDING, false));
    setDialogOpen(false);
  }

  function startWorkflowForAction() {
    const openedFrom = isOnActionPage ? PageNames.ActionDetailPage : PageNames.LegDetailPage;
    if (selectedAction) void dispatch(startWorkflow(selectedAction, openedFrom));
  }

  const takeSuccess = useEffectEvent(() => {
    const state = store.getState();
    const { overviewLeg: leg, updateFeedbackApiState } = state.schedule;
    const { isSuccess, isUnanswered, type, updateActionFrom, subject } = updateFeedbackApiState;
    const isOwn = type === UpdateFeedbackAPIUpdateType.ACTION && updateActionFrom === actionFeedbackFrom;
    if (!isSuccess || !isOwn || !selectedAction || !leg) return;
    const isOffline = selectedAction.isOffline || Boolean(isUnanswered);
    const update = { ...selectedAction, isOffline, status: isStart ? PENDING : FINISHED };
    if (subject && !isSameStep(subject, update)) return;
    dispatch(scheduleActions.updateTripActionFeedback(update));
    if (isStart) startWorkflowForAction();
    else if (selectedAction.isLastActionUpdate) returnTo(PageNames.ScheduleTab);
    else if (isOnActionPage) returnTo(PageNames.LegDetailPage);
  });
  const feedback = useSelector(({ schedule }: RootState) => schedule.updateFeedbackApiState);
  useEffect(() => {
    if (feedback.isSuccess) takeSuccess();
  }, [feedback]);
  useEndOfWaiting();

  const actWithoutDialog = useEffectEvent(() => {
    if (selectedAction?.forResume) startWorkflowForAction();
    if (selectedAction?.forResumeSendRequest) onHandleStartFinishAction();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: each press makes a new one
  useEffect(() => actWithoutDialog(), [selectedAction]);

  const isDriving = useSelector(selectIsDriving);
  const isOver = useSelector(selectIsOpenLegOver);
  /** Whether the activity is still in the trip, and in the same state as when he pressed its button. */
  const isAsPressed = useSelector(({ schedule }: RootState) =>
    actionsOf(schedule.overviewLeg?.missions).some(
      ({ id, status }) => id === selectedAction?.actionId && status === selectedAction.status,
    ),
  );
  useEffect(() => {
    if (isDriving || !isAsPressed) setDialogOpen(false);
  }, [isDriving, isAsPressed]);

  const values = { actionType: selectedAction?.activityName ?? '' };
  const confirmationDialog = () => (
    <FeedbackDialog
      open={isDialogOpen && selectedAction !== null}
      isStart={isStart}
      title={
        isStart
          ? t('schedule.leg.action.detail.start.title', 'Start activity')
          : t('schedule.leg.action.detail.finish.title', 'Finish activity')
      }
      description={
        isStart
          ? t(
              'schedule.trip.leg.action.feedback.dialog.start.description',
              "Are you sure you want to start the activity '{{actionType}}'?",
              values,
            )
          : t(
              'schedule.trip.leg.action.feedback.dialog.finish.description',
              "Are you sure you want to finish the activity '{{actionType}}'?",
              values,
            )
      }
      actionTestId="startFinishActionConfirmBtn"
      disableAction={feedback.isLoading || isOver}
      handleStartStopLeg={onHandleStartFinishAction}
      handleClose={() => setDialogOpen(false)}
    />
  );
  return {
    checkActionStatus,
    onHandleStartFinishAction,
    startWorkflowForAction,
    confirmationDialog,
    setDialogOpen,
    showPlaceInMap,
  };
}

/** Lets the system choose the map app, which looks for the address if there are no coordinates. */
function showPlaceInMap(place: SchedulePlace | undefined): void {
  if (!place?.address) return;
  const { latitude, longitude, addressLine, postalCode, city } = place.address;
  const hasPosition = typeof latitude === 'number' && typeof longitude === 'number';
  const isIos = platformKind() === 'ios';
  if (!hasPosition && !addressLine && !postalCode && !city) return;
  const coordinates = `${latitude},${longitude}`;
  // These characters would end the label, or change the link.
  const label = `${addressLine ?? ''}, ${postalCode ?? ''} ${city ?? ''}`.replace(
    /[%#&?@()]/g,
    (sign) => `%${sign.charCodeAt(0).toString(16).toUpperCase()}`,
  );
  const target = !hasPosition ? label : isIos ? `${label}@${coordinates}` : `${coordinates}(${label})`;
  const link = `${isIos ? 'maps://' : 'geo:'}0,0?q=${target}`;
  openLink(link).catch((error) => logger.error(LogFeatures.SCHEDULE, 'showPlaceInMap | ', String(error)));
}
