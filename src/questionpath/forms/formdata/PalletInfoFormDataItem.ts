import type { PlanningContextProxy } from 'questionpath';
import { FormDataItem } from '../FormDataItem';
import { FormFeatureType } from '../FormFeatureType';
import type { PalletType } from './PalletType';

export abstract class PalletInfoFormDataItem extends FormDataItem {
  constructor(
    public palletType: PalletType,
    formId: number,
    planningContext: PlanningContextProxy | undefined,
    timestamp: number,
    public selectedPalletInfoIndex: number,
  ) {
    super(FormFeatureType.PalletInfo, formId, planningContext, timestamp);
  }
}
