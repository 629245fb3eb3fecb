import { Typography } from 'component-kit/basics/Typography';
import { ActionType, PlanningContextProxy, type ShowTableContentsEntry, StcData } from 'questionpath';
import { useEffect, useEffectEvent, useMemo, useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { FullScreenLoader } from '@/core/screens/FullScreenLoader';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { questionPathActions } from '@/questionpath/questionPathActions';
import { serverText } from '@/questionpath/serverText';
import type { ChangeViewProps } from '@/questionpath/workflowTypes';
import { PickableRow } from '../choice/PickableRow';
import { getOwnAnswer } from '../givenAnswers';
import { useLoad } from '../useLoad';
import { getBlockedItems } from './getBlockedItems';
import { NothingToPick } from './NothingToPick';

/** The planned trips, places, jobs or products that the path has looked up before, to go on with one of them. */
export function STCEntryView({ question, feedback, onChange }: ChangeViewProps<ShowTableContentsEntry>) {
  const dispatch = useDispatch<AppDispatch>();
  const store = useStore<RootState>();
  const items = useSelector(({ questionPath }: RootState) => questionPath.stcPlanningItems);
  const blockedItems = useMemo(() => getBlockedItems(items, store.getState()), [items, store]);
  const answer = getOwnAnswer<StcData>(question, feedback);
  const [selectedId, setSelectedId] = useState(answer?.planningContext?.planningId);

  const offerAnswer = useEffectEvent(() => {
    const { planningContext, displayText = '' } = answer ?? {};
    if (planningContext) onChange(new StcData(planningContext, displayText));
    else onChange();
  });
  useEffect(() => offerAnswer(), []);

  const loadState = useLoad(
    () => {
      const { actionType = ActionType.Activity } = store.getState().questionPath.qpDetails;
      return dispatch(questionPathActions.loadPlanningItemsForSTCEntry(question, actionType));
    },
    () => dispatch(questionPathActions.setIsEntryLoading(false)),
  );
  if (loadState === 'loading') return <FullScreenLoader />;
  const shownItems = loadState === 'loaded' ? items : [];

  return (
    <ScrollView>
      <Typography variant="h6" style={styles.title}>
        {serverText(question.textId) ?? ''}
      </Typography>
      {shownItems.length === 0 && <NothingToPick />}
      {shownItems.map((item, index) => (
        <PickableRow
          key={item.planningId}
          testID={`stcLtcList_${index}`}
          text={item.displayText ?? ''}
          isMarked={item.planningId === selectedId}
          disabled={blockedItems.has(item)}
          onPress={() => {
            setSelectedId(item.planningId);
            const planningContext = new PlanningContextProxy(item.planningId, item.getPlanningLevel());
            onChange(new StcData(planningContext, item.displayText ?? ''), true);
          }}
        />
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({ title: { marginBottom: 8 } });
