import type { EntryData, SetJobEntry, SetProductEntry } from 'questionpath';
import { useEffect, useEffectEvent, useMemo, useState } from 'react';
import { ScrollView, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { LogFeatures } from '../../../core/logging/LogFeatures';
import { logger } from '../../../core/logging/logger';
import { FullScreenLoader } from '../../../core/screens/FullScreenLoader';
import type { RootState } from '../../../core/store/RootState';
import { questionPathCreators } from '../../actions/questionPathCreators';
import { serverText } from '../../serverText';
import type { AnswerCallback } from '../../workflowTypes';
import { ListTitle } from '../ListTitle';
import { matchesSearch } from '../matchesSearch';
import { NoResult } from '../NoResult';
import { PickableRow } from '../PickableRow';
import { useIsLongList } from '../useIsLongList';
import { useLoad } from '../useLoad';
import { DoneItemBlock } from './DoneItemBlock';
import { filterPlanningItems } from './filterPlanningItems';
import { NothingToPick } from './NothingToPick';
import type { PickableItem } from './PickableItem';

interface PlanningItemChoiceProps {
  question: SetJobEntry | SetProductEntry;
  /** What was loaded last. */
  items: readonly PickableItem[];
  load: () => Promise<void>;
  createAnswer: (id: number, name: string, comment: string) => EntryData;
  /** The answer that is being edited, and the item that it names. */
  answer: EntryData | undefined;
  answeredId: number | undefined;
  onChange: AnswerCallback;
  logTag: string;
  containerStyle?: StyleProp<ViewStyle>;
}

/** The jobs or products of a place, of which the driver picks one after the other. What he has done stands below. */
export function PlanningItemChoice({
  question,
  items,
  load,
  createAnswer,
  answer,
  answeredId,
  onChange,
  logTag,
  containerStyle,
}: PlanningItemChoiceProps) {
  const dispatch = useDispatch();
  const { isRecursive, amountOfCommentLines: commentLines } = question;
  const pickedIds = useSelector(({ questionPath }: RootState) => questionPath.activities.selectedPlanningIds);
  const searchText = useSelector(({ questionPath }: RootState) => questionPath.searchText);
  const isSearching = useSelector(({ questionPath }: RootState) => questionPath.isSearchBarVisible);
  const { isLongList, listeners } = useIsLongList();
  const [markedId, setMarkedId] = useState(answeredId);

  const offerAnswer = useEffectEvent(() => {
    if (answer) onChange(answer);
    else onChange();
  });
  useEffect(() => offerAnswer(), []);
  const loadState = useLoad(load, () => dispatch(questionPathCreators.setIsEntryLoading(false)));

  const { selectable, done } = useMemo(
    () =>
      filterPlanningItems(
        loadState === 'loaded' ? items : [],
        pickedIds.filter((id) => id !== answeredId),
      ),
    [loadState, items, pickedIds, answeredId],
  );
  useEffect(() => {
    logger.info(
      LogFeatures.QUESTIONPATH,
      `${logTag} | selectable and done items:`,
      selectable.length,
      done.length,
    );
  }, [logTag, selectable, done]);

  if (loadState === 'loading') return <FullScreenLoader />;
  const isFound = ({ displayText }: PickableItem) => matchesSearch(displayText, searchText);
  const shown = selectable.filter(isFound);
  const shownDone = isRecursive ? done.filter(isFound) : [];
  const isEmpty = shown.length === 0 && shownDone.length === 0;
  if (isEmpty && searchText) return <NoResult />;

  return (
    <View style={[styles.page, containerStyle]}>
      <ListTitle title={serverText(question.textId)} canSearch={isLongList} />
      {selectable.length === 0 && <NothingToPick />}
      <ScrollView
        {...listeners}
        style={{ marginTop: isSearching ? 24 : 8 }}
        keyboardShouldPersistTaps="handled"
      >
        {shown.map((item, index) => (
          <PickableRow
            key={item.planningId}
            testID={`planningItem_${index}`}
            text={item.displayText ?? ''}
            comment={item.comment}
            commentLines={commentLines}
            isMarked={item.planningId === markedId}
            onPress={() => {
              const { planningId, displayText, comment } = item;
              if (!planningId || !displayText) return;
              setMarkedId(planningId);
              onChange(createAnswer(planningId, displayText, (commentLines > 0 && comment) || ''), true);
            }}
          />
        ))}
        {shownDone.map(({ planningId, displayText, comment }, index) => (
          <DoneItemBlock
            key={planningId}
            index={index}
            title={displayText ?? ''}
            subtitle={commentLines > 0 ? comment : undefined}
            numberOfLines={commentLines}
          />
        ))}
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
