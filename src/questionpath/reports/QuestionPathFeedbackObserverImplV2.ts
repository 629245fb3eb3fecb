import type { ActionType, QuestionPathFeedbackObserver, QuestionPathNotification } from 'questionpath';
import { notBuilt } from '../../core/notBuilt';
import type { AppDispatch } from '../../core/store/AppStore';
import type { RootState } from '../../core/store/RootState';
import type { PlanningQueries } from '../../planning/data/PlanningQueries';
import type { PlanningStatusWriter } from '../../planning/data/PlanningStatusWriter';

/** Reports a running workflow. */
export class QuestionPathFeedbackObserverImplV2 implements QuestionPathFeedbackObserver {
  constructor(
    readonly actionType: ActionType,
    readonly dispatch: AppDispatch,
    readonly getState: () => RootState,
    readonly planningProvider: PlanningQueries | undefined,
    readonly planningStatusProvider: PlanningStatusWriter | undefined,
  ) {}

  async receiveNotificationAsync(_notification: QuestionPathNotification): Promise<void> {
    notBuilt('QuestionPathFeedbackObserverImplV2');
  }
}
