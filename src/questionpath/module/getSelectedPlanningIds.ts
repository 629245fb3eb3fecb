import type { Entry, QuestionPathTraverser } from 'questionpath';

/** The jobs or products that the driver has already chosen at the question. */
export function getSelectedPlanningIds(
  traverser: QuestionPathTraverser,
  question: Entry | undefined,
): number[] {
  const planningIds = question && traverser.getCurrentLevel()?.selectedPlanningIds.get(question.id);
  return [...(planningIds ?? [])];
}
