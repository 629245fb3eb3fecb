/*
 * Copies the contents of XML elements into the properties of entry objects. Readers that return a
 * boolean say whether they recognised the element, so a caller can offer the same element to
 * several of them in turn until one accepts it. propEquals and the readers that take only an entry
 * work on the shared field `prop`, which has to be set before they are called. Numbers are read
 * with the present value of the property as fallback, so a text that is no number leaves that
 * property as it was.
 */
import {
  type AlphaNumericEntry,
  type BufferReference,
  type ChoiceDetailBase,
  type CompareAndJumpEntry,
  type CopyBufferToPlanningEntry,
  type CopyPlanningToBufferEntry,
  type DecrementAndJumpEntry,
  type DocumentEntry,
  type Entry,
  type InputEntry,
  type InstructionReference,
  type LandingPageLinkEntry,
  Mask,
  NumericCompare,
  NumericCompareType,
  PlanningColumnIdType,
  type ScanNfcEntry,
  SearchArgument,
  type SetDocumentEntry,
  type SetExtraInfoEntry,
  type SetPictureEditEntry,
  type SetProblemEntry,
  StcOther,
  VariableChoiceDetail,
} from 'questionpath';
import type { XmlElement } from '@/core/xml/XmlElement';
import { InstructionSetXmlParserHelper } from './InstructionSetXmlParserHelper';
import { instructionSetXmlTags as tags } from './instructionSetXmlTags';
import { NodeIterator, tagOf } from './NodeIterator';
import { XmlParserBase } from './XmlParserBase';

/**
 * These static methods can be taken off their classes because they refer to XmlParserBase and
 * InstructionSetXmlParserHelper by name. A `this` inside one of them would be undefined when it is
 * called from here.
 */
const { getBoolean, getInteger, getString, nameEquals } = XmlParserBase;
const { parseBufferReference } = InstructionSetXmlParserHelper;

/**
 * For references that stand alone and not in a list of options, hence the fixed index 0. The
 * result is undefined when the element names no instruction type or type 0.
 */
export function parseReference(element: XmlElement): InstructionReference | undefined {
  return InstructionSetXmlParserHelper.parseInstructionReference(element, 0);
}

/** Reads the elements that entries of several kinds have in common. */
export abstract class EntryElementReader extends XmlParserBase {
  /** The child of the entry's element that is being read. */
  protected prop!: XmlElement;

  /**
   * Returns false for an element it does not know, so that the caller can try a more specific
   * reader. tagOf first maps the name to the spelling used in the tags, which lets the switch
   * compare exactly although documents may differ in case.
   */
  parseInputBaseEntryNodeProperties(element: XmlElement, entry: InputEntry): boolean {
    switch (tagOf(element)) {
      case tags.XML_CANBE_EMPTY:
        entry.canBeEmpty = getBoolean(element);
        return true;
      case tags.XML_SHOWONPLANNING:
        // The nested reader checks the name again; it matches here, so this returns true like the
        // other cases.
        return this.parseShowOnPlanning(element, entry);
      case tags.XML_STORAGE:
        entry.storage = parseBufferReference(element);
        return true;
      case tags.XML_DISPLAY_FROM_STORAGE:
        entry.displayFromStorage = parseBufferReference(element);
        return true;
      case tags.XML_REPORTTYPE_INSTRUCTION:
        // Passing the current value keeps it when the text is no number. Without the second
        // argument the property would become NaN.
        entry.reportTypeInstruction = getInteger(element, entry.reportTypeInstruction);
        return true;
      case tags.XML_PLANNING_ENTRY:
        entry.planningLevel = this.parsePlanningLevelType(element, entry.planningLevel);
        return true;
      case tags.XML_AUTOSELECT:
        entry.autoSelect = getBoolean(element);
        return true;
      default:
        return false;
    }
  }

  parseLandingPageLinkEntryNodeProperties(element: XmlElement, entry: LandingPageLinkEntry): boolean {
    if (!nameEquals(element, tags.XML_PLANNING)) return false;
    entry.landingPageLinkType = getInteger(element, entry.landingPageLinkType);
    return true;
  }

