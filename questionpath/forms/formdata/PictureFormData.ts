/*
 * Holds one picture and an optional comment, set after construction. The group key is the
 * picture's id alone, without the form id.
 */
import type { PlanningContextProxy } from '../../values/PlanningContextProxy';
import { FormDataItem, FormFeatureType } from '../QuestionPathForm';

export class PictureFormData extends FormDataItem {
  comment?: string;

  constructor(
    formId: number,
    planningContext: PlanningContextProxy | undefined,
    timestamp: number,
    public pictureUniqueId: string,
  ) {
    super(FormFeatureType.Picture, formId, planningContext, timestamp);
  }

  getGroupKey(): string {
    return this.pictureUniqueId;
  }
}
