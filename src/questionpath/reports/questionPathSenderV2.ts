import { BFFClient } from '@/core/bff/BFFClient';
import { BffMessage, messagePriorities } from '@/core/bff/BffMessage';
import { driverBFFRoutes } from '@/core/bff/driverBFFRoutes';
import { httpActions } from '@/core/bff/HttpResponse';
import type { TimedReport } from '@/core/bff/timedReports';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { questionPathMessageTypes } from './questionPathMessageTypes';

/**
 * The series of all reports about trips and their workflows. The office may refuse an activity of a trip that has not
 * begun there, and a new trip while the last one is still open there.
 */
export const tripSeries = 'trips';

/** What the driver did in a workflow. */
export enum IEntryOperation {
  ADD = 'Add',
  COMPLETED = 'Completed',
  DELETE = 'Delete',
  CANCEL_QP = 'Cancelled',
  STARTED = 'Started',
}

/** Whether the place in a workflow report can be trusted. */
export enum ILocationValidity {
  VALID = 'Valid',
  INVALID = 'Invalid',
}

/** What the driver did in a workflow. The end of a workflow has no driver, vehicle or answer. */
export interface WorkflowFeedback extends TimedReport {
  /** Part of the address of the request, and not of its body. */
  workflowId?: string;
  sessionId?: string;
  location: { x: number; y: number; validity: ILocationValidity };
  entryOperation: IEntryOperation;
  driverId?: string;
  assetId?: string;
  entryId?: number | null;
  value?: string | null;
  feedbackIndex?: number | null;
}

/** The beginning or the end of a workflow. Its report carries this note while it waits in the queue. */
export interface SessionChange {
  sessionId: string;
  isOpen: boolean;
}

const sessionChanges: { readonly [Operation in IEntryOperation]?: boolean } = {
  [IEntryOperation.STARTED]: true,
  [IEntryOperation.COMPLETED]: false,
};

/** Removes `workflowId` from the given record, so the same record cannot be sent twice. */
export async function sendQuestionPathFeedbackV2(feedback: WorkflowFeedback): Promise<void> {
  const { sessionId, workflowId } = feedback;
  if (!sessionId) {
    logger.warn(
      LogFeatures.COMMUNICATION,
      'sendQuestionPathFeedback | V2 | Not sending reply to server because of no valid workflowSessionId(actionId) passed.',
    );
    return;
  }
  if (!workflowId) {
    logger.warn(
      LogFeatures.COMMUNICATION,
      'sendQuestionPathFeedback | V2 | Not sending reply to server because of no valid workflowId passed.',
    );
    return;
  }
  delete feedback.workflowId;
  const isOpen = sessionChanges[feedback.entryOperation];
  const context: Partial<SessionChange> = isOpen === undefined ? {} : { sessionId, isOpen };
  const message = new BffMessage(
    driverBFFRoutes.updateQPFeedback(workflowId),
    JSON.stringify(feedback),
    questionPathMessageTypes.sendQpFeedback,
    context,
    httpActions.post,
    messagePriorities.high,
  );
  // In the order of the reports: a late "Delete" would remove the new answer.
  message.sequence = sessionId;
  message.series = tripSeries;
  try {
    await BFFClient.sendMessage(message);
  } catch (error) {
    // Without network the request waits in the queue.
    logger.error(
      LogFeatures.COMMUNICATION,
      'sendQuestionPathFeedback | V2 | error when trying to send message',
      error,
    );
  }
}
