import { ActionType, InstructionType } from 'questionpath';
import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { questionPathLoadingStates } from '@/core/constants/questionPathLoadingStates';
import { trackingConstants } from '@/core/constants/trackingConstants';
import { duties } from '@/core/duties';
import type { PageNavigation } from '@/core/pages/pageRegistry';
import type { AppDispatch, AppThunk, RootState } from '@/core/store/storeTypes';
import { planningActions } from '@/planning/state/planningActions';
import { getStartPlaceId } from '@/planningstore/openWork';
import { questionPathActions } from '../questionPathActions';
import { getQuestionKey } from '../state/getQuestionKey';
import { getActionTypeName } from '../state/QuestionPathState';
import { returnToOpener } from './steps/returnFromPath';
import { takeUpPath } from './steps/takeUpPath';
import { tryWaiting } from './steps/tryWaiting';

interface Reactions {
  actionType?: ActionType;
  visible: boolean;
  /** Absent where the page has no navigator. */
  navigation: PageNavigation | undefined;
  hasEntries: boolean;
  onCloseQp: () => void;
  onDriving: () => void;
  onGoToPlanning: () => void;
}

/** Questions whose views report when they are loaded. Until then no bar offers a way on. */
const selfLoadingKinds: readonly (InstructionType | undefined)[] = [
  InstructionType.SetExtraInfo,
  InstructionType.SetJob,
  InstructionType.SetScan,
  InstructionType.SetProblem,
  InstructionType.SetProduct,
  InstructionType.SetSignature,
  InstructionType.STC,
];

/** How the workflow's page reacts when the vehicle drives, the path ends or another page is asked for. */
export function useRunnerReactions(reactions: Reactions): void {
  const { actionType, visible, hasEntries } = reactions;
  const dispatch = useDispatch<AppDispatch>();
  const kind = getActionTypeName(actionType);
  const isReady = useSelector(
    ({ questionPath }: RootState) => questionPath[kind].loadingState === questionPathLoadingStates.qpReady,
  );

  useDriving(reactions);
  useGoToPlanning(reactions, isReady);
  useOtherWork();
  useLoadingEntries(kind, visible);
  useEndedPath(reactions);
  useEmptyPage(reactions);

  useEffect(() => {
    if (hasEntries) return;
    dispatch(questionPathActions.setCurrentFeedbackIndex(-1));
    dispatch(questionPathActions.setPreviousFeedbacks([]));
    if (actionType) dispatch(questionPathActions.setCurrentFeedback(actionType));
  }, [dispatch, hasEntries, actionType]);

  const needsNothing = useSelector(({ questionPath }: RootState) => {
    const { currentAction, currentQuestion } = questionPath[kind];
    return currentAction !== undefined && !currentAction.confirmation && !currentQuestion;
  });
  useEffect(() => {
    // Sends images that the app had not sent when it was killed.
    if (visible && needsNothing) {
      void tryWaiting('uploadDocImage', () => dispatch(questionPathActions.uploadDocImage()));
    }
  }, [dispatch, visible, needsNothing]);

  useEffect(() => {
    if (isReady) dispatch(planningActions.setLoader(false));
  }, [dispatch, isReady]);
}

