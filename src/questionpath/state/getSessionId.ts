import type { RootState } from '@/core/store/storeTypes';
import {
  type ActionState,
  getActionTypeName,
  getAllAnswers,
  getEditedFeedback,
  getStandingAnswers,
} from './QuestionPathState';

/**
 * Names what the driver adds to the question on screen, here and at the office, which keeps one set of images under each
 * name. So every place has its own, and so has every round in which a loop asks the question there. What is done without
 * a place, or beside the work there, can be done any number of times. Only its start tells one receipt from the next,
 * also for a phone on which the app was installed anew.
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
  const rounds = countEarlierRounds(path, questionId);
  return `${deviceId}${questionId}${work}${rounds > 0 ? `-${rounds + 1}` : ''}`;
}

/** How often the question was answered for the same planned item before the answer that is on screen. */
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
