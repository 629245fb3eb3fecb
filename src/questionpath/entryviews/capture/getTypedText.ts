import { type EntryData, StringData } from 'questionpath';

/** The text of a comment field's answer; an empty one for none. */
export const getTypedText = (answer: EntryData | undefined): string =>
  answer instanceof StringData ? answer.data : '';
