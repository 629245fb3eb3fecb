import {
  type EntryData,
  EntryDataType,
  HandleQuestionPathCompleteOperations,
  QuestionPathCompleted,
  QuestionPathCompletedReason,
  type QuestionPathFeedback,
  QuestionPathFeedbackEntered,
  QuestionPathFeedbackRemoved,
  QuestionPathFeedbackUpdated,
  type QuestionPathNotification,
} from 'questionpath';
import { bffConnectionStates } from '@/core/bff/bffConnectionStates';
import { duties } from '@/core/duties';
import { scheduleActions } from '@/planning/schedule/state/scheduleActions';
import { questionPathAction } from '../state/questionPathAction';
import { EntryFeedbackDataProvider } from './EntryFeedbackDataProvider';
import {
  IEntryOperation,
  ILocationValidity,
  sendQuestionPathFeedbackV2,
  type WorkflowFeedback,
} from './questionPathSenderV2';
import { RunningPathObserver } from './RunningPathObserver';

const kindsWithValue: readonly EntryDataType[] = [
  EntryDataType.JumpData,
  EntryDataType.IntNumericData,
  EntryDataType.DoubleNumericData,
  EntryDataType.SelectedChoice,
  EntryDataType.StringData,
  EntryDataType.HiddenStringData,
];

/** Reports a running workflow of the fleet platform. */
export class QuestionPathFeedbackObserverImplV2 extends RunningPathObserver {
  protected async react(notification: QuestionPathNotification): Promise<void> {
    if (notification instanceof HandleQuestionPathCompleteOperations) {
      await this.runOperations(notification);
    } else if (notification instanceof QuestionPathCompleted) {
      await this.finish(notification);
    } else if (notification instanceof QuestionPathFeedbackEntered) {
      await this.sendAnswer(IEntryOperation.ADD, notification.feedback);
    } else if (notification instanceof QuestionPathFeedbackRemoved) {
      await this.sendAnswer(IEntryOperation.DELETE, notification.removedFeedback);
    } else if (notification instanceof QuestionPathFeedbackUpdated) {
      const { feedback } = notification;
      this.dispatch(questionPathAction('updateFeedback', { actionType: this.actionType, feedback }));
    } else {
      this.logInfo('Other notification: ', notification.type);
    }
  }

  private async sendAnswer(operation: IEntryOperation, feedback: QuestionPathFeedback): Promise<void> {
    const { auth, linkVehicleReducer } = this.getState();
    const { questionPath, entry, entryData, feedbackId } = feedback;
    this.logInfo('V2 | QP sendFeedback | entryData ', entryData && EntryDataType[entryData.type]);
    await this.send({
      ...this.describe(operation, questionPath.id),
      driverId: auth.driverId ?? '',
      assetId: (linkVehicleReducer.selectedVehicle || undefined)?.assetId ?? '',
      entryId: entry?.id ?? null,
      value: getWorkflowValue(entryData),
      feedbackIndex: feedbackId ?? null,
    });
  }

  private async finish({ questionPath, reason }: QuestionPathCompleted): Promise<void> {
    this.logInfo('V2 | QP completed: ', QuestionPathCompletedReason[reason]);
    if (reason === QuestionPathCompletedReason.Closed) {
      this.logInfo('V2 | QP completed: Sending Request');
      await this.send(this.describe(IEntryOperation.COMPLETED, questionPath.id));
      this.dispatch(scheduleActions.setWorkflowSession(false));
    } else if (reason === QuestionPathCompletedReason.Canceled) {
      // Another workflow may have begun when the office has answered.
      const feedback = this.describe(IEntryOperation.CANCEL_QP, questionPath.id);
      const isAwaited = await duties().isActivityAwaited();
      this.logInfo('V2 | QP completed: Canceled Request, sent: ', isAwaited);
      if (isAwaited) await this.send(feedback);
    }
    const isDiscarded = reason === QuestionPathCompletedReason.Canceled;
    this.dispatch(questionPathAction('finishedQp', { actionType: this.actionType, isDiscarded }));
    // On the fleet platform the trip decides what comes next.
    this.forgetNextAction();
  }

  private describe(entryOperation: IEntryOperation, questionPathId: number): WorkflowFeedback {
    const { bffReducer, schedule } = this.getState();
    const { alreadyStoredWorkflow, currentActionId, currentWorkflowId } = schedule.workflows;
    // Instruction sets of different versions can use the same id for their paths.
    const withPath = Object.entries(alreadyStoredWorkflow).filter(
      ([, one]) => one.questionPathId === questionPathId,
    );
    const version = alreadyStoredWorkflow[currentWorkflowId]?.versionId;
    const [workflowId] = withPath.find(([, { versionId }]) => versionId === version) ?? withPath[0] ?? [];
    const isOffline = bffReducer.connectionState === bffConnectionStates.noNetworkConnection;
    return {
      workflowId,
      sessionId: currentActionId,
      isOfflineFeedback: isOffline,
      offlineFeedbackTime: isOffline ? new Date().toISOString() : null,
      location: {
        x: schedule.location.x,
        y: schedule.location.y,
        validity: ILocationValidity.VALID,
      },
      entryOperation,
    };
  }

  private async send(feedback: WorkflowFeedback): Promise<void> {
    // The answer itself is not logged: log files can be mailed.
    this.logInfo('V2 | QP sendFeedback: ', { ...feedback, value: undefined });
    await sendQuestionPathFeedbackV2(feedback);
  }
}

/** The text of an answer in the report of a workflow. */
export function getWorkflowValue(data: EntryData | undefined): string | null {
  if (data?.type === EntryDataType.FormattedText) return '';
  return data && kindsWithValue.includes(data.type) ? new EntryFeedbackDataProvider().getData(data) : null;
}
