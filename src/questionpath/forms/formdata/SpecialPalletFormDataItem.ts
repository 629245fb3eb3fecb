import type { PlanningContextProxy } from 'questionpath';
import { PalletInfoFormDataItem } from './PalletInfoFormDataItem';
import { PalletType } from './PalletType';
import { SpecialPalletItemData } from './SpecialPalletItemData';

/** The pallets of one special type. */
export class SpecialPalletFormDataItem extends PalletInfoFormDataItem {
  /** By their descriptions. */
  pallets = new Map<string, SpecialPalletItemData>();

  constructor(
    formId: number,
    planningContext: PlanningContextProxy | undefined,
    timestamp: number,
    selectedPalletInfoIndex: number,
  ) {
    super(PalletType.Special, formId, planningContext, timestamp, selectedPalletInfoIndex);
  }

  addSpecialPallet(description: string): SpecialPalletItemData {
    const pallet = this.pallets.get(description) ?? new SpecialPalletItemData(this, description);
    this.pallets.set(description, pallet);
    return pallet;
  }

  getPallets(): SpecialPalletItemData[] {
    return [...this.pallets.values()];
  }

  getTotalAmountLoaded(): number {
    return this.getPallets().reduce((total, { amountLoaded = 0 }) => total + amountLoaded, 0);
  }

  getTotalAmountUnloaded(): number {
    return this.getPallets().reduce((total, { amountUnloaded = 0 }) => total + amountUnloaded, 0);
  }
}
