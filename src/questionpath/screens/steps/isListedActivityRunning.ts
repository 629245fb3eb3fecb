import type { ActionState } from '../../state/QuestionPathState';

/** Whether the driver runs an activity that he picked from the list, and not one of the planning. */
export const isListedActivityRunning = ({ currentAction, actions }: ActionState): boolean =>
  currentAction !== undefined &&
  actions.some(
    ({ englishName, questionPathId }) =>
      englishName === currentAction.englishName && questionPathId === currentAction.questionPathId,
  );
