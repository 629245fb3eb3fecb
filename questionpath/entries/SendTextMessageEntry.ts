/*
 * Builds the text of a message from its ordered parts. A visitor that receives the entry calls
 * `generateTextMessageAsync` and does the sending itself.
 */
import type { BufferProvider, TextProvider } from '../collaborators';
import type { TextMessageSendType } from '../enumerations/entryOptions';
import { InstructionType } from '../enumerations/instructionSetFormat';
import { getPartTextAsync } from '../utilities/textParts';
import type { MessagePart } from '../values/entryValues';
import { Entry } from './Entry';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';

export class SendTextMessageEntry extends Entry {
  sendType?: TextMessageSendType;
  messageParts: MessagePart[] = [];

  constructor(id: number) {
    super(InstructionType.SendTextMessage, id);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitSendTextMessageEntry(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitSendTextMessageEntryAsync(this);
  }

  /** The text of all parts one after the other, with a line break where a part asks for it. */
  async generateTextMessageAsync(
    textProvider: TextProvider,
    bufferProvider: BufferProvider,
  ): Promise<string> {
    let message = '';
    // Sorts a copy, because `sort` would otherwise reorder `messageParts` itself. Parts with the
    // same `order` keep their place in the list.
    for (const part of [...this.messageParts].sort((first, second) => first.order - second.order)) {
      message += (await getPartTextAsync(part, bufferProvider, textProvider)) ?? '';
      // The break is added even when the part has no text, so such a part can leave an empty line.
      // Without parts the message is ''.
      if (part.newLineAfter) message += '\n';
    }
    return message;
  }
}
