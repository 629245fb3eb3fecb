import { PrivacyPolicyPage } from './pages/PrivacyPolicyPage';
import { ProfileCard } from './pages/ProfileCard';
import { SignInPage } from './pages/SignInPage';
import { VehiclesPage } from './pages/VehiclesPage';
import { expect, test } from './support/test';

test('a fleet driver finds a vehicle among 500, changes to another and signs out', async ({
  page,
  services,
}) => {
  const requests = () => services.switches.arrived.map(({ url, body }) => ({ url, body }));
  await page.goto('/');
  await new PrivacyPolicyPage(page).accept();
  await new SignInPage(page).signIn('ben@corvanta.test', 'Trailers-2024');

  const vehicles = new VehiclesPage(page);
  await vehicles.openList();
  await vehicles.search('CD-5');
  await vehicles.choose('a-512');
  const profile = new ProfileCard(page);
  await profile.open();
  await expect(profile.card).toContainText('CD-512');

  await profile.switchVehicle();
  await vehicles.choose('a-104');
  await profile.open();
  await expect(profile.card).toContainText('GH-104');

  await profile.signOut();
  await expect(page.getByTestId('signIn')).toBeVisible();
  const unlink = { url: '/v2/api/action/unlink', body: expect.objectContaining({ assetId: 'a-104' }) };
  expect(requests()).toContainEqual(unlink);
  await page.reload();
  await expect(page.getByTestId('signIn')).toBeVisible();
});
