import {
  InstructionType,
  type QuestionPathFeedback,
  type QuestionPathFormFeedback,
  QuestionPathType,
} from 'questionpath';
import { store } from '@/core/store/store';
import { EntryFeedbackDataProvider } from './EntryFeedbackDataProvider';
import { QuestionPathClosedReason } from './questionPathMessageTypes';

export type Id = string | number;
/** After a restart an ISO 8601 text. */
export type ActionTime = Date | string | undefined;
export type Location = { latitude: number; longitude: number } | undefined;

export interface UploadedImage {
  /** 0 for no known type, 1 jpeg, 2 png. */
  imageType: number;
  /** Base64 text. */
  imageFile: string;
}

export function questionPathFeedbackMessage(
  actionId: number,
  actionTime: ActionTime,
  questionpathType: string,
  feedbacks: readonly QuestionPathFeedback[],
  vehicleId: Id,
  location: Location,
  removeMe: boolean,
  removeSubsequent: boolean,
) {
  const values = new EntryFeedbackDataProvider();
  return {
    action: toAction(actionId, actionTime),
    entryFeedbacks: feedbacks.map(({ feedbackId, entry, feedbackTimestamp, planningContext, entryData }) => ({
      feedbackId,
      entryId: entry.id,
      entryDefinition: entry.instructionType,
      feedbackTimestamp: new Date(feedbackTimestamp || Date.now()),
      planningId: planningContext?.planningId,
      planningIdOrigin: 'PlanningFromServer',
      value: values.getData(entryData),
      removeMe,
      removeSubsequent,
      questionpathType,
    })),
    vehicleId: String(vehicleId),
    location: toCoordinates(location),
  };
}

export function questionPathFormFeedbackMessage(
  actionId: number,
  actionTime: ActionTime,
  questionPathType: QuestionPathType | undefined,
  records: readonly QuestionPathFormFeedback[],
  vehicleId: Id,
  location: Location,
) {
  const planningIdOrigin = isAboutAddedProduct(records) ? 'PlanningFromObc' : 'PlanningFromServer';
  return {
    action: toAction(actionId, actionTime),
    entryFeedbacks: records.map((record) => ({
      feedbackId: record.feedbackId,
      entryId: record.entryId,
      entryDefinition: record.entryType,
      feedbackTimestamp: new Date(record.feedbackTimestamp),
      planningId: record.planningContext?.planningId,
      planningIdOrigin,
      value: record.entryData ?? '',
      removeMe: record.isDeleted,
      removeSubsequent: false,
      questionpathType: nameOf(questionPathType),
    })),
    vehicleId: String(vehicleId),
    location: toCoordinates(location),
  };
}

export function getUploadDocImageMessage(
  vehicleId: Id,
  uid: string | undefined,
  comment: string | undefined,
  images: readonly UploadedImage[],
  docType: number | undefined,
) {
  return {
    vehicleId,
    uid,
    comment,
    images: images.map(({ imageType, imageFile }) => ({ imageType, imageFile })),
    docType,
  };
}

export function closeQuestionPathMessage(
  actionId: number,
  actionTime: ActionTime,
  questionPathType: QuestionPathType | undefined,
  reason: QuestionPathClosedReason,
  vehicleId: Id,
  location: Location,
) {
  return {
    action: toAction(actionId, actionTime),
    // The backend knows reasons and types by their names in this code.
    reason: QuestionPathClosedReason[reason],
    questionPathType: nameOf(questionPathType),
    vehicleId: String(vehicleId),
    location: toCoordinates(location),
  };
}

const toAction = (id: number, creationTimestamp: ActionTime) => ({ id: String(id), creationTimestamp });

const toCoordinates = (location: Location) =>
  location && { latitude: location.latitude, longitude: location.longitude };

const nameOf = (type: QuestionPathType | undefined) =>
  type === undefined ? undefined : QuestionPathType[type];

/** Such a product does not exist at the backend. */
function isAboutAddedProduct([, root]: readonly QuestionPathFormFeedback[]): boolean {
  const added = store.getState().setScan.unPlannedItem;
  return (
    root?.entryType === InstructionType.ScanState &&
    added !== undefined &&
    added.PlanningId === root.planningContext?.planningId
  );
}
