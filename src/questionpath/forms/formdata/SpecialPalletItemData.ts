import type { SpecialPalletFormDataItem } from './SpecialPalletFormDataItem';

/** One special pallet, told from others by its description. */
export class SpecialPalletItemData {
  amountLoaded?: number;
  amountUnloaded?: number;

  constructor(
    public parent: SpecialPalletFormDataItem,
    public description: string,
  ) {}

  getGroupKey(): string {
    const { formId, selectedPalletInfoIndex } = this.parent;
    return `${formId}_${selectedPalletInfoIndex}_${this.description}`;
  }
}
