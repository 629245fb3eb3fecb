import type { DocumentSessionEntry } from '../../entries/DocumentSessionEntry';
import type { ShowTableContentsEntry } from '../../entries/ShowTableContentsEntry';
import { PictureForm } from '../PictureForm';
import { FormBuilder, getOnlyTextField } from './FormBuilder';

export class PictureFormBuilder extends FormBuilder {
  async buildAsync(
    stc: ShowTableContentsEntry,
    documentSessionEntry: DocumentSessionEntry,
  ): Promise<PictureForm | undefined> {
    const commentField = getOnlyTextField(await this.getSubPath(documentSessionEntry.instructionReference));
    return commentField && new PictureForm(stc, documentSessionEntry, commentField);
  }
}
