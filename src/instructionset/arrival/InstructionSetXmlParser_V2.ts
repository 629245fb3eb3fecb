import { type Action, Action_V2 } from 'questionpath';
import { type ActionValues, InstructionSetReader, type OnStatus } from './InstructionSetReader';

/** Reads the instruction set of one workflow and stores it beside those of other workflows. */
export class InstructionSetXmlParser_V2 extends InstructionSetReader {
  /**
   * False when `xml` is not an XML document. Rejects when the set is invalid or cannot be stored. `questionPathIdRef`
   * is the question path of the workflow.
   */
  parseIsFromString(
    xml: string,
    questionPathIdRef: number,
    onStatus?: OnStatus,
    beforeStore?: () => void,
  ): Promise<boolean> {
    this.questionPathIdRef = questionPathIdRef;
    return this.readAndStore(xml, onStatus, beforeStore);
  }

  protected override versionOfSection(): number {
    if (!this.instructionSetInfo) throw new Error('The instruction set does not begin with its header');
    return this.instructionSetInfo.version;
  }

  protected override createAction(values: ActionValues): Action {
    return new Action_V2(values.id, this.versionOfSection(), ...this.valuesAfterId(values));
  }
}
