import type { PlainRecord } from 'component-kit/utils/isPlainRecord';
import type { InstructionType } from 'questionpath';

/** All fields of an entry without its class. The options of a choice are a list, and none points back at it. */
export interface RawEntry extends PlainRecord {
  instructionType: InstructionType;
  id: number;
  choiceDetails?: PlainRecord[];
}
