/*
 * Lets a fleet driver start activities while the network is there, gone or silent, and checks both
 * his history and what the services received. A started activity has to appear at the top of the
 * history without waiting for an answer, and to reach the services once when the network is back.
 * The record for that is services.switches.arrived, which the tests narrow down to starts on the
 * driver's vehicle.
 */
import { EcoPage } from './pages/EcoPage';
import { HistoryPage } from './pages/HistoryPage';
import { setNetwork } from './support/network';
import { reopenApp, stepOutOfApp } from './support/reopenApp';
import { signInWithVehicle } from './support/signInWithVehicle';
import { expect, test } from './support/test';
import { withoutHurry } from './support/watchApp';

test('a fleet driver sees what he did and starts an activity, also without network', async ({
  page,
  services,
}) => {
  await signInWithVehicle(page);
  const history = new HistoryPage(page);
  await expect(history.activities.nth(3)).toContainText('Scheldelaan 60, Antwerp');
  await history.choosePeriod('Yesterday');
  await expect(page.getByText('CD-102', { exact: true })).toBeHidden();
  await history.choosePeriod('Last 15 hours');

  // The notice disappears by itself, so it is read inside withoutHurry.
  await withoutHurry(page, async () => {
    await history.start('Loading');
    await expect(history.notice).toContainText('Loading started');
  });
  await expect(history.activities.first()).toContainText('Now');
  await expect(history.activities.first()).toContainText('Loading');

  await setNetwork(page, false);
  await withoutHurry(page, async () => {
    await history.start('Waiting');
    await expect(history.notice).toContainText('Waiting started');
  });
  await expect(history.activities.first()).toContainText('Waiting');
  await expect(history.notice).toBeHidden();
  await reopenApp(page);
  await expect(history.activities.first()).toContainText('Waiting');
  await setNetwork(page, true);
  // Counts only starts that were answered with 200, so a failed attempt before a repeat does not
  // show up as a second start.
  const starts = () =>
    services.switches.arrived
      .filter(({ url, status }) => url === '/v1/assets/a-102/activities' && status === 200)
      .map(({ body }) => (body as { activityDefinitionName: string }).activityDefinitionName);
  await expect.poll(starts).toEqual(['LOADING', 'WAITING']);
});

test('a fleet driver opens the app where nothing is answered: he has his history, and his activity arrives', async ({
  page,
  services,
}) => {
  await signInWithVehicle(page);
  const history = new HistoryPage(page);
  await expect(history.activities.first()).toContainText('Now');
  await stepOutOfApp(page);
  await setNetwork(page, 'silent');
  // Emptied once the network is silent, so that the check further down proves that history and new
  // activity appeared without any request reaching the services.
  services.switches.arrived = [];
  await page.goto('/');
  await expect(history.activities.first()).toContainText('Now');
  await new EcoPage(page).open();
  await history.tab.click();
  await expect(page.getByTestId('stillLoading').first()).toBeVisible();
  await history.start('Loading');
  await expect(history.activities.first()).toContainText('Loading');
  expect(services.switches.arrived).toEqual([]);

  await setNetwork(page, true);
  const isStart = ({ url, status }: { url: string; status?: number }) =>
    url === '/v1/assets/a-102/activities' && status === 200;
  await expect.poll(() => services.switches.arrived.filter(isStart)).toHaveLength(1);
  // The marks seen above must also go away once answers come again.
  await expect(page.getByTestId('stillLoading')).toHaveCount(0);
});
