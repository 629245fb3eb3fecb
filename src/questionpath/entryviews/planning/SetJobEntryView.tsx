import { SelectedJob, type SetJobEntry } from 'questionpath';
import { useDispatch, useSelector, useStore } from 'react-redux';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { questionPathActions } from '@/questionpath/questionPathActions';
import type { ChangeViewProps } from '@/questionpath/workflowTypes';
import { PlanningItemChoice } from './PlanningItemChoice';
import { getPlaceId, getPlannedItem } from './plannedWork';

/** The driver picks the job of the place that comes next. */
export function SetJobEntryView({
  question,
  lastAnswer,
  actionType,
  containerStyle,
  onChange,
}: ChangeViewProps<SetJobEntry>) {
  const dispatch = useDispatch<AppDispatch>();
  const store = useStore<RootState>();
  const items = useSelector(({ questionPath }: RootState) => questionPath.jobsByLevel);
  return (
    <PlanningItemChoice
      question={question}
      actionType={actionType}
      items={items}
      load={() => {
        const state = store.getState();
        const { planningLevel } = getPlannedItem(state, actionType) ?? {};
        return dispatch(questionPathActions.setLoadJobs(planningLevel, getPlaceId(state, actionType)));
      }}
      answer={lastAnswer}
      answeredId={(lastAnswer as Partial<SelectedJob> | undefined)?.jobId}
      createAnswer={(id, name, comment) => new SelectedJob(id, name, comment)}
      onChange={onChange}
      logTag="SetJobEntry"
      containerStyle={containerStyle}
    />
  );
}
