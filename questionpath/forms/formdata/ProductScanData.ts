/*
 * Holds the scan result of one product, with a reason that is filled in after construction.
 */
import type { PlanningContextProxy } from '../../values/PlanningContextProxy';
import type { ProductScanType } from '../ProductScanForm';
import { FormDataItem, FormFeatureType } from '../QuestionPathForm';

export class ProductScanData extends FormDataItem {
  reason?: string;

  constructor(
    formId: number,
    planningContext: PlanningContextProxy | undefined,
    timestamp: number,
    public productScanType: ProductScanType | undefined,
  ) {
    super(FormFeatureType.ProductsScan, formId, planningContext, timestamp);
  }

  /** A product has one answer: a new scan replaces the last. */
  getGroupKey(): string {
    // The form id plays no part: scans with planning id 8 share the key 8, even from different
    // forms.
    return String(this.planningContext?.planningId);
  }
}