  /** A level that is not named keeps its flag. */
  parseShowOnPlanning(
    element: XmlElement,
    target: Pick<ChoiceDetailBase, 'showOnTrip' | 'showOnPlace' | 'showOnJob' | 'showOnProduct'>,
  ): boolean {
    if (!nameEquals(element, tags.XML_SHOWONPLANNING)) return false;
    for (const child of new NodeIterator(element)) {
      // An element that is present but holds anything other than "true", in whatever case, clears
      // its flag. Only a missing element leaves it alone.
      if (nameEquals(child, tags.XML_SHOW_ON_TRIP_LEVEL)) target.showOnTrip = getBoolean(child);
      else if (nameEquals(child, tags.XML_SHOWONPLACELEVEL)) target.showOnPlace = getBoolean(child);
      else if (nameEquals(child, tags.XML_SHOWONJOBLEVEL)) target.showOnJob = getBoolean(child);
      else if (nameEquals(child, tags.XML_SHOWONPRODUCTLEVEL)) target.showOnProduct = getBoolean(child);
    }
    return true;
  }

  /**
   * The result tells that the element was recognised, not what the flag is: an element with the
   * text "false" sets isMod97 to false and still returns true. parseScan works the same way.
   */
  parseMod97(element: XmlElement, entry: { isMod97: boolean }): boolean {
    if (!nameEquals(element, tags.XML_MOD97)) return false;
    entry.isMod97 = getBoolean(element);
    return true;
  }

  parseScan(element: XmlElement, entry: { scanAllowed: boolean }): boolean {
    if (!nameEquals(element, tags.XML_SCAN)) return false;
    entry.scanAllowed = getBoolean(element);
    return true;
  }

  parseKeyboard(element: XmlElement, entry: AlphaNumericEntry): boolean {
    if (!nameEquals(element, tags.XML_KEYBOARD)) return false;
    entry.keyboard = getInteger(element, entry.keyboard);
    return true;
  }

  parseNfcScanType(element: XmlElement, entry: ScanNfcEntry): boolean {
    if (!nameEquals(element, tags.XML_NFC_SCAN_TYPE)) return false;
    entry.scanType = getInteger(element, entry.scanType);
    return true;
  }

  parseMaskText(element: XmlElement, entry: { mask?: Mask }): boolean {
    if (!nameEquals(element, tags.XML_MASK)) return false;
    // The mask is replaced as a whole, so nothing of an earlier mask on the entry survives, even
    // if the new element is empty.
    entry.mask = this.parseMask(element);
    return true;
  }

  /**
   * Returns true as soon as the name matches. The jump target may still end up undefined, when the
   * element holds no usable reference.
   */
  parseQuestionPathJump(element: XmlElement, entry: CompareAndJumpEntry | DecrementAndJumpEntry): boolean {
    if (nameEquals(element, tags.XML_TRUE_QP)) entry.trueInstruction = parseReference(element);
    else if (nameEquals(element, tags.XML_FALSE_QP)) entry.falseInstruction = parseReference(element);
    else return false;
    return true;
  }

  parseMask(element: XmlElement): Mask {
    // A textId of -1 means that no text was given. An element without children therefore yields a
    // mask with -1 and no regex, not undefined.
    const mask = new Mask(-1, undefined);
    for (const child of new NodeIterator(element)) {
      if (nameEquals(child, tags.XML_TEXTID)) mask.textId = getInteger(child, mask.textId);
      else if (nameEquals(child, tags.XML_REGEX)) mask.regex = this.cleanRegEx(getString(child));
    }
    return mask;
  }

