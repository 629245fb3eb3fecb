/*
 * Holds the pallet types of a choice, each with its fields for the amounts loaded and unloaded.
 * The items arrive one by one through addPalletInfo after construction, and lookups and the filter
 * by level work on that map.
 */
import type { Choice } from '../entries/Choice';
import type { ShowTableContentsEntry } from '../entries/ShowTableContentsEntry';
import type { PlanningLevelType } from '../enumerations/instructionSetFormat';
import type { PalletInfo } from './PalletInfo';
import { FormFeatureType, QuestionPathForm } from './QuestionPathForm';

export class PalletInfoForm extends QuestionPathForm {
  /** By the index of the option. */
  palletInfoItems = new Map<number, PalletInfo>();

  constructor(
    stc: ShowTableContentsEntry,
    public palletChoice: Choice,
  ) {
    super(stc, palletChoice, FormFeatureType.PalletInfo);
  }

  addPalletInfo(palletInfo: PalletInfo): void {
    this.palletInfoItems.set(palletInfo.index, palletInfo);
  }

  getPalletInfo(index: number): PalletInfo | undefined {
    return this.palletInfoItems.get(index);
  }

  getPalletInfoItems(): PalletInfo[] {
    // A new array on each call, so sorting or trimming it leaves the map as it was.
    return [...this.palletInfoItems.values()];
  }

  getPlanningLevelItems(planningLevel: PlanningLevelType | undefined): PalletInfo[] {
    return this.filterPlanningLevelItems(this.getPalletInfoItems(), planningLevel);
  }

  /**
   * Walks through the items, since the map is keyed by index and the id is a different number.
   */
  getSingleItem(id: number): PalletInfo | undefined {
    return this.getPalletInfoItems().find((palletInfo) => palletInfo.id === id);
  }
}
