import type { QuestionPathDAL } from './store/QuestionPathDAL';

/** What running question paths read of the stored instruction set, of either generation. */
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
