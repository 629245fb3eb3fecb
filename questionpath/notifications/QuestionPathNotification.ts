/*
 * Joins the seven notification classes into one union. Each has a readonly type with its own enum
 * member, so a check of that field narrows to a single class; a new notification needs its own
 * member and a place here.
 */
import type { HandleQuestionPathCompleteOperations } from './HandleQuestionPathCompleteOperations';
import type { QuestionPathCanceledData } from './QuestionPathCanceledData';
import type { QuestionPathCompleted } from './QuestionPathCompleted';
import type { QuestionPathFeedbackEntered } from './QuestionPathFeedbackEntered';
import type { QuestionPathFeedbackRemoved } from './QuestionPathFeedbackRemoved';
import type { QuestionPathFeedbackUpdated } from './QuestionPathFeedbackUpdated';
import type { QuestionPathNextQuestionReady } from './QuestionPathNextQuestionReady';

export type QuestionPathNotification =
  | HandleQuestionPathCompleteOperations
  | QuestionPathCanceledData
  | QuestionPathCompleted
  | QuestionPathFeedbackEntered
  | QuestionPathFeedbackRemoved
  | QuestionPathFeedbackUpdated
  | QuestionPathNextQuestionReady;
