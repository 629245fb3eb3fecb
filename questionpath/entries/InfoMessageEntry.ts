/*
 * Holds a message as separate title and body parts, with an optional type and visualization, and
 * hands itself to a visitor.
 */
import type { InfoMessageType, VisualizationType } from '../enumerations/entryOptions';
import { InstructionType } from '../enumerations/instructionSetFormat';
import type { TextPart } from '../values/entryValues';
import { Entry } from './Entry';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';

export class InfoMessageEntry extends Entry {
  type?: InfoMessageType;
  visualization?: VisualizationType;
  /**
   * Both lists start empty rather than undefined, so they can be looped over before anything is
   * added.
   */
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
