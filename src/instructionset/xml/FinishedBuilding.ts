/*
 * Derives the properties of an entry that can only be set once its elements are known. XML
 * fragments are gathered as text in the builder fields, and the visit method for the kind of entry
 * turns them into ordered parts.
 */
import {
  IdleEntryVisitor,
  type InfoMessageEntry,
  type SendTextMessageEntry,
  type SetStringEntry,
} from 'questionpath';
import { InstructionSetXmlParserHelper } from './InstructionSetXmlParserHelper';
import { instructionSetXmlTags as tags } from './instructionSetXmlTags';

/** Completes an entry after all its elements have been read. */
export class FinishedBuilding extends IdleEntryVisitor {
  /**
   * Nothing here empties the builders, so text left from one entry would also reach the next one
   * visited.
   */
  titleBuilder = '';
  bodyBuilder = '';
  messageBuilder = '';

  override visitInfoMessage(entry: InfoMessageEntry): void {
    const { getTextParts } = InstructionSetXmlParserHelper;
    // Without gathered text the entry keeps the parts it has, whereas a text message below gets an
    // empty list.
    if (this.titleBuilder) entry.titleParts = getTextParts(tags.XML_MESSAGE_TITLE_PART, this.titleBuilder);
    if (this.bodyBuilder) entry.bodyParts = getTextParts(tags.XML_MESSAGE_BODY_PART, this.bodyBuilder);
  }

  override visitSendTextMessageEntry(entry: SendTextMessageEntry): void {
    entry.messageParts = InstructionSetXmlParserHelper.getMessageParts(this.messageBuilder);
  }

  override visitSetStringEntry(entry: SetStringEntry): void {
    // Must run after textId has been read, since it copies the value of that moment.
    entry.stringTextId = entry.textId;
  }
}
