import { notBuilt } from '../../core/notBuilt';
import type { AppThunk } from '../../core/store/AppStore';
import type { FormDataItem } from '../forms/FormDataItem';
import type { FormFeatureType } from '../forms/FormFeatureType';
import type { QuestionPathForm } from '../forms/QuestionPathForm';

interface FormActions {
  getQpForm(formFeatureType: FormFeatureType): QuestionPathForm | undefined;
  selectQpForm(form: QuestionPathForm | undefined): AppThunk<Promise<void>>;
  setFormFeedback(form: QuestionPathForm, formData: FormDataItem): AppThunk<Promise<void>>;
  setFormAnswer(formData?: FormDataItem): AppThunk;
}

/** The forms of the landing page. */
export const formActions: FormActions = {
  getQpForm: () => notBuilt('getQpForm'),
  selectQpForm: () => notBuilt('selectQpForm'),
  setFormFeedback: () => notBuilt('setFormFeedback'),
  setFormAnswer: () => notBuilt('setFormAnswer'),
};
