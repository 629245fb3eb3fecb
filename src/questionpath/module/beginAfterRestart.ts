import type { QuestionPathTraverser } from 'questionpath';

/** A path that was interrupted before its first answer left nothing to rebuild it from: it begins again. */
export async function beginAfterRestart(
  traverser: QuestionPathTraverser,
  startTime: Date | undefined,
): Promise<void> {
  if (traverser.getFeedbackArray()) return;
  await traverser.startAsync(startTime?.getTime() ?? Date.now());
}
