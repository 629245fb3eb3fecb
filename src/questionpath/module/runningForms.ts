import type { FormFeatureType, QuestionPathForm, QuestionPathForms } from 'questionpath';

let running: QuestionPathForms | undefined;

/** The forms of the running activity. They are kept here for modules that `QuestionPathModule` imports itself. */
export function setRunningForms(forms: QuestionPathForms | undefined): void {
  running = forms;
}

export const getRunningForm = (formFeatureType: FormFeatureType): QuestionPathForm | undefined =>
  running?.getForm(formFeatureType);
