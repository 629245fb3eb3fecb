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

/** Reports answers of a running path, or with `isRemoved` that they do not hold any more. */
export function sendQuestionPathFeedback(
  vehicleId: Id | undefined,
  actionId: number | undefined,
  actionTime: ActionTime,
  questionPathType: QuestionPathType | undefined,
  feedbacks: readonly QuestionPathFeedback[] | undefined,
  location: Location,
  isRemoved = false,
): Promise<void> {
  // The backend has the two names of Plyx paths the other way round here, and only here.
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

/** Rejects when the send fails, also without network, although the request then waits in the queue. */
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
  // The last one says what the office has to hold.
  message.sequence = uid;
  await BFFClient.sendMessage(message);
}

/** Reports the end of a path. The reserved reason counts as none. */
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

/** What the backend hears of a path. */
interface PathReport {
  /** Tells one run of a path from the others. */
  action: { id: string; creationTimestamp: ActionTime };
}

/** Without network the client rejects too, but the request waits in its queue: nobody has to send it again. */
async function sendLogged(
  sender: string,
  route: string,
  body: PathReport,
  messageType: string,
  context: unknown,
): Promise<void> {
  const message = new BffMessage(route, JSON.stringify(body), messageType, context, post, normal);
  // An answer makes all later ones void, so it must not arrive behind them.
  message.sequence = JSON.stringify(body.action);
  try {
    await BFFClient.sendMessage(message);
  } catch (error) {
    logger.error(LogFeatures.COMMUNICATION, `${sender} | error when trying to send message`, error);
  }
}
