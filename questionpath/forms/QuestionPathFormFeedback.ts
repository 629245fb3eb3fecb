/*
 * Holds an answer as flat records, one for each field, and the notification that carries them to
 * observers. A record is created once and then changed in place, while a notification takes clones
 * when it is built. Values are kept as text, so a reader has to turn numbers back itself.
 */
import type { InstructionType } from '../enumerations/instructionSetFormat';
import type { PlanningContextProxy } from '../values/PlanningContextProxy';
import type { FieldType, FormFeatureType } from './QuestionPathForm';
import { getUniqueId } from './uniqueIds';

type FieldValue = string | number | undefined;

/** The answer to one field of a form. The records of one answer share their group key. */
export class QuestionPathFormFeedback {
  isDeleted = false;
  /** The run of the question path that asked for the answer. */
  askedBy?: number;

  constructor(
    public id: string,
    public formId: number,
    public groupKey: string,
    public featureType: FormFeatureType,
    public fieldType: FieldType,
    public feedbackId: number,
    /** Milliseconds since 1970. */
    public feedbackTimestamp: number,
    public entryId: number,
    public entryType: InstructionType,
    public entryData: string | undefined,
    public planningContext: PlanningContextProxy,
  ) {}

  static create(
    formId: number,
    groupKey: string,
    featureType: FormFeatureType,
    fieldType: FieldType,
    feedbackId: number,
    timestamp: number,
    entryId: number,
    entryType: InstructionType,
    value: FieldValue,
    planningContext: PlanningContextProxy,
  ): QuestionPathFormFeedback {
    // The optional call keeps a missing value undefined, while 0 becomes '0' and still counts as
    // an answer.
    return new QuestionPathFormFeedback(
      getUniqueId(),
      formId,
      groupKey,
      featureType,
      fieldType,
      feedbackId,
      timestamp,
      entryId,
      entryType,
      value?.toString(),
      planningContext,
    );
  }

  /**
   * Clears the deleted mark as well, so answering again brings a withdrawn record back under the
   * same ids.
   */
  update(timestamp: number, value: FieldValue): void {
    this.feedbackTimestamp = timestamp;
    this.isDeleted = false;
    this.entryData = value?.toString();
  }

  updateTimestamp(timestamp: number): void {
    this.feedbackTimestamp = timestamp;
  }

  /**
   * The record stays and keeps its ids; only its data goes, so the withdrawal itself can be
   * reported.
   */
  delete(timestamp: number): void {
    this.feedbackTimestamp = timestamp;
    this.isDeleted = true;
    this.entryData = undefined;
  }

  /**
   * Object.assign copies own fields only, so the prototype is set first to keep the methods. The
   * copy is shallow: both records share one planning context.
   */
  clone(): QuestionPathFormFeedback {
    return Object.assign(Object.create(QuestionPathFormFeedback.prototype), this);
  }
}

/** Records of a form that were made or changed, as they were at that moment. */
export class QuestionPathFormFeedbackEntered {
  feedbackArray: QuestionPathFormFeedback[];

  constructor(feedbacks: readonly QuestionPathFormFeedback[]) {
    this.feedbackArray = feedbacks.map((feedback) => feedback.clone());
  }
}

export interface QuestionPathFormFeedbackObserver {
  receiveNotificationAsync(notification: QuestionPathFormFeedbackEntered): Promise<void>;
}
