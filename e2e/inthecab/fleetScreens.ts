import { MapPage } from '../pages/MapPage';
import { PrivacyPolicyPage } from '../pages/PrivacyPolicyPage';
import { SettingsPages } from '../pages/SettingsPages';
import { SignInPage } from '../pages/SignInPage';
import { VehiclesPage } from '../pages/VehiclesPage';
import { setNetwork } from '../support/network';
import { expect } from '../support/test';
import { comesToRest } from '../support/watchApp';
import type { Tour } from './Tour';

export async function wayIn({ page, services, see, tap, shown, words }: Tour): Promise<void> {
  await page.goto('/');
  await expect(shown('privacyConfirmation')).toBeInViewport({ ratio: 1 });
  await see('privacy policy', 'continue');
  await new PrivacyPolicyPage(page).accept();
  await see('sign-in', 'signIn');
  await tap('languageButton');
  await see('sign-in, languages', 'languageCard');
  await tap('languageCardClose');
  const signIn = new SignInPage(page);
  await signIn.signIn('ben@corvanta.test', 'wrong');
  await see('sign-in, refused', signIn.notice);
  await tap('forgotPassword');
  await see('forgotten password', 'resetPassword');
  await tap('resetPassword');
  await shown('resetPassword').waitFor({ state: 'hidden' });
  await see('forgotten password, sent', 'returnToSignIn');
  await tap('returnToSignIn');
  await signIn.signIn('ben@corvanta.test', 'Trailers-2024');

  await see('driver card', 'selectManually');
  const vehicles = new VehiclesPage(page);
  await vehicles.openList();
  await see('vehicles', 'vehicle-a-102');
  const body = { message: 'Vehicle not available', errors: [{ message: 'Vehicle not available' }] };
  services.switches.answerWith({ path: '/v2/api/action/link', status: 409, body, times: 1 });
  await vehicles.choose('a-104');
  await see('vehicles, one is taken', 'refusedVehicle');
  await vehicles.search('nothing');
  await shown('vehicle-a-102').waitFor({ state: 'hidden' });
  await page.getByRole('progressbar').waitFor({ state: 'hidden' });
  await see('vehicles, none found', 'clearSearch');
  await tap('clearSearch', 'skipVehicle');
  await see('history without a vehicle', 'vehicleAlertCard');
  await words('vehicleAlerts.infoAlertMessage.action', 'Select vehicle').click();
  await vehicles.choose('a-102');
}

export async function history({ page, services, isPhone, see, tap, shown }: Tour): Promise<void> {
  const choice = (index: number) => (isPhone ? `sheetChoice${index}` : `activityFilterListItem${index}`);
  const done = isPhone ? 'sheetDoneButton' : 'saveFiltersTestID';
  await see('history', /^rowItemID_/);
  await tap('filterButton');
  await see('history, periods', choice(0));
  await page.getByRole('radio').last().click();
  await see('history, calendar', 'activityRangeCalendar');
  await page.keyboard.press('Escape');
  await tap(choice(0), done);

  await tap('AddActivityButtonView');
  await see('new activity', page.getByLabel(/^Activity /).first());
  await tap('leftComponent');

  const map = new MapPage(page);
  await map.open();
  await map.comesToRestOn(map.directionMarks.last());
  await see('history map', 'mapview');
  await map.directionMarks.last().click();
  await see('history map, a drive', 'activityDetails');
  await tap('BottomSheetClose');
  await map.backToList();
  await page
    .getByTestId(/^rowItemID_/)
    .filter({ hasText: 'Hazeldonk' })
    .first()
    .click();
  await map.comesToRestOn(shown('activityMarkerReference'));
  await see('history map, a stop', 'activityDetails');
  await tap('BottomSheetAction');
  await page.getByRole('textbox').fill('No room for lorries');
  await see('comment', 'SaveBtn');
  await tap('CancelBtn', 'BottomSheetClose');
  await map.backToList();

  // The list is loaded again when the driver returns to it.
  await comesToRest(page);
  await tap('filterButton', choice(1));
  services.switches.answerWith({ path: '/v3/drivers/', status: 500 });
  await tap(done);
  await see('history, failed', 'errorStateView');
  services.switches.answerNormally();
  services.switches.answerWith({ path: '/v3/drivers/', status: 200, body: { trips: [] } });
  await tap('saveFiltersTestID');
  await see('history, empty', 'emptyStateView');
  services.switches.answerNormally();
}

