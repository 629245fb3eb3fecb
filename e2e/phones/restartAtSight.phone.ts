import { closingArrives } from '../support/reports';
import { test } from './test';

test('what a driver sees done stays done when the system ends the app in that moment', async ({
  phone,
  driver,
  services,
}) => {
  const activities = 'Start a new workflow';
  await driver.answersForShift();
  await phone.restartAtSight(activities, () => driver.taps('Confirm'));
  await driver.sees(activities);
  await closingArrives(services);
  phone.setNetwork(false);

  await driver.opensTab('Messaging');
  await driver.taps('newMessageButton');
  await driver.taps('selectButton');
  await driver.taps('Workshop');
  await driver.types('messageField', 'The mirror is cracked.');
  await phone.restartAtSight('The mirror is cracked.', () => driver.taps('sendMessageButton'));
  await driver.opensTab('Messaging');
  await driver.sees('The mirror is cracked.');

  await driver.opensTab('DriverActivitiesModule');
  await phone.restartAtSight('Order number', () => driver.taps('Loading'));
  await phone.restartAtSight('What do you load?', () => driver.answers('Order number', '1234'));
  await driver.chooses('What do you load?', 'That was all');
  await driver.chooses('Is the load sealed?', 'No');
  await phone.restartAtSight(activities, () => driver.taps('Confirm'));
  await driver.sees(activities);
  phone.setNetwork(true);
  await closingArrives(services);
});
