import { instructionsetMessageTypes } from '@/instructionset/arrival/instructionsetSender';

/** Why a path was closed. `QuestionPathCompletedReason` of the engine has the same numbers. */
export enum QuestionPathClosedReason {
  Reserved = 0,
  ClosedByDriver = 1,
  CanceledByDriver = 2,
  ClosedByDriving = 3,
}

/** `navigation/queuedMessageTypes.ts` says which of them wait in the queue until the backend has answered. */
export const questionPathMessageTypes = {
  ...instructionsetMessageTypes,
  sendQpFeedback: 'SEND_QP_FEEDBACK',
  closeQuestionPath: 'CLOSE_QP',
  uploadDocImage: 'UPLOAD_DOC_IMAGE',
} as const;
