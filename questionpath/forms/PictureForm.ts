/*
 * Ties a document session and a comment field together into the landing-page form for pictures.
 * The session is the root, so the form takes its id and title from it.
 */
import type { AlphaNumericEntry } from '../entries/AlphaNumericEntry';
import type { DocumentSessionEntry } from '../entries/DocumentSessionEntry';
import type { ShowTableContentsEntry } from '../entries/ShowTableContentsEntry';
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
