import {
  HandleQuestionPathCompleteOperations,
  QuestionPathCanceledData,
  QuestionPathCompleted,
  QuestionPathCompletedReason,
  type QuestionPathFeedback,
  QuestionPathFeedbackEntered,
  QuestionPathFeedbackRemoved,
  QuestionPathFeedbackUpdated,
  type QuestionPathNotification,
} from 'questionpath';
import { duties } from '@/core/duties';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { placeToReport } from '@/core/store/placeToReport';
import { steps } from '@/core/store/saving/steps';
import { getActionTypeName } from '../state/QuestionPathState';
import { questionPathAction } from '../state/questionPathAction';
import { QuestionPathClosedReason } from './questionPathMessageTypes';
import { sendCloseQuestionPathMessage, sendQuestionPathFeedback } from './questionPathSender';
import { RunningPathObserver } from './RunningPathObserver';

const closedReasons: Readonly<Record<QuestionPathCompletedReason, QuestionPathClosedReason>> = {
  [QuestionPathCompletedReason.Reserved]: QuestionPathClosedReason.Reserved,
  [QuestionPathCompletedReason.Closed]: QuestionPathClosedReason.ClosedByDriver,
  [QuestionPathCompletedReason.Canceled]: QuestionPathClosedReason.CanceledByDriver,
  [QuestionPathCompletedReason.ClosedAutomatically]: QuestionPathClosedReason.ClosedByDriving,
};

let starts: Promise<unknown> = Promise.resolve();

/** Resolves when the actions that finished paths have named are under way. */
export const nextActionStarted = (): Promise<unknown> => starts;

/** Reports a running path of the older platform. */
export class QuestionPathFeedbackObserverImpl extends RunningPathObserver {
  protected async react(notification: QuestionPathNotification): Promise<void> {
    if (notification instanceof HandleQuestionPathCompleteOperations) {
      await this.runOperations(notification);
    } else if (notification instanceof QuestionPathCanceledData) {
      await this.sendFeedbacks(notification.canceledData, true);
    } else if (notification instanceof QuestionPathCompleted) {
      await this.finish(notification);
    } else if (notification instanceof QuestionPathFeedbackEntered) {
      await this.sendFeedbacks([notification.feedback]);
    } else if (notification instanceof QuestionPathFeedbackRemoved) {
      await this.sendFeedbacks([notification.removedFeedback], true);
    } else if (notification instanceof QuestionPathFeedbackUpdated) {
      const { feedback } = notification;
      await this.sendFeedbacks([feedback]);
      this.dispatch(questionPathAction('updateFeedback', { actionType: this.actionType, feedback }));
    } else {
      this.logInfo('Other notification: ', notification.type);
    }
  }

  private async sendFeedbacks(feedbacks: QuestionPathFeedback[], isRemoved = false): Promise<void> {
    const { vehicleId, action, actionTime, location } = this.readState();
    await sendQuestionPathFeedback(
      vehicleId,
      action?.id,
      actionTime,
      action?.questionPathType,
      feedbacks,
      location,
      isRemoved,
    );
  }

  private async finish({ reason }: QuestionPathCompleted): Promise<void> {
    this.logInfo('QP completed: ', QuestionPathCompletedReason[reason]);
    const { vehicleId, action, actionTime, location } = this.readState();
    await sendCloseQuestionPathMessage(
      vehicleId,
      action?.id,
      actionTime,
      action?.questionPathType,
      closedReasons[reason],
      location,
    );
    const isDiscarded = reason === QuestionPathCompletedReason.Canceled;
    this.dispatch(questionPathAction('finishedQp', { actionType: this.actionType, isDiscarded }));
    // When another path has started this action, `nextActionId` may still name it, and it would start itself again.
    if (!this.isNextActionNamed) this.forgetNextAction();
    // Not awaited: the next path waits for its turn, which comes only when this step is over. Its start can end a path
    // that was put aside, and so come here again.
    starts = Promise.all([starts, this.startNextAction(reason)]);
    // A driver who sees the next page must not find the path open again when he comes back.
    if (this.getState().questionPath.nextViewId !== undefined) await steps.saveSoFar();
    this.dispatch(duties().startNextView());
  }

  private async startNextAction(reason: QuestionPathCompletedReason): Promise<void> {
    const { activityReducer, questionPath } = this.getState();
    const { nextActionId } = questionPath;
    // The phone may learn late that the vehicle drives, so the next activity begins when the drive did.
    const isDriving = reason === QuestionPathCompletedReason.ClosedAutomatically;
    const startTime = isDriving ? activityReducer.currentActivity?.startTime : undefined;
    const isStarted = await this.dispatch(duties().startNextAction(startTime)).catch((error: unknown) => {
      logger.error(
        LogFeatures.QUESTIONPATH,
        'QuestionPathFeedbackObserverImpl | next action failed: ',
        error,
      );
    });
    const isStillNext = this.getState().questionPath.nextActionId === nextActionId;
    if (!isStarted && isStillNext) this.forgetNextAction();
  }

  private readState() {
    const { auth, questionPath } = this.getState();
    const { currentAction, currentActionTime } = questionPath[getActionTypeName(this.actionType)];
    return {
      vehicleId: auth.vehicle?.id,
      action: currentAction,
      actionTime: currentActionTime,
      location: placeToReport(this.getState()),
    };
  }
}
