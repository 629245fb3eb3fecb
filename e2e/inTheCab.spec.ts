import { ActivitiesPage } from './pages/ActivitiesPage';
import { HistoryPage } from './pages/HistoryPage';
import { PrivacyPolicyPage } from './pages/PrivacyPolicyPage';
import { SignInPage } from './pages/SignInPage';
import { VehiclesPage } from './pages/VehiclesPage';
import { beginShift, linkVehicle } from './support/startWork';
import { expect } from './support/test';
import { walkAndLook } from './support/walkAndLook';

walkAndLook('a fleet driver can see, hit and hear everything', async ({ page, look }) => {
  await page.goto('/');
  await expect(page.getByTestId('privacyConfirmation')).toBeInViewport({ ratio: 1 });
  await look('privacy policy');
  await new PrivacyPolicyPage(page).accept();
  await page.getByTestId('languageButton').waitFor();
  await look('sign-in');
  await new SignInPage(page).signIn('ben@corvanta.test', 'Trailers-2024');
  const vehicles = new VehiclesPage(page);
  await vehicles.openList();
  await page.getByTestId('vehicle-a-102').waitFor();
  await look('vehicles');
  await vehicles.choose('a-102');
  await new HistoryPage(page).activities.first().waitFor();
  await look('history');
});

walkAndLook('a driver of the older platform can see, hit and hear everything', async ({ page, look }) => {
  await linkVehicle(page);
  await beginShift(page);
  await new ActivitiesPage(page).isShown();
  await look('activities');
});
