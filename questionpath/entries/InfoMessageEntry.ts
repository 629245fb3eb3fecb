import type { InfoMessageType } from '../enumerations/InfoMessageType';
import { InstructionType } from '../enumerations/instructionSetFormat';
import type { VisualizationType } from '../enumerations/VisualizationType';
import type { TextPart } from '../values/TextPart';
import { Entry } from './Entry';
import type { EntryVisitor } from './EntryVisitor';
import type { EntryVisitorAsync } from './EntryVisitorAsync';

export class InfoMessageEntry extends Entry {
  type?: InfoMessageType;
  visualization?: VisualizationType;
  titleParts: TextPart[] = [];
  bodyParts: TextPart[] = [];

  constructor(id: number) {
    super(InstructionType.InfoMessage, id);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitInfoMessage(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitInfoMessageAsync(this);
  }
}
