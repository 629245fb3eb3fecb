import {
  ActionType,
  QuestionPathCompletedReason,
  type QuestionPathFormFeedbackTracker,
  type QuestionPathForms,
  type QuestionPathTraverser,
} from 'questionpath';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { sendDocImageForUpload } from '../reports/questionPathSender';
import { getVehicleId } from '../state/getVehicleId';
import { getImageNames } from '../state/QuestionPathState';
import { questionPathAction } from '../state/questionPathAction';
import { isOnTheWay, type PassedQuestion } from './isOnTheWay';

// A changed answer can lead the driver past a question for which he has ticked, counted or scanned something. He keeps
// that until the path ends, because he may change his mind. Then it is taken back from the office.

/**
 * The questions on the driver's way through an ended path. Undefined for a discarded activity, of which nothing needs
 * to be taken back here: its last report says that it was discarded, and its forms end with it.
 */
export function getPassedQuestions(
  traverser: QuestionPathTraverser,
  reason: QuestionPathCompletedReason,
  actionType: ActionType,
  placeOfActivity: PassedQuestion['planningContext'],
): PassedQuestion[] | undefined {
  const isActivity = actionType === ActionType.Activity;
  if (reason === QuestionPathCompletedReason.Canceled) return isActivity ? undefined : [];
  const questions: PassedQuestion[] = [
    ...(traverser.getFeedbackArray() ?? []),
    ...traverser.getProposalArray(),
  ];
  const entry = traverser.getCurrentQuestion();
  if (entry) questions.push({ entry, planningContext: traverser.getPlanningContext() });
  // Registrations fill in the forms for the place of the activity.
  return isActivity
    ? questions
    : questions.map(({ entry, entryData }) => ({ entry, entryData, planningContext: placeOfActivity }));
}

export async function takeBackForms(
  run: number,
  questions: readonly PassedQuestion[],
  tracker: QuestionPathFormFeedbackTracker | undefined,
  forms: QuestionPathForms | undefined,
  dispatch: AppDispatch,
): Promise<void> {
  if (!tracker) return;
  await tracker.removeAnswersAsync(
    (root) => root.askedBy === run && !isOnTheWay(root, questions, forms?.getForm(root.featureType)),
    Date.now(),
  );
  dispatch(questionPathAction('setQpFormFeedback', { feedbacks: tracker.getFeedbackArray() }));
}

/**
 * Takes back the images of questions that the path no longer leads to. An upload replaces the one before it under the
 * same id, so an empty one removes the images.
 */
export async function takeBackImages(
  run: number,
  questions: readonly PassedQuestion[],
  dispatch: AppDispatch,
  getState: () => RootState,
): Promise<void> {
  const named = getImageNames(questions.map(({ entryData }) => entryData));
  const vehicleId = getVehicleId(getState());
  for (const [uid, sent] of Object.entries(getState().questionPath.sentImages)) {
    if (sent.askedBy !== run || [uid, ...sent.names].some((name) => named.has(name))) continue;
    dispatch(questionPathAction('setSentImages', { uid, sent: { ...sent, names: [] } }));
    // Without network the request waits in the queue.
    await sendDocImageForUpload(vehicleId, uid, '', [], sent.docType).catch(() => undefined);
  }
}
