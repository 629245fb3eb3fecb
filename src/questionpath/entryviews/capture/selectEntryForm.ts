import { ActionType } from 'questionpath';
import type { AppThunk } from '../../../core/store/AppStore';
import { getTraverser } from '../../actions/getTraverser';
import type { FormFeatureType } from '../../forms/FormFeatureType';
import type { QuestionPathForm } from '../../forms/QuestionPathForm';
import { questionPathActions } from '../../questionPathActions';

/** Makes the form that belongs to a question the current one. Nothing when the activity has no such form. */
export function selectEntryForm(
  formFeatureType: FormFeatureType,
): AppThunk<Promise<QuestionPathForm | undefined>> {
  return async (dispatch, getState) => {
    const find = () => questionPathActions.getQpForm(formFeatureType);
    // After a restart the forms come back with the path.
    if (!find() && getState().questionPath.activities.currentAction) {
      await getTraverser(ActionType.Activity, dispatch, getState);
    }
    const form = find();
    if (form) await dispatch(questionPathActions.selectQpForm(form));
    return form;
  };
}
