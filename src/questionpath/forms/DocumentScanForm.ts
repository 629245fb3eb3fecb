import type {
  AlphaNumericEntry,
  Choice,
  ChoiceDetail,
  DocumentSessionEntry,
  PlanningLevelType,
  ShowTableContentsEntry,
} from 'questionpath';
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

  getSingleItemDocumentTypeChoiceIndex(id: number): number | undefined {
    return this.getDocumentTypeChoiceItems().find((documentType) => documentType.id === id)?.index;
  }
}
