import {
  CopyBufferToPlanningOperation,
  DelayedTextMessage,
  NextQuestionPath,
  type OnQuestionPathCompleteOperation,
  OnQuestionPathCompleteOperationType as OperationType,
  PlanningFinished,
  SendDocumentsOperation,
  SetNextViewOperation,
} from 'questionpath';

const toNextPath = (raw: NextQuestionPath) => new NextQuestionPath(raw.feedbackId, raw.nextQuestionPathId);

const makers: Record<OperationType, (raw: never) => OnQuestionPathCompleteOperation> = {
  [OperationType.DelayedTextMessage]: (raw: DelayedTextMessage) =>
    new DelayedTextMessage(raw.feedbackId, raw.textMessage),
  [OperationType.SetNextQuestionPath]: toNextPath,
  [OperationType.FinishPlanning]: (raw: PlanningFinished) =>
    new PlanningFinished(raw.feedbackId, raw.planningContext),
  [OperationType.SendDocuments]: (raw: SendDocumentsOperation) =>
    new SendDocumentsOperation(raw.feedbackId, raw.documentSessionId, raw.comment),
  [OperationType.NextQuestionPath]: toNextPath,
  [OperationType.SetNextView]: (raw: SetNextViewOperation) =>
    new SetNextViewOperation(raw.feedbackId, raw.viewTypeToLaunch, raw.viewData),
  [OperationType.CopyBufferToPlanning]: (raw: CopyBufferToPlanningOperation) =>
    new CopyBufferToPlanningOperation(raw.feedbackId, raw.placeId, raw.sourceValue),
};

/** Builds the operations for the end of a path from their stored fields. */
export const CompleteOperationPopulator = {
  createCompleteOperation(raw: { type: OperationType }): OnQuestionPathCompleteOperation {
    const make = makers[raw.type];
    if (!make) throw new Error(`Unknown QuestionPathCompleteOperationType: ${raw.type}`);
    return make(raw as never);
  },
};
