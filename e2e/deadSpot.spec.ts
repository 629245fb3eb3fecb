import { ActivitiesPage } from './pages/ActivitiesPage';
import { WorkflowPage } from './pages/WorkflowPage';
import { setNetwork } from './support/network';
import { reopenApp } from './support/reopenApp';
import { reportsOf } from './support/reports';
import { linkVehicle } from './support/startWork';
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
  await expect(workflow.wayOn).toBeEnabled();
  await reopenApp(page);
  await workflow.isAsked('Take a picture of the damage');
  await workflow.goOn();
  await workflow.type('Licence plate of the trailer', 'OT-41-BX');
  await workflow.isAsked('Start of your shift');
  await workflow.goOn();
  await workflow.goOn();
  await new ActivitiesPage(page).isShown();

  services.switches.arrived = [];
  await setNetwork(page, true);
  await expect
    .poll(() => reportsOf(services).map(({ url }) => url), { timeout: 30_000 })
    .toContain('/v1/actions/closequestionpath');
  const answers = reportsOf(services).flatMap(({ body }) => (body as Partial<Answers>).entryFeedbacks ?? []);
  expect(answers.map(({ value }) => value)).toEqual(expect.arrayContaining(['120500', 'A lamp', 'OT-41-BX']));
  const images = reportsOf(services).flatMap(({ body }) => (body as Partial<Upload>).images ?? []);
  expect(images).toEqual([{ imageType: 2, imageFile: expect.stringMatching(/^[A-Za-z0-9+/]{1000,}=*$/) }]);
});

interface Answers {
  entryFeedbacks: { value: string }[];
}

interface Upload {
  images: { imageType: number; imageFile: string }[];
}
