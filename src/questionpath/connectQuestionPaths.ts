import { questionPathLoadingStates } from '../core/constants/questionPathLoadingStates';
import { provideFeatureDuties } from '../core/featureDuties';
import { setQuestionPathHost } from '../instructionset/questionPathHost';
import { startingActions } from './actions/startingActions';
import { QuestionPathModule } from './module/QuestionPathModule';
import { setNeighbours } from './neighbours';
import { questionPathAction } from './state/questionPathAction';

/** Makes question paths known to what they are built on. The app calls it once at its start. */
export function connectQuestionPaths(): void {
  const { loadActions, startNextAction, startNextView } = startingActions;
  setQuestionPathHost({
    stop: () => QuestionPathModule.stop(),
    start: () => QuestionPathModule.start(),
    loadActions,
  });
  setNeighbours({ startNextAction, startNextView });
  provideFeatureDuties({
    awaitInstructionSet: () => (dispatch) => {
      const state = questionPathLoadingStates.waitingForVehicleLinking;
      dispatch(questionPathAction('setDbLoadingState', { state }));
    },
  });
}
