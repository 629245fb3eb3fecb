/*
 * Taps faster than a person means to and checks that surplus taps neither skip a step nor start an
 * activity that lies underneath. Both tests judge the result by what the services received: a list
 * of starts that must hold the expected ones, each once and in order.
 */
import { ActivitiesPage } from './pages/ActivitiesPage';
import { HistoryPage } from './pages/HistoryPage';
import { WorkflowPage } from './pages/WorkflowPage';
import { doubleTap, tapInARow } from './support/doubleTap';
import { closingArrives, reportsOf } from './support/reports';
import { signInWithVehicle } from './support/signInWithVehicle';
import { startReportedWork } from './support/startWork';
import { expect, test } from './support/test';

test('taps in a row take one step of a workflow, and starts nothing that lay beneath', async ({
  page,
  services,
}) => {
  await startReportedWork(page, services);
  const activities = new ActivitiesPage(page);
  const workflow = new WorkflowPage(page);

  await doubleTap(page.getByRole('button', { name: 'Rest' }), 350);
  await doubleTap(page.getByRole('button', { name: 'Roadside', exact: true }), 80);
  await workflow.isAsked('Until when?');
  // Six taps begin at the question about the time and may get no further than the last step, which
  // is then confirmed on purpose.
  await tapInARow(workflow.wayOn, { count: 6, gap: 250 });
  await expect(workflow.wayOn).toContainText('Confirm');
  await doubleTap(workflow.wayOn, 350);
  await activities.isShown();
  await closingArrives(services);

  await tapInARow(page.getByRole('button', { name: 'Waiting' }), { count: 6, gap: 120 });
  await tapInARow(page.getByRole('button', { name: 'Traffic', exact: true }), { count: 4, gap: 350 });
  // On a phone this workflow closes by itself, and the next tap hits the list of activities.
  if (test.info().project.name === 'tablet') await workflow.confirm();
  await activities.start('Damage');
  // Reports without an actionId give an empty list, so they drop out of flatMap and only starts
  // remain.
  const starts = () =>
    reportsOf(services).flatMap(({ body }) => (body as { actionId?: string }).actionId ?? []);
  await expect.poll(starts).toEqual(['1006', '1002', '1010']);
});

test('quick taps on "Add activity" choose none', async ({ page, services }) => {
  await page.setViewportSize({ width: page.viewportSize()?.width ?? 0, height: 480 });
  await signInWithVehicle(page);
  await tapInARow(page.getByTestId('AddActivityButtonView'), { count: 5, gap: 300, delay: 300 });
  await doubleTap(page.getByLabel('Activity Waiting'), 80);
  await expect(new HistoryPage(page).activities.first()).toContainText('Waiting');
  const starts = () =>
    services.switches.arrived
      .filter(({ url }) => url === '/v1/assets/a-102/activities')
      .map(({ body }) => body);
  // toMatchObject needs a list of the same length, so one more start by a stray tap is enough to
  // fail.
  await expect.poll(starts).toMatchObject([{ activityDefinitionName: 'WAITING' }]);
});
