import type { BufferReference } from '../buffers/BufferReference';
import type { ChoiceBase } from '../entries/ChoiceBase';
import type { ReportTypeInstruction } from '../enumerations/ReportType';
import type { InstructionReference } from './InstructionReference';

/** One option of a choice. The entry that holds it owns it. */
export class ChoiceDetailBase {
  showOnScreen = true;
  id?: number;
  textId?: number;
  /** The path that follows when the driver picks the option. */
  instructionReference?: InstructionReference;
  showOnTrip?: boolean;
  showOnPlace?: boolean;
  showOnJob?: boolean;
  showOnProduct?: boolean;
  reportTypeInstruction?: ReportTypeInstruction;
  allowMultiple?: boolean;

  constructor(
    public parent: ChoiceBase,
    public index: number,
    public exitRecursiveLoop: boolean,
  ) {}
}

export class ChoiceDetail extends ChoiceDetailBase {}

export class ScanStateChoiceDetail extends ChoiceDetailBase {
  constructor(parent: ChoiceBase, index: number, reportTypeInstruction: ReportTypeInstruction) {
    super(parent, index, true);
    this.reportTypeInstruction = reportTypeInstruction;
  }
}

/** An option whose text can come from a string buffer. */
export class VariableChoiceDetail extends ChoiceDetailBase {
  displayFromStorageString?: BufferReference;
  showIfBufferEmpty?: boolean;
}
