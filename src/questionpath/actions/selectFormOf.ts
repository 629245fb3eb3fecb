import type { Entry } from 'questionpath';
import type { AppThunk } from '../../core/store/AppStore';
import { getFormFeature } from '../module/getFormFeature';
import { formActions } from './formActions';

/** Selects the form that the question is answered with, if it has one. */
export function selectFormOf(question: Entry | undefined): AppThunk<Promise<void>> {
  return async (dispatch) => {
    const formFeature = getFormFeature(question?.instructionType);
    if (formFeature) await dispatch(formActions.selectQpForm(formActions.getQpForm(formFeature)));
  };
}
