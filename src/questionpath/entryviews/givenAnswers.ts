import type { Entry, EntryData, QuestionPathFeedback } from 'questionpath';
import { type BufferMaps, getBufferValue } from '../overview/bufferTexts';
import type { TypedEntry } from './typed/TypedEntry';

/** The recorded answer to this very question: the one that is being edited may be that of another. */
export function getOwnAnswer<Answer extends EntryData>(
  question: Entry,
  feedback: QuestionPathFeedback | undefined,
): Partial<Answer> | undefined {
  return feedback?.entry.id === question.id ? (feedback.entryData as Partial<Answer> | undefined) : undefined;
}

/** What the entry's buffer proposes; an empty text for nothing. */
export function getProposedText({ displayFromStorage }: TypedEntry, buffers: BufferMaps): string {
  return String((displayFromStorage && getBufferValue(displayFromStorage, buffers)) ?? '');
}
