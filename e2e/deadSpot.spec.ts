/*
 * Follows answers that a driver gives without network until they reach the office, with the app
 * killed in between. Both tests take the network away in the middle of a workflow, reopen the app
 * at the question with the picture and finish offline; then they switch the network on and read
 * what arrived through reportsOf. The first test looks for the contents, the second for the exact
 * row of reports.
 */
import { ActivitiesPage } from './pages/ActivitiesPage';
import { WorkflowPage } from './pages/WorkflowPage';
import { setNetwork } from './support/network';
import { reopenApp } from './support/reopenApp';
import { reportsOf } from './support/reports';
import { linkVehicle, startReportedWork } from './support/startWork';
import { expect, test } from './support/test';

test('what is answered in a dead spot arrives afterwards, although the app was killed at a picture', async ({
  page,
  services,
}) => {
  await linkVehicle(page);
  const workflow = new WorkflowPage(page);
  await workflow.isAsked('Check your vehicle before you leave.');
  await workflow.goOn();
  await setNetwork(page, false);
  await workflow.type('Odometer', '120500');
  await workflow.choose('Is the vehicle in order?', 'No, there is a defect');
  await workflow.type('What is broken?', 'A lamp');
  await workflow.isAsked('Take a picture of the damage');
  await workflow.addPicture(await page.screenshot());
  // Waits until the app has taken in the picture, because a restart before that would test
  // something else.
  await expect(workflow.wayOn).toBeEnabled();
  await reopenApp(page);
  await workflow.isAsked('Take a picture of the damage');
  await workflow.goOn();
  await workflow.type('Licence plate of the trailer', 'OT-41-BX');
  await workflow.isAsked('Start of your shift');
  await workflow.goOn();
  await workflow.confirm();
  await new ActivitiesPage(page).isShown();

  // Forgets the reports from before, so that what is found below arrived after the network came
  // back.
  services.switches.arrived = [];
  await setNetwork(page, true);
  // The closing report marks the end of the workflow. Polling for it gives the answers time to
  // arrive, since the lines below read the list just once.
  await expect
    .poll(() => reportsOf(services).map(({ url }) => url))
    .toContain('/v1/actions/closequestionpath');
  const answers = reportsOf(services).flatMap(({ body }) => (body as Partial<Answers>).entryFeedbacks ?? []);
  // arrayContaining ignores further answers and the order; the images below, in contrast, must be
  // exactly one.
  expect(answers.map(({ value }) => value)).toEqual(expect.arrayContaining(['120500', 'A lamp', 'OT-41-BX']));
  const images = reportsOf(services).flatMap(({ body }) => (body as Partial<Upload>).images ?? []);
  expect(images).toEqual([{ imageType: 2, imageFile: expect.stringMatching(/^[A-Za-z0-9+/]{1000,}=*$/) }]);
});

test('an activity that goes on in a dead spot arrives whole, once and in order', async ({
  page,
  services,
}) => {
  await startReportedWork(page, services);

  const activities = new ActivitiesPage(page);
  const workflow = new WorkflowPage(page);
  await activities.start('Damage');
  await workflow.choose('What is damaged?', 'The load');
  await workflow.isAsked('What happened?');
  // The start and the first answer have to be through before the network goes, or the count of two
  // after the workflow would prove nothing.
  await expect.poll(() => reportsOf(services)).toHaveLength(2);
  await setNetwork(page, false);
  await workflow.type('What happened?', 'A strap tore');
  await workflow.isAsked('Take a picture of it');
  await workflow.addPicture(await page.screenshot());
  await expect(workflow.wayOn).toBeEnabled();
  await reopenApp(page);
  await workflow.isAsked('Take a picture of it');
  await workflow.goOn();
  await workflow.type('How many minutes did it cost?', '20');
  await workflow.confirm();
  await activities.isShown();
  expect(reportsOf(services)).toHaveLength(2);

  await setNetwork(page, true);
  await expect.poll(() => reportsOf(services).at(-1)?.url).toBe('/v1/actions/closequestionpath');
  const [start, ...reports] = reportsOf(services);
  expect(start).toMatchObject({ url: '/v1/actions', body: { actionId: '1010' } });
  // The office identifies the activity of an answer by this time, also after the restart.
  const { creationTimestamp } = (start?.body ?? {}) as { creationTimestamp?: string };
  const action = { id: '1010', creationTimestamp };
  const answer = (feedbackId: number, value: unknown) => ({
    url: '/v1/actions/questionpathfeedback',
    body: { action, vehicleId: '12', entryFeedbacks: [{ feedbackId, value }] },
  });
  // toMatchObject also compares the length of the list, so exactly six reports must follow the
  // start: one that is missing, sent twice or out of order fails the test.
  expect(reports).toMatchObject([
    answer(0, '1'),
    answer(1, 'A strap tore'),
    {
      url: '/v1/actions/docscans/upload',
      body: {
        images: [{ imageType: 2, imageFile: expect.stringMatching(/^\/9j\/[A-Za-z0-9+/]{1000,}=*$/) }],
      },
    },
    answer(2, ''),
    answer(3, '20'),
    { url: '/v1/actions/closequestionpath', body: { action, reason: 'ClosedByDriver' } },
  ]);
});

interface Answers {
  entryFeedbacks: { value: string }[];
}

interface Upload {
  images: { imageType: number; imageFile: string }[];
}
