/*
 * Describes the landing-page form for scanning documents, rooted in a document session that lends
 * it its id and title. The document types are read from the options of a choice at each call, so
 * the form keeps no list of its own that could fall behind.
 */
import type { AlphaNumericEntry } from '../entries/AlphaNumericEntry';
import type { Choice } from '../entries/Choice';
import type { DocumentSessionEntry } from '../entries/DocumentSessionEntry';
import type { ShowTableContentsEntry } from '../entries/ShowTableContentsEntry';
import type { PlanningLevelType } from '../enumerations/instructionSetFormat';
import type { ChoiceDetail } from '../values/choiceDetails';
import { FormFeatureType, QuestionPathForm } from './QuestionPathForm';

export class DocumentScanForm extends QuestionPathForm {
  constructor(
    stc: ShowTableContentsEntry,
    public documentSessionEntry: DocumentSessionEntry,
    public commentField: AlphaNumericEntry,
    public documentTypeChoice: Choice,
  ) {
    super(stc, documentSessionEntry, FormFeatureType.DocumentScan);
  }

  getDocumentTypeChoiceItems(): ChoiceDetail[] {
    return [...this.documentTypeChoice.choiceDetails.values()];
  }

  getPlanningLevelDocTypeItems(planningLevel: PlanningLevelType | undefined): ChoiceDetail[] {
    return this.filterPlanningLevelItems(this.getDocumentTypeChoiceItems(), planningLevel);
  }

  /**
   * Turns the id of a type into the index by which answers name it. The first type can have index
   * 0, so test the result against undefined, not for truth.
   */
  getSingleItemDocumentTypeChoiceIndex(id: number): number | undefined {
    return this.getDocumentTypeChoiceItems().find((documentType) => documentType.id === id)?.index;
  }
}
