import { Typography } from 'component-kit/basics/Typography';
import { ActionType, PlanningContextProxy, type ShowTableContentsEntry, StcData } from 'questionpath';
import { useEffect, useEffectEvent, useMemo, useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { SecurePlanningOrderOption } from '@/core/configuration/options/configurationOptions';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { FullScreenLoader } from '@/core/screens/FullScreenLoader';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { PlanningStatus } from '@/planningstore/PlanningStatus';
import { getPlaceButtonInput, getPlacesButtonParameters } from '@/planningstore/placeButtonRule';
import { questionPathActions } from '@/questionpath/questionPathActions';
import { serverText } from '@/questionpath/serverText';
import type { ChangeViewProps } from '@/questionpath/workflowTypes';
import { PickableRow } from '../choice/PickableRow';
import { useLoad } from '../useLoad';
import { NothingToPick } from './NothingToPick';

/** The planned trips, places, jobs or products that the path has looked up before, to go on with one of them. */
export function STCEntryView({ question, lastAnswer, onChange }: ChangeViewProps<ShowTableContentsEntry>) {
  const dispatch = useDispatch<AppDispatch>();
  const store = useStore<RootState>();
  const items = useSelector(({ questionPath }: RootState) => questionPath.stcPlanningItems);
  useEffect(() => {
    const ids = items.map(({ planningId }) => planningId);
    logger.info(LogFeatures.QUESTIONPATH, 'STCEntry | stcPlanningItems:', ids);
  }, [items]);
  const blockedItems = useMemo(() => new Set(findBlocked(items, store.getState())), [items, store]);
  const answer = lastAnswer as Partial<StcData> | undefined;
  const [selectedId, setSelectedId] = useState(answer?.planningContext?.planningId);

  const offerAnswer = useEffectEvent(() => {
    const { planningContext, displayText = '' } = answer ?? {};
    if (planningContext) onChange(new StcData(planningContext, displayText));
    else onChange();
  });
  useEffect(() => offerAnswer(), []);

  const planning = useSelector(({ planning }: RootState) => planning.planningData);
  const loadState = useLoad(
    () => {
      const { actionType = ActionType.Activity } = store.getState().questionPath.qpDetails;
      return dispatch(questionPathActions.loadPlanningItemsForSTCEntry(question, actionType));
    },
    () => dispatch(questionPathActions.setIsEntryLoading(false)),
    planning,
  );
  if (loadState === 'loading') return <FullScreenLoader />;
  const shownItems = loadState === 'loaded' ? items : [];

  return (
    <ScrollView>
      <Typography variant="h6" style={styles.title}>
        {serverText(question.textId) ?? ''}
      </Typography>
      {shownItems.length === 0 && (
        <NothingToPick onSkip={loadState === 'loaded' && !answer ? onChange : undefined} />
      )}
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

type ListedItems = RootState['questionPath']['stcPlanningItems'];

/** The items that the driver cannot pick yet, or no longer, because the planning has a fixed order. */
function findBlocked(items: ListedItems, state: RootState): ListedItems {
  const { config, planning, questionPath } = state;
  if (config.general.securePlanningViaOrder === SecurePlanningOrderOption.FreePlanningActive) return [];
  const trip = planning.planningData?.trips?.find(({ PlanningId }) => PlanningId === items[0]?.parentId);
  const areLastPlaces = trip?.Places?.at(-items.length)?.PlanningId === items[0]?.planningId;
  if (!areLastPlaces) return items.filter(isNotStarted);
  // An activity that asks this question must not count as work that is under way elsewhere.
  const qpActivity =
    questionPath.qpDetails.actionType === ActionType.Activity ? undefined : questionPath.activities;
  return items.filter(({ planningId, parentId }) => {
    const input = getPlaceButtonInput(state, { PlanningId: planningId, ParentId: parentId });
    return getPlacesButtonParameters({ ...input, qpActivity }).disabled;
  });
}

/** Only trips and places have a `status`, sometimes as text. */
function isNotStarted(item: ListedItems[number]): boolean {
  const status = ('status' in item ? item.status : undefined) ?? '';
  return status !== '' && Number(status) !== PlanningStatus.Started;
}

const styles = StyleSheet.create({ title: { marginBottom: 8 } });
