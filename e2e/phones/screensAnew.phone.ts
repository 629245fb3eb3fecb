import { ben, carla } from '../support/signInToChat';
import type { Driver } from './Driver';
import type { Phone } from './device/Phone';
import { tapMessageOfCarla } from './tapMessageOfCarla';
import { test } from './test';

/** Each tab with a text or test id that only its page has. */
const fleetTabs = {
  ActivityNavigator: 'Timeline',
  ScheduleTab: /Utrecht – Antwerp/,
  Conversations: 'conversationButton',
  ServiceTimes: /^serviceTimeCard /,
  EcoReporting: /^ecoTrip /,
  Settings: 'setting-ProfileScreen',
};
const olderTabs = {
  DriverActivitiesModule: 'Start a new workflow',
  PlanningModule: 'planningPage',
  Messaging: 'newMessageButton',
  Settings: /^setting-|^languageRow/,
};

const onlyOnAndroid = 'An iPhone keeps the screens for as long as the process';

async function findsEachTabAgain(phone: Phone, driver: Driver, tabs: Record<string, string | RegExp>) {
  for (const [tab, sign] of Object.entries(tabs)) {
    await driver.opensTab(tab);
    await driver.sees(sign);
    phone.closeScreens();
    phone.open();
    await driver.sees(sign);
  }
}

test('a fleet driver finds his page again when only the screens were closed, or what he has tapped', async ({
  phone,
  driver,
  services,
}) => {
  test.skip(phone.os === 'ios', onlyOnAndroid);
  await driver.signsIn(ben.login, ben.password);
  await driver.taps('selectManually');
  await driver.taps(`vehicle-${ben.vehicle}`);
  await findsEachTabAgain(phone, driver, fleetTabs);
  await tapMessageOfCarla(phone, services, () => phone.closeScreens());
  await driver.sees('messageTextField');
  await driver.sees(carla.name);
});

test('a driver of the older platform finds his page again when only the screens were closed', async ({
  phone,
  driver,
}) => {
  test.skip(phone.os === 'ios', onlyOnAndroid);
  await driver.beginsShift();
  await findsEachTabAgain(phone, driver, olderTabs);
});

test('a driver who has refused camera and photos still gets to the message that he taps', async ({
  phone,
  driver,
  services,
}) => {
  test.skip(phone.os === 'android', 'Its page for permissions leads to the settings only');
  phone.permissions.allows = (permission) => !/camera|photos/.test(permission);
  await driver.signsIn(ben.login, ben.password);
  await driver.taps('understood');
  await driver.taps('selectManually');
  await driver.taps(`vehicle-${ben.vehicle}`);
  await driver.opensTab('Conversations');
  await driver.sees('conversationButton');

  await tapMessageOfCarla(phone, services);
  await driver.taps('understood');
  await driver.sees('messageTextField');
  await driver.sees(carla.name);
});
