import { Driver } from './Driver';
import { expect, test } from './test';

test("a backup brings a driver's data to another phone, which neither uses nor sends it", async ({
  phone,
  driver,
  secondPhone,
  services,
}) => {
  test.skip(phone.os === 'android', "Android's backups leave the app out");
  await driver.beginsShift();
  await driver.sees('Start a new workflow');
  phone.setNetwork(false);
  await driver.taps('Waiting');
  await driver.sees(/^Waiting/);
  await expect.poll(() => phone.isBusy).toBe(false);
  phone.kill();
  const { length: reported } = services.switches.arrived;

  secondPhone.takeFilesOf(phone);
  const onNewPhone = new Driver(secondPhone);
  secondPhone.open();
  await onNewPhone.sees('email');
  secondPhone.kill();
  secondPhone.open();
  await onNewPhone.taps('privacyConfirmation');
  await onNewPhone.taps('Continue');
  await onNewPhone.types('email', 'anna@corvanta.test');
  await onNewPhone.types('password', 'Trucks-2024');
  await onNewPhone.taps('signIn');
  await onNewPhone.sees('vehicleCode');
  const activities = services.switches.arrived.slice(reported).filter(({ url }) => url.includes('/actions'));
  expect(activities).toEqual([]);
});