  /**
   * A comparison needs both a method and a buffer, in whichever order they occur; with one of them
   * missing there is no comparison at all.
   */
  parseNumericCompare(element: XmlElement): NumericCompare | undefined {
    let compareType: number | undefined;
    let compareBuffer: BufferReference | undefined;
    for (const child of new NodeIterator(element)) {
      if (nameEquals(child, tags.XML_COMPARE_METHOD)) compareType = getInteger(child, compareType);
      else if (nameEquals(child, tags.XML_STORAGE)) compareBuffer = parseBufferReference(child);
    }
    // The method is tested against undefined and not for truthiness, because 0 is a number that
    // can be read from the document and must be kept.
    if (compareType === undefined || !compareBuffer) return undefined;
    return new NumericCompare(compareType, compareBuffer);
  }

  /**
   * The type parameter carries the type of the fallback into the result: a caller that passes a
   * number gets a number back and need not handle undefined.
   */
  parsePlanningLevelType<Absent extends number | undefined>(
    element: XmlElement,
    absent: Absent,
  ): number | Absent {
    return getInteger(element, absent);
  }

  /** The back office breaks long expressions over several lines. */
  cleanRegEx(text: string): string {
    // Spaces stay, so an expression that matches a space keeps its meaning. For example "[0-9]", a
    // line break, a tab and "{3}" become "[0-9]{3}".
    return text.replace(/[\n\r\t]/g, '');
  }

  /**
   * Reads `prop` without a check, so calling this before the field is set fails on the missing
   * element.
   */
  propEquals(tag: string): boolean {
    return nameEquals(this.prop, tag);
  }

  /**
   * Fills an existing option from its child elements; those not listed here are skipped, and
   * properties without an element keep their values.
   */
  buildChoiceDetail(option: ChoiceDetailBase, element: XmlElement): void {
    for (const child of new NodeIterator(element)) {
      switch (tagOf(child)) {
        case tags.XML_CHOICE_DETAIL_ID:
          option.id = getInteger(child, option.id);
          break;
        case tags.XML_TEXTID:
          option.textId = getInteger(child, option.textId);
          break;
        case tags.XML_EXIT_RECURSIVE_LOOP:
          option.exitRecursiveLoop = getBoolean(child);
          break;
        case tags.XML_ISREF:
          // The reference takes over the position of its option, so option.index must have its
          // final value before this method runs.
          option.instructionReference = InstructionSetXmlParserHelper.parseInstructionReference(
            child,
            option.index,
          );
          break;
        case tags.XML_ALLOW_MULTIPLE_FEEDBACKS:
          option.allowMultiple = getBoolean(child);
          break;
        case tags.XML_SHOWONSCREEN:
          option.showOnScreen = getBoolean(child);
          break;
        case tags.XML_SHOW_IF_BUFFER_IS_EMPTY:
          // Only a VariableChoiceDetail has this property and the storage below. For other kinds
          // of option both elements are ignored.
          if (option instanceof VariableChoiceDetail) option.showIfBufferEmpty = getBoolean(child);
          break;
        case tags.XML_STORAGE:
          if (option instanceof VariableChoiceDetail) {
            option.displayFromStorageString = parseBufferReference(child);
          }
          break;
        case tags.XML_REPORTTYPE_INSTRUCTION:
          option.reportTypeInstruction = getInteger(child, option.reportTypeInstruction);
          break;
        case tags.XML_SHOWONPLANNING:
          this.parseShowOnPlanning(child, option);
          break;
      }
    }
  }

  /**
   * Expects the parent element and looks through its children. A level without an element keeps
   * its present text id.
   */
  protected parseAlternativeTextIds(element: XmlElement, entry: Entry): void {
    for (const child of new NodeIterator(element)) {
      if (nameEquals(child, tags.XML_ALTERNATIVE_TEXT_ID_PLACE)) {
        entry.alternativeTextIdPlace = getInteger(child, entry.alternativeTextIdPlace);
      } else if (nameEquals(child, tags.XML_ALTERNATIVE_TEXT_ID_JOB)) {
        entry.alternativeTextIdJob = getInteger(child, entry.alternativeTextIdJob);
      } else if (nameEquals(child, tags.XML_ALTERNATIVE_TEXT_ID_PRODUCT)) {
        entry.alternativeTextIdProduct = getInteger(child, entry.alternativeTextIdProduct);
      }
    }
  }

