import { NavigationContext } from '@react-navigation/native';
import type { ActionType, Entry, EntryData, QuestionPathFeedback } from 'questionpath';
import { useContext, useEffect, useMemo, useRef, useState } from 'react';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { questionPathLoadingStates } from '@/core/constants/questionPathLoadingStates';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { PageNavigation } from '@/core/pages/pageRegistry';
import { useBackKey } from '@/core/pages/useBackKey';
import { usePageFocus } from '@/core/pages/usePageFocus';
import { FullScreenLoader } from '@/core/screens/FullScreenLoader';
import { PageBoundary } from '@/core/screens/PageBoundary';
import { useIsTablet } from '@/core/store/selectors';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { toProposedTime } from '../answers/proposedTime';
import { selectQuestionKey } from '../state/getQuestionKey';
import { getActionTypeName, getAllAnswers, getEditedFeedback } from '../state/QuestionPathState';
import type { AnswerCallback } from '../workflowTypes';
import { QPAppBarContext } from './bars/QPStickyHeader';
import { RunnerAppBar } from './bars/RunnerAppBar';
import { CloseWorkflowDialog } from './ConfirmDialog';
import { QuestionPathFrame } from './QuestionPathFrame';
import { QuestionPathPhoneDesign } from './QuestionPathPhoneDesign';
import { QuestionPathTabletDesign } from './QuestionPathTabletDesign';
import { closeInnerView, isInnerViewOpen } from './steps/closeInnerView';
import { closeSearch } from './steps/closeSearch';
import { confirmAnswer } from './steps/confirmAnswer';
import { confirmPath } from './steps/confirmPath';
import { discardPath } from './steps/discardPath';
import { editAnswer } from './steps/editAnswer';
import { holdAnswer, leaveQuestion } from './steps/leaveQuestion';
import { savePath } from './steps/savePath';
import { useLatest } from './useLatest';
import { useRunnerReactions } from './useRunnerReactions';
import { useZebraScannerListener } from './useZebraScannerListener';

interface QuestionPathRunnerProps {
  /** The path that is shown. Absent when there is none. */
  actionType?: ActionType;
  visible: boolean;
  /** Called when the page no longer shows a path. */
  onCloseQp: () => void;
}

/** Takes the driver from question to question until the path is confirmed, saved or discarded. */
export function QuestionPathRunner({ actionType, visible, onCloseQp }: QuestionPathRunnerProps) {
  const navigation = useContext(NavigationContext) as PageNavigation | undefined;
  const dispatch = useDispatch<AppDispatch>();
  const kind = getActionTypeName(actionType);
  const isTablet = useIsTablet();
  const isPathLoading = useSelector(
    ({ questionPath }: RootState) => questionPath[kind].loadingState === questionPathLoadingStates.qpLoading,
  );
  const processing = useSelector(({ questionPath }: RootState) => questionPath.processing);
  const currentQuestion = useSelector(({ questionPath }: RootState) => questionPath[kind].currentQuestion);
  const isCameraVisible = useSelector(({ questionPath }: RootState) => questionPath.isQPCameraVisible);
  const canGoBack = useSelector(isInnerViewOpen);
  // The camera handles the back key itself.
  useBackKey(canGoBack && !isCameraVisible ? () => dispatch(closeInnerView) : undefined);
  const isEntryLoading = useSelector(({ questionPath }: RootState) => questionPath.isEntryLoading);
  const { pendingAnswer, onAnswer, confirm } = usePendingAnswer(actionType);
  const overviewQuestionList = useOverviewEntries(kind, processing);
  const [isCloseDialogOpen, setIsCloseDialogOpen] = useState(false);
  const [showAppBar, setShowAppBar] = useState(true);
  const closeDialog = () => setIsCloseDialogOpen(false);
  // The path can end while the dialog is open, which must not stay open for the next path.
  if (isCloseDialogOpen && !visible) closeDialog();

  const save = async () => {
    closeDialog();
    if (actionType) await dispatch(savePath(actionType, navigation, onCloseQp));
  };
  const discard = async () => {
    closeDialog();
    if (actionType) await dispatch(discardPath(actionType, navigation, onCloseQp));
  };
  const answerBeingOpened = useRef<QuestionPathFeedback>(undefined);
  const edit = useLatest(async (feedback?: QuestionPathFeedback) => {
    if (!actionType) return;
    // Nothing on the way back to the end: its "Confirm" is on screen before that step is saved.
    answerBeingOpened.current = feedback;
    await dispatch(editAnswer(actionType, feedback));
    if (answerBeingOpened.current === feedback) answerBeingOpened.current = undefined;
  });
  const confirmPathOrAnswer = () => {
    if (currentQuestion) confirm();
    // On a busy phone "Confirm" can still be on screen after the driver has tapped an earlier answer, whose "Next" he
    // expects there.
    else if (actionType && !answerBeingOpened.current)
      void dispatch(confirmPath(actionType, navigation, onCloseQp));
  };

  // A message or a notification can open another page at any time.
  const isOnView = usePageFocus();
  useEffect(() => {
    if (!isOnView || !actionType) return undefined;
    return () => void dispatch(leaveQuestion(actionType));
  }, [dispatch, isOnView, actionType]);

  useZebraScannerListener();
  useRunnerReactions({
    actionType,
    visible,
    navigation,
    hasEntries: overviewQuestionList.length > 0,
    onCloseQp,
    onDriving: save,
    onGoToPlanning: () => setIsCloseDialogOpen(true),
  });

  const appBar = useMemo(
    () => <RunnerAppBar actionType={actionType} onClose={() => setIsCloseDialogOpen(true)} />,
    [actionType],
  );
  const appBarContext = useMemo(() => ({ appBar, showAppBar, setShowAppBar }), [appBar, showAppBar]);

  if (!visible || isPathLoading || (processing && !isTablet)) return <FullScreenLoader />;
  const layout = {
    actionType,
    confirmDisabled: Boolean(currentQuestion) && !pendingAnswer,
    onAnswer,
    onConfirm: confirmPathOrAnswer,
    overviewQuestionList,
    onEditQuestion: edit,
  };
  return (
    <QuestionPathFrame showAppBar={false}>
      <QPAppBarContext value={appBarContext}>
        {showAppBar && !isCameraVisible && !isEntryLoading && appBar}
        {/* A question that cannot be drawn leaves the way to save or discard the workflow. */}
        <PageBoundary>
          {isTablet ? (
            <QuestionPathTabletDesign {...layout} processing={processing} />
          ) : (
            <QuestionPathPhoneDesign {...layout} />
          )}
        </PageBoundary>
        <CloseWorkflowDialog
          open={isCloseDialogOpen}
          onClose={closeDialog}
          onSave={save}
          onDismiss={discard}
        />
      </QPAppBarContext>
    </QuestionPathFrame>
  );
}

