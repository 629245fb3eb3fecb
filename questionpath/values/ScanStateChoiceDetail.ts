/*
 * An option that must be given its report instruction when it is built; the third argument of its
 * base is fixed to true.
 */
import type { ChoiceBase } from '../entries/ChoiceBase';
import type { ReportTypeInstruction } from '../enumerations/ReportTypeInstruction';
import { ChoiceDetailBase } from './ChoiceDetailBase';

export class ScanStateChoiceDetail extends ChoiceDetailBase {
  constructor(parent: ChoiceBase, index: number, reportTypeInstruction: ReportTypeInstruction) {
    super(parent, index, true);
    this.reportTypeInstruction = reportTypeInstruction;
  }
}
