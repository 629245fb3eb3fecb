import { ActivitiesPage } from './pages/ActivitiesPage';
import { ProfileCard } from './pages/ProfileCard';
import { SignInPage } from './pages/SignInPage';
import { WorkflowPage } from './pages/WorkflowPage';
import { endShift } from './support/endShift';
import { loseNetworkAt, setNetwork } from './support/network';
import { closingArrives, reportsOf } from './support/reports';
import { signInWithVehicle } from './support/signInWithVehicle';
import { startReportedWork, startWork } from './support/startWork';
import { expect, test } from './support/test';
import { comesToRest, withoutHurry } from './support/watchApp';

test('a driver who was out of reach signs out, and all that waits arrives first', async ({
  page,
  services,
}) => {
  await startWork(page);
  await closingArrives(services);
  await comesToRest(page);
  await setNetwork(page, false);
  services.switches.arrived = [];
  const activities = new ActivitiesPage(page);
  const workflow = new WorkflowPage(page);
  await activities.start('Loading');
  await workflow.type('Order number', '1234');
  await workflow.choose('What do you load?', 'Pallets');
  await workflow.type('How many?', '12');
  await workflow.isAsked('What do you load?');
  await workflow.saveAndLeave();

  await endShift(page);
  await expect(page.getByText('Not everything has been sent yet.')).toBeVisible();
  expect(services.switches.arrived).toEqual([]);

  services.switches.answerWith({ delay: 300 });
  await loseNetworkAt(page, '/v1/actions/closequestionpath', () => setNetwork(page, true));
  expect(reportsOf(services)).not.toEqual([]);
  // The sign-out tries again after two seconds, and fails.
  await comesToRest(page, 2000);
  await expect(page.getByText('Not everything has been sent yet.')).toBeVisible();
  await setNetwork(page, true);
  await expect(new SignInPage(page).button).toBeVisible();
  const answers = reportsOf(services).flatMap(({ body }) => (body as Partial<Answers>).entryFeedbacks ?? []);
  expect(answers.map(({ value }) => value)).toEqual(expect.arrayContaining(['1234', '12', '120700']));
  expect(reportsOf(services).at(-1)?.url).toBe('/v1/actions/closequestionpath');
  expect(services.switches.arrived.filter(({ url }) => url === '/v2/api/messages/send')).toMatchObject([
    { status: 200, body: { message: { txt: expect.stringContaining('Shift ended after 200') } } },
  ]);
});

test('a vehicle that the backend does not take back is given back from the sign-in page', async ({
  page,
  services,
}) => {
  await signInWithVehicle(page);
  services.switches.answerWith({ path: '/v2/api/action/unlink', hangUp: 'before' });
  const profile = new ProfileCard(page);
  await profile.open();
  await profile.signOut();
  const signOutNow = page.getByRole('button', { name: 'Sign out now' });
  await signOutNow.waitFor();
  // Keeps the app from trying again before the driver taps.
  await withoutHurry(page, async () => {
    await comesToRest(page);
    services.switches.answerNormally();
    services.switches.answerWith({ delay: 300 });
    services.switches.arrived = [];
    await signOutNow.click();
  });

  const unlinked = () => services.switches.arrived.find(({ url }) => url === '/v2/api/action/unlink');
  await expect.poll(unlinked).toMatchObject({ status: 200, body: { assetId: 'a-102' } });
  await expect(new SignInPage(page).button).toBeVisible();
});

interface Answers {
  entryFeedbacks: { value: string }[];
}

test('the end of a shift is registered and the sign-out finished, although the app is closed twice on the way', async ({
  page,
  services,
}) => {
  await startReportedWork(page, services);
  await setNetwork(page, false);
  await endShift(page, () => page.reload());
  await expect(page.getByTestId('signoutQueueDialog')).toBeVisible();
  // Reloaded at once, because everything that the driver has seen accepted is saved.
  await page.reload();
  await expect(page.getByText('Not everything has been sent yet.')).toBeVisible();

  await setNetwork(page, true);
  await expect(new SignInPage(page).button).toBeVisible();
  const registered = reportsOf(services).flatMap(
    ({ body }) => (body as { actionId?: string }).actionId ?? [],
  );
  expect(registered).toEqual(['1102', '4']);
  expect(reportsOf(services).filter(({ url }) => url.endsWith('closequestionpath'))).toHaveLength(1);
});
