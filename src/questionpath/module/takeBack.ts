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

// While he can still change his mind, the driver keeps what he has ticked, counted and scanned at a question that his
// answers do not lead to any more. When the path ends, the office must not hold it.

/**
 * The questions on the driver's way through an ended path. Nothing when an activity was discarded: its last report says
 * so, and the forms are its own.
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
  // Registrations fill in the forms for the place where the activity stands.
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

/** What comes under the same id takes the place of what the office has there, so it gets no images under it. */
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
    // Without network it waits in the queue.
    await sendDocImageForUpload(vehicleId, uid, '', [], sent.docType).catch(() => undefined);
  }
}
