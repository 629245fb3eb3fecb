import type { PlanningContextProxy } from 'questionpath';
import { useMemo, useState } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import type { AppDispatch } from '../../../core/store/AppStore';
import type { RootState } from '../../../core/store/RootState';
import { getUniqueDocSessionId } from '../../../core/utils/clientIds';
import type { FormFeatureType } from '../../forms/FormFeatureType';
import type { QuestionPathForm } from '../../forms/QuestionPathForm';
import { useLoad } from '../useLoad';
import { selectEntryForm } from './selectEntryForm';

export interface EntryForm<Form extends QuestionPathForm> {
  form: Form | undefined;
  planningContext: PlanningContextProxy | undefined;
  /** Names what the driver adds to this question at this planning item, here and at the office. */
  sessionId: string;
}

/** The form that a question is answered with; nothing until it is selected. */
export function useEntryForm<Form extends QuestionPathForm>(
  questionId: number,
  formFeatureType: FormFeatureType,
  loadMore?: () => Promise<void>,
  onEnd?: () => void,
): EntryForm<Form> | undefined {
  const dispatch = useDispatch<AppDispatch>();
  const planningContext = useSelector(({ questionPath }: RootState) => questionPath.forms.planningContext);
  const [form, setForm] = useState<Form>();
  const [deviceId, setDeviceId] = useState('');
  const loadState = useLoad(async () => {
    setDeviceId(await getUniqueDocSessionId());
    setForm((await dispatch(selectEntryForm(formFeatureType))) as Form | undefined);
    await loadMore?.();
  }, onEnd);

  return useMemo(
    () =>
      loadState === 'loading'
        ? undefined
        : {
            form,
            planningContext,
            sessionId: `${deviceId}${questionId}${planningContext?.planningId ?? ''}`,
          },
    [loadState, form, planningContext, deviceId, questionId],
  );
}
