import { SelectedProduct, type SetProductEntry } from 'questionpath';
import { useDispatch, useSelector, useStore } from 'react-redux';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { questionPathActions } from '@/questionpath/questionPathActions';
import type { ChangeViewProps } from '@/questionpath/workflowTypes';
import { PlanningItemChoice } from './PlanningItemChoice';
import { getPlaceId, getPlannedItem } from './plannedWork';

/** The driver picks the product that comes next, of the place or of the job that he has just picked. */
export function SetProductEntryView({
  question,
  lastAnswer,
  actionType,
  containerStyle,
  onChange,
}: ChangeViewProps<SetProductEntry>) {
  const dispatch = useDispatch<AppDispatch>();
  const store = useStore<RootState>();
  const items = useSelector(({ questionPath }: RootState) => questionPath.productsByLevel);
  return (
    <PlanningItemChoice
      question={question}
      actionType={actionType}
      items={items}
      load={() => {
        const state = store.getState();
        const place = { PlanningId: getPlaceId(state, actionType) };
        return dispatch(questionPathActions.loadProducts(getPlannedItem(state, actionType), place));
      }}
      answer={lastAnswer}
      answeredId={(lastAnswer as Partial<SelectedProduct> | undefined)?.productId}
      createAnswer={(id, name, comment) => new SelectedProduct(id, name, comment)}
      onChange={onChange}
      logTag="SetProductEntry"
      containerStyle={containerStyle}
    />
  );
}