/** The answer in the question on screen. It is dropped when another question is shown. */
function usePendingAnswer(actionType: ActionType | undefined) {
  const dispatch = useDispatch<AppDispatch>();
  const store = useStore<RootState>();
  const readKey = (state: RootState) => selectQuestionKey(state, actionType);
  const questionKey = useSelector(readKey);
  const [pending, setPending] = useState<{ key: string; answer?: EntryData; isFinal?: boolean }>();
  const answeredKey = useRef<string>(undefined);
  const pendingAnswer = pending?.key === questionKey && pending.isFinal ? pending.answer : undefined;

  const confirm = async (answer = pendingAnswer) => {
    if (!actionType || !answer || answeredKey.current === questionKey) return;
    answeredKey.current = questionKey;
    setPending(undefined);
    await dispatch(confirmAnswer(actionType, answer));
    // Unless the next question has been answered already, for example by its view.
    if (answeredKey.current === questionKey) answeredKey.current = undefined;
    // Still the same question: the answer was refused or could not be recorded, and the driver can try again.
    if (readKey(store.getState()) === questionKey) setPending({ key: questionKey, answer, isFinal: true });
  };

  const onAnswer: AnswerCallback = useLatest((answer, confirmation = false) => {
    // The view can still be on screen while its answer is being recorded.
    if (answeredKey.current === questionKey) return;
    dispatch(closeSearch);
    const { currentQuestion } = store.getState().questionPath[getActionTypeName(actionType)];
    logger.info(LogFeatures.QUESTIONPATH, 'QuestionPath | setCurrentAnswer( onAnswer', {
      entryId: currentQuestion?.id,
      kind: answer?.type,
      confirmation,
    });
    if (answer && confirmation === true) return void confirm(answer);
    const isFinal = confirmation !== 'never';
    setPending({ key: questionKey, answer, isFinal });
    // On a busy phone the question can still be on screen after the driver has left it.
    if (actionType && readKey(store.getState()) === questionKey) {
      const held = answer && confirmation === 'proposed' ? toProposedTime(answer) : answer;
      dispatch(holdAnswer(actionType, held, isFinal));
    }
  });

  return { pendingAnswer, onAnswer, confirm: () => void confirm() };
}

/** The answered questions, and after them the one that waits. Stays the same while an answer is being recorded. */
function useOverviewEntries(kind: 'activities' | 'registrations', processing: boolean): readonly Entry[] {
  const feedbacks = useSelector(({ questionPath }: RootState) => questionPath[kind].feedbacks);
  const proposals = useSelector(({ questionPath }: RootState) => questionPath[kind].proposals);
  const waiting = useSelector(({ questionPath }: RootState) => {
    const path = questionPath[kind];
    return getEditedFeedback(path) ? path.lastQuestion : path.currentQuestion;
  });
  const entries = useMemo(() => {
    const answered = getAllAnswers(feedbacks, proposals).map(({ entry }) => entry);
    return waiting ? [...answered, waiting] : answered;
  }, [feedbacks, proposals, waiting]);
  const [shown, setShown] = useState(entries);
  if (shown !== entries && !processing) setShown(entries);
  return shown;
}
