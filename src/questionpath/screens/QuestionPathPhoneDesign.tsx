/*
 * Switches between the current question and the overview, using local state for the driver's
 * choice and the store for what can be shown. Opening the overview first leaves the question
 * through `leaveQuestion`; choosing an answer there runs `onEditQuestion` before the question
 * returns. A path that ends without needing a confirmation shows neither view: it displays a
 * loader and calls `onConfirm` from an effect.
 */
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { questionPathLoadingStates } from '@/core/constants/questionPathLoadingStates';
import { useBackKey } from '@/core/pages/useBackKey';
import { FullScreenLoader } from '@/core/screens/FullScreenLoader';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { getActionTypeName } from '../state/QuestionPathState';
import { QPActionBar } from './bars/QPActionBar';
import type { RunnerLayoutProps } from './CurrentEntry';
import { CurrentEntry } from './CurrentEntry';
import { entryMargin, lowestEntry } from './QuestionPathFrame';
import { QuestionPathOverview } from './QuestionPathOverview';
import { leaveQuestion } from './steps/leaveQuestion';

/** On a phone the question and the overview take turns. */
export function QuestionPathPhoneDesign({
  actionType,
  confirmDisabled,
  onAnswer,
  onConfirm,
  overviewQuestionList,
  onEditQuestion,
}: RunnerLayoutProps) {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const kind = getActionTypeName(actionType);
  const loadingState = useSelector(({ questionPath }: RootState) => questionPath[kind].loadingState);
  const currentQuestion = useSelector(({ questionPath }: RootState) => questionPath[kind].currentQuestion);
  const currentAction = useSelector(({ questionPath }: RootState) => questionPath[kind].currentAction);
  const hasAnswers = useSelector(({ questionPath }: RootState) => questionPath[kind].feedbacks.length > 0);
  const isCameraVisible = useSelector(({ questionPath }: RootState) => questionPath.isQPCameraVisible);
  const isSearching = useSelector(({ questionPath }: RootState) => questionPath.isSearchBarVisible);
  const isEntryLoading = useSelector(({ questionPath }: RootState) => questionPath.isEntryLoading);
  // `overviewNext` means the overview was requested but the question is still being left, so the
  // question stays on screen. When the overview shows only for lack of a question, this remains
  // `question`, and the next question appears without another tap.
  const [chosen, setChosen] = useState<'question' | 'overviewNext' | 'overview'>('question');
  // Without a question only the overview can be shown. That includes the moment before the first question of a path.
  const isOverview = chosen === 'overview' || !currentQuestion;
  // An undefined action does not count as an end, so a path that has yet to receive its first
  // question is not confirmed.
  const closesByItself = !currentQuestion && currentAction !== undefined && !currentAction.confirmation;

  // The runner passes a new `onConfirm` on each render. As an effect event it is called in its
  // latest form without being a dependency, which would confirm the path again after every render.
  const close = useEffectEvent(onConfirm);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the next path may close by itself too
  useEffect(() => {
    if (closesByItself) close();
  }, [closesByItself, currentAction]);

  // Defined only while a question waits behind the overview. The back key and the button below
  // then both return to it; otherwise the button confirms the path.
  const closeOverview = isOverview && currentQuestion ? () => setChosen('question') : undefined;
  useBackKey(closeOverview);
  const openOverview = async () => {
    // Two taps start two runs. If the first opens the overview and the driver continues, the
    // second finds `question` and leaves it alone.
    setChosen('overviewNext');
    if (actionType) await dispatch(leaveQuestion(actionType));
    // After a double tap, the driver may already be at a question again.
    setChosen((latest) => (latest === 'overviewNext' ? 'overview' : latest));
  };

  // Must stay below the hooks, which have to run in the same order on every render.
  if (closesByItself) return <FullScreenLoader />;
  if (!isOverview) {
    // The padding goes only when the camera is visible without the search bar.
    return (
      <>
        <View style={[styles.page, !(isCameraVisible && !isSearching) && styles.entry]}>
          <CurrentEntry question={currentQuestion} actionType={actionType} onAnswer={onAnswer} />
        </View>
        {!isCameraVisible && !isEntryLoading && (
          <QPActionBar
            actionType={actionType}
            confirmDisabled={confirmDisabled}
            onConfirm={onConfirm}
            onOverviewPressed={openOverview}
            visibleButtons={{ overview: hasAnswers, confirm: true }}
          />
        )}
      </>
    );
  }
  return (
    <>
      <QuestionPathOverview
        actionType={actionType}
        overviewQuestionList={overviewQuestionList}
        onEditQuestion={async (feedback) => {
          // Awaited first, so the overview stays up until the chosen answer has been opened,
          // instead of briefly showing the question that was waiting.
          await onEditQuestion(feedback);
          setChosen('question');
        }}
      />
      <QPActionBar
        actionType={actionType}
        confirmDisabled={loadingState !== questionPathLoadingStates.qpReady}
        confirmButtonText={closeOverview && t('questionPath.actionBar.continue', 'Continue')}
        onConfirm={closeOverview ?? onConfirm}
        visibleButtons={{ confirm: true }}
      />
    </>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, minHeight: lowestEntry },
  entry: { padding: entryMargin },
});
