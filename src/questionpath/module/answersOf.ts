import type { Entry, QuestionPathTraverser } from 'questionpath';

/** The answers as the state keeps them. The lists are copies, because the traverser goes on changing its own. */
export function answersOf(traverser: QuestionPathTraverser) {
  const nextQuestion = traverser.getCurrentQuestion();
  return {
    nextQuestion,
    feedbacks: [...(traverser.getFeedbackArray() ?? [])],
    proposals: [...traverser.getProposalArray()],
    // With the operations of the proposals: the driver may leave an edit only after a restart.
    completeOperations: [
      ...traverser.getOnQuestionPathCompleteOperations(),
      ...traverser.getOperationsSetAside(),
    ],
    selectedPlanningIds: getSelectedPlanningIds(traverser, nextQuestion),
  };
}

/** The jobs or products that the driver has already picked at the question. */
export function getSelectedPlanningIds(
  traverser: QuestionPathTraverser,
  question: Entry | undefined,
): number[] {
  const planningIds = question && traverser.getCurrentLevel()?.selectedPlanningIds.get(question.id);
  return [...(planningIds ?? [])];
}
