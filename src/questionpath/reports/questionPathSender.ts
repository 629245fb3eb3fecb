import { type QuestionPathFeedback, type QuestionPathFormFeedback, QuestionPathType } from 'questionpath';
import { BFFClient } from '@/core/bff/BFFClient';
import { BffMessage, messagePriorities } from '@/core/bff/BffMessage';
import { driverBFFRoutes } from '@/core/bff/driverBFFRoutes';
import { httpActions } from '@/core/bff/HttpResponse';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import {
  type ActionTime,
  closeQuestionPathMessage,
  getUploadDocImageMessage,
  type Id,
  type Location,
  questionPathFeedbackMessage,
  questionPathFormFeedbackMessage,
  type UploadedImage,
} from './questionPathMessageBuilder';
import type { QuestionPathClosedReason } from './questionPathMessageTypes';
import { questionPathMessageTypes } from './questionPathMessageTypes';

export type { UploadedImage } from './questionPathMessageBuilder';

const { post } = httpActions;
const { normal } = messagePriorities;
const warn = (text: string) => logger.warn(LogFeatures.COMMUNICATION, text);

/** Reports answers of a running path. With `isRemoved` it reports that they no longer hold. */
export function sendQuestionPathFeedback(
  vehicleId: Id | undefined,
  actionId: number | undefined,
  actionTime: ActionTime,
  questionPathType: QuestionPathType | undefined,
  feedbacks: readonly QuestionPathFeedback[] | undefined,
  location: Location,
  isRemoved = false,
): Promise<void> {
  // In this request, and in no other, the backend has the names of the two Plyx types the other way round.
  const isPlyx = questionPathType === QuestionPathType.PlyxQuestionPath;
  const otherType =
    questionPathType === QuestionPathType.DovraQuestionPath ? 'DovraQuestionPath' : 'PlyxQuestionPath';
  return sendAnswers(vehicleId, actionId, actionTime, feedbacks, (vehicle, action, answers) =>
    questionPathFeedbackMessage(
      action,
      actionTime,
      isPlyx ? 'PlyxLandingPage' : otherType,
      answers,
      vehicle,
      location,
      isPlyx && isRemoved,
      !isPlyx,
    ),
  );
}

/** Reports answers to the forms of the landing page. */
export function sendQuestionPathFormFeedback(
  vehicleId: Id | undefined,
  actionId: number | undefined,
  actionTime: ActionTime,
  questionPathType: QuestionPathType | undefined,
  records: readonly QuestionPathFormFeedback[] | undefined,
  location: Location,
): Promise<void> {
  return sendAnswers(vehicleId, actionId, actionTime, records, (vehicle, action, answers) =>
    questionPathFormFeedbackMessage(action, actionTime, questionPathType, answers, vehicle, location),
  );
}

async function sendAnswers<Answer extends { feedbackId: number }>(
  vehicleId: Id | undefined,
  actionId: number | undefined,
  actionTimestamp: ActionTime,
  answers: readonly Answer[] | undefined,
  toBody: (vehicleId: Id, actionId: number, answers: readonly Answer[]) => PathReport,
): Promise<void> {
  if (!vehicleId) {
    return warn('sendQuestionPathFeedback | Not sending reply to server because of no vehicle linked.');
  }
  if (!actionId) {
    return warn(
      'sendQuestionPathFeedback | Not sending reply to server because of no valid actionId passed.',
    );
  }
  if (!answers) {
    return warn(
      'sendQuestionPathFeedback | Not sending reply to server because of no valid feedback passed.',
    );
  }
  await sendLogged(
    'sendQuestionPathFeedback',
    driverBFFRoutes.questionPathFeedback,
    toBody(vehicleId, actionId, answers),
    questionPathMessageTypes.sendQpFeedback,
    { actionId, actionTimestamp, feedbackIds: answers.map(({ feedbackId }) => feedbackId) },
  );
}

/** Rejects when the request fails. Without network it rejects too, although the request then waits in the queue. */
export async function sendDocImageForUpload(
  vehicleId: Id | undefined,
  uid: string | undefined,
  comment: string | undefined,
  images: readonly UploadedImage[],
  docType: number | undefined,
): Promise<void> {
  if (!vehicleId) return warn('uploadDocImage | Not sending request to server because of no vehicle.');
  const message = new BffMessage(
    driverBFFRoutes.uploadDocImage,
    JSON.stringify(getUploadDocImageMessage(vehicleId, uid, comment, images, docType)),
    questionPathMessageTypes.uploadDocImage,
    undefined,
    post,
    normal,
  );
  // In the order of the uploads, because each one replaces the images that the office has under the id.
  message.sequence = uid;
  await BFFClient.sendMessage(message);
}

/** Reports the end of a path. The reason `Reserved` is left out. */
export async function sendCloseQuestionPathMessage(
  vehicleId: Id | undefined,
  actionId: number | undefined,
  actionTime: ActionTime,
  questionPathType: QuestionPathType | undefined,
  reason: QuestionPathClosedReason | undefined,
  location: Location,
): Promise<void> {
  if (!vehicleId) {
    return warn('sendCloseQuestionPathMessage | Not sending request to server because of no vehicle linked.');
  }
  if (!actionId) {
    return warn(
      'sendCloseQuestionPathMessage | Not sending request to server because of no valid actionId passed.',
    );
  }
  if (!reason) {
    return warn(
      'sendCloseQuestionPathMessage | Not sending request to server because of no valid reason passed.',
    );
  }
  const body = closeQuestionPathMessage(actionId, actionTime, questionPathType, reason, vehicleId, location);
  await sendLogged(
    'sendCloseQuestionPathMessage',
    driverBFFRoutes.closeQuestionPath,
    body,
    questionPathMessageTypes.closeQuestionPath,
    actionId,
  );
}

/** The part that all reports of a path have in common. */
interface PathReport {
  /** Identifies one run of a path. */
  action: { id: string; creationTimestamp: ActionTime };
}

/** Logs a failure and does not reject. Without network the request waits in the queue, though the client rejects. */
async function sendLogged(
  sender: string,
  route: string,
  body: PathReport,
  messageType: string,
  context: unknown,
): Promise<void> {
  const message = new BffMessage(route, JSON.stringify(body), messageType, context, post, normal);
  // In the order of the answers, because each one makes all later ones void at the office.
  message.sequence = JSON.stringify(body.action);
  try {
    await BFFClient.sendMessage(message);
  } catch (error) {
    logger.error(LogFeatures.COMMUNICATION, `${sender} | error when trying to send message`, error);
  }
}
