import type { PlanningContextProxy } from 'questionpath';
import type { FormFeatureType } from './FormFeatureType';

/** One answer to a form, as a screen hands it in. */
export abstract class FormDataItem {
  constructor(
    public type: FormFeatureType,
    public formId: number,
    public planningContext: PlanningContextProxy | undefined,
    /** Milliseconds since 1970. */
    public timestamp: number,
  ) {}
}
