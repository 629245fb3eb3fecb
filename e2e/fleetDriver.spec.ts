/*
 * Takes a fleet driver through choosing, changing and giving back a vehicle, and breaks the
 * network at chosen requests on the way. A vehicle is taken with a request to link and released
 * with one to unlink, so the tests compare these in services.switches.arrived with what the screen
 * says. After each break the network returns, and the app has to settle by itself what was left
 * open or tell the driver that it came to nothing.
 */
import { PrivacyPolicyPage } from './pages/PrivacyPolicyPage';
import { ProfileCard } from './pages/ProfileCard';
import { SignInPage } from './pages/SignInPage';
import { VehiclesPage } from './pages/VehiclesPage';
import { loseNetworkAt, setNetwork } from './support/network';
import { reopenApp } from './support/reopenApp';
import { openVehicles } from './support/signInWithVehicle';
import { expect, test } from './support/test';

test('a fleet driver finds a vehicle among 500, changes to another and signs out', async ({
  page,
  services,
}) => {
  // Drops the other fields of a record, because toContainEqual would fail on a field that the
  // expected object does not name.
  const requests = () => services.switches.arrived.map(({ url, body }) => ({ url, body }));
  const vehicles = await openVehicles(page);
  await vehicles.search('CD-5');
  await vehicles.choose('a-512');
  const profile = new ProfileCard(page);
  await profile.open();
  await expect(profile.card).toContainText('CD-512');

  await profile.switchVehicle();
  await vehicles.choose('a-104');
  await profile.open();
  await expect(profile.card).toContainText('GH-104');

  await profile.signOutOfFleet();
  await expect(page.getByTestId('signIn')).toBeVisible();
  const unlink = { url: '/v2/api/action/unlink', body: expect.objectContaining({ assetId: 'a-104' }) };
  expect(requests()).toContainEqual(unlink);
});

test('a fleet driver whose slow network goes away during the sign-in works and signs out when it is back', async ({
  page,
  services,
}) => {
  services.switches.answerWith({ delay: 300 });
  await page.goto('/');
  await new PrivacyPolicyPage(page).accept();
  // A function and not a call, so that loseNetworkAt can decide when the sign-in begins.
  const signIn = () => new SignInPage(page).signIn('ben@corvanta.test', 'Trailers-2024');
  await loseNetworkAt(page, '/v2/api/preferences', signIn, { isAnswered: true });
  await expect(page.getByText('Connection lost. Your sign-in goes on when it is back.')).toBeVisible();
  await setNetwork(page, true);
  const vehicles = new VehiclesPage(page);
  await vehicles.openList();
  await vehicles.search('CD-5');
  await vehicles.choose('a-512');
  const profile = new ProfileCard(page);
  await profile.open();
  await expect(profile.card).toContainText('CD-512');

  await profile.switchVehicle();
  await expect(page.getByTestId('vehicle-a-104')).toBeVisible();
  await setNetwork(page, false);
  await vehicles.search('GH-1');
  await expect(page.getByText('Connection to server lost. We will be right back.')).toBeVisible();
  await setNetwork(page, true);
  await vehicles.choose('a-104');
  await profile.open();
  await expect(profile.card).toContainText('GH-104');
  await loseNetworkAt(page, '/v2/api/action/unlink', () => profile.signOut());
  await expect(page.getByText('Not everything has been sent yet.')).toBeVisible();
  // Listens for the reload before the network returns; a page that loads before the wait begins
  // would be missed, and the wait would run out.
  const isRestarted = page.waitForEvent('load');
  await setNetwork(page, true);
  await isRestarted;
  await expect(page.getByTestId('signIn')).toBeVisible();
  const unlinked = services.switches.arrived.filter(({ url }) => url === '/v2/api/action/unlink');
  // Changing vehicles may have left an earlier request to unlink in the list, so the last one
  // counts.
  expect(unlinked.at(-1)).toMatchObject({ status: 200, body: { assetId: 'a-104' } });
});

test('a fleet driver whose network goes under his request for a vehicle learns what became of it', async ({
  page,
  services,
}) => {
  const vehicles = await openVehicles(page);
  // The vehicle is not linked in this case, and the app must say so instead of going on waiting.
  await loseNetworkAt(page, '/v2/api/action/link', () => vehicles.choose('a-102'));
  await expect(page.getByText('You are offline').filter({ visible: true })).toBeVisible();
  await setNetwork(page, true);
  await expect(page.getByText('Vehicle not selected.')).toBeVisible();
  await expect(page.getByText('Please wait, vehicle request in progress.')).toBeHidden();

  // This time the request arrives, but its answer does not.
  services.switches.answerWith({ path: '/v2/api/action/link', hangUp: 'after' });
  await page.getByText('Select vehicle', { exact: true }).click();
  await vehicles.choose('a-102');
  // Restarting sooner could kill the app before the services have the request, and then there
  // would be no vehicle to find.
  await expect.poll(() => services.switches.arrived.map(({ url }) => url)).toContain('/v2/api/action/link');
  await reopenApp(page);
  await expect(page.getByTestId('AddActivityButtonView')).toBeVisible();
});
