import { AlphaNumericEntry, type BufferReference, Mask } from 'questionpath';

interface CommentedQuestion {
  id: number;
  textId: number;
  displayFromStorage?: BufferReference;
}

/** The form's comment field as the question shows it, with a line that tells the driver what to do. */
export function createCommentField(
  formField: AlphaNumericEntry | undefined,
  { id, textId, displayFromStorage }: CommentedQuestion,
  helperText: string,
): AlphaNumericEntry {
  const field = new AlphaNumericEntry(formField?.id ?? id);
  const mask = new Mask(0, undefined, helperText);
  return Object.assign(field, formField, { textId, displayFromStorage, canBeEmpty: true, mask });
}
