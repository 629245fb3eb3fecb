import { instructionsetMessageTypes } from '../../instructionset/arrival/instructionsetSender';

/** All but the request for an instruction set go through the offline queue. */
export const questionPathMessageTypes = {
  ...instructionsetMessageTypes,
  sendQpFeedback: 'SEND_QP_FEEDBACK',
  closeQuestionPath: 'CLOSE_QP',
  uploadDocImage: 'UPLOAD_DOC_IMAGE',
} as const;
