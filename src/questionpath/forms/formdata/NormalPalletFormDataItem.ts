import type { PlanningContextProxy } from 'questionpath';
import { PalletInfoFormDataItem } from './PalletInfoFormDataItem';
import { PalletType } from './PalletType';

/** How many pallets of one type were loaded and unloaded. */
export class NormalPalletFormDataItem extends PalletInfoFormDataItem {
  amountLoaded?: number;
  amountUnloaded?: number;

  constructor(
    formId: number,
    planningContext: PlanningContextProxy | undefined,
    timestamp: number,
    selectedPalletInfoIndex: number,
  ) {
    super(PalletType.Normal, formId, planningContext, timestamp, selectedPalletInfoIndex);
  }

  getGroupKey(): string {
    return `${this.formId}_${this.selectedPalletInfoIndex}`;
  }
}
