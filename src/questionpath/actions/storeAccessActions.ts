import { questionPathLoadingStates as loadingStates } from '@/core/constants/questionPathLoadingStates';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { AppThunk } from '@/core/store/storeTypes';
import { __setDbHelper, getDbHelper } from '@/instructionset/store/getDbHelper';
import { questionPathAction } from '../state/questionPathAction';
import { endOfInterruptedSteps } from './finishInterruptedSteps';

/** The stored instruction set. */
export const storeAccessActions = {
  getDbHelper,
  __setDbHelper,

  /** The text ids of the actions that the store knows. */
  async getActionTextIds(actionIds: readonly number[]): Promise<Map<number, number>> {
    const message = 'QuestionpathActions | getActionTextIds() - for actionId: ';
    logger.info(LogFeatures.QUESTIONPATH, message, actionIds);
    const db = await getDbHelper();
    if (!db) throw new Error('No generation of the app is chosen');
    const actions = await db.getActionsFromIds([...actionIds]);
    return new Map(actions.map(({ id, textId }) => [id, textId]));
  },

  /** After a restart, offers the actions as soon as the store has loaded their texts. */
  updateTexts: (): AppThunk<Promise<void>> => async (dispatch, getState) => {
    await endOfInterruptedSteps();
    const db = await getDbHelper();
    if (db && getState().questionPath.loadingState === loadingStates.loadingTexts) {
      dispatch(questionPathAction('setDbLoadingState', { state: loadingStates.actionsReady }));
    }
  },
};
