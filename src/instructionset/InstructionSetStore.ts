import type { QuestionPathDAL } from './store/QuestionPathDAL';

/** The part of the stored instruction set that running question paths read, on either platform. */
export type InstructionSetStore = Pick<
  QuestionPathDAL,
  | 'getQuestionPathById'
  | 'getQuestionPathsById'
  | 'getActionsFromIds'
  | 'getUnplannedActions'
  | 'getActionIdFromFixedActionId'
  | 'getRegistrationIdFromActionId'
  | 'getDocTypesAtWork'
  | 'updateTexts'
>;
