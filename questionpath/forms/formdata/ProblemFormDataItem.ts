/*
 * Holds one selected problem of a form, with its comment.
 */
import type { PlanningContextProxy } from '../../values/PlanningContextProxy';
import { FormDataItem, FormFeatureType } from '../QuestionPathForm';

export class ProblemFormDataItem extends FormDataItem {
  constructor(
    formId: number,
    planningContext: PlanningContextProxy | undefined,
    timestamp: number,
    public selectedProblemIndex: number,
    public comment: string | undefined,
  ) {
    super(FormFeatureType.Problem, formId, planningContext, timestamp);
  }

  /**
   * Form 4 with index 2 gives 4_2. Extra info builds keys of the same shape, so a key alone does
   * not tell the kind.
   */
  getGroupKey(): string {
    return `${this.formId}_${this.selectedProblemIndex}`;
  }
}
