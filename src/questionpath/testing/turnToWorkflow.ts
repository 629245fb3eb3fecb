import type { Action } from 'questionpath';
import type { QuestionPathDAL_V2 } from '@/instructionset/store/QuestionPathDAL_V2';
import type { RunningApp } from './loadApp';

/** Makes the action's workflow the current one of the driver's trip. Only the current workflow has its texts loaded. */
export async function turnToWorkflow(app: RunningApp, action: Action): Promise<void> {
  if (!('versionId' in action)) return;
  const { workflows } = app.store.getState().schedule;
  const [currentWorkflowId = ''] =
    Object.entries(workflows.alreadyStoredWorkflow).find(
      ([, { versionId }]) => versionId === action.versionId,
    ) ?? [];
  app.setSlices({ schedule: { workflows: { ...workflows, currentWorkflowId } } });
  await (app.db as unknown as QuestionPathDAL_V2).updateTexts(undefined, true);
}
