import type { UnknownAction } from 'redux';

export interface ScheduleState {
  workflows: {
    alreadyStoredWorkflow: Record<string, { questionPathId: number; versionId: number }>;
    currentWorkflowId: string;
    /** The workflow session at the backend; empty while none runs. */
    currentActionId?: string;
  };
  location?: { x: number; y: number };
}

export const scheduleStartState: ScheduleState = {
  workflows: { alreadyStoredWorkflow: {}, currentWorkflowId: '' },
};

export function scheduleReducer(
  state: ScheduleState | undefined = scheduleStartState,
  _action: UnknownAction,
): ScheduleState {
  return state;
}
