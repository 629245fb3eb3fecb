import type { AlphaNumericEntry, DocumentSessionEntry, ShowTableContentsEntry } from 'questionpath';
import { FormFeatureType, QuestionPathForm } from './QuestionPathForm';

export class PictureForm extends QuestionPathForm {
  constructor(
    stc: ShowTableContentsEntry,
    public documentSessionEntry: DocumentSessionEntry,
    public commentField: AlphaNumericEntry,
  ) {
    super(stc, documentSessionEntry, FormFeatureType.Picture);
  }
}
