import type { Action, ActionType, PlanningContextProxy } from 'questionpath';
import { notBuilt } from '../core/notBuilt';
import type { AppThunk } from '../core/store/AppStore';
import type { QuestionPathClosedReason } from '../questionpath/reports/QuestionPathClosedReason';
import { getTraverser } from './getTraverser';

interface CoreActions {
  getTraverser: typeof getTraverser;
  /** True when the path runs, false when there is none, nothing after a failure. */
  start(
    action: Action,
    planningContext?: PlanningContextProxy,
    odoMeter?: number,
    startTime?: Date,
  ): AppThunk<Promise<boolean | undefined>>;
  closeQp(actionType: ActionType, reason: QuestionPathClosedReason): AppThunk<Promise<void>>;
  /** Whether the questions were started. With `skip` the registration is only sent. */
  startLoginQp(fixedActionId: number, skip?: boolean): AppThunk<Promise<boolean>>;
  languageChange(language: string): Promise<void>;
}

/** Start and end of question paths. */
export const coreActions: CoreActions = {
  getTraverser,
  start: () => notBuilt('start'),
  closeQp: () => notBuilt('closeQp'),
  startLoginQp: () => notBuilt('startLoginQp'),
  languageChange: () => notBuilt('languageChange'),
};
