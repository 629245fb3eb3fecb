import type { InstructionReference, QuestionPathType } from 'questionpath';

/** The header of an instruction set. */
export class InstructionSetInfo {
  constructor(
    public version: number,
    public company: string,
    public framework: string,
  ) {}
}

/** A text of the instruction set in one language. */
export class Text {
  constructor(
    public textId: number,
    /** The place of the language in the table of supported languages. */
    public languageId: number,
    public text: string,
    public versionId?: number,
  ) {}
}

/** A text that stands in for another one. */
export class AlternativeText {
  entryID = 0;

  constructor(
    public rootTextID: number,
    public calledFrom: string | number,
    public textID?: number,
    public versionId?: number,
  ) {}
}

/** An action that the driver may take in place of a planned one. */
export class AlternateActionLinkPlannedAction {
  constructor(
    public actionId: number,
    /** The planned action. */
    public plyxPlaceActionId: number,
    public versionId?: number,
  ) {}
}

/** A kind of document that the driver can choose for a scan. */
export class DocTypeAtWork {
  constructor(
    public docTypeUniqueId: number,
    public textId: number,
    public isActive: boolean,
    public versionId?: number,
  ) {}
}

/** A question path as an instruction set lists it: what it consists of, in order. */
export class QuestionPathReferences {
  constructor(
    public id: number,
    public type: QuestionPathType | undefined,
    public references: InstructionReference[],
    public versionId?: number,
    /** The question path of the workflow that brought this one. */
    public questionPathIdRef?: number,
  ) {}
}

/** A workflow of the schedule whose instruction set is stored. */
export class Workflow {
  constructor(
    public workflowId: string,
    public versionId: number,
    public questionPathId: number,
    /** In milliseconds: when it was last stored, fetched again or started. */
    public lastSelectedTime: number,
  ) {}
}
