/*
 * Records loaded and unloaded pallets in two shapes. A normal item carries the two amounts itself,
 * while a special item keeps one child for each description and sums the children's amounts on
 * request. Both pass their fixed pallet type to the shared abstract base. A child points back to
 * its parent, from which it takes the first parts of its group key.
 */
import type { PlanningContextProxy } from '../../values/PlanningContextProxy';
import { FormDataItem, FormFeatureType } from '../QuestionPathForm';

export enum PalletType {
  Normal = 0,
  Special = 1,
}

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

/** How many pallets of one type were loaded and unloaded. */
export class NormalPalletFormDataItem extends PalletInfoFormDataItem {
  /**
   * Starts undefined, which stays distinct from an entered 0.
   */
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

/** The pallets of one special type, by their descriptions. */
export class SpecialPalletFormDataItem extends PalletInfoFormDataItem {
  /**
   * A Map keeps the order of insertion, so getPallets lists the pallets as they were first added.
   */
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
    // A known description gives back the existing item with its amounts, so a repeated call
    // neither resets nor doubles a pallet.
    const pallet = this.pallets.get(description) ?? new SpecialPalletItemData(this, description);
    this.pallets.set(description, pallet);
    return pallet;
  }

  getPallets(): SpecialPalletItemData[] {
    return [...this.pallets.values()];
  }

  getTotalAmountLoaded(): number {
    // The default counts an unset amount as 0: amounts of 3, undefined and 2 give 5, where a plain
    // sum would give NaN. Without pallets the total is 0.
    return this.getPallets().reduce((total, { amountLoaded = 0 }) => total + amountLoaded, 0);
  }

  getTotalAmountUnloaded(): number {
    return this.getPallets().reduce((total, { amountUnloaded = 0 }) => total + amountUnloaded, 0);
  }
}

/** One special pallet, identified by its description. */
export class SpecialPalletItemData {
  amountLoaded?: number;
  amountUnloaded?: number;

  constructor(
    public parent: SpecialPalletFormDataItem,
    public description: string,
  ) {}

  getGroupKey(): string {
    // Read from the parent at each call; form 7, index 2 and description Box give 7_2_Box.
    const { formId, selectedPalletInfoIndex } = this.parent;
    return `${formId}_${selectedPalletInfoIndex}_${this.description}`;
  }
}
