import type { Action } from 'questionpath';
import type { QuestionPathDAL_V2 } from '@/instructionset/store/QuestionPathDAL_V2';
import type { RunningApp } from './loadApp';

/** As the driver's trip of the second generation names it. Only its texts are there. */
export async function turnToWorkflow(app: RunningApp, action: Action): Promise<void> {
  if (!('versionId' in action)) return;
  const { workflows } = app.store.getState().schedule;
  const [currentWorkflowId = ''] =
    Object.entries(workflows.alreadyStoredWorkflow).find(
      ([, { versionId }]) => versionId === action.versionId,
    ) ?? [];
  app.setSlices({ schedule: { workflows: { ...workflows, currentWorkflowId } } });
  await (app.db as unknown as QuestionPathDAL_V2).updateTexts('en', true);
}
