/*
 * Collects the options of a choice step in a map keyed by their index, which subclasses inherit
 * and may narrow to their own kind of detail.
 */
import type { InstructionType } from '../enumerations/instructionSetFormat';
import { ReportType } from '../enumerations/ReportType';
import type { ChoiceDetailBase } from '../values/choiceDetails';
import { InputEntry } from './InputEntry';

export abstract class ChoiceBase<Detail extends ChoiceDetailBase = ChoiceDetailBase> extends InputEntry {
  reportType: ReportType = ReportType.Unassigned;
  /** The options by their index, in the order in which they were first added. */
  choiceDetails = new Map<number, Detail>();

  constructor(
    instructionType: InstructionType,
    id: number,
    public isRecursive: boolean,
  ) {
    super(instructionType, id);
  }

  addChoiceDetail(detail: Detail): void {
    // A second detail with the same index replaces the first but keeps its place: adding 3, 1 and
    // 3 again leaves the order 3, 1.
    this.choiceDetails.set(detail.index, detail);
  }

  addChoiceDetails(...details: Detail[]): void {
    for (const detail of details) this.addChoiceDetail(detail);
  }

  getChoiceDetail(index: number): Detail | undefined {
    return this.choiceDetails.get(index);
  }
}
