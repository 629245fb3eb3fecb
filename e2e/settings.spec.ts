import vehicleSettings from '../services/data/vehicleSettings.json';
import type { RunningServices } from '../services/startServices';
import { ActivitiesPage } from './pages/ActivitiesPage';
import { MessagesPage } from './pages/MessagesPage';
import { PrivacyPolicyPage } from './pages/PrivacyPolicyPage';
import { ProfileCard } from './pages/ProfileCard';
import { SettingsPages } from './pages/SettingsPages';
import { SignInPage } from './pages/SignInPage';
import { VehiclesPage } from './pages/VehiclesPage';
import { changeServices } from './support/changeServices';
import { setNetwork } from './support/network';
import { readStoredTexts } from './support/readDevice';
import { reopenApp } from './support/reopenApp';
import { signInWithVehicle } from './support/signInWithVehicle';
import { startWork } from './support/startWork';
import { expect, test } from './support/test';
import { withoutHurry } from './support/watchApp';

const truck = 12;

const lastPreferences = ({ switches }: RunningServices) =>
  switches.arrived.findLast(({ url, status }) => url === '/v2/api/update/preferences' && status === 200)
    ?.body;

test('a fleet driver chooses language and cards, and has them again at the next sign-in', async ({
  page,
  services,
}) => {
  const settings = new SettingsPages(page);
  const profile = new ProfileCard(page);
  const hasLanguage = (driverLanguage: string) =>
    expect
      .poll(() => lastPreferences(services))
      .toMatchObject({ driverPreferences: { profile: { driverLanguage } } });
  // The backend does not know the driver's language.
  await changeServices(services, 'driver', { username: 'ben@corvanta.test', language: null });
  await signInWithVehicle(page);

  await test.step('he switches cards and drags them', async () => {
    await settings.open('ServiceTimeSetting');
    await settings.switchCards('dailyDrivingTime', 'weeklyDrivingTime', 'dailyAmplitude');
    const order = ['drivingTime', 'restingTime', 'weeklyDrivingTime', 'dailyAmplitude'];
    await expect.poll(() => settings.cards()).toEqual(order);
    for (let drags = 0; drags < 5; drags++) {
      const [first = '', , , last = ''] = order;
      await settings.drag(last, first);
      order.unshift(...order.splice(-1));
      await expect.poll(() => settings.cards()).toEqual(order);
    }
    await reopenApp(page);
    await settings.open('ServiceTimeSetting');
    await expect.poll(() => settings.cards()).toEqual(order);
    await settings.goBack();
  });

  await test.step('his initials lead to the profile, where he changes the language and undoes it', async () => {
    await profile.open();
    await page.getByTestId('profileAvatar').click();
    await expect(page.getByTestId('languageRow')).toContainText('English (English)');
    await withoutHurry(page, async () => {
      await settings.chooseLanguage('fr');
      await expect(page.getByTestId('languageRow')).toContainText('(French)');
      await page.getByText('Undo').click();
    });
    await expect(settings.title).toHaveText('Profiles');
    await hasLanguage('en');
    await settings.chooseLanguage('de');
    await hasLanguage('de');
  });

  await test.step('the app opens again in German, with its bar, and the settings on the profile', async () => {
    await reopenApp(page);
    await settings.open();
    await expect(page.getByTestId('languageRow')).toContainText('Deutsch (German)');
    await settings.goBack();
  });

  await test.step('on an empty device the backend knows it all', async () => {
    await page.goto('about:blank');
    const browser = await page.context().newCDPSession(page);
    await browser.send('Storage.clearDataForOrigin', {
      origin: String(test.info().project.use.baseURL),
      storageTypes: 'all',
    });
    await page.goto('/');
    await new PrivacyPolicyPage(page).accept();
    await new SignInPage(page).signIn('ben@corvanta.test', 'Trailers-2024');
    await settings.open('ServiceTimeSetting');
    await expect(page.getByTestId('editItems')).not.toHaveText('Edit items');
    await expect
      .poll(() => settings.cards())
      .toEqual(['dailyAmplitude', 'drivingTime', 'restingTime', 'weeklyDrivingTime']);
  });
});

