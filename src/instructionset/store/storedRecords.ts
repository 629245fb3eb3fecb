import type { InstructionReference, QuestionPathType } from 'questionpath';

/** The header of an instruction set. */
export class InstructionSetInfo {
  constructor(
    public version: number,
    public company: string,
    public framework: string,
  ) {}
}

/** One text of the instruction set in one language. */
export class Text {
  constructor(
    public textId: number,
    /** The position of the language in `supportedLanguageCodes`. */
    public languageId: number,
    public text: string,
    public versionId?: number,
  ) {}
}

/** A text that replaces another one. */
export class AlternativeText {
  entryID = 0;

  constructor(
    public rootTextID: number,
    public calledFrom: string | number,
    public textID?: number,
    public versionId?: number,
  ) {}
}

/** An action that can replace a planned one. */
export class AlternateActionLinkPlannedAction {
  constructor(
    public actionId: number,
    /** The planned action. */
    public plyxPlaceActionId: number,
    public versionId?: number,
  ) {}
}

/** A type of document that the driver can choose for a scan. */
export class DocTypeAtWork {
  constructor(
    public docTypeUniqueId: number,
    public textId: number,
    public isActive: boolean,
    public versionId?: number,
  ) {}
}

/** A question path as the instruction set lists it: the references to its entries, in order. */
export class QuestionPathReferences {
  constructor(
    public id: number,
    public type: QuestionPathType | undefined,
    public references: InstructionReference[],
    public versionId?: number,
    /** The question path of the workflow to whose set this path belongs. */
    public questionPathIdRef?: number,
  ) {}
}

/** A workflow of the schedule whose instruction set is stored. */
export class Workflow {
  constructor(
    public workflowId: string,
    public versionId: number,
    public questionPathId: number,
    /** Milliseconds since 1970 at which the workflow was last stored, fetched or started. */
    public lastSelectedTime: number,
  ) {}
}
