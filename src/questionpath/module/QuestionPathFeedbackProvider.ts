import type { ActionType, PlanningContextProxy } from 'questionpath';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import type { PlanningStatus } from '@/planningstore/PlanningStatus';
import { getActionTypeName } from '../state/QuestionPathState';
import { questionPathAction } from '../state/questionPathAction';

/** The traverser implements it. */
export interface PlanningContextProvider {
  getPlanningContext(): PlanningContextProxy | undefined;
}

/** Keeps the planning items that an entry has found, for the entries after it. */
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

  /** Keeps the status that an item had before an answer checked it off. */
  storeStatus(planningId: number, status: PlanningStatus): void {
    const { actionType } = this;
    this.dispatch(questionPathAction('setStatusBefore', { actionType, planningId, status }));
  }

  getStoredStatus(planningId: number): PlanningStatus | undefined {
    return this.getState().questionPath[getActionTypeName(this.actionType)].statusesBefore[planningId];
  }

  /** In the order of the entries. An item that two entries found is listed twice. */
  getPlanningIdsByLtcReferenceIds(entryIds: readonly number[] = []): number[] {
    const { ltcRefs } = this.getState().questionPath[getActionTypeName(this.actionType)];
    return entryIds.flatMap((id) => ltcRefs.get(id) ?? []);
  }
}
