import type { Action, PlanningContextProxy } from 'questionpath';
import { notBuilt } from '../../core/notBuilt';
import type { AppThunk } from '../../core/store/AppStore';

interface StartingActions {
  loadActions(): AppThunk<Promise<void>>;
  startTraverser(action: Action, planningContext?: PlanningContextProxy): AppThunk<Promise<void>>;
  startNextAction(): AppThunk<Promise<boolean | undefined>>;
  startNextView(): AppThunk;
}

/** What can be started, and what starts after a path. */
export const startingActions: StartingActions = {
  loadActions: () => notBuilt('loadActions'),
  startTraverser: () => notBuilt('startTraverser'),
  startNextAction: () => notBuilt('startNextAction'),
  startNextView: () => notBuilt('startNextView'),
};
