import type { QuestionPathBuffers } from './buffers/QuestionPathBuffers';
import type { OnQuestionPathCompleteOperation } from './completeoperations/OnQuestionPathCompleteOperation';
import type { Entry } from './entries/Entry';
import type { EntryData } from './entrydata/EntryData';
import type { QuestionPathNotification } from './notifications';
import type { InstructionReference } from './values/InstructionReference';
import type { PlanningContextProxy } from './values/PlanningContextProxy';

export interface BufferProvider {
  getBuffers(): QuestionPathBuffers;
}

/** What an answer handler asks of the traverser that it is attached to. */
export interface AnswerHandlerCallback {
  addOnQuestionPathCompleteOperation(operation: OnQuestionPathCompleteOperation | undefined): void;
}

export interface AnswerHandler {
  attach(callback: AnswerHandlerCallback): void;
  /**
   * Acts on one recorded answer: keeps it in a buffer, or queues work for the end of the path. Without `isNewFeedback`
   * the driver has only confirmed an earlier answer: work that cannot be taken back must not be done again.
   */
  handleAsync(entry: Entry, entryData: EntryData, feedbackId: number, isNewFeedback: boolean): Promise<void>;
  /** The answer no longer holds: the driver has changed it or an earlier one, or has given up the path. */
  takeBackAsync?(entry: Entry, entryData: EntryData): Promise<void>;
}

export interface AutomaticAnswerProvider {
  /** The answer that needs no driver, or nothing when the driver must answer or there is no entry. */
  getAutomaticAnswerAsync(entry: Entry | undefined): Promise<EntryData | undefined>;
}

export interface PlanningDataProvider {
  getSelectableJobIdsAsync(planningContext: PlanningContextProxy): Promise<number[] | undefined>;
  getSelectableProductIdsAsync(planningContext: PlanningContextProxy): Promise<number[] | undefined>;
}

export interface QuestionPathFeedbackObserver {
  receiveNotificationAsync(notification: QuestionPathNotification): Promise<void>;
}

export interface QuestionPathProvider {
  /**
   * The entries of the sub-path that the reference names, or nothing when there is no such path. An entry of a
   * kind that this app does not know leaves an empty place.
   */
  getQuestionPathAsync(reference: InstructionReference): Promise<(Entry | undefined)[] | undefined>;
}

export interface TextProvider {
  /** A text of the instruction set in the driver's language. */
  getTextByIdAsync(textId: number): Promise<string | undefined>;
}
