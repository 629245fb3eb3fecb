/*
 * Turns the children of an entry's XML element into properties of an entry that exists already.
 * `buildEntry` keeps the current child in `prop` and has the entry call back the visit method of
 * its kind, which reads that field instead of an argument. Text that arrives in parts gathers in
 * `finishedBuilding`, which visits the entry after the last child. Both fields belong to the
 * running call, so one builder can fill entries one after another, but not one inside another.
 */
import {
  ChoiceBase,
  ChoiceDetail,
  type CopyBufferToPlanningEntry,
  type CopyPlanningToBufferEntry,
  type Entry,
  type InfoMessageEntry,
  PlanningColumnIdType,
  type SendTextMessageEntry,
  type UnsupportedEntry,
  VariableChoice,
  VariableChoiceDetail,
} from 'questionpath';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { XmlElement } from '@/core/xml/XmlElement';
import { AlikeEntryVisitor, type EntryKind } from '../codec/AlikeEntryVisitor';
import { hasShowOnPlanning } from '../codec/EntryFlagsVisitor';
import { fieldsOf } from '../codec/entryFields';
import { buildChoiceDetail, parseShowOnPlanning } from './buildChoiceDetail';
import { FinishedBuilding } from './FinishedBuilding';
import { instructionSetXmlTags as tags } from './instructionSetXmlTags';
import { NodeIterator, tagOf } from './NodeIterator';
import { XmlParserBase } from './XmlParserBase';

/**
 * The functions are taken off the class and called without it, so they must not depend on `this`.
 */
const { getBoolean, getInteger, nameEquals, nodeToString } = XmlParserBase;

/**
 * Fills an entry from its element in the instruction set. For each child element the entry calls the visit of its kind,
 * which looks only at that element, `prop`. Elements without a line in `entryFields` are read here.
 */
export class EntryBuilder extends AlikeEntryVisitor {
  private prop!: XmlElement;
  /**
   * New for each entry, so that message parts of one entry do not end up in the next.
   */
  private finishedBuilding!: FinishedBuilding;

  buildEntry(entry: Entry, element: XmlElement): void {
    this.finishedBuilding = new FinishedBuilding();
    for (const prop of new NodeIterator(element)) {
      this.prop = prop;
      // These two elements mean the same in every kind of entry, so they are read before the
      // visit. An unsupported entry therefore still gets its text ids, without a warning.
      if (this.propEquals(tags.XML_ALTERNATIVE_TEXT_IDS)) this.parseAlternativeTextIds(entry);
      else if (this.propEquals(tags.XML_TEXTID)) entry.textId = getInteger(prop, entry.textId);
      else entry.accept(this);
    }
    // This has to wait for the end of the loop, because the parts of a message can be spread over
    // several children.
    entry.accept(this.finishedBuilding);
  }

  override visitEntry(entry: Entry, kind: EntryKind): void {
    const { prop } = this;
    const tag = tagOf(prop);
    if (tag === tags.XML_SHOWONPLANNING && hasShowOnPlanning(entry)) parseShowOnPlanning(prop, entry);
    else if (tag === tags.XML_CHOICEDETAIL && entry instanceof ChoiceBase) this.addChoiceDetail(entry);
    else if (tag) {
      // Without a matching line for this kind, the empty array leaves `name` and `field` undefined
      // and the element is skipped.
      const [name, field] = fieldsOf[kind].find(([, each]) => each.tag === tag) ?? [];
      // The parser also receives the present value. `as never` is needed because TypeScript cannot
      // relate the type of the result to a property whose name is known only at run time.
      if (name && field?.parse) entry[name] = field.parse(prop, entry[name]) as never;
    }
  }

  /** When several elements name the column, the last one counts. */
  override visitCopyPlanningToBufferEntry(entry: CopyPlanningToBufferEntry): void {
    super.visitCopyPlanningToBufferEntry(entry);
    // With `UsedDelimiter` first and a `ColumnID` of 3 after it, the type is `Comment` for a
    // moment and ends as 3.
    if (this.propEquals(tags.XML_USED_DELIMITER)) entry.columnIdType = PlanningColumnIdType.Comment;
    else this.parseConfigColumn(entry);
  }

  override visitCopyBufferToPlanningEntry(entry: CopyBufferToPlanningEntry): void {
    super.visitCopyBufferToPlanningEntry(entry);
    this.parseConfigColumn(entry);
  }

  override visitInfoMessage(entry: InfoMessageEntry): void {
    super.visitInfoMessage(entry);
    // Parts are joined in the order of their elements, with nothing in between.
    if (this.propEquals(tags.XML_MESSAGE_TITLE_PART))
      this.finishedBuilding.titleBuilder += nodeToString(this.prop);
    else if (this.propEquals(tags.XML_MESSAGE_BODY_PART))
      this.finishedBuilding.bodyBuilder += nodeToString(this.prop);
  }

  override visitSendTextMessageEntry(entry: SendTextMessageEntry): void {
    super.visitSendTextMessageEntry(entry);
    if (this.propEquals(tags.XML_MESSAGE_PART))
      this.finishedBuilding.messageBuilder += nodeToString(this.prop);
  }

  /**
   * Runs once for each child that `buildEntry` does not read itself, so one entry can cause
   * several warnings.
   */
  override visitUnsupportedEntry({ id, instructionType }: UnsupportedEntry): void {
    logger.warn(
      LogFeatures.QUESTIONPATH,
      'EntryBuilder | Unsupported entry: ',
      id,
      ' (type: ',
      instructionType,
      ')',
    );
  }

  private propEquals(tag: string): boolean {
    return nameEquals(this.prop, tag);
  }

  private parseAlternativeTextIds(entry: Entry): void {
    // The ids are children of their own element, hence the second loop. An id without an element
    // keeps its value.
    for (const child of new NodeIterator(this.prop)) {
      if (nameEquals(child, tags.XML_ALTERNATIVE_TEXT_ID_PLACE)) {
        entry.alternativeTextIdPlace = getInteger(child, entry.alternativeTextIdPlace);
      } else if (nameEquals(child, tags.XML_ALTERNATIVE_TEXT_ID_JOB)) {
        entry.alternativeTextIdJob = getInteger(child, entry.alternativeTextIdJob);
      } else if (nameEquals(child, tags.XML_ALTERNATIVE_TEXT_ID_PRODUCT)) {
        entry.alternativeTextIdProduct = getInteger(child, entry.alternativeTextIdProduct);
      }
    }
  }

  private addChoiceDetail(entry: ChoiceBase): void {
    // The number of options so far is the next free index: 0 for the first, 1 for the second. This
    // works only while each option is added before the next one is numbered.
    const index = entry.choiceDetails.size;
    const option =
      entry instanceof VariableChoice
        ? new VariableChoiceDetail(entry, index, true)
        : new ChoiceDetail(entry, index, true);
    // The option starts with its loop flag at true, and is filled before the entry receives it.
    buildChoiceDetail(option, this.prop);
    entry.addChoiceDetail(option);
  }

  private parseConfigColumn(entry: CopyPlanningToBufferEntry | CopyBufferToPlanningEntry): void {
    // Only true has an effect. After a `ColumnID` of 3, false leaves the 3 and true replaces it
    // with `Config`.
    if (this.propEquals(tags.XML_SOURCE_FROM_IS_CONFIG) && getBoolean(this.prop)) {
      entry.columnIdType = PlanningColumnIdType.Config;
    }
  }
}
