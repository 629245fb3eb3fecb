import { InstructionType } from '../enumerations/instructionSetFormat';
import type { TextMessageSendType } from '../enumerations/TextMessageSendType';
import type { MessagePart } from '../values/MessagePart';
import { Entry } from './Entry';
import type { EntryVisitor } from './EntryVisitor';
import type { EntryVisitorAsync } from './EntryVisitorAsync';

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
}
