/*
 * Holds the options of an extra-information choice as items that pair each option with its text
 * field. The form starts empty; lookups by index or id and the filter by level see only what
 * addExtraInfo has put in.
 */
import type { Choice } from '../entries/Choice';
import type { ShowTableContentsEntry } from '../entries/ShowTableContentsEntry';
import type { PlanningLevelType } from '../enumerations/instructionSetFormat';
import { CommentedFormItem } from './ChoiceDetailFormItem';
import { FormFeatureType, QuestionPathForm } from './QuestionPathForm';

export class ExtraInfoForm extends QuestionPathForm {
  /** By the index of the option. */
  extraInfoItems = new Map<number, ExtraInfo>();

  constructor(
    stc: ShowTableContentsEntry,
    public extraInfoChoice: Choice,
  ) {
    super(stc, extraInfoChoice, FormFeatureType.ExtraInfo);
  }

  addExtraInfo(extraInfo: ExtraInfo): void {
    // A second item with the same index replaces the first one but keeps its place in the order.
    this.extraInfoItems.set(extraInfo.index, extraInfo);
  }

  getExtraInfo(index: number): ExtraInfo | undefined {
    return this.extraInfoItems.get(index);
  }

  getExtraInfoItems(): ExtraInfo[] {
    return [...this.extraInfoItems.values()];
  }

  getPlanningLevelItems(planningLevel: PlanningLevelType | undefined): ExtraInfo[] {
    return this.filterPlanningLevelItems(this.getExtraInfoItems(), planningLevel);
  }

  /**
   * Expects the id of the option, not its index; if several items share an id, the first in map
   * order is returned.
   */
  getSingleItem(id: number): ExtraInfo | undefined {
    return this.getExtraInfoItems().find((extraInfo) => extraInfo.id === id);
  }
}

export class ExtraInfo extends CommentedFormItem<ExtraInfoForm> {}
