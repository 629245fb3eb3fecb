/*
 * Holds one selected extra info of a form, with its comment.
 */
import type { PlanningContextProxy } from '../../values/PlanningContextProxy';
import { FormDataItem, FormFeatureType } from '../QuestionPathForm';

export class ExtraInfoFormDataItem extends FormDataItem {
  constructor(
    formId: number,
    planningContext: PlanningContextProxy | undefined,
    timestamp: number,
    public selectedExtraInfoIndex: number,
    public comment: string | undefined,
  ) {
    super(FormFeatureType.ExtraInfo, formId, planningContext, timestamp);
  }

  /**
   * The underscore keeps the numbers apart: form 1 with index 23 gives 1_23, form 12 with index 3
   * gives 12_3.
   */
  getGroupKey(): string {
    return `${this.formId}_${this.selectedExtraInfoIndex}`;
  }
}
