import type { ShowTableContentsEntry } from '../entries/ShowTableContentsEntry';
import type { FormFeatureType, QuestionPathForm } from './QuestionPathForm';

/** The forms of one landing page, in ascending order of their root entries. */
export class QuestionPathForms {
  constructor(
    public stc: ShowTableContentsEntry,
    public forms: QuestionPathForm[],
  ) {}

  getForm(formFeatureType: FormFeatureType): QuestionPathForm | undefined {
    return this.forms.find((form) => form.formFeatureType === formFeatureType);
  }
}