export async function serviceTimes({ page, services, see, tap, shown }: Tour): Promise<void> {
  const openTab = (index: number) => shown('TabsID').getByRole('tab').nth(index).click();
  const body = JSON.stringify({ state: 'nearLimit' });
  await fetch(`${services.url}/test/remainingTimes`, { method: 'POST', body });
  await tap('bottomNavigationServiceTimes');
  await see('service times, dashboard', /^serviceTimeCard /);
  await openTab(1);
  await see('service times, driving', 'serviceTimeCard weeklyDrivingTime');
  await openTab(2);
  await see('service times, resting', 'serviceTimeCard weeklyRestingTimeMinus2');
  await tap('serviceTimeCard weeklyRestingTimeMinus2');
  await see('service times, one of them', 'serviceTimeDetail');
  await page.keyboard.press('Escape');
}

export async function eco({ page, services, see, tap, shown }: Tour): Promise<void> {
  const openTab = (index: number) => shown('ecoTabs').getByRole('tab').nth(index).click();
  services.switches.answerWith({ path: '/v2/api/trips', status: 500, times: 1 });
  await tap('bottomNavigationEcoReporting');
  await see('eco, failed', 'ecoErrorState');
  services.switches.answerWith({ path: '/v2/api/trips', status: 200, body: { items: [] } });
  await tap('ecoReloadButton');
  await see('eco, no trips', 'ecoEmptyState');
  services.switches.answerNormally();
  await tap('ecoFilterButton');
  await see('eco, periods', 'sheetDoneButton');
  await page.getByRole('radio', { name: '7' }).click();
  await tap('sheetDoneButton');
  await see('eco, trips', /^ecoTrip /);
  await tap(/^ecoTrip /);
  await see('eco, a trip', 'tripDetails');
  for (const indicator of ['Idling', 'fuelConsumption']) {
    await tap(`kpiCard ${indicator}`);
    await see(`eco, ${indicator}`, 'kpiDetails');
    await page.keyboard.press('Escape');
  }
  await tap('leftComponent');
  await openTab(1);
  await see('eco, ranking', 'rankRing');
  await openTab(0);
}

export async function settings({ page, see, tap, shown }: Tour): Promise<void> {
  await tap('bottomNavigationSettings');
  await see('settings', 'setting-AppInfo');
  await tap('setting-AppInfo');
  await see('app info', 'connectivityRow');
  await tap('leftComponent', 'setting-ServiceTimeSetting');
  await see('dashboard settings', 'editItems');
  await tap('editItems');
  await see('dashboard cards', /^cardSwitch-/);
  await tap('closeSetting', 'leftComponent', 'setting-ProfileScreen');
  await see('profile', 'photoRow');
  await tap('languageRow');
  await see('profile, languages', /^language-/);
  await tap('leftComponent');

  await tap('photoRow');
  await see('profile picture', 'pictureAction');
  await new SettingsPages(page).takePhoto();
  await see('profile picture, cropping', 'cropView');
  await tap('pictureAction');
  await shown('cropView').waitFor({ state: 'hidden' });
  await tap('photoRow');
  await see('profile picture, taken', 'profilePicture');
  await tap('pictureAltAction');
  await see('profile picture, removing', 'removePicture');
  await tap('removePicture', 'closeSetting', 'passwordRow');

  await shown('presentPassword').fill('Trailers-2024');
  await see('present password', 'validatePassword');
  await tap('validatePassword');
  await shown('newPassword').fill('Unloading');
  await see('new password', 'savePassword');
  await shown('newPassword').fill('Entladen für Köln-2025!');
  await shown('newPassword').blur();
  await see('new password, with letters that are not allowed', page.getByRole('alert'));
  for (const field of ['newPassword', 'confirmPassword']) await shown(field).fill('Unloading-2025!');
  await tap('savePassword');
  await see('profile, password changed', 'passwordRow');
  await tap('leftComponent');
}

export async function deadSpotAndSignOut({ page, see, tap }: Tour): Promise<void> {
  await setNetwork(page, false);
  for (const entry of ['ServiceTimes', 'EcoReporting', 'ActivityNavigator']) {
    await tap(`bottomNavigation${entry}`);
    await see(`offline, ${entry}`, 'connectionAlertMessage');
  }
  await setNetwork(page, true);
  await tap('userAvatar');
  await see('profile card', 'profileSignOutCard');
  await setNetwork(page, false);
  await tap('signout');
  await see('signing out offline', 'TryAgainActButton');
}
