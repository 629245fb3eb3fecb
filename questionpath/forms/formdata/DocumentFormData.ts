/*
 * Holds one scanned document with its type choice. The group key is the document's own id, so
 * items with the same id share a key whatever their form.
 */
import type { PlanningContextProxy } from '../../values/PlanningContextProxy';
import { FormDataItem, FormFeatureType } from '../QuestionPathForm';

export class DocumentFormData extends FormDataItem {
  comment?: string;

  constructor(
    formId: number,
    planningContext: PlanningContextProxy | undefined,
    timestamp: number,
    public documentUniqueId: string,
    public documentTypeChoiceIndex: number | undefined,
  ) {
    super(FormFeatureType.DocumentScan, formId, planningContext, timestamp);
  }

  getGroupKey(): string {
    return this.documentUniqueId;
  }
}
