import { expect, test } from './test';

// The app ignores approximate positions, which can be off by a mile. A whole drive would count as standstill.
test('a driver who allows only his approximate location is asked for the precise one, and for nothing else', async ({
  phone,
  driver,
}) => {
  phone.isLocationPrecise = false;
  await driver.signsIn('anna@corvanta.test', 'Trucks-2024');
  await driver.sees('permission-location-on');
  await driver.sees('Precise location must be switched on, too.');
  await expect.poll(() => phone.screen.find(/^permission-(?!location)/)).toBeUndefined();

  phone.putAway();
  phone.isLocationPrecise = true;
  phone.open();
  await driver.sees('vehicleCode');
});

test('a driver who takes the location from the app during his shift is asked for it, and goes on with his work', async ({
  phone,
  driver,
}) => {
  await driver.beginsShift();
  await driver.sees('Start a new workflow');
  // Before he leaves, since the work of an app out of sight can stand still.
  await expect.poll(() => phone.isBusy).toBe(false);
  phone.putAway();
  phone.permissions.decide('blocked', 'location', 'locationAlways');
  // Android then ends an app, and iOS does not.
  if (phone.os === 'android') phone.kill();
  phone.open();
  await driver.sees('permission-location-on');

  phone.putAway();
  phone.permissions.decide('granted', 'location', 'locationAlways');
  phone.open();
  await driver.sees('Start a new workflow');
});
