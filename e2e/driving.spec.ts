/*
 * Simulates a drive in the middle of an unfinished workflow and compares the reports with the
 * moments and places of that drive. driveOn returns a time that the matching report must carry,
 * and its last argument comes back as the latitude. The workflow is saved before the vehicle moves
 * and is reopened from the reminder afterwards.
 */
import { ActivitiesPage } from './pages/ActivitiesPage';
import { WorkflowPage } from './pages/WorkflowPage';
import { letTimePass } from './support/letTimePass';
import { reportsOf } from './support/reports';
import { startWork } from './support/startWork';
import { expect, test } from './support/test';
import { driveOn, takeTheWheel } from './support/vehicle';

test('a driver who drove off from a workflow is reminded of it, and the office knows when he drove', async ({
  page,
  services,
}) => {
  await takeTheWheel(page);
  await startWork(page);
  const activities = new ActivitiesPage(page);
  const workflow = new WorkflowPage(page);
  // Reads the list anew at each poll; reports that start nothing are left out.
  const started = () =>
    reportsOf(services).flatMap(({ body }) => {
      const { actionId, creationTimestamp, location } = body as Partial<StartedActivity>;
      return actionId ? [{ actionId, creationTimestamp, latitude: location?.latitude }] : [];
    });
  await activities.start('Border');
  await workflow.isAsked('Which country do you enter?');
  await workflow.saveAndLeave();
  await activities.isShown();

  const start = await driveOn(page, 2, 15, 52.1);
  await driveOn(page, 1, 80, 52.2);
  await page.getByRole('button', { name: 'Got it!' }).click();
  // A report that is on its way while the clock jumps would count as unanswered and be sent twice.
  await expect.poll(() => started().at(-1)).toMatchObject({ actionId: '1' });

  // The next call goes on standing still, yet the report must carry the time of this one.
  const stop = await driveOn(page, 30, 0, 52.8);
  await driveOn(page, 1.1, 0, 52.8);
  await expect.poll(() => started().at(-1)).toMatchObject({ actionId: '1004', creationTimestamp: stop });
  await letTimePass(page, 180_000);
  await page.getByRole('button', { name: 'Go to workflow' }).click();
  await workflow.isAsked('Which country do you enter?');
  await workflow.discard();
  await activities.start('Rest');

  // Looks at the last four starts. Driving is dated and placed at the first movement, 52.1,
  // although the vehicle had already come to 52.2 when the driver tapped the message away; the
  // stop and the rest both carry 52.8.
  await expect
    .poll(() => started().slice(-4))
    .toEqual([
      { actionId: '1004', creationTimestamp: expect.any(String), latitude: expect.any(Number) },
      { actionId: '1', creationTimestamp: start, latitude: 52.1 },
      { actionId: '1004', creationTimestamp: stop, latitude: 52.8 },
      { actionId: '1006', creationTimestamp: expect.any(String), latitude: 52.8 },
    ]);
});

interface StartedActivity {
  actionId: string;
  creationTimestamp: string;
  location: { latitude?: number };
}
