import type { ActionState } from '../../questionpath/state/QuestionPathState';

/** Whether a workflow has answers already or waits for one. */
export function isActivityWorkflowBusy({ currentAction, currentQuestion, feedbacks }: ActionState): boolean {
  return currentAction !== undefined && (currentQuestion !== undefined || feedbacks.length > 0);
}
