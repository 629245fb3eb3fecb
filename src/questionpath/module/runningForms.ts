import type { FormFeatureType, QuestionPathForm, QuestionPathForms } from 'questionpath';

let running: QuestionPathForms | undefined;

/** The forms of the running activity, for modules that the host of the paths is itself built from. */
export function setRunningForms(forms: QuestionPathForms | undefined): void {
  running = forms;
}

export const getRunningForm = (formFeatureType: FormFeatureType): QuestionPathForm | undefined =>
  running?.getForm(formFeatureType);
