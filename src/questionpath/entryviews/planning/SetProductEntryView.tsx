import { SelectedProduct, type SetProductEntry } from 'questionpath';
import { useDispatch, useSelector, useStore } from 'react-redux';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { questionPathActions } from '@/questionpath/questionPathActions';
import type { ChangeViewProps } from '@/questionpath/workflowTypes';
import { getPlaceId } from './getPlaceId';
import { PlanningItemChoice } from './PlanningItemChoice';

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
        const { planningContext } = store.getState().questionPath.activities;
        const place = { PlanningId: getPlaceId(store.getState()) };
        return dispatch(questionPathActions.loadProducts(planningContext, place));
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
