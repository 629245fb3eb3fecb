import type { Entry, QuestionPathTraverser } from 'questionpath';

/** Where the walk stands, for the state. The traverser goes on to change its lists, the state must not. */
export function answersOf(traverser: QuestionPathTraverser) {
  const nextQuestion = traverser.getCurrentQuestion();
  return {
    nextQuestion,
    feedbacks: [...(traverser.getFeedbackArray() ?? [])],
    proposals: [...traverser.getProposalArray()],
    // Those of the proposals too: the driver may leave an edit only after a restart.
    completeOperations: [
      ...traverser.getOnQuestionPathCompleteOperations(),
      ...traverser.getOperationsSetAside(),
    ],
    selectedPlanningIds: getSelectedPlanningIds(traverser, nextQuestion),
  };
}

/** The jobs or products that the driver has already chosen at the question. */
export function getSelectedPlanningIds(
  traverser: QuestionPathTraverser,
  question: Entry | undefined,
): number[] {
  const planningIds = question && traverser.getCurrentLevel()?.selectedPlanningIds.get(question.id);
  return [...(planningIds ?? [])];
}
