import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { useTheme } from 'component-kit/themes/useTheme';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { FullScreenLoader } from '@/core/screens/FullScreenLoader';
import type { RootState } from '@/core/store/storeTypes';
import { getActionTypeName } from '../state/QuestionPathState';
import { QPActionBar } from './bars/QPActionBar';
import type { RunnerLayoutProps } from './CurrentEntry';
import { CurrentEntry } from './CurrentEntry';
import { entryMargin, lowestEntry } from './QuestionPathFrame';
import { QuestionPathOverview } from './QuestionPathOverview';

/** On a tablet the overview stands beside the question. */
export function QuestionPathTabletDesign({
  actionType,
  confirmDisabled,
  onAnswer,
  onConfirm,
  overviewQuestionList,
  onEditQuestion,
  processing,
}: RunnerLayoutProps & { processing: boolean }) {
  const t = useTranslate();
  const { divider } = useTheme().colors.palette;
  const kind = getActionTypeName(actionType);
  const currentQuestion = useSelector(({ questionPath }: RootState) => questionPath[kind].currentQuestion);
  const needsConfirmation = useSelector(
    ({ questionPath }: RootState) => questionPath[kind].currentAction?.confirmation,
  );
  const isCameraVisible = useSelector(({ questionPath }: RootState) => questionPath.isQPCameraVisible);
  const isEntryLoading = useSelector(({ questionPath }: RootState) => questionPath.isEntryLoading);

  if (processing && !currentQuestion && !needsConfirmation) return <FullScreenLoader />;
  return (
    <>
      <View style={styles.panes}>
        {!isCameraVisible && (
          <View style={[styles.pane, styles.overview, { borderColor: divider }]}>
            <QuestionPathOverview
              actionType={actionType}
              overviewQuestionList={overviewQuestionList}
              onEditQuestion={onEditQuestion}
              processing={processing}
            />
          </View>
        )}
        <View style={[styles.pane, !isCameraVisible && styles.entry]}>
          {processing ? (
            <FullScreenLoader />
          ) : currentQuestion ? (
            <CurrentEntry question={currentQuestion} actionType={actionType} onAnswer={onAnswer} />
          ) : (
            <Typography variant="h5">
              {t('questionPath.details.questionPathFinished', 'Question path finished!')}
            </Typography>
          )}
        </View>
      </View>
      {/* Hidden while an answer is being recorded: a driver who reads "Confirm" takes it for saved. */}
      {!isCameraVisible && !isEntryLoading && !processing && (
        <QPActionBar
          actionType={actionType}
          confirmDisabled={confirmDisabled}
          onConfirm={onConfirm}
          visibleButtons={{ confirm: true }}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  panes: { flex: 1, minHeight: lowestEntry, flexDirection: 'row' },
  pane: { flex: 1 },
  overview: { borderEndWidth: 1 },
  entry: { padding: entryMargin },
});
