import type { ActionType } from '../enumerations/ActionType';

/** The action whose question path follows the running one. */
export class NextQuestionPathAction {
  constructor(
    public actionId: number,
    public actionType: ActionType,
  ) {}
}
