import type { QuestionPathFeedback, QuestionPathType } from 'questionpath';
import { notBuilt } from '../../core/notBuilt';
import type { QuestionPathFormFeedback } from '../forms/QuestionPathFormFeedback';
import type { QuestionPathClosedReason } from './QuestionPathClosedReason';

type Id = string | number | undefined;
type Location = { latitude: number; longitude: number } | undefined;

export interface UploadedImage {
  /** 0 for no known type, 1 jpeg, 2 png. */
  imageType: number;
  /** Base64 text. */
  imageFile: string;
}

export const sendQuestionPathFeedback: (
  vehicleId: Id,
  actionId: number | undefined,
  actionTime: Date | undefined,
  questionPathType: QuestionPathType | undefined,
  feedbacks: readonly QuestionPathFeedback[] | undefined,
  location: Location,
  isRemoved?: boolean,
) => Promise<void> = () => notBuilt('sendQuestionPathFeedback');

export const sendQuestionPathFormFeedback: (
  vehicleId: Id,
  actionId: number | undefined,
  actionTime: Date | string | undefined,
  questionPathType: QuestionPathType | undefined,
  records: readonly QuestionPathFormFeedback[] | undefined,
  location: Location,
) => Promise<void> = () => notBuilt('sendQuestionPathFormFeedback');

/** Rejects when the send fails, also without network, although the request then waits in the queue. */
export const sendDocImageForUpload: (
  vehicleId: Id,
  uid: string | undefined,
  comment: string | undefined,
  images: readonly UploadedImage[],
  docType: number | undefined,
) => Promise<void> = () => notBuilt('sendDocImageForUpload');

export const sendCloseQuestionPathMessage: (
  vehicleId: Id,
  actionId: number | undefined,
  actionTime: Date | undefined,
  questionPathType: QuestionPathType | undefined,
  reason: QuestionPathClosedReason | undefined,
  location: Location,
) => Promise<void> = () => notBuilt('sendCloseQuestionPathMessage');
