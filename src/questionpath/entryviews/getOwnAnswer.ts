import type { Entry, EntryData, QuestionPathFeedback } from 'questionpath';

/** The recorded answer to this very question: the one that is being edited may be that of another. */
export function getOwnAnswer<Answer extends EntryData>(
  question: Entry,
  feedback: QuestionPathFeedback | undefined,
): Partial<Answer> | undefined {
  return feedback?.entry.id === question.id ? (feedback.entryData as Partial<Answer> | undefined) : undefined;
}
