import type { PlanningContextProxy } from 'questionpath';
import { useMemo, useState } from 'react';
import { useDispatch, useSelector, useStore } from 'react-redux';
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

const getSessionId = (deviceId: string, questionId: number, planningContext?: PlanningContextProxy) =>
  `${deviceId}${questionId}${planningContext?.planningId ?? ''}`;

/** The form that a question is answered with; nothing until it is selected. */
export function useEntryForm<Form extends QuestionPathForm>(
  questionId: number,
  formFeatureType: FormFeatureType,
  loadMore?: (sessionId: string) => Promise<void>,
  onEnd?: () => void,
): EntryForm<Form> | undefined {
  const dispatch = useDispatch<AppDispatch>();
  const store = useStore<RootState>();
  const planningContext = useSelector(({ questionPath }: RootState) => questionPath.forms.planningContext);
  const [form, setForm] = useState<Form>();
  const [deviceId, setDeviceId] = useState('');
  const loadState = useLoad(async () => {
    const device = await getUniqueDocSessionId();
    setDeviceId(device);
    setForm((await dispatch(selectEntryForm(formFeatureType))) as Form | undefined);
    await loadMore?.(getSessionId(device, questionId, store.getState().questionPath.forms.planningContext));
  }, onEnd);

  return useMemo(
    () =>
      loadState === 'loading'
        ? undefined
        : {
            form,
            planningContext,
            sessionId: getSessionId(deviceId, questionId, planningContext),
          },
    [loadState, form, planningContext, deviceId, questionId],
  );
}
