import type { ActionType, PlanningContextProxy, QuestionPathTraverser } from 'questionpath';
import { notBuilt } from '../core/notBuilt';
import type { AppDispatch } from '../core/store/AppStore';
import type { RootState } from '../core/store/RootState';

/** The running path of the kind, built again after a restart. Logs a failure and then gives nothing. */
export const getTraverser: (
  actionType: ActionType,
  dispatch: AppDispatch,
  getState: () => RootState,
  qpId?: number,
  isNewQp?: boolean,
  planningContext?: PlanningContextProxy,
) => Promise<QuestionPathTraverser | undefined> = () => notBuilt('getTraverser');
