import type { OnQuestionPathCompleteOperation } from './completeoperations/OnQuestionPathCompleteOperation';
import type { Entry } from './entries/Entry';
import type { EntryData } from './entrydata/EntryData';
import type { PlanningContextProxy } from './values/PlanningContextProxy';
import type { QuestionPathImpl } from './values/QuestionPathImpl';

export enum NotificationType {
  HandleQuestionPathCompleteOperations = 0,
  QuestionPathCanceledData = 1,
  QuestionPathCompleted = 2,
  QuestionPathFeedbackEntered = 3,
  QuestionPathFeedbackRemoved = 4,
  QuestionPathFeedbackUpdated = 5,
  QuestionPathNextQuestionReady = 6,
}

export class HandleQuestionPathCompleteOperations {
  readonly type = NotificationType.HandleQuestionPathCompleteOperations;
  readonly operations: OnQuestionPathCompleteOperation[];

  constructor(operations: readonly OnQuestionPathCompleteOperation[]) {
    this.operations = [...operations];
  }
}

/** One recorded answer. */
export class QuestionPathFeedback {
  constructor(
    /** The path that the driver started, also for an entry of a sub-path. */
    public questionPath: QuestionPathImpl,
    public feedbackId: number,
    /** Milliseconds since 1970; unset for an automatic answer that was taken while a path was restored. */
    public feedbackTimestamp: number | undefined,
    public entry: Entry,
    public entryData: EntryData,
    public planningContext: PlanningContextProxy | undefined,
  ) {}

  /** A copy with another answer: recorded feedback is never changed. */
  withAnswer(answer: EntryData): QuestionPathFeedback {
    const { questionPath, feedbackId, feedbackTimestamp, entry, planningContext } = this;
    return new QuestionPathFeedback(
      questionPath,
      feedbackId,
      feedbackTimestamp,
      entry,
      answer,
      planningContext,
    );
  }
}

export class QuestionPathCanceledData {
  readonly type = NotificationType.QuestionPathCanceledData;

  constructor(readonly canceledData: QuestionPathFeedback[]) {}
}

/** Why a question path ended. The app's own reasons have the same numbers. */
export enum QuestionPathCompletedReason {
  Reserved = 0,
  Closed = 1,
  Canceled = 2,
  ClosedAutomatically = 3,
}

export class QuestionPathCompleted {
  readonly type = NotificationType.QuestionPathCompleted;

  constructor(
    readonly questionPath: QuestionPathImpl,
    readonly reason: QuestionPathCompletedReason,
  ) {}
}

/** `isNewFeedback` is false when the driver gave the proposed answer again. */
export class QuestionPathFeedbackEntered {
  readonly type = NotificationType.QuestionPathFeedbackEntered;

  constructor(
    readonly feedback: QuestionPathFeedback,
    readonly isNewFeedback: boolean,
  ) {}
}

export class QuestionPathFeedbackRemoved {
  readonly type = NotificationType.QuestionPathFeedbackRemoved;

  constructor(readonly removedFeedback: QuestionPathFeedback) {}
}

export class QuestionPathFeedbackUpdated {
  readonly type = NotificationType.QuestionPathFeedbackUpdated;

  constructor(
    readonly feedback: QuestionPathFeedback,
    readonly isNewFeedback: boolean,
  ) {}
}

/** Without a question the path has no more to ask. */
export class QuestionPathNextQuestionReady {
  readonly type = NotificationType.QuestionPathNextQuestionReady;

  constructor(readonly question: Entry | undefined) {}
}

export type QuestionPathNotification =
  | HandleQuestionPathCompleteOperations
  | QuestionPathCanceledData
  | QuestionPathCompleted
  | QuestionPathFeedbackEntered
  | QuestionPathFeedbackRemoved
  | QuestionPathFeedbackUpdated
  | QuestionPathNextQuestionReady;
