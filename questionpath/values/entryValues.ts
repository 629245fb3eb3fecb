import type { BufferReference } from '../buffers/BufferReference';
import type { ActionType } from '../enumerations/ActionType';
import type { FontStyleType } from '../enumerations/entryOptions';
import type { NumericCompareType, PlanningColumnIdType } from '../enumerations/instructionSetFormat';
import type { ModuleViewPropertyType } from '../enumerations/ModuleViewType';
import type { InstructionReference } from './InstructionReference';

/** What an answer must look like, and the text that tells the driver so. */
export class Mask {
  constructor(
    public textId: number,
    public regex: string | undefined,
    /** Explains the format to the driver where there is no other text for it. */
    public text?: string,
  ) {}
}

/** One part of the text message that a question path composes. */
export class MessagePart {
  constructor(
    public order: number,
    public fixedTextId: number,
    public textBuffer: BufferReference | undefined,
    public newLineAfter: boolean,
  ) {}
}

/** One part of the title or body of an info message. */
export class TextPart {
  constructor(
    public order: number,
    public fixedTextId: number,
    public textBuffer: BufferReference | undefined,
    public fontStyle: FontStyleType,
    public newLineAfter: boolean,
  ) {}
}

/** One parameter of the view that opens after a question path. */
export class ModuleViewData {
  constructor(
    public propertyType: ModuleViewPropertyType,
    public value: string,
  ) {}
}

/** The action whose question path follows the running one. */
export class NextQuestionPathAction {
  constructor(
    public actionId: number,
    public actionType: ActionType,
  ) {}
}

/** The comparison that a numeric answer must pass. */
export class NumericCompare {
  constructor(
    public compareType: NumericCompareType,
    public compareBuffer: BufferReference,
  ) {}
}

/** One filter on the planning items that an entry loads. */
export class SearchArgument {
  constructor(
    public column: PlanningColumnIdType,
    public storage: BufferReference | undefined,
    public compareType: NumericCompareType,
  ) {}
}

/** The extra line of a planning selection, for an item that is not in the list. */
export class StcOther {
  constructor(
    public textId: number,
    public mask: Mask | undefined,
    public otherReference: InstructionReference | undefined,
  ) {}
}
