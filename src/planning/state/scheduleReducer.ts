import type { UnknownAction } from 'redux';

export interface ScheduleState {
  workflows: {
    alreadyStoredWorkflow: Record<string, { questionPathId: number; versionId: number }>;
    currentWorkflowId: string;
  };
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