  /**
   * Does nothing when `prop` is another element and does not report it, unlike the readers that
   * return a boolean.
   */
  protected parseDestination(entry: { destinationBuffer?: BufferReference }): void {
    if (this.propEquals(tags.XML_DESTINATION_BUFFER)) {
      entry.destinationBuffer = parseBufferReference(this.prop);
    }
  }

  protected parseDisplay(entry: { autoSelect: boolean; displayFromStorage?: BufferReference }): void {
    if (this.propEquals(tags.XML_AUTOSELECT)) entry.autoSelect = getBoolean(this.prop);
    else if (this.propEquals(tags.XML_DISPLAY_FROM_STORAGE)) {
      entry.displayFromStorage = parseBufferReference(this.prop);
    }
  }

  protected parseSingleItem(
    entry: SetDocumentEntry | SetExtraInfoEntry | SetProblemEntry | DocumentEntry | SetPictureEditEntry,
  ): void {
    // Elements other than the single item are passed on to parseDisplay, so callers need not call
    // that method as well.
    if (this.propEquals(tags.XML_SINGLE_ITEM)) entry.singleItemId = getInteger(this.prop, entry.singleItemId);
    else this.parseDisplay(entry);
  }

  /** Of the elements that name the column, the last one decides. */
  protected parsePlanningColumn(entry: CopyPlanningToBufferEntry | CopyBufferToPlanningEntry): boolean {
    const { prop } = this;
    if (this.propEquals(tags.XML_PLANNING_LEVEL)) entry.planningLevel = getInteger(prop, entry.planningLevel);
    else if (this.propEquals(tags.XML_COLUMN_ID)) entry.columnIdType = getInteger(prop, entry.columnIdType);
    else if (this.propEquals(tags.XML_SOURCE_FROM_IS_CONFIG)) {
      // A flag that is false is still accepted but leaves the column alone. With column id 5
      // followed by a true flag the result is Config; with the flag first and the id second it is
      // 5.
      if (getBoolean(prop)) entry.columnIdType = PlanningColumnIdType.Config;
    } else return false;
    return true;
  }

  /**
   * Always returns an object. What the element leaves out shows in its defaults: an unknown
   * column, no storage, and a comparison by greater than or equal.
   */
  protected parseSearchArgument(element: XmlElement): SearchArgument {
    const searchArgument = new SearchArgument(
      PlanningColumnIdType.Unknown,
      undefined,
      NumericCompareType.GreaterThanOrEqualTo,
    );
    for (const child of new NodeIterator(element)) {
      if (nameEquals(child, tags.XML_COLUMN_ID))
        searchArgument.column = getInteger(child, searchArgument.column);
      else if (nameEquals(child, tags.XML_STORAGE)) searchArgument.storage = parseBufferReference(child);
      else if (nameEquals(child, tags.XML_COMPARE))
        searchArgument.compareType = getInteger(child, searchArgument.compareType);
    }
    return searchArgument;
  }

  protected parseStcOther(element: XmlElement): StcOther | undefined {
    const other = new StcOther(-1, undefined, undefined);
    for (const child of new NodeIterator(element)) {
      // In this element the regex tag is a container with a text id and an expression of its own,
      // which is why it goes through parseMask and not getString.
      if (nameEquals(child, tags.XML_TEXTID)) other.textId = getInteger(child, other.textId);
      else if (nameEquals(child, tags.XML_REGEX)) other.mask = this.parseMask(child);
      else if (nameEquals(child, tags.XML_ISREF)) other.otherReference = parseReference(child);
    }
    // Returns an object if at least one of the three parts was given. A text id of 0 counts as
    // given, since only -1 stands for none, and an empty regex element counts too, because
    // parseMask returns a mask for it.
    return other.textId !== -1 || other.mask || other.otherReference ? other : undefined;
  }
}
