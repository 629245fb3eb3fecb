import type { ArrivedRequest } from './TestSwitches';

interface Report {
  action?: { id: string; creationTimestamp: string };
  entryFeedbacks?: {
    feedbackId: number;
    value: string;
    /** The answers to the forms beside the questions are reported without it. */
    removeSubsequent: boolean;
  }[];
  /** Of the second generation. */
  entryOperation?: string;
  feedbackIndex?: number;
  value?: string | null;
}

/**
 * What the office holds in the end of the answers to a workflow, by their numbers. Each answer of the first generation
 * makes all later ones void. Of several runs of the action the last one counts; workflows of the second generation need
 * no action.
 */
export function readAnswers(
  arrived: readonly ArrivedRequest[],
  actionId?: number,
): Map<number, string | null> {
  const answers = new Map<number, string | null>();
  let startTime: string | undefined;
  for (const { body } of arrived) {
    const {
      action,
      entryFeedbacks = [],
      entryOperation,
      feedbackIndex = -1,
      value = null,
    } = (body ?? {}) as Report;
    if (entryOperation === 'Add') answers.set(feedbackIndex, value);
    if (entryOperation === 'Delete') answers.delete(feedbackIndex);
    if (!action || action.id !== String(actionId)) continue;
    if (action.creationTimestamp !== startTime) answers.clear();
    startTime = action.creationTimestamp;
    for (const feedback of entryFeedbacks) {
      if (!feedback.removeSubsequent) continue;
      for (const id of [...answers.keys()]) if (id >= feedback.feedbackId) answers.delete(id);
      answers.set(feedback.feedbackId, feedback.value);
    }
  }
  return answers;
}