test('a fleet driver changes picture, vehicle and password', async ({ page, services }) => {
  const settings = new SettingsPages(page);
  const offline = page
    .getByText('Connection to server lost. We will be right back.')
    .filter({ visible: true });
  await signInWithVehicle(page);
  await settings.open('ProfileScreen');

  await test.step('he takes a photo, turns it, keeps its upper part and removes it another day', async () => {
    await page.getByTestId('photoRow').click();
    await settings.takePhoto();
    const photo = page.getByTestId('cropView');
    await page.getByText('Rotate right').click();
    await expect.poll(async () => (await settings.readPicture(photo)).ratio).toBe(0.75);
    await settings.showTopOfPhoto();
    await withoutHurry(page, async () => {
      await page.getByText('Save', { exact: true }).click();
      await expect(page.getByText('Photo is saved.')).toBeVisible();
    });
    await reopenApp(page);
    const { ratio, red } = await settings.readPicture(page.getByTestId('userAvatar'));
    expect(ratio).toBe(1);
    expect(red).toBeCloseTo(2 / 3, 1);

    await settings.open();
    await page.getByTestId('photoRow').click();
    await page.getByTestId('pictureAltAction').click();
    await page.getByTestId('removePicture').click();
    await expect(page.getByTestId('profilePicture')).toHaveText('BC');
    await page.getByTestId('closeSetting').click();
  });

  await test.step('another vehicle, once its list can be had', async () => {
    services.switches.answerWith({ path: '/v2/api/assets', hangUp: 'before' });
    await withoutHurry(page, async () => {
      await page.getByTestId('vehicleRow').click();
      await expect(offline).toBeVisible();
    });
    services.switches.answerNormally();
    await page.getByTestId('vehicleRow').click();
    await new VehiclesPage(page).choose('a-104');
    await settings.open('ProfileScreen');
    await expect(page.getByTestId('vehicleRow')).toContainText('GH-104');
  });

  await test.step('a new password, after the present one', async () => {
    const enter = async (password: string) => {
      await page.getByTestId('presentPassword').fill(password);
      await page.getByTestId('presentPassword').press('Enter');
    };
    await page.getByTestId('passwordRow').click();
    await enter('Trucks-2024');
    await expect(page.getByText('The password is not correct')).toBeVisible();
    await setNetwork(page, false);
    await enter('Trailers-2024');
    await expect(offline).toBeVisible();
    await setNetwork(page, true);
    await page.getByTestId('validatePassword').click();
    await page.getByTestId('keepPassword').click();
    await expect(settings.title).toHaveText('Profiles');
    await expect(page.getByText('Password changed.')).toBeHidden();
    await page.getByTestId('passwordRow').click();
    await enter('Trailers-2024');
    await page.getByTestId('newPassword').fill('Unloading-2025!');
    await page.getByTestId('confirmPassword').fill('Unloading-2025!');
    await withoutHurry(page, async () => {
      await page.getByTestId('savePassword').click();
      await expect(page.getByText('Password changed.')).toBeVisible();
    });
    await expect(settings.title).toHaveText('Profiles');
    const changes = services.switches.arrived.filter(({ body }) =>
      JSON.stringify(body ?? '').includes('Unloading-2025!'),
    );
    expect(changes).toContainEqual(expect.objectContaining({ method: 'PUT', status: 200 }));
    await settings.goBack();
    await settings.open('AppInfo');
    await expect(page.getByTestId('connectivityRow')).toHaveText('Server connectivityConnected');
  });
});

test('a driver of the older platform silences the app, changes its language and clears it', async ({
  page,
  context,
  services,
}) => {
  const settings = new SettingsPages(page);
  const messages = new MessagesPage(page);
  // This vehicle beeps until the driver reacts.
  const chosen = {
    ...vehicleSettings,
    krPlyxFunctionalConfigurationSetting_General: '0;18;1;2;1;1;0;0;1;0;10;1;0;0;0;1',
  };
  const data = [Object.fromEntries(Object.entries(chosen).map(([name, expected]) => [name, { expected }]))];
  services.switches.answerWith({ path: '/v1/drivers/me/settings', status: 200, body: { data } });
  let isBeeping = false;
  await page.exposeFunction('hear', (isPlaying: boolean) => {
    isBeeping = isPlaying;
  });
  await page.addInitScript(`
    HTMLMediaElement.prototype.play = async () => hear(true);
    HTMLMediaElement.prototype.pause = () => void hear(false);`);
  await startWork(page);
  await settings.open();

  await test.step('the switch ends a beep', async () => {
    const written = services.dispatch.write(truck, 'Please load at 52.0281, 5.1863');
    await expect.poll(() => isBeeping).toBe(true);
    // As an event and not a click, because the message's dialog covers the button, and closing it would end the beep.
    await page.getByTestId('notificationSound').dispatchEvent('click');
    await expect.poll(() => isBeeping).toBe(false);
    await messages.newMessageDialog.getByText('Go to message').click();
    // An unread message is announced again at the next start.
    await expect.poll(() => written.Status).toBe('READ');
  });

  await test.step('the navigation app of his vehicle gets the destination', async () => {
    await context.route('https://www.google.com/**', (route) => route.fulfill({ body: 'The way' }));
    const isStarted = context.waitForEvent('page');
    await messages.bubble('Please load').getByText('Navigate').click();
    const app = await isStarted;
    await expect(app).toHaveURL(/destination=52\.0281,(%20)?5\.1863/);
    await app.close();
  });

  await test.step('the company speaks his language at once', async () => {
    await new ActivitiesPage(page).open();
    await expect(page.getByText('Loading')).toBeVisible();
    await settings.open();
    await settings.chooseLanguage('de');
    await expect(settings.title).toHaveText('Sprache');
    await new ActivitiesPage(page).open();
    await expect(page.getByText('Beladen')).toBeVisible();
  });

  await test.step('language and silence outlive a restart', async () => {
    await reopenApp(page);
    await settings.open();
    await expect(page.getByTestId('languageRow')).toContainText('Sprache');
    await expect(page.getByTestId('notificationSound')).not.toBeChecked();
    await settings.chooseLanguage('en');
    await settings.goBack();
  });

  await test.step('after Clear Storage the app starts as on its first day', async () => {
    await settings.swipeToNextTab();
    await page.getByText('Clear Storage').click();
    const isRestarted = page.waitForEvent('load');
    await page.getByRole('button', { name: 'Ok', exact: true }).click();
    await isRestarted;
    await new PrivacyPolicyPage(page).accept();
    await expect(new SignInPage(page).button).toBeVisible();
    expect(await readStoredTexts(page, 'values')).not.toMatch(/anna|activeLanguage":/i);
  });
});
