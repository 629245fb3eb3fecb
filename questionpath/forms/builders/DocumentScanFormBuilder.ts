import { AlphaNumericEntry } from '../../entries/AlphaNumericEntry';
import { Choice } from '../../entries/Choice';
import type { DocumentSessionEntry } from '../../entries/DocumentSessionEntry';
import type { ShowTableContentsEntry } from '../../entries/ShowTableContentsEntry';
import { ReportType } from '../../enumerations/ReportType';
import { DocumentScanForm } from '../DocumentScanForm';
import { FormBuilder } from './FormBuilder';

export class DocumentScanFormBuilder extends FormBuilder {
  static readonly FormQuestionPathLength = 2;

  async buildAsync(
    stc: ShowTableContentsEntry,
    documentSessionEntry: DocumentSessionEntry,
  ): Promise<DocumentScanForm | undefined> {
    const entries = await this.getSubPath(documentSessionEntry.instructionReference);
    if (entries.length !== DocumentScanFormBuilder.FormQuestionPathLength) return undefined;
    const commentField = entries.find((entry) => entry instanceof AlphaNumericEntry);
    const documentTypeChoice = entries.find(
      (entry) => entry instanceof Choice && entry.reportType === ReportType.DocScanner,
    ) as Choice | undefined;
    if (!commentField || !documentTypeChoice) return undefined;
    return new DocumentScanForm(stc, documentSessionEntry, commentField, documentTypeChoice);
  }
}
