import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Alert } from 'component-kit/layout/Alert';
import {
  type ActionType,
  EmptyData,
  type Entry,
  type QuestionPathFeedback,
  VisualizationType,
} from 'questionpath';
import { memo, useMemo, useRef, useState } from 'react';
import { ScrollView, type ScrollViewInstance, StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { useIsTablet } from '@/core/store/selectors';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { questionPathCreators } from '../actions/questionPathCreators';
import { useBuffers } from '../overview/useBuffers';
import { getActionTypeName, getAllAnswers, getEditedFeedback } from '../state/QuestionPathState';
import { OverviewRow } from './OverviewRow';
import { dropUnconfirmedImages } from './steps/dropUnconfirmedImages';
import { useLatest } from './useLatest';

export interface QuestionPathOverviewProps {
  actionType?: ActionType;
  overviewQuestionList: readonly Entry[];
  /** Without feedback: the question that waits. */
  onEditQuestion?: (feedback?: QuestionPathFeedback) => void;
  processing?: boolean;
}

/** Every answer of the path in a row of its own, to look at and to change. */
export const QuestionPathOverview = memo(function QuestionPathOverview({
  actionType,
  overviewQuestionList: entries,
  onEditQuestion,
  processing = false,
}: QuestionPathOverviewProps) {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const kind = getActionTypeName(actionType);
  const recorded = useSelector(({ questionPath }: RootState) => questionPath[kind].feedbacks);
  const proposals = useSelector(({ questionPath }: RootState) => questionPath[kind].proposals);
  const feedbacks = useMemo(() => getAllAnswers(recorded, proposals), [recorded, proposals]);
  const currentQuestion = useSelector(({ questionPath }: RootState) => questionPath[kind].currentQuestion);
  const editedId = useSelector(
    ({ questionPath }: RootState) => getEditedFeedback(questionPath[kind])?.feedbackId,
  );
  const isTablet = useIsTablet();
  const buffers = useBuffers();
  const list = useRef<ScrollViewInstance>(null);

  const last = entries.length - 1;
  // The index counts too: a loop can ask the same question several times.
  const isCurrent = (index: number) =>
    entries[index]?.id === currentQuestion?.id &&
    (editedId === undefined ? index === last : feedbacks[index]?.feedbackId === editedId);
  const isLastUnanswered =
    isCurrent(last) && !(feedbacks[last] && (entries[last] as { isRecursive?: boolean }).isRecursive);
  const [isIncomplete, setIsIncomplete] = useState(isLastUnanswered);
  if (isLastUnanswered && !isIncomplete) setIsIncomplete(true);

  const edit = useLatest((index: number) => {
    dispatch(questionPathCreators.setCurrentFeedbackIndex(index));
    if (isIncomplete && index !== last) dispatch(dropUnconfirmedImages(entries[last]));
    const feedback = feedbacks[index];
    // After an edit the driver is on his way forward. The row of the question that he has come to leads back to the
    // question that waits.
    const isOnTheWay = isCurrent(index) && feedback && !recorded.includes(feedback);
    onEditQuestion?.(isOnTheWay ? undefined : feedback);
  });

  /** Scrolls to the latest answers, unless the driver is at an earlier one. */
  const showLatest = () => {
    if (editedId === undefined) list.current?.scrollToEnd({ animated: false });
  };

  return (
    <View style={styles.area}>
      {isIncomplete && currentQuestion && (
        <Alert
          message={t(
            'questionPath.overview.workflowIncomplete',
            'All questions need to be answered, please continue your workflow.',
          )}
          containerStyle={styles.notice}
        />
      )}
      {!isTablet &&
        !currentQuestion &&
        entries.every((entry, index) => isHidden(entry, feedbacks[index])) && (
          <Typography variant="h5" style={styles.notice}>
            {t('questionPath.details.questionPathFinished', 'Question path finished!')}
          </Typography>
        )}
      {entries.length > 0 && (
        <ScrollView
          ref={list}
          testID="overviewList"
          keyboardShouldPersistTaps="handled"
          onContentSizeChange={showLatest}
          onLayout={showLatest}
        >
          {entries.map((entry, index) => {
            const feedback = feedbacks[index];
            if (isHidden(entry, feedback)) return null;
            return (
              <OverviewRow
                key={`${entry.id}_${index}`}
                index={index}
                entry={entry}
                feedback={feedback}
                buffers={buffers}
                isCurrent={isCurrent(index)}
                isSelected={isTablet && !processing && isCurrent(index)}
                hasWarning={isIncomplete && index === last && isLastUnanswered}
                hasDivider={index > 0 && !(feedbacks[0]?.entryData instanceof EmptyData)}
                showsComment={isTablet || !isIncomplete}
                onPress={edit}
              />
            );
          })}
        </ScrollView>
      )}
    </View>
  );
});

/** Entries that did not concern the driver. */
const isHidden = (entry: Entry, feedback: QuestionPathFeedback | undefined) =>
  feedback?.entryData?.isAutoGenerated ||
  (entry as { visualization?: VisualizationType }).visualization === VisualizationType.Popup ||
  feedback?.entryData instanceof EmptyData;

const styles = StyleSheet.create({ area: { flex: 1 }, notice: { margin: 16 } });
