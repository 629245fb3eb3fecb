import type { InstructionReference } from './InstructionReference';
import type { Mask } from './Mask';

/** The extra line of a planning selection, for an item that is not in the list. */
export class StcOther {
  constructor(
    public textId: number,
    public mask: Mask | undefined,
    public otherReference: InstructionReference | undefined,
  ) {}
}
