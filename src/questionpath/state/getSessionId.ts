import type { RootState } from '@/core/store/storeTypes';
import {
  type ActionState,
  getActionTypeName,
  getAllAnswers,
  getEditedFeedback,
  getStandingAnswers,
} from './QuestionPathState';

/**
 * Identifies the answer to the question on screen, in the app and at the office. The office keeps one set of images
 * under each id, so every place has its own, and there every round of a loop, and every work that asks the question.
 *
 * Work without a place, and registrations beside it, can be done any number of times. Their start time is part of the
 * id, so that two receipts differ, also after the app was installed anew.
 */
export function getSessionId(
  deviceId: string,
  questionId: number,
  { questionPath }: Pick<RootState, 'questionPath'>,
): string {
  const kind = getActionTypeName(questionPath.qpDetails.actionType);
  const path = questionPath[kind];
  const item = questionPath.forms.planningContext?.planningId;
  const run = path.imagesOfRun && `-${path.imagesOfRun}`;
  const work = (kind === 'activities' ? (item ?? run) : (run ?? item)) ?? '';
  const first = `${deviceId}${questionId}${work}`;
  return numberRound(first, countEarlierRounds(path, questionId), questionPath.earlierImages);
}

/** The id of a round, after so many others. Those of earlier work are left out. */
export function numberRound(first: string, roundsBefore: number, earlier: readonly string[]): string {
  for (let number = 1, rounds = 0; ; number++) {
    const id = number > 1 ? `${first}-${number}` : first;
    if (earlier.includes(id)) continue;
    if (rounds === roundsBefore) return id;
    rounds += 1;
  }
}

/** How often the question was answered for the same planned item before the answer on screen. */
function countEarlierRounds(path: ActionState, questionId: number): number {
  const { feedbacks, proposals, planningContext: item } = path;
  const edited = getEditedFeedback(path);
  const answers = edited ? getAllAnswers(feedbacks, proposals) : getStandingAnswers(feedbacks, proposals);
  return answers.filter(
    ({ entry, feedbackId, planningContext }) =>
      entry.id === questionId &&
      planningContext?.planningId === item?.planningId &&
      !(edited && feedbackId >= edited.feedbackId),
  ).length;
}
