import { EmptyData, type EntryData, HiddenStringData, StringData } from 'questionpath';

const isLeftEmpty = (answer: EntryData) =>
  answer instanceof EmptyData ||
  ((answer instanceof StringData || answer instanceof HiddenStringData) && !answer.data);

/**
 * Whether the driver has entered the same. Unlike the path's own comparison, for which no two signatures are the same,
 * and an emptied text is another answer than a question that was left empty.
 */
export const isSameAnswer = (answer: EntryData, other: EntryData): boolean =>
  JSON.stringify(answer) === JSON.stringify(other) || (isLeftEmpty(answer) && isLeftEmpty(other));
