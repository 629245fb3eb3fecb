import type { ActionType } from 'questionpath';
import type { AppDispatch } from '../../core/store/AppStore';
import type { RootState } from '../../core/store/RootState';
import { getActionTypeName } from '../state/getActionTypeName';
import { questionPathAction } from '../state/questionPathAction';

/** Keeps the planning items that an entry found for the entries after it. */
export class QuestionPathFeedbackProvider {
  constructor(
    private readonly actionType: ActionType,
    private readonly dispatch: AppDispatch,
    private readonly getState: () => RootState,
  ) {}

  storeLtcReferenceIds(entryId: number, planningIds: number[]): void {
    this.dispatch(questionPathAction('setLtcRefs', { actionType: this.actionType, entryId, planningIds }));
  }

  cleanup(): void {
    this.dispatch(questionPathAction('clearLtcRefs', { actionType: this.actionType }));
  }

  /** In the order of the entries; what two entries found stands there twice. */
  getPlanningIdsByLtcReferenceIds(entryIds: readonly number[] = []): number[] {
    const { ltcRefs } = this.getState().questionPath[getActionTypeName(this.actionType)];
    return entryIds.flatMap((id) => ltcRefs.get(id) ?? []);
  }
}
