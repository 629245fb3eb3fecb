import { type ChoiceDetailBase, VariableChoiceDetail } from 'questionpath';
import type { XmlElement } from '@/core/xml/XmlElement';
import type { ShowOnPlanningFlags } from '../codec/EntryFlagsVisitor';
import { InstructionSetXmlParserHelper } from './InstructionSetXmlParserHelper';
import { instructionSetXmlTags as tags } from './instructionSetXmlTags';
import { NodeIterator, tagOf } from './NodeIterator';
import { XmlParserBase } from './XmlParserBase';

const { getBoolean, getInteger, nameEquals } = XmlParserBase;
const { parseBufferReference, parseInstructionReference } = InstructionSetXmlParserHelper;

/** Fills an option of a choice from its element. */
export function buildChoiceDetail(option: ChoiceDetailBase, element: XmlElement): void {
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
        option.instructionReference = parseInstructionReference(child, option.index);
        break;
      case tags.XML_ALLOW_MULTIPLE_FEEDBACKS:
        option.allowMultiple = getBoolean(child);
        break;
      case tags.XML_SHOWONSCREEN:
        option.showOnScreen = getBoolean(child);
        break;
      case tags.XML_SHOW_IF_BUFFER_IS_EMPTY:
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
        parseShowOnPlanning(child, option);
        break;
    }
  }
}

/** The flag of a level that is not mentioned stays as it is. */
export function parseShowOnPlanning(element: XmlElement, target: Partial<ShowOnPlanningFlags>): void {
  for (const child of new NodeIterator(element)) {
    if (nameEquals(child, tags.XML_SHOW_ON_TRIP_LEVEL)) target.showOnTrip = getBoolean(child);
    else if (nameEquals(child, tags.XML_SHOWONPLACELEVEL)) target.showOnPlace = getBoolean(child);
    else if (nameEquals(child, tags.XML_SHOWONJOBLEVEL)) target.showOnJob = getBoolean(child);
    else if (nameEquals(child, tags.XML_SHOWONPRODUCTLEVEL)) target.showOnProduct = getBoolean(child);
  }
}
