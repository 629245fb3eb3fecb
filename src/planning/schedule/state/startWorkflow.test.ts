import { StringData } from 'questionpath';
import { beforeAll, expect, it } from 'vitest';
import { PageNames } from '@/core/pages/PageNames';
import { loadApp, type RunningApp } from '@/questionpath/testing/loadApp';
import { workflowIds } from '~/services/instructionsets/workflows';
import { startWorkflow } from './startWorkflow';

let app: RunningApp;
beforeAll(async () => {
  app = await loadApp('http://backend.test', 'v2', { isOffline: true });
});

it.each([
  ['an activity', workflowIds.load, 'activities'],
  ['a registration', workflowIds.changeOfTrailer, 'registrations'],
] as const)(
  'the workflow of %s goes on at "Resume" where the driver has left it',
  async (_, workflowId, kind) => {
    const open = () =>
      app.store.dispatch(
        startWorkflow({ actionId: workflowId, workflowId, activityName: '' }, PageNames.LegDetailPage),
      );
    await open();
    const { actionType } = app.state()[kind].currentAction!;
    await app.store.dispatch(app.actions.answerQuestion(actionType, new StringData('17', false), 1, []));
    const given = app.state()[kind].feedbacks.length;
    expect(given).toBeGreaterThan(0);
    await open();
    expect(app.state()[kind].feedbacks).toHaveLength(given);
  },
);
