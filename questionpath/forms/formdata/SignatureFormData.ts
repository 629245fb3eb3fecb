/*
 * Holds the answers of one signature form. They start unset and are filled in after construction,
 * so an undefined customerPresent differs from an answered false.
 */
import type { PlanningContextProxy } from '../../values/PlanningContextProxy';
import { FormDataItem, FormFeatureType } from '../QuestionPathForm';

export class SignatureFormData extends FormDataItem {
  customerName?: string;
  customerEmailAddress?: string;
  customerPresent?: boolean;
  remarks?: string;
  opinionIndex?: number;
  signaturePictureId?: string;

  constructor(formId: number, planningContext: PlanningContextProxy | undefined, timestamp: number) {
    super(FormFeatureType.Signature, formId, planningContext, timestamp);
  }
}
