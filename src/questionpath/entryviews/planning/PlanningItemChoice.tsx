import type { ActionType, EntryData, SetJobEntry, SetProductEntry } from 'questionpath';
import { useEffect, useEffectEvent, useMemo, useState } from 'react';
import { ScrollView, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { FullScreenLoader } from '@/core/screens/FullScreenLoader';
import type { RootState } from '@/core/store/storeTypes';
import type { PlanningItemBase } from '@/planningstore/planningItems';
import { isOver } from '@/planningstore/planningStatusPredicates';
import { questionPathCreators } from '@/questionpath/actions/questionPathCreators';
import { serverText } from '@/questionpath/serverText';
import { getActionTypeName } from '@/questionpath/state/QuestionPathState';
import type { AnswerCallback } from '@/questionpath/workflowTypes';
import { PickableRow } from '../choice/PickableRow';
import { ListTitle, matchesSearch, NoResult, useIsLongList } from '../choice/SearchableList';
import { useLoad } from '../useLoad';
import { DoneItemBlock } from './DoneItemBlock';
import { NothingToPick } from './NothingToPick';

/** A job or a product as the driver picks it. */
type PickableItem = Pick<PlanningItemBase, 'planningId' | 'displayText' | 'comment' | 'externalStatus'>;

interface PlanningItemChoiceProps {
  question: SetJobEntry | SetProductEntry;
  actionType?: ActionType;
  /** The items as loaded last. */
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
  actionType,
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
  const kind = getActionTypeName(actionType);
  const pickedIds = useSelector(({ questionPath }: RootState) => questionPath[kind].selectedPlanningIds);
  const searchText = useSelector(({ questionPath }: RootState) => questionPath.searchText);
  const isSearching = useSelector(({ questionPath }: RootState) => questionPath.isSearchBarVisible);
  const { isLongList, viewHeight, contentHeight, listeners, onTitleLayout } = useIsLongList();
  const [markedId, setMarkedId] = useState(answeredId);

  const offerAnswer = useEffectEvent(() => {
    if (answer) onChange(answer);
    else onChange();
  });
  useEffect(() => offerAnswer(), []);
  const planning = useSelector(({ planning }: RootState) => planning.planningData);
  const loadState = useLoad(load, () => dispatch(questionPathCreators.setIsEntryLoading(false)), planning);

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

  useEffect(() => {
    if (isLongList)
      logger.info(LogFeatures.QUESTIONPATH, 'SetJobEntry | onContentSizeChange:', viewHeight, contentHeight);
  }, [isLongList, viewHeight, contentHeight]);

  if (loadState === 'loading') return <FullScreenLoader />;
  // When the items could not be loaded, there may still be work to do, so the driver cannot skip the question.
  const canSkip = loadState === 'loaded' && !answer;
  const isFound = ({ displayText }: PickableItem) => matchesSearch(displayText, searchText);
  const shown = selectable.filter(isFound);
  const shownDone = isRecursive ? done.filter(isFound) : [];
  const isEmpty = shown.length === 0 && shownDone.length === 0;
  if (isEmpty && searchText) return <NoResult />;

  return (
    <View style={[styles.page, containerStyle]}>
      <ScrollView
        {...listeners}
        style={{ marginTop: isSearching ? 24 : 0 }}
        keyboardShouldPersistTaps="handled"
      >
        <ListTitle title={serverText(question.textId)} canSearch={isLongList} onLayout={onTitleLayout} />
        {selectable.length === 0 && <NothingToPick onSkip={canSkip ? onChange : undefined} />}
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

interface FilteredItems<Item> {
  selectable: readonly Item[];
  /** In the order in which the driver picked them. */
  done: readonly Item[];
}

/**
 * Splits the items into those that are still to be picked and those that are done. Before the first pick the driver can
 * also pick items that were finished earlier.
 */
export function filterPlanningItems<Item extends PickableItem>(
  items: readonly Item[],
  pickedIds: readonly number[],
): FilteredItems<Item> {
  if (pickedIds.length === 0) return { selectable: items, done: [] };
  const unpicked = items.filter(({ planningId }) => !pickedIds.includes(planningId));
  const selectable = unpicked.filter(({ externalStatus }) => !isOver(externalStatus));
  const done = [...new Set(pickedIds)].flatMap((id) => items.filter(({ planningId }) => planningId === id));
  return { selectable, done };
}

const styles = StyleSheet.create({
  page: { flex: 1 },
});