/** Puts an open activity aside when the vehicle starts to drive. */
function useDriving({ actionType, visible, onDriving }: Reactions): void {
  const driveState = useSelector((state: RootState) => state.driveState.state);
  const isActivityShown = visible && actionType === ActionType.Activity;
  useEffect(() => {
    if (isActivityShown) void stopReminder('Workflow just opened.');
  }, [isActivityShown]);

  const drivenAt = useSelector(({ driveState: { location } }: RootState) =>
    Number(location?.speed) > trackingConstants.MAX_SPEED ? location?.time : undefined,
  );
  const last = useRef({ driveState, drivenAt });
  const takeNote = useEffectEvent(() => {
    // Only a new drive state or position counts. Without GPS, for example in a hall, the last state can be old, and a
    // driver who opens his workflow there must be able to answer.
    const before = last.current;
    last.current = { driveState, drivenAt };
    const isNews = before.driveState !== driveState || (drivenAt && before.drivenAt !== drivenAt);
    if (!isNews || !isActivityShown) return;
    if (driveState === trackingConstants.DRIVING) onDriving();
    else void stopReminder('Stopped driving and workflow is still open');
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs once for each change of the two
  useEffect(() => takeNote(), [driveState, drivenAt]);
}

const stopReminder = (reason: string) =>
  tryWaiting('end of the reminder', () => duties().stopWorkflowReminder(reason));

/** When the driver chooses the planning in a popup over the open workflow, asks whether to keep his answers. */
function useGoToPlanning({ visible, onGoToPlanning }: Reactions, isReady: boolean): void {
  const dispatch = useDispatch<AppDispatch>();
  const isCalled = useSelector(({ planning }: RootState) => planning.isGotoPlanningActionCalled);
  const ask = useEffectEvent(onGoToPlanning);
  useEffect(() => {
    if (!visible || !isCalled || !isReady) return;
    ask();
    // Otherwise the driver would be asked again at the next workflow.
    dispatch(planningActions.setGoToPlanningState(false));
  }, [dispatch, visible, isCalled, isReady]);
  useEffect(() => () => void dispatch(planningActions.setGoToPlanningState(false)), [dispatch]);
}

/** When the driver turns to an activity that belongs to no place, no place stays selected. */
function useOtherWork(): void {
  const dispatch = useDispatch<AppDispatch>();
  const isUnplanned = useSelector(({ questionPath: { activities } }: RootState) => {
    const { currentAction, rootPlanningContext } = activities;
    return currentAction !== undefined && getStartPlaceId(rootPlanningContext) === undefined;
  });
  const plannedId = useSelector(({ planning }: RootState) => planning.selectedPlanItem.PlanningId);
  useEffect(() => {
    if (isUnplanned && plannedId !== undefined) dispatch(leavePlannedWork(plannedId));
  }, [dispatch, isUnplanned, plannedId]);
}

function leavePlannedWork(PlanningId: number): AppThunk {
  return (dispatch, getState) => {
    const { planningQPDialogVisible, selectedPlanItem, isPlacesOfTrips = false } = getState().planning;
    if (planningQPDialogVisible) dispatch(planningActions.setPlanningQPDialogVisible(false));
    const clear = () => {
      dispatch(planningActions.setConfirmQPClickedStatus(false));
      dispatch(planningActions.clearPlaceStateActivity(isPlacesOfTrips));
      dispatch(planningActions.clearPlaceStateActivity(!isPlacesOfTrips));
    };
    const item = { ...selectedPlanItem, PlanningId };
    const stop = duties().stopPlanningActivities(item, isPlacesOfTrips, clear, () => undefined);
    void tryWaiting('end of the planned work', () => dispatch(stop));
  };
}

function useLoadingEntries(kind: 'activities' | 'registrations', visible: boolean): void {
  const dispatch = useDispatch<AppDispatch>();
  const questionKey = useSelector(({ questionPath }: RootState) => {
    const { currentQuestion, feedbacks, currentFeedback } = questionPath[kind];
    return getQuestionKey(currentQuestion, feedbacks, currentFeedback);
  });
  // The question of a registration that he has put aside loads nothing.
  const isLoading = useSelector(
    ({ questionPath }: RootState) =>
      visible && selfLoadingKinds.includes(questionPath[kind].currentQuestion?.instructionType),
  );
  // Before the effects of the view, which may be ready at once.
  // biome-ignore lint/correctness/useExhaustiveDependencies: each question loads anew
  useLayoutEffect(() => {
    dispatch(setLoading(isLoading));
  }, [dispatch, questionKey, isLoading]);
}

const setLoading =
  (isLoading: boolean): AppThunk =>
  (dispatch, getState) => {
    if (getState().questionPath.isEntryLoading === isLoading) return;
    dispatch(questionPathActions.setIsEntryLoading(isLoading));
  };

/** Leaves the page when the path has ended: by an answer, a sign-out or a new instruction set. */
function useEndedPath({ actionType, visible, onCloseQp }: Reactions): void {
  const isEnded = useSelector(({ questionPath }: RootState) => {
    const { currentAction, loadingState } = questionPath[getActionTypeName(actionType)];
    const isOver = !currentAction && loadingState === questionPathLoadingStates.qpFinished;
    return visible && !questionPath.processing && isOver;
  });
  const leave = useEffectEvent(onCloseQp);
  useEffect(() => {
    if (isEnded) leave();
  }, [isEnded]);
}

/** Goes back to the page where the driver came from when there is no path to show. */
function useEmptyPage({ visible, navigation }: Reactions): void {
  const dispatch = useDispatch<AppDispatch>();
  const isEmpty = useSelector(
    ({ questionPath }: RootState) => !visible && !questionPath.processing && !questionPath.nextActionId,
  );
  const [isOpening, setIsOpening] = useState(isEmpty);
  useEffect(() => {
    if (isOpening) void dispatch(takeUpPath()).then(() => setIsOpening(false));
  }, [dispatch, isOpening]);
  useEffect(() => {
    if (!isEmpty || isOpening) return;
    dispatch(returnToOpener(navigation));
    return navigation?.addListener('focus', () => dispatch(returnToOpener(navigation)));
  }, [dispatch, isEmpty, isOpening, navigation]);
}
